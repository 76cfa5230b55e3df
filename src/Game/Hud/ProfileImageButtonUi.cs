namespace Zimoweave;

/// <summary>The player's picture on the map, from the level on at which it can be changed. A tap does that.</summary>
public sealed class ProfileImageButtonUi : RoundButton
{
    public ProfileImageButtonUi() : base("panda", () => GoToCosmetics(), 100) =>
        Active = Game.currentLevel >= ConfigVariables.LevelsBeforeAvatars;

    protected override void OnEnter()
    {
        Listen(new UiPopupInteraction(this, away: -500).OnFocusChangedAction, Refresh);
        Refresh();
    }

    /// <summary>The picture may have been changed in a popup.</summary>
    public void Refresh() => Icon.Picture = GameConstants.GetAvatarIcon(Player.PlayerAvatar);

    public static void GoToCosmetics(Action? then = null) => PopupManager.Instance.ShowPopupNow(PopupType.Cosmetics,
        onHideCallback: then,
        popupInfo: new(PopupGroup.Basic, PopupPlacement.None, PopupPlacementType.Settings, "Settings"));
}
