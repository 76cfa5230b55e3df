namespace Zimoweave;

/// <summary>Explains how the event with melting cones is played. A tap anywhere closes it.</summary>
public sealed class ZodedeDariduriReworkInfoPopup() : EventInfoPopup(EventName.ZodedeDariduriRework)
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
