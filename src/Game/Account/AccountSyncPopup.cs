namespace Zimoweave;

public enum AccountSyncPhase { SignIn = 0, ChooseProgress = 1, ConfirmChoice = 2, Info = 3 }

/// <summary>
/// Lets the player sign in, so that their progress is found again on every device. A player with two accounts chooses
/// the one to keep.
/// </summary>
public sealed class AccountSyncPopup : PopupBase
{
    private const int Coins = 200;
    private static readonly Reward prize = new(Consumable.Coin, Coins);
    private PopupCard card = null!;
    private bool isPaid;

    private static AccountManager Accounts => AccountManager.Instance;

    public AccountSyncPhase Phase { get; private set; }
    /// <summary>The coins that fly to their counter after the popup has closed.</summary>
    public override IEnumerable<Reward> UnshownRewards => isPaid ? [prize] : [];

    protected override Node Build() => card = MakeCard(AccountSyncPhase.SignIn,
    [
        new SceneryWindow(360, ZimoPose.Point) { StaysSmall = true },
        new PopupText(Text.Misc(TextKeyFor("account_sync_text"))),
        new RewardTile("coin", $"{Coins}"),
        new BigButton(Text.Misc("sign_in"), () => RunIfOnline(() => Start(SignIn()))) { Name = "sign_in" },
    ]);

    /// <summary>
    /// True if the server is the simulated one on this computer. Then signing in does not save the progress anywhere
    /// else, and only brings the coins.
    /// </summary>
    private static bool IsServerLocal => ExternalServices.Instance.Line != null;

    /// <summary>The key of the popup's title in the text table "Misc".</summary>
    public static string TitleKey => IsServerLocal ? "sign_in" : "save_progress";
    /// <summary>Returns the key of a text, or of its variant for the simulated server.</summary>
    private static string TextKeyFor(string text) => IsServerLocal ? text + "_here" : text;

    public override void Open()
    {
        base.Open();
        RunIfOnline(() => { });  // closes the popup at once if there is no network
    }

    /// <summary>
    /// Runs the action if there is a network. Otherwise tells the player that there is none, and closes the popup.
    /// </summary>
    private void RunIfOnline(Action action)
    {
        if (Util.IsInternetEnabled)
        {
            action();
            return;
        }
        PopupManager.Instance.ShowPopupLaterImmediately(PopupType.Info, new InfoParam("no_internet"));
        Close();
    }

    private PopupCard MakeCard(AccountSyncPhase phase, Node[] children)
    {
        Phase = phase;
        return new PopupCard(Text.Misc(TitleKey)) { Children = children };
    }

    /// <summary>Shows a new card for the next phase.</summary>
    private void SetupRoot(AccountSyncPhase phase, params Node[] children)
    {
        var oldCard = card;
        card = Add(MakeCard(phase, children));
        closeButton = card.Find<Button>("close");
        Start(ReplaceCard(card, oldCard));
    }

    /// <summary>Leaves the old card on the screen until the new one has been painted.</summary>
    private static Steps ReplaceCard(PopupCard card, PopupCard oldCard)
    {
        const float startScale = .92f;
        card.AppearsWhenPainted = true;
        card.Opacity = 0;  // so that the two cards are never visible together
        card.Scale = startScale;
        oldCard.Touchable = false;
        do yield return null; while (card is { IsPreparing: true, IsInTree: true });
        oldCard.Remove();
        card.Opacity = 1;
        card.Tween(.3f, t => card.Scale = startScale + (1 - startScale) * t, Ease.OutBack);
    }

    private Steps SignIn()
    {
        bool signedIn = false;
        Accounts.Login(() => signedIn = true);
        if (signedIn) yield return Start(BlockingRequest.Run(web => web.SyncSignInAccounts()));
        switch (signedIn ? Accounts.tempAccounts : null)
        {
            case null:
                if (signedIn) OfferAgain();
                ShowInfo("account_sync_error", ZimoPose.Sorry);
                break;
            case []:  // the player has signed in before
                LinkAccount();
                break;
            case [_]:  // this is the first time, and there is no other account
                LinkAccountAndPay();
                break;
            case [var first, var second, ..]:
                ShowAccountChoice(first, second);
                break;
        }
    }

    /// <summary>Lets the map offer the sign-in once more, because the server was silent.</summary>
    private static void OfferAgain()
    {
        Player.Settings.accountPromptWaits = true;
        Player.Settings.Save();
    }

    private void LinkAccountAndPay()
    {
        using (SaveSystem.DelaySaving(this, "an account and its coins"))
        {
            LinkAccount();
            Player.Currencies.Increase(Consumable.Coin, Coins, "reward_account_sync", "account_sync_popup");
        }
        isPaid = true;
        whenClosed = ShowCoins;
    }

    private void LinkAccount()
    {
        Player.PlatformID = AccountManager.TempPlatformID;
        ShowInfo(TextKeyFor("progress_saved"), ZimoPose.Cheer);
    }

    private static void ShowCoins() =>
        PopupManager.Instance.ShowPopupNow(PopupType.Reward, new RewardParam([prize]));

    private void ShowInfo(string text, ZimoPose pose) => SetupRoot(AccountSyncPhase.Info,
        new SceneryWindow(360, pose) { StaysSmall = true }, new PopupText(Text.Misc(text)),
        new BigButton(Text.Misc("ok"), Close) { Name = "ok" });

    // ---- two accounts
    private void ShowAccountChoice(AccountModel first, AccountModel second)
    {
        SetupRoot(AccountSyncPhase.ChooseProgress, new PopupText(Text.Misc("choose_progress")), new Node
        {
            Layout = Layout.Row(28), Children = [Panel("left", first, second), Panel("right", second, first)],
        });

        AccountPanel Panel(string name, AccountModel keep, AccountModel remove) =>
            new(keep, () => RunIfOnline(() => Confirm(keep, remove, GoBack))) { Name = name };

        void GoBack() => ShowAccountChoice(first, second);
    }

    private void Confirm(AccountModel keep, AccountModel remove, Action goBack) => SetupRoot(
        AccountSyncPhase.ConfirmChoice,
        new AccountPanel(keep, () => { }) { Touchable = false },
        new PopupText(Text.Misc("confirm_progress")),
        new BigButton(Text.Misc("keep_this"),
            () => RunIfOnline(() => Start(UpdateDatabaseForChoice(keep.uniqueID, remove.uniqueID))))
        {
            Name = "confirm", IsCostly = true,
        },
        new QuietButton(Text.Misc("go_back"), () => RunIfOnline(goBack)) { Name = "cancel" });

    /// <summary>Changes the account only after the server has confirmed the choice.</summary>
    private Steps UpdateDatabaseForChoice(string keep, string remove)
    {
        bool isConfirmed = false;
        yield return Start(BlockingRequest.Run(
            web => web.UpdatePlayersMapUniqueIDs(keep, remove, () => isConfirmed = true)));
        if (!isConfirmed)
        {
            OfferAgain();
            Notice.Show(Text.Misc("no_answer"), "offline");
            yield break;
        }
        var web = WebServiceController.Instance;
        if (keep != Player.UniqueID) whenClosed = () => Player.SwitchAccount(keep, AccountManager.TempPlatformID);
        else
        {
            web.Request(web.ForceSaveFullPlayer());
            web.Request(web.SavePlayerEventData());
        }
        LinkAccount();
    }
}
