namespace Zimoweave;

/// <summary>Introduces the event with melting cones.</summary>
public sealed class ZodedeDariduriReworkStartPopup()
    : EventStartPopup(EventName.ZodedeDariduriRework, "zodede_dariduri_rework")
{
    protected override string Description => "zodede_dariduri_rework_desc_start_popup";
    protected override string EndedDescription => "zodede_dariduri_rework_desc_end_popup";
    protected override Node Picture => EventsManager.Get<ZodedeDariduriReworkController>().MakeExplanation();
    protected override (string Text, Action Lead) MainButton => ("play", () =>
        PopupManager.Instance.ShowPopupLaterImmediately(PopupType.ZodedeDariduriRework,
            popupInfo: new("zodede_dariduri_v2_leaderboard")));
}

/// <summary>Explains how the event with melting cones is played. A tap anywhere closes it.</summary>
public sealed class ZodedeDariduriReworkInfoPopup()
    : EventInfoPopup(EventName.ZodedeDariduriRework, Text.LiveOps("zodede_dariduri_rework_title"))
{
    private static ZodedeDariduriReworkController Cones => EventsManager.Get<ZodedeDariduriReworkController>();

    protected override Node[] MakeExplanation() =>
    [
        Cones.MakeExplanation(),
        new PopupText(Text.LiveOps("zodede_dariduri_rework_info_melt")),
        Cones.MakeTiers(),
        new PopupText(Text.LiveOps("zodede_dariduri_rework_info_streak")),
    ];
}
