namespace Zimoweave;

/// <summary>Shows one of two accounts to choose from: its level, its coins and the date of its installation.</summary>
public sealed class AccountPanel : ZimoButton
{
    public AccountPanel(AccountModel account, Action choose)
    {
        Width = 370;
        Height = 560;
        Radius = 56;
        Fill = Palette.Mist;
        Shadow = 14;
        Layout = Layout.Column(18);
        Padding = new(20, 30, 20, 30);
        int chapter = Math.Max(1, ChaptersSave.ChapterOf(account.levels));
        bool hasDate = account.installDate > 0 && account.installDate <= DateTime.MaxValue.Ticks;
        string installDate = hasDate ? Numbers.Format(new DateTime(account.installDate)) : "\u00a0";
        Children =
        [
            new PlacePicture(chapter, 0, isOnIslet: true) { Width = 300, Height = 250 },
            new Label(Text.Misc("level_number", ("number", account.levels + 1))) { FontSize = 62, Weight = 800 },
            new Node
            {
                Layout = Layout.Row(10), Children =
                [
                    new Icon("coin", 64), new Label(Numbers.Format(account.coins)) { FontSize = 52, Weight = 700 },
                ],
            },
            new Label(installDate) { FontSize = 38, Color = Palette.Soft },
        ];
        SetOnClickEvent(choose);
    }
}

public sealed partial class MyPlayer
{
    /// <summary>
    /// Switches to another account. Deletes the data of the current account from this device, and restarts the game,
    /// which then loads the data of the other one.
    /// </summary>
    public void SwitchAccount(string id, string platform)
    {
        ClearPlayerSave();
        WebServiceController.Instance.ForgetAccount();
        PlatformID = platform;
        IdentityVault.AdoptIdentity(id);
        UniqueID = id;
        Settings.tcaccepted = true;
        Settings.Save();
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.SplashScreen);
    }
}

/// <summary>
/// Offers to save the progress by signing in. Shown when the player has made some progress and has not signed in yet.
/// </summary>
public sealed class InteractionShowAccountSyncPopupLater : ZimoInteraction
{
    private static readonly PopupInfo info =
        new(PopupGroup.Basic, PopupPlacement.None, PopupPlacementType.Settings, "basic_settings_account_sync");

    public InteractionShowAccountSyncPopupLater() => priority = 300;

    public override void Run()
    {
        Player.Settings.accountPromptWaits = !Util.IsInternetEnabled;       // offline it can't help, so it comes again
        Player.Settings.Save();
        PopupManager.Instance.ShowPopupLater(PopupType.AccountSync, onHideCallback: Game.RunMapInteractionQueue,
            popupInfo: info);
    }
}
