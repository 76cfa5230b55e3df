namespace Zimoweave;

/// <summary>Introduces the event: ice creams will lie on the boards, each for some moves.</summary>
public sealed class ZodedeDariduriStartPopup() : EventStartPopup(EventName.ZodedeDariduri, "zodede_dariduri")
{
    protected override string Description => "zodede_dariduri_desc_start_popup";
    protected override string EndedDescription => "zodede_dariduri_desc_end_popup";
    protected override Node Picture => EventsManager.Get<ZodedeDariduriEventController>().MakeExplanation();
    protected override (string Text, Action Lead) MainButton =>
        (base.MainButton.Text, EventsManager.Get<ZodedeDariduriEventController>().OpenOrQueue);
}

/// <summary>Explains the rules. It closes when the event ends, because they are of no use then.</summary>
public sealed class ZodedeDariduriEventInfoPopup()
    : EventInfoPopup(EventName.ZodedeDariduri, Text.LiveOps("zodede_dariduri_title"))
{
    private static ZodedeDariduriEventController IceEvent => EventsManager.Get<ZodedeDariduriEventController>();

    protected override void OnEnter() => Listen(IceEvent.stateChanged, Close);

    protected override Node[] MakeExplanation() =>
    [
        IceEvent.MakeExplanation(),
        new PopupText(Text.LiveOps("zodede_dariduri_info_moves")),
        new PopupText(Text.LiveOps("zodede_dariduri_info_rewards")),
    ];
}
