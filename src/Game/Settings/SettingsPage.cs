/*
 * Builds the settings page from four blocks: switches, buttons to other popups, social buttons and
 * links. The switches for music and sound act on the audio manager, while the others write to
 * Player and mark the popup as changed, which makes it send them to the server when it is left.
 * The blocks are built once in the constructor; Refresh later updates only the account button and
 * the social buttons.
 */
namespace Zimoweave;

/// <summary>The page with the switches, and with buttons that lead to everything else that can be set.</summary>
public sealed class SettingsPage : Node
{
    /// <summary>
    /// This button is kept in a field because Refresh shows or hides it later. Field initialisers
    /// run before the constructor's body, so it exists when MakeButtons puts it into the grid.
    /// </summary>
    private readonly SettingButton saveProgressBtn = new("floppy-disk", AccountSyncPopup.TitleKey, () =>
        InfoPopup.OpenOnline(() => SettingsPopup.Show(PopupType.AccountSync)));

    public SettingsPage(SettingsPopup popup)
    {
        Width = Length.Fill;
        Layout = Layout.Column(28);
        Children = [MakeSwitches(popup), MakeButtons(), MakeSocialButtons(), MakeLinks()];
        // The search works only once Children is set, and it relies on the name given in
        // MakeButtons. If that name changes there but not here, the constructor throws.
        Find<SettingButton>("support")!.Add(new SupportNotifBadge());
    }

    private static Tray MakeSwitches(SettingsPopup popup) => new()
    {
        Padding = 12, Layout = Layout.Column(10),
        Children =
        [
            SettingRow.MakeMusicRow(), SettingRow.MakeSoundRow(),
            new SettingRow("light-bulb", "hint_helper", !Player.DisableHelper, isOn =>
            {
                // The save holds the opposite of the switch: turning the helper on stores
                // DisableHelper as false. The row for notifications works the same way, but
                // "mark_first" is stored as shown.
                Player.DisableHelper = !isOn;
                // Nothing is sent yet. The popup sends all such changes in one request when it is
                // left.
                popup.settingsChanged = true;
            }),
            new SettingRow("backhand-index-pointing-up", "mark_first", Player.TileSelectionActive, isOn =>
            {
                Player.TileSelectionActive = isOn;
                popup.settingsChanged = true;
            }),
            new SettingRow("bell", "notifications", !Player.DisableNotifications, isOn =>
            {
                Player.DisableNotifications = !isOn;
                popup.settingsChanged = true;
            })
            {
                // ProfilePage makes its scenery 140 higher on the same condition, to make up for
                // this row of 124 and its gap of 10. Change the two together.
                Active = NotificationController.IsAvailable,
            },
        ],
    };

    private Node MakeButtons() => new()
    {
        Width = Length.Fill, Layout = Layout.Grid(2, 20),
        Children =
        [
            new SettingButton("globe-showing-europe-africa", "language", () => SettingsPopup.Show(PopupType.Language))
            {
                // With a single language there is nothing to choose, so the button is hidden.
                Active = LanguageController.AvailableLanguages.Count() > 1,
            },
            new SettingButton("speech-balloon", "support", SupportDeskManager.Instance.OpenSupportDesk)
            {
                Name = "support", Active = SupportDeskManager.HasDesk,
                IsEnabled = SupportDeskManager.Instance.IsSupportDeskAvailable,
            },
            new SettingButton("graduation-cap", "lessons", () => SettingsPopup.Show(PopupType.ReplayTutorials))
            {
                Name = "lessons",
            },
            saveProgressBtn,
            new SettingButton("wastebasket", "delete_data", () => SettingsPopup.Show(PopupType.RequestDataDeletion))
            {
                Active = PopupManager.Exists(PopupType.RequestDataDeletion),
            },
        ],
    };

    private static Node MakeSocialButtons() => new()
    {
        Layout = Layout.Row(44),
        Children =
        [
            new SocialButton(SocialPage.Like), new SocialButton(SocialPage.Follow),
            new RoundButton("movie-camera", () => Util.OpenURL(GameConstants.tikTokProfileURL), 124),
        ],
    };

    private static Node MakeLinks() => new()
    {
        Layout = Layout.Row(20),
        Children =
        [
            new LinkButton("privacy_policy", () => Util.OpenURL(GameConstants.urlPrivacyPolicy)),
            new LinkButton("terms_of_service", () => Util.OpenURL(GameConstants.urlTermsAndConditions)),
            new Label("v" + Util.GetAppVersion) { FontSize = 36, Colour = Palette.Faint },
        ],
    };

    /// <summary>Updates the buttons. Only players without an account are offered to make one.</summary>
    public void Refresh()
    {
        // A null or empty PlatformID counts as having no account. Because this is checked on each
        // refresh, the button can vanish after an account has been made in another popup.
        saveProgressBtn.Active = PopupManager.Exists(PopupType.AccountSync) && string.IsNullOrEmpty(Player.PlatformID);
        foreach (var button in All<SocialButton>()) button.Refresh();
    }
}
