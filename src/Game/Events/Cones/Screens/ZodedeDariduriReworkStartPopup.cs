/*
 * Gives the base popup the event's name and two text keys, takes its picture from the event's
 * controller, and lets the main button lead to the leaderboard popup.
 */
namespace Zimoweave;

/// <summary>Introduces the event with melting cones.</summary>
public sealed class ZodedeDariduriReworkStartPopup() : EventStartPopup(EventName.ZodedeDariduriRework,
    "zodede_dariduri_rework_desc_start_popup", "zodede_dariduri_rework_desc_end_popup")
{
    protected override Node Picture => EventsManager.Get<ZodedeDariduriReworkController>().MakeExplanation();
    protected override (string Text, Action Lead) MainButton => ("play", () =>
        PopupManager.Instance.ShowPopupLaterImmediately(PopupType.ZodedeDariduriRework,
            popupInfo: new("zodede_dariduri_v2_leaderboard")));
}
