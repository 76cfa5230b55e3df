namespace Zimoweave;

/// <summary>
/// The button on the map that shows the player's avatar. A tap opens the choice of avatars and other looks, as soon as
/// the player has reached the level for that.
/// </summary>
public sealed class ProfileImageButtonUi : RoundButton
{
    private readonly Icon padlock = new("locked", 46)
    {
        IgnoresLayout = true, Anchor = Place.BottomRight, Offset = new(6, 6), Active = false,
    };

    private sealed class State { public bool Clicked; }

    /// <summary>True if the settings are to show the profile page when they open next.</summary>
    public static bool ProfileImageClicked
    {
        get => App.Get<State>().Clicked;
        set => App.Get<State>().Clicked = value;
    }

    public static bool CanBeChanged => Game.currentLevel >= ConfigVariables.LevelsBeforeAvatars;

    public ProfileImageButtonUi() : base("panda", GoToCosmetics, 100) => Add(padlock);

    protected override void OnEnter()
    {
        Listen(new UiPopupInteraction(this, away: -500).OnFocusChangedAction, Refresh);
        Refresh();
    }

    /// <summary>Shows the current avatar, which may have been changed in a popup.</summary>
    public void Refresh()
    {
        Icon.IconName = GameConstants.GetAvatarIcon(Player.PlayerAvatar);
        IsEnabled = CanBeChanged;
    }

    /// <summary>
    /// Shows a padlock while avatars are still locked, like the locked buttons at the bottom of the map.
    /// </summary>
    protected override void ShowEnabled()
    {
        Icon.Opacity = IsEnabled ? 1 : .35f;
        padlock.Active = !IsEnabled;
    }

    private static void GoToCosmetics()
    {
        if (!CanBeChanged) return;
        ProfileImageClicked = true;
        PopupManager.Instance.ShowPopupNow(PopupType.Cosmetics,
            popupInfo: new(PopupGroup.Basic, PopupPlacement.None, PopupPlacementType.Settings, "Settings"));
    }
}
