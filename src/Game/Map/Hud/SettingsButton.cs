/*
 * Opens the settings popup on a tap and shows a badge while either the saved cosmetics or the
 * Cosmetics indicator reports news.
 */
namespace Zimoweave;

/// <summary>The button that opens the settings, with a mark while there is something new to wear.</summary>
public sealed class SettingsButton : RoundButton
{
    private readonly Badge newsBadge = new("!");

    public SettingsButton() : base("gear", OpenSettings, 100) => Add(newsBadge);

    protected override void OnEnter()
    {
        // Nothing here listens to the saved looks themselves, so a change of HasNewLooks shows
        // only at the next of these refreshes.
        Listen(new UiPopupInteraction(this, away: -500).OnFocusChangedAction, Refresh);
        Listen(Game.AttentionIndicatorSpawner.onIndicatorAdded, _ => Refresh());
        Listen(Game.AttentionIndicatorSpawner.onIndicatorRemoved, _ => Refresh());
        Refresh();
    }

    private void Refresh() => newsBadge.Active = Player.CosmeticsSave.HasNewLooks ||
        Game.AttentionIndicatorSpawner.IsIndicatorActive(AttentionIndicatorType.Cosmetics);

    private static void OpenSettings() => PopupManager.Instance.ShowPopupNow(PopupType.Settings,
        popupInfo: new(PopupGroup.Basic, PopupPlacement.None, PopupPlacementType.Settings, "Settings"));
}
