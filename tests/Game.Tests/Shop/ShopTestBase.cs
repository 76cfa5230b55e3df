/// <summary>The base of tests that buy things: a player on the map, and methods that tap on buttons.</summary>
public abstract class ShopTestBase : WorldTestBase
{
    /// <summary>
    /// Both halves are needed: a popup can be closed while UI input is still blocked, and then a
    /// tap would do nothing.
    /// </summary>
    protected static bool IsScreenFree => !PopupManager.Instance.IsAnyPopupOpened()
        && !InputBlockerController.IsInputBlocked(BlockerType.Ui);

    /// <summary>
    /// Takes the first visible button of type T in tree order, and any name will do if name is
    /// null. With no match First throws, so a missing button fails the test here. The 2.5 seconds
    /// afterwards let the tap's consequences play out before the caller goes on.
    /// </summary>
    protected void Tap<T>(string? name = null) where T : Button
    {
        var button = App.Root.All<T>()
            .First(candidate => candidate.IsVisible && (name == null || candidate.Name == name));
        Host.Tap(button);
        Host.Run(2.5f);
    }

    /// <summary>Opens the map, and removes everything that waits to be shown there.</summary>
    protected void StartOnMapWithoutOffers()
    {
        StartOnMap(40);
        // What waits is removed before the open popups are closed, so that none of it is left to
        // follow them.
        Game.ClearMapInteractions();
        PopupManager.Instance.CloseAllPopups();
        // For each of these offers the saved state or config is changed first, and then UpdateRun
        // lets its controller take notice.
        Player.EventConfigData.ZimoClub!.KillSwitch = 1;
        EventsManager.ZimoClubController.UpdateRun();
        Player.WelcomePackSave.WelcomePackFinished = true;
        EventsManager.Get<WelcomePackController>().UpdateRun();
        Player.DailyOfferSave.OfferPurchased();
        EventsManager.Get<DailyOfferController>().UpdateRun();
        Host.Run(1);
        Assert.True(IsScreenFree);
    }

    /// <summary>
    /// The JSON is a raw string with two dollar signs, so double braces insert a value and single
    /// ones belong to the JSON. Avatar 12 is the one that the holiday test looks for.
    /// </summary>
    protected static void Begin(EventName offer, string content, int version = 1)
    {
        Player.EventConfigData.Init();
        EventsManager.Instance.SetEvents(new Dictionary<string, List<string>>
        {
            [$"{offer}"] =
            [
                $$"""
                { "Version": {{version}}, "AvailableDuringOnboarding": true, "existingConfig": "{{content}}",
                  "freeAvatars": [{ "avatarType": 12 }],
                  "CustomConditions": { "DateStart": "2026-03-01", "DateEnd": "2026-03-21" } }
                """,
            ],
        });
        EventsManager.Instance.Find(offer)!.UpdateRun();
    }

    /// <summary>
    /// A short time, such as .1, leaves the shop in the middle of its opening.
    /// </summary>
    protected void OpenShop(float seconds = 2)
    {
        ShopVisit.Open();
        Host.Run(seconds);
    }

    /// <summary>Kills the game, starts it again, and connects it with the store.</summary>
    protected void KillAndReopenStore()
    {
        // World is assigned anew after the restart, so later lookups such as World.Shop.Find ask
        // the reopened store.
        KillAndRestart();
        World = Zimoweave.LocalServices.LocalServer.Open();
        PurchaseController.Instance.StartInit();
        RemoteConfigController.Instance.Init();
    }
}
