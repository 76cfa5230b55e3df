/*
 * Sets up named scenes for the mail, the choice between two accounts and the deletion of data,
 * each brought to one moment in a headless host. Most go through Open, which calls Begin for a
 * fixed date and player and then Show for a backdrop and a popup. Scenes that need another state
 * call Begin and Show themselves and make their change in between, because the popup should find
 * that state when it opens. Player, the device, the web services and the local server are shared
 * and reached globally, not through the host.
 */
using Zimoweave.LocalServices;

namespace Zimoweave.Gallery;

/// <summary>The mail, the choice between two accounts, and the deletion of a player's data.</summary>
public sealed class Account : Page
{
    public Account()
    {
        Play("mail", host => Open(host, PopupType.InGameMessages));
        Play("mail piles up", host =>
        {
            Begin(host);
            // The postcards get the ids "1" to "9". They are loaded after Begin has asked for the
            // messages and before Show, so the popup opens with them in place.
            Player.MessagePlayerSave.ReloadMessages([.. Enumerable.Range(1, 9).Select(i =>
                new MessageData { MessageId = $"{i}", Title = $"Postcard {i}" })], isWhole: false);
            Show(host, PopupType.InGameMessages);
        });
        Play("mail letter", host => OpenLetter(host));
        Play("mail letter with many gifts", host => OpenLetter(host, "Coin 300, Energy 50, BoosterShovel 2, "
            + "BoosterRocket 2, BoosterPaint 2"));
        // This is the long case for the layout: eleven kinds of gifts, and a sentence of 18
        // characters repeated 24 times, which makes 432 characters.
        Play("mail letter without an end", host =>
            OpenLetter(host, "Coin 300, Energy 50, BoosterShovel 2, BoosterRocket 2, "
            + "BoosterPaint 2, Ticket 1, Life 1, Jello 5, SkipAd 2, jigsaw_pack_epic 1, SeasonPassPoints 20",
            string.Concat(Enumerable.Repeat("Once upon a time. ", 24))));
        Play("mail on the map", host =>
        {
            Begin(host);
            ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
            host.Run(2);
            // Popups that have opened during the first two seconds are closed, so that they don't
            // cover the map. The map then gets two more seconds before the scene ends.
            PopupManager.Instance.CloseAllPopups();
            Game.ClearMapInteractions();
            host.Run(2);
        });
        Play("account sign in", host => Open(host, PopupType.AccountSync));
        Play("account choice", ChooseAccount);
        Play("account choice confirmed", host =>
        {
            ChooseAccount(host);
            // ChooseAccount must have run first, as the panel exists only once the choice is on
            // the screen.
            host.Tap(host.App.Root.Find<AccountPanel>("left")!);
            host.Run(1);
        });
        Play("account deletion", host => Open(host, PopupType.RequestDataDeletion));
        Play("account deletion countdown", host =>
        {
            Begin(host);
            // The request goes out before the popup opens, so the popup finds a deletion that has
            // already been asked for.
            SendRequest(host, WebServiceController.Instance.RequestDataDeletion(1));
            Show(host, PopupType.DataDeletionRequested);
        });
        Play("account deletion offline", host =>
        {
            Begin(host);
            // The device goes offline only after Begin, whose three requests still have to run
            // with the usual connection.
            Device.Instance.IsOnline = () => false;
            Show(host, PopupType.RequestDataDeletion);
        });
        Play("account deletion countdown offline", host =>
        {
            Begin(host);
            Device.Instance.IsOnline = () => false;
            Show(host, PopupType.DataDeletionRequested);
        });
        Play("account deleted", host => Open(host, PopupType.DataDeleted));
    }

    /// <summary>
    /// The fixed date keeps anything that depends on time the same from run to run. Level and coins
    /// are set before the requests, so that they are part of the player who is saved.
    /// </summary>
    private static void Begin(HeadlessHost host)
    {
        Events.BeginAt(host, new(2026, 3, 10, 12, 0, 0, DateTimeKind.Utc));
        Player.SetLevelAndChapter(61, false);
        Player.Currencies.Increase(Consumable.Coin, 950, "", "");
        SendRequest(host, WebServiceController.Instance.SyncFullPlayer());
        SendRequest(host, WebServiceController.Instance.ForceSaveFullPlayer());
        SendRequest(host, WebServiceController.Instance.GetInGameMessages());
    }

    /// <summary>
    /// Hands over the request and lets .3 seconds pass on the host for it to work. The end of the
    /// request isn't checked: a slower one would still be running when the next step begins.
    /// </summary>
    private static void SendRequest(HeadlessHost host, IEnumerator<Wait?> request)
    {
        WebServiceController.Instance.Request(request);
        host.Run(.3f);
    }

    private static void Open(HeadlessHost host, PopupType popup)
    {
        Begin(host);
        Show(host, popup);
    }

    private static void OpenLetter(HeadlessHost host, string? gifts = null, string? message = null)
    {
        Open(host, PopupType.InGameMessages);
        // The letter is changed after the list has opened but before the tap below, so the opened
        // letter shows the new gifts and text. A null argument keeps what the letter came with.
        var letter = Player.MessagePlayerSave.GetActiveMessages.Last();
        if (gifts != null) letter.Rewards = OfferFiles.ParseRewards(gifts);
        if (message != null) letter.Message = message;
        // The last button has to belong to the last active message, the one changed above. Another
        // button at the end of the popup would make this tap open something else.
        host.Tap(host.App.Root.Find<InGameMessagesPopup>()!.All<ZimoButton>().Last());
        host.Run(2);
    }

    private static void Show(HeadlessHost host, PopupType popup)
    {
        host.App.Root.Add(new Backdrop(CosmeticLoader.SelectedTheme));
        PopupManager.Instance.ShowPopupNow(popup);
        host.Run(2);
    }

    /// <summary>
    /// Gives the server a second account and signs in, which leads to the choice. The other account
    /// must be stored before the tap on "sign_in", or there would be nothing to choose from. It has
    /// level 128 and 4210 coins, so the two panels differ clearly from level 61 on this side.
    /// </summary>
    private static void ChooseAccount(HeadlessHost host)
    {
        Begin(host);
        LocalServer.Open().OtherAccounts = _ => ["another"];
        // The stash is itself JSON inside a JSON string, hence the escaped quotes. The levels
        // below are nested in the same way.
        LocalServer.Open().HandleRequest("core/savePlayerStash", """{"id":"another","stash":"{\"Coin\":\"4210\"}"}""");
        LocalServer.Open().HandleRequest("core/savePlayerProgress",
            """{"id":"another","levels":"{\"currentLevel\":\"128\"}"}""");
        Show(host, PopupType.AccountSync);
        host.Tap(host.App.Root.Find<BigButton>("sign_in")!);
        host.Run(1);
    }
}
