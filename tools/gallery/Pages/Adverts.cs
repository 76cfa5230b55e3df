/*
 * Shows the places where an advert is offered, and the moments after one has been watched. Each
 * scene first calls InitAds, then adjusts placements or settings, and only then opens the level,
 * map or popup that reads them. Where a scene takes a number of seconds, a negative one stops at
 * the offer, and zero or more taps the advert button through WatchAdvert and runs on for that
 * long. OpenShop, OpenReward and WinLevelAfterStreak prepare the longer ways to an offer.
 */
namespace Zimoweave.Gallery;

/// <summary>What players can get for watching an advert, and how they receive it.</summary>
public sealed class Adverts : Page
{
    public Adverts()
    {
        // With -1 the scene ends at the offer. The other numbers watch the advert and stop 0, .2
        // or .5 seconds after the curtain, so they catch the same animation at different moments.
        foreach (var (name, seconds) in new[] { ("offers", -1f), ("pays", 0), ("pays soon", .2f), ("flies", .5f) })
            Play($"advert life {name}", host =>
            {
                InitAds();
                // The loop below takes lives until none is left, so it doesn't depend on how many
                // the level starts with. The advert button comes some time later, which is why the
                // next step waits for it rather than for a fixed time.
                OpenLevel(host, 60);
                while (Game.livesCount > 0) Game.LoseLife(new(0, 0));
                host.RunUntil(() => host.App.Root.Find<AdButton>() != null);
                host.Run(2);
                if (seconds >= 0) WatchAdvert(host, seconds);
            });
        Play("advert time", host =>
        {
            InitAds();
            OpenLevel(host, 60);
            // The popup is opened directly, without waiting for the time of the level to run out.
            PopupManager.Instance.ShowPopupNow(PopupType.TimeIsUp, new TimeIsUpParam(() => { }));
            host.Run(2);
        });
        foreach (var (name, seconds) in new[] { ("offers", -1f), ("flies", .2f) })
            Play($"advert energy {name}", host =>
            {
                InitAds();
                ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
                host.Run(3);
                Open(host, PopupType.NoEnergy, 2);
                if (seconds >= 0) WatchAdvert(host, seconds);
            });
        Play("advert energy later", host =>
        {
            InitAds();
            // The cooldown ends 14 minutes from now, so the advert isn't available yet. It is set
            // after InitAds and before the map and the popup are opened.
            AdsController.Instance.GetAdPlacement<AdFreeEnergy>()!.cooldownUntil = Util.DateUtcNow.AddMinutes(14);
            ConfigVariables.GeoAdPlacementGroupOneTestActive = ConfigVariables.GeoAdPlacementGroupTwoTestActive = false;
            ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
            host.Run(3);
            Open(host, PopupType.NoEnergy, 2);
        });
        Play("advert energy on the map", host =>
        {
            InitAds();
            // The energy is taken before the map loads, so the map is built for a player who has
            // less of it.
            Player.Currencies.Decrease(Consumable.Energy, 30, "", "");
            ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
            host.Run(3);
        });
        Play("advert streak offers", host => WinLevelAfterStreak(host, -1));
        // With no extras the win has neither bees nor shells to add, in contrast to two of each in
        // the scene above.
        Play("advert streak offers, and little else", host => WinLevelAfterStreak(host, -1, extras: 0));
        Play("advert streak pays", host => WinLevelAfterStreak(host, .8f));
        Play("advert coins", host => OpenShop(host));
        Play("advert coins later", host =>
        {
            OpenShop(host, () =>
            {
                // One advert a day is allowed, and one was watched today, so the limit is reached.
                // All three values are needed to describe that state.
                var offer = AdsController.Instance.GetAdPlacement<AdForCoin>()!;
                (offer.DailyCap, offer.dailyAdsShown, offer.lastAdWatchedDate) = (1, 1, Util.DateNow);
            });
        });
        Play("advert no more in the shop", host => OpenShop(host, () =>
        {
            AdDebugRows.EnableInterstitialsForTesting();
            // The config has to exist by now: the exclamation mark checks nothing, and a null
            // would throw here.
            Player.EventConfigData.InterstitialAdConfig!.DefaultRemoveAdsOffers = [new() { ProductId = "nap_t1_2" }];
            AdsController.Interstitials.removeAdsPopupShown = true;
        }));
        Play("advert doubles", host => OpenReward(host, -1));
        Play("advert doubled", host => OpenReward(host, .6f));
        Play("advert break", host =>
        {
            // The network is exchanged before InitAds, so that the controller is set up with the
            // fake one already in place.
            ExternalServices.Instance.AdNetwork = App.Get<LocalServices.FakeAdNetwork>();
            InitAds();
            AdsController.Interstitials.removeAdsPopupShown = true;  // or that popup would open on the map
            AdDebugRows.EnableInterstitialsForTesting();
            ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
            host.Run(2);
            AdsController.Instance.TryShowInterstitialWithAdBreak(AdPlacement.interstitialLevelPassed, () => { });
            // A third of a second stops the scene while the break is still being shown.
            host.Run(.34f);
        });
        foreach (int offers in (int[])[3, 1])
            Play($"advert no more {offers}", host =>
            {
                InitAds();
                AdDebugRows.EnableInterstitialsForTesting();
                // Offers are numbered from 1, so 3 gives nap_t1_1 to nap_t1_3 and 1 gives just
                // nap_t1_1. The rewards come from the product data, and an id unknown there would
                // throw.
                Player.EventConfigData.InterstitialAdConfig!.DefaultRemoveAdsOffers =
                    [.. Enumerable.Range(1, offers).Select(i => new RemoveAdsOffer
                    {
                        ProductId = $"nap_t1_{i}",
                        Rewards = PurchaseController.Instance.GetProductData($"nap_t1_{i}")!.rewards,
                    })];
                // No map or level is loaded in this scene, so the popup needs a backdrop of its
                // own.
                host.App.Root.Add(new Backdrop(CosmeticLoader.SelectedTheme));
                Open(host, PopupType.RemoveAds, 2);
            });
        // The same thanks are caught twice, early after .8 seconds and late after 4.
        foreach (float seconds in (float[])[.8f, 4])
            Play($"advert no more thanks {seconds}", host =>
            {
                InitAds();
                host.App.Root.Add(new Backdrop(CosmeticLoader.SelectedTheme));
                PopupManager.Instance.ShowPopupNow(PopupType.Reward,
                    new RewardParam([new(Consumable.Energy, 100)])
                        { purchased = true, title = "remove_ads_purchased", extraIcon = RemoveAdsController.IconName });
                host.Run(seconds);
            });
        Play("advert no more on the map", host =>
        {
            InitAds();
            AdDebugRows.EnableInterstitialsForTesting();
            Player.EventConfigData.InterstitialAdConfig!.DefaultRemoveAdsOffers = [new() { ProductId = "nap_t1_2" }];
            AdsController.Interstitials.removeAdsPopupShown = true;
            ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
            host.Run(5);
        });
    }

    /// <summary>
    /// Runs prepare after InitAds, which could otherwise undo its changes, and before the map and
    /// the shop are built from them. A null prepare leaves the placements as InitAds made them.
    /// </summary>
    private static void OpenShop(HeadlessHost host, Action? prepare = null)
    {
        InitAds();
        prepare?.Invoke();
        ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
        host.Run(3);
        Open(host, PopupType.Shop, 2);
    }

    /// <summary>
    /// Shows a reward that can be given again. The giveAgain action is empty, so the doubling is
    /// only seen: the action adds nothing to the player's currencies.
    /// </summary>
    private static void OpenReward(HeadlessHost host, float seconds)
    {
        InitAds();
        ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
        host.Run(3);
        PopupManager.Instance.ShowPopupNow(PopupType.Reward, new RewardParam(
            [new(Consumable.Coin, 300), new(Consumable.Energy, 40), new(Consumable.BoosterShovel, 2)])
            { giveAgain = () => { } });
        host.Run(4);
        if (seconds >= 0) WatchAdvert(host, seconds);
    }

    /// <summary>Wins a level after a streak of seven.</summary>
    private static void WinLevelAfterStreak(HeadlessHost host, float seconds, int extras = 2)
    {
        InitAds();
        ConfigVariables.CoinMultiplierEnabled = true;
        Player.AdsSave.Init();
        // Seven passed levels in a row make the streak. The level is set to 60 afterwards, so that
        // it doesn't matter how far these wins have moved the player on.
        for (int i = 0; i < 7; i++) EndLevel(passed: true);
        Player.SetLevelAndChapter(60, false);
        OpenLevel(host, 60);
        // The counts belong to the running level, so they are written after it has been opened and
        // before it is won.
        Game.levelStats.beeSavedInLevel = extras;
        Game.levelStats.rewardedShellSolved = extras;
        WinLevel(host);
        host.Run(4);
        if (seconds >= 0) WatchAdvert(host, seconds);
    }

    /// <summary>
    /// Must run before a scene touches a placement or the interstitial config. The event data comes
    /// first, so that it is there when the controller starts.
    /// </summary>
    private static void InitAds()
    {
        Player.EventConfigData.Init();
        AdsController.Instance.Init();
    }

    /// <summary>Watches an advert, and waits for some seconds after the curtain has opened again.</summary>
    internal static void WatchAdvert(HeadlessHost host, float seconds)
    {
        host.Tap(host.App.Root.Find<AdButton>()!);
        // The wait ends once a theatre exists and its order is at least two below the transition
        // layer. If that layer were 10, an order of 9 would keep waiting and 8 would do. A missing
        // theatre doesn't match the pattern, so the wait also covers the time until it appears.
        host.RunUntil(() => host.App.Root.Find<FilmTheatre>() is { OverlayOrder: < ScreenLayers.Transition - 1 }, 20);
        host.Run(seconds);
    }
}
