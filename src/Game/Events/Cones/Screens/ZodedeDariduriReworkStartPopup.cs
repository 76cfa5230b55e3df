namespace Zimoweave;

/// <summary>The parlour opens.</summary>
public sealed class ZodedeDariduriReworkStartPopup()
    : EventStartPopup(EventName.ZodedeDariduriRework, "zodede_dariduri_rework")
{
    protected override string Description => "zodede_dariduri_rework_desc_start_popup";
    protected override Node Picture => EventsManager.Get<ZodedeDariduriReworkController>().Explained();
}

/// <summary>How it is played. A tap anywhere leads back.</summary>
public sealed class ZodedeDariduriReworkInfoPopup : PopupBase
{
    private static ZodedeDariduriReworkController Cones => EventsManager.Get<ZodedeDariduriReworkController>();

    protected override Node Build() => new PopupCard(Text.LiveOps("zodede_dariduri_rework_title"))
    {
        Width = 940,
        Children =
        [
            Cones.Explained(),
            new Words(Text.LiveOps("zodede_dariduri_rework_info_melt")),
            Cones.Tiers(),
            new Words(Text.LiveOps("zodede_dariduri_rework_info_streak")),
            new BigButton(Text.Misc("ok"), Close) { Name = "ok" },
        ],
    };
}
