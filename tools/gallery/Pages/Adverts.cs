namespace Zimoweave.Gallery;

/// <summary>What players can get for watching an advert, and how they receive it.</summary>
public sealed class Adverts : Page
{
    public Adverts()
    {
        foreach (var (name, after) in new[] { ("offers", -1f), ("pays", 0), ("pays soon", .2f), ("flies", .5f) })
            Play($"advert life {name}", host =>
            {
                Begin();
                OpenLevel(host, 60);
                while (Game.livesCount > 0) Game.LoseLife(new(0, 0));
                host.RunUntil(() => host.App.Root.Find<AdButton>() != null);
                host.Run(2);
                if (after >= 0) Watch(host, after);
            });
        Play("advert time", host =>
        {
            Begin();
            OpenLevel(host, 60);
            PopupManager.Instance.ShowPopupNow(PopupType.TimeIsUp, new TimeIsUpParam(() => { }));
            host.Run(2);
        });
        foreach (var (name, after) in new[] { ("offers", -1f), ("flies", .2f) })
            Play($"advert energy {name}", host =>
            {
                Begin();
                ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
                host.Run(3);
                Open(host, PopupType.NoEnergy, 2);
                if (after >= 0) Watch(host, after);
            });
        Play("advert energy later", host =>
        {
            Begin();
            AdsController.Instance.GetAdPlacement<AdFreeEnergy>()!.cooldownUntil = Util.DateUtcNow.AddMinutes(14);
            ConfigVariables.GeoAdPlacementGroupOneTestActive = ConfigVariables.GeoAdPlacementGroupTwoTestActive = false;
            ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
            host.Run(3);
            Open(host, PopupType.NoEnergy, 2);
        });
        Play("advert energy on the map", host =>
        {
            Begin();
            Player.Currencies.Decrease(Consumable.Energy, 30, "", "");
            ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
            host.Run(3);
        });
        Play("advert streak offers", host => Win(host, -1));
        Play("advert streak offers, and little else", host => Win(host, -1, extras: 0));
        Play("advert streak pays", host => Win(host, .8f));
        Play("advert coins", host => Shop(host));
        Play("advert coins later", host =>
        {
            Shop(host, () =>
            {
                var offer = AdsController.Instance.GetAdPlacement<AdForCoin>()!;
                (offer.DailyCap, offer.dailyAdsShown, offer.lastAdWatchedDate) = (1, 1, Util.DateNow);
            });
        });
        Play("advert no more in the shop", host => Shop(host, () =>
        {
            AdDebugRows.EnableInterstitialsForTesting();
            Player.EventConfigData.InterstitialAdConfig!.DefaultRemoveAdsOffers = [new() { ProductId = "nap_t1_2" }];
            AdsController.Interstitials.removeAdsPopupShown = true;
        }));
        Play("advert doubles", host => Double(host, -1));
        Play("advert doubled", host => Double(host, .6f));
        Play("advert break", host =>
        {
            ExternalServices.Instance.AdNetwork = App.Get<LocalServices.FakeAdNetwork>();
            Begin();
            AdDebugRows.EnableInterstitialsForTesting();
            ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
            host.Run(2);
            AdsController.Instance.TryShowInterstitialWithAdBreak(AdPlacement.interstitialLevelPassed, () => { });
            host.Run(.34f);
        });
        foreach (int offers in (int[])[3, 1])
            Play($"advert no more {offers}", host =>
            {
                Begin();
                AdDebugRows.EnableInterstitialsForTesting();
                Player.EventConfigData.InterstitialAdConfig!.DefaultRemoveAdsOffers =
                    [.. Enumerable.Range(1, offers).Select(i => new RemoveAdsOffer
                    {
                        ProductId = $"nap_t1_{i}", Rewards = PurchaseController.Instance.GetProductData($"nap_t1_{i}")!.rewards,
                    })];
                host.App.Root.Add(new Backdrop(CosmeticLoader.SelectedTheme));
                Open(host, PopupType.RemoveAds, 2);
            });
        foreach (float after in (float[])[.8f, 4])
            Play($"advert no more thanks {after}", host =>
            {
                Begin();
                host.App.Root.Add(new Backdrop(CosmeticLoader.SelectedTheme));
                PopupManager.Instance.ShowPopupNow(PopupType.Reward,
                    new RewardParam([new(Consumable.Energy, 100)])
                        { purchased = true, title = "remove_ads_purchased", extraIcon = RemoveAdsController.IconName });
                host.Run(after);
            });
        Play("advert no more on the map", host =>
        {
            Begin();
            AdDebugRows.EnableInterstitialsForTesting();
            Player.EventConfigData.InterstitialAdConfig!.DefaultRemoveAdsOffers = [new() { ProductId = "nap_t1_2" }];
            AdsController.Interstitials.removeAdsPopupShown = true;
            ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
            host.Run(5);
        });
    }

    private static void Shop(HeadlessHost host, Action? before = null)
    {
        Begin();
        before?.Invoke();
        ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
        host.Run(3);
        Open(host, PopupType.Shop, 2);
    }

    private static void Double(HeadlessHost host, float after)
    {
        Begin();
        ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
        host.Run(3);
        PopupManager.Instance.ShowPopupNow(PopupType.Reward, new RewardParam(
            [new(Consumable.Coin, 300), new(Consumable.Energy, 40), new(Consumable.BoosterShovel, 2)])
            { giveAgain = () => { } });
        host.Run(4);
        if (after >= 0) Watch(host, after);
    }

    /// <summary>Wins a level after a streak of seven.</summary>
    private static void Win(HeadlessHost host, float after, int extras = 2)
    {
        Begin();
        ConfigVariables.CoinMultiplierEnabled = true;
        Player.AdsSave.Init();
        for (int i = 0; i < 7; i++) EndLevel(passed: true);
        Player.SetLevelAndChapter(60, false);
        OpenLevel(host, 60);
        Game.levelStats.beeSavedInLevel = extras;
        Game.levelStats.rewardedShellSolved = extras;
        WinLevel(host);
        host.Run(4);
        if (after >= 0) Watch(host, after);
    }

    private static void Begin()
    {
        Player.EventConfigData.Init();
        AdsController.Instance.Init();
    }

    /// <summary>Watches an advert, and waits for some seconds after the curtain has opened again.</summary>
    private static void Watch(HeadlessHost host, float after)
    {
        host.Tap(host.App.Root.Find<AdButton>()!);
        host.RunUntil(() => host.App.Root.Find<FilmTheatre>() is { OverlayOrder: < Layers.Transition - 1 }, 20);
        host.Run(after);
    }
}
