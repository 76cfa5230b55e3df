/*
 * Shows the settings page and the profile page as two tabs of one popup. The constructor creates
 * pages and tabs, AfterOnSnow picks the first page, and Build only arranges what exists already.
 * SetPopupScreenState is the one place that switches pages. The pages hold a reference to the
 * popup and set settingsChanged on it, and OnLeave turns that into a single request to the server.
 * OnFocus refreshes both pages, since popups opened through Show can change what they display.
 */
namespace Zimoweave;

public enum SettingState { Settings = 0, Profile = 1 }

/// <summary>The popup with the settings and the player's profile.</summary>
public sealed class SettingsPopup : PopupBase
{
    private readonly SettingsPage settingsPage;
    private readonly ProfilePage profilePage;
    private readonly Tab settingsButton, profileButton;
    private readonly Badge newsBadge = new("!") { Offset = new(-8, 6) };
    /// <summary>
    /// Set in AfterOnSnow and read in Build, so it relies on that order. Its default is the
    /// settings page.
    /// </summary>
    private SettingState firstPage;
    /// <summary>True if the tutorial about the player's picture leads through this popup.</summary>
    private bool isTutorial;

    /// <summary>True if a setting has changed that the server stores, too.</summary>
    public bool settingsChanged;

    public SettingsPopup()
    {
        settingsPage = new SettingsPage(this);
        profilePage = new ProfilePage(this);
        settingsButton = new Tab("gear", Text.Misc("settings"), () => SetPopupScreenState(SettingState.Settings));
        profileButton = new Tab(GameConstants.GetAvatarIcon(Player.PlayerAvatar), Text.Misc("profile"),
            () => SetPopupScreenState(SettingState.Profile));
        profileButton.Add(newsBadge);
    }

    protected override void AfterOnSnow(object? param)
    {
        firstPage = ProfileImageButtonUi.ProfileImageClicked ? SettingState.Profile : SettingState.Settings;
        // The click is used up here; otherwise the next opening from elsewhere would start on the
        // profile page, too.
        ProfileImageButtonUi.ProfileImageClicked = false;
        // Any other parameter, null included, opens the popup without the tutorial.
        isTutorial = param is TutorialType.Avatar;
        var cosmetics = Player.CosmeticsSave;
        cosmetics.UserClickedIndicator = true;
        cosmetics.Save();
        Game.AttentionIndicatorSpawner.RemoveIndicator(AttentionIndicatorType.Cosmetics);
        // looks for answers from support soon, because the player can write to support here
        Game.lastSupportToolChangesCheck = default;
        // Rename on the profile page asks this filter, so it is prepared before the player can
        // enter a name.
        ProfanityFilter.Instance.Init();
    }

    protected override Node Build()
    {
        // Gives both pages and both tabs their state before they are put into the card, so that
        // only one page is active from the start.
        SetPopupScreenState(firstPage);
        return new PopupCard(Text.Misc("settings"))
        {
            Width = 940, Padding = new(40, 138, 40, 40),
            Children =
            [
                new SceneryWindow(480, new StandingIcon("gear", 250) { Offset = new(170, 60) },
                    new Zimo(350, ZimoPose.Look) { Anchor = Place.Bottom, Offset = new(-100, -36) })
                {
                    OnlyBesideText = true,
                },
                new Tray
                {
                    Height = 124, Padding = 12, Layout = Layout.Row(8), Children = [settingsButton, profileButton],
                },
                new Node { Width = Length.Fill, Layout = Layout.Pages, Children = [settingsPage, profilePage] },
            ],
        };
    }

    protected override void OnArrived()
    {
        // The search for an AvatarTutorial keeps a second one from being added on top of the first
        // if this runs again.
        if (isTutorial && !Player.IsTutorialCompleted(TutorialType.Avatar) && Find<AvatarTutorial>() == null)
            StartTutorial();
    }

    /// <summary>
    /// Starts the tutorial on the profile page. A quick player may have turned to the other page meanwhile, where there
    /// would be nothing to tap.
    /// </summary>
    private void StartTutorial()
    {
        // The page must be active before the tutorial is added, because the tutorial points at the
        // picture on it.
        SetPopupScreenState(SettingState.Profile);
        Add(new AvatarTutorial(profilePage.Avatar, ChooseAvatar, Text.Misc("choose_avatar")));
    }

    private void ChooseAvatar()
    {
        // Runs the picture's own tap handler, so the tutorial leads the same way as a normal tap.
        // The tutorial then counts as completed, whatever the player chooses afterwards.
        profilePage.Avatar.OnTap?.Invoke();
        Player.Tutorials.Complete(TutorialType.Avatar);
    }

    public void SetPopupScreenState(SettingState state)
    {
        // Both pages and both tabs are derived from the one value, so they can't disagree. Setting
        // the same state again does no harm, which StartTutorial relies on.
        settingsPage.Active = state == SettingState.Settings;
        profilePage.Active = state == SettingState.Profile;
        settingsButton.IsChosen = settingsPage.Active;
        profileButton.IsChosen = profilePage.Active;
    }

    /// <summary>Opens another popup in front of the settings.</summary>
    public static void Show(PopupType type, object? param = null, Action? onHidden = null) =>
        PopupManager.Instance.ShowPopupNow(type, param, onHideCallback: onHidden,
            popupInfo: new(PopupGroup.Basic, PopupPlacement.None, PopupPlacementType.Settings, type.ToString()));

    protected override void OnFocus()
    {
        settingsPage.Refresh();
        profilePage.Refresh();
        // The tab shows the player's picture as its icon, so it has to follow a change of avatar
        // just as the profile page does.
        profileButton.Icon.IconName = GameConstants.GetAvatarIcon(Player.PlayerAvatar);
        newsBadge.Active = Player.CosmeticsSave.HasNewLooks;
    }

    protected override void OnLeave()
    {
        base.OnLeave();
        if (!settingsChanged) return;
        // These four fields are sent whichever of them has changed. A new setting that sets
        // settingsChanged must be added to this list, or its value won't be part of the request.
        Server.Request(Server.SavePlayerSettings(
            nameof(MyPlayerSave.disableHelper), nameof(MyPlayerSave.disableNotifications),
            nameof(MyPlayerSave.playerName), nameof(MyPlayerSave.tileSelection)));
    }
}
