/// <summary>
/// Drives the settings popup and the popups around it by taps, typing and key presses, and checks
/// what reaches the player's data, the wallet and the texts on the screen. Open shows a popup and
/// runs the host for a second, so that a test starts with one that has had time to appear.
/// OpenProfile does the same for the profile page, and LeaveAndReturn plays a player who switches
/// to another app and back. Since the settings live in shared objects such as Player and
/// AudioManager, tests set the values they depend on before they open the popup.
/// </summary>
public class SettingsTests : GameTestBase
{
    /// <summary>
    /// T must be the class that belongs to the popup type, or the cast throws.
    /// </summary>
    private T Open<T>(PopupType type, object? param = null) where T : PopupBase
    {
        PopupManager.Instance.ShowPopupNow(type, param);
        Host.Run(1);
        return (T)PopupManager.Instance.RetrievePopupBaseByType(type)!;
    }

    /// <summary>
    /// The popup gets no parameter here. The flag chooses the page, so it has to be set before the
    /// popup opens.
    /// </summary>
    private SettingsPopup OpenProfile()
    {
        ProfileImageButtonUi.ProfileImageClicked = true;
        return Open<SettingsPopup>(PopupType.Settings);
    }

    [Fact]
    public void Each_settings_switch_takes_effect_at_once()
    {
        // The array is fixed before the first tap, so the second round hits the same switches and
        // turns each one back.
        var toggles = Open<SettingsPopup>(PopupType.Settings).All<ZimoToggle>()
            .Where(toggle => toggle.IsVisible).ToArray();
        foreach (var toggle in toggles) Host.Tap(toggle);
        Assert.True(AudioManager.Instance.isMusicMuted && AudioManager.Instance.isSfxMuted);
        // Where notifications aren't available, their setting is expected to stay false.
        Assert.Equal((true, NotificationController.IsAvailable), (Player.DisableHelper, Player.DisableNotifications));
        Assert.True(Player.TileSelectionActive);
        foreach (var toggle in toggles) Host.Tap(toggle);
        Assert.False(AudioManager.Instance.isMusicMuted || Player.DisableHelper);
    }

    [Fact]
    public void A_popup_over_the_avatar_tutorial_does_not_duplicate_the_tutorial()
    {
        ProfileImageButtonUi.ProfileImageClicked = true;
        var popup = Open<SettingsPopup>(PopupType.Settings, TutorialType.Avatar);
        // The info popup covers the settings and uncovers them when it closes. The tutorial must
        // survive that as a single, visible node.
        Open<InfoPopup>(PopupType.Info, new InfoParam("no_internet")).Close();
        Host.Run(2);
        Assert.True(Assert.Single(popup.All<AvatarTutorial>()).IsVisible);
    }

    /// <summary>
    /// A phone's window has no room for the scene. In a wide window the scene stays when the player turns the pages.
    /// </summary>
    [Fact]
    public void In_a_wide_window_the_settings_fill_the_screen_with_their_scene()
    {
        App.Resize(1600, 900);
        var popup = Open<SettingsPopup>(PopupType.Settings);
        var scene = Assert.Single(popup.Children.OfType<PictureWindow>(), window => window.IsVisible);
        popup.SetPopupScreenState(SettingState.Profile);
        Host.Run(1);
        // It must be the same object, not an equal new one: turning the page may not rebuild the
        // scene.
        Assert.Same(scene, Assert.Single(popup.Children.OfType<PictureWindow>(), window => window.IsVisible));
        Assert.True(popup.popuper.fillsScreen);
        App.Resize(450, 975);
        Host.Run(1);
        Assert.False(popup.popuper.fillsScreen);
        // In the narrow window the scene is faded out, so its opacity is checked and not its
        // presence.
        Assert.Equal(0, scene.Opacity);
    }

    [Theory]
    [InlineData("Anna <b>", true)]
    [InlineData("   ", false)]
    [InlineData("\u3164\u200B", false)]  // invisible
    [InlineData("Fuckface", false)]
    public void A_name_is_taken_as_typed_or_refused(string name, bool isAccepted)
    {
        Player.PlayerName = "Old";
        var popup = OpenProfile();
        var box = popup.Find<TextBox>()!;
        Host.Tap(box);
        // Three presses delete the three letters of "Old".
        for (int i = 0; i < 3; i++) Host.Press(Key.Backspace);
        Host.Type(name);
        Host.Press(Key.Enter);
        // An accepted name keeps even its angle brackets. After a refusal the box shows the old
        // name again, and the settings don't count as changed.
        Assert.Equal(isAccepted ? name : "Old", Player.PlayerName);
        Assert.Equal((isAccepted, Player.PlayerName), (popup.settingsChanged, box.Text));
    }

    [Theory]
    [InlineData(-1, false)]
    [InlineData(0, true)]
    public void The_cosmetics_button_names_its_unlock_level_until_it_is_reached(int levelsAbove, bool isUnlocked)
    {
        // The two cases lie on either side of the limit: one level below it is locked, and the
        // limit itself is unlocked. The tip names a number one higher than the limit that
        // currentLevel is compared with.
        Player.Levels.currentLevel = ConfigVariables.LevelsBeforeAvatars + levelsAbove;
        var page = OpenProfile().Find<ProfilePage>()!;
        var cosmeticsButton = page.Find<BigButton>()!;
        string level = Text.Misc("unlocks_at_level_number", ("NUMBER", ConfigVariables.LevelsBeforeAvatars + 1));
        Host.Tap(cosmeticsButton);
        Host.Run(1);
        Assert.Equal(isUnlocked, PopupManager.Instance.IsPopupOpened(PopupType.Cosmetics));
        // When the button is unlocked, null is expected, which means that no bubble is there at
        // all.
        Assert.Equal(isUnlocked ? null : level, App.Root.Find<ToolTipBubble>()?.All<Label>().Single().Text);
        if (isUnlocked) return;
        page.Up<SettingsPopup>()!.SetPopupScreenState(SettingState.Settings);  // the tip goes with its page
        Assert.Null(App.Root.Find<ToolTipBubble>());
        Assert.True(cosmeticsButton.IsEnabled);
    }

    /// <summary>The visit is paid even if the player closed the popup before the web page came.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void Visiting_the_social_media_page_pays_only_once(bool isClosed)
    {
        int coins = Wallet.Get(Consumable.Coin);
        var popup = Open<SocialLikePopup>(PopupType.SocialLike, new SocialParam(SocialPage.Follow));
        // Coming back without having tapped the button must not count as a visit.
        LeaveAndReturn();
        Assert.False(Player.Settings.claimedInstagramFollowReward);
        var visitButton = popup.Find<BigButton>()!;
        Host.Tap(visitButton);
        // Two taps and, further down, two returns must together pay one reward.
        Host.Tap(visitButton);
        if (isClosed) popup.Close();
        Host.Run(1);
        LeaveAndReturn();
        LeaveAndReturn();
        Assert.True(Player.Settings.claimedInstagramFollowReward);
        Assert.Equal(coins + GameConstants.instagramFollowCoinRewardAmount, Wallet.Get(Consumable.Coin));
    }

    [Fact]
    public void Choosing_a_language_changes_all_texts_at_once_and_keeps_the_popup_open()
    {
        ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
        CloseMapPopups();
        // The watcher has to exist before the trouble is raised, because it puts up the notice
        // whose text is compared below.
        App.Get<StorageErrorCard.Watcher>();
        Preferences.Current.OnTrouble.Raise(StorageTrouble.DiskFull);
        Open<SettingsPopup>(PopupType.Settings);
        var popup = Open<LanguagePopup>(PopupType.Language);
        string textBefore = ReadTexts<PlayCorner>(), noticeBefore = ReadTexts<StorageErrorCard>();
        // The button is labelled in its own language, while the stored setting uses the English
        // name, "German".
        var german = popup.All<ZimoButton>().Single(button => button.Find<Label>()?.Text == "Deutsch");
        Host.Tap(german);
        Host.Run(1);
        Assert.Equal("German", Player.SelectedLanguage);
        Assert.True(popup.IsVisible && !german.Touchable);
        Assert.NotEqual(textBefore, ReadTexts<PlayCorner>());
        Assert.NotEqual(noticeBefore, ReadTexts<StorageErrorCard>());
        Assert.Equal("Sprache", popup.Find<Ribbon>()!.Title.Text);
        popup.Close();
        Host.Run(1);
        // The settings popup was underneath during the change, so its texts are read once the
        // language popup is gone.
        Assert.Contains("Einstellungen", ReadTexts<SettingsPopup>());

        string ReadTexts<T>() where T : Node =>
            string.Join(' ', App.Root.Find<T>()!.All<Label>().Select(label => label.Text));
    }

    /// <summary>
    /// The step after the focus returns gives the game a chance to react before the test goes on.
    /// </summary>
    private void LeaveAndReturn()
    {
        App.SetFocus(false);
        App.SetFocus(true);
        Host.Step();
    }

    [Fact]
    public void The_game_begins_only_when_its_terms_are_accepted()
    {
        bool hasContinued = false;
        PopupManager.Instance.ShowPopupNow(PopupType.AcceptTC, onHideCallback: () => hasContinued = true);
        Host.Run(1);
        // Escape must not get round the terms: the hide callback, which lets the game go on, may
        // not run yet.
        App.Input.Press(Key.Escape);
        Host.Run(1);
        Assert.False(hasContinued);
        Host.Tap(PopupManager.Instance.RetrievePopupBaseByType(PopupType.AcceptTC)!.Find<BigButton>("accept")!);
        Host.Run(1);
        Assert.True(hasContinued && Player.TCAccepted);
    }
}
