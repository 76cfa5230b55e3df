namespace Zimoweave;

/// <summary>Ice creams will lie on the boards for some moves.</summary>
public sealed class ZodedeDariduriStartPopup() : EventStartPopup(EventName.ZodedeDariduri, "zodede_dariduri")
{
    protected override string Description => "zodede_dariduri_desc_start_popup";
    protected override Node Picture => EventsManager.Get<ZodedeDariduriEventController>().Explained();
}

/// <summary>How it is played.</summary>
public sealed class ZodedeDariduriEventInfoPopup() : EventInfoPopup(Text.LiveOps("zodede_dariduri_title"))
{
    protected override Node[] Explain() =>
    [
        EventsManager.Get<ZodedeDariduriEventController>().Explained(),
        new Words(Text.LiveOps("zodede_dariduri_info_moves")),
        new Words(Text.LiveOps("zodede_dariduri_info_rewards")),
    ];
}
