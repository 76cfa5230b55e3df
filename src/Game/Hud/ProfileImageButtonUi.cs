namespace Zimoweave;

/// <summary>The player's picture on the map. A tap changes it, as soon as it can be changed.</summary>
public sealed class ProfileImageButtonUi : RoundButton
{
    private sealed class Last { public bool Clicked; }

    /// <summary>The next time the settings open they show the profile.</summary>
    public static bool ProfileImageClicked
    {
        get => App.One<Last>().Clicked;
        set => App.One<Last>().Clicked = value;
    }

    public static bool CanBeChanged => Game.currentLevel >= ConfigVariables.LevelsBeforeAvatars;

    private readonly Icon padlock = new("locked", 46)
    {
        Loose = true, Anchor = Place.BottomRight, Offset = new(6, 6), Active = false,
    };

    public ProfileImageButtonUi() : base("panda", GoToCosmetics, 100) => Add(padlock);

    protected override void OnEnter()
    {
        Listen(new UiPopupInteraction(this, away: -500).OnFocusChangedAction, Refresh);
        Refresh();
    }

    /// <summary>The picture may have been changed in a popup.</summary>
    public void Refresh() =>
        (Icon.Picture, Interactable) = (GameConstants.GetAvatarIcon(Player.PlayerAvatar), CanBeChanged);

    /// <summary>Until then it is locked as the doors below are.</summary>
    protected override void ShowInteractable() => (Icon.Opacity, padlock.Active) = (Interactable ? 1 : .35f, !Interactable);

    private static void GoToCosmetics()
    {
        if (!CanBeChanged) return;
        ProfileImageClicked = true;
        PopupManager.Instance.ShowPopupNow(PopupType.Cosmetics,
            popupInfo: new(PopupGroup.Basic, PopupPlacement.None, PopupPlacementType.Settings, "Settings"));
    }
}
