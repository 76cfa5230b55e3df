namespace Zimoweave;

/// <summary>Introduces the event with melting cones.</summary>
public sealed class ZodedeDariduriReworkStartPopup()
    : EventStartPopup(EventName.ZodedeDariduriRework, "zodede_dariduri_rework")
{
    protected override string Description => "zodede_dariduri_rework_desc_start_popup";
    protected override string Farewell => "zodede_dariduri_rework_desc_end_popup";
    protected override Node Picture => EventsManager.Get<ZodedeDariduriReworkController>().Explained();
    protected override (string Text, Action Lead) WayOn => ("play", () =>
        PopupManager.Instance.ShowPopupLaterImmediately(PopupType.ZodedeDariduriRework,
            popupInfo: new("zodede_dariduri_v2_leaderboard")));
}

/// <summary>Explains how the event with melting cones is played. A tap anywhere closes it.</summary>
public sealed class ZodedeDariduriReworkInfoPopup()
    : EventInfoPopup(EventName.ZodedeDariduriRework, Text.LiveOps("zodede_dariduri_rework_title"))
{
    private static ZodedeDariduriReworkController Cones => EventsManager.Get<ZodedeDariduriReworkController>();

    protected override Node[] Explain() =>
    [
        Cones.Explained(),
        new Words(Text.LiveOps("zodede_dariduri_rework_info_melt")),
        Cones.Tiers(),
        new Words(Text.LiveOps("zodede_dariduri_rework_info_streak")),
    ];
}
