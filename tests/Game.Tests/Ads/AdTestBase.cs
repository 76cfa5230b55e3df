/// <summary>
/// The base of tests with adverts. Unless a test asks for an advert network, the game shows films of its own.
/// </summary>
public abstract class AdTestBase : WorldTestBase
{
    protected static AdsController Ads => AdsController.Instance;
    protected static FakeAdNetwork Network => App.Get<FakeAdNetwork>();
    protected FilmTheatre? Theatre => App.Root.Find<FilmTheatre>();
    protected Button? Button(string name) => App.Root.Find<Button>(name);
    protected AdButton? WatchButton => App.Root.Find<AdButton>();

    protected static T Placement<T>() where T : AdPlacementBase, new() => Ads.GetAdPlacement<T>()!;

    protected void StartAds(bool usesNetwork = false)
    {
        Player.AcceptTC();
        ExternalServices.Instance.AdNetwork = usesNetwork ? Network : null;
        Player.EventConfigData.Init();
        SendRequest(Web.GetEventConfigData());
        Ads.Init();
        Host.Run(1);
    }

    /// <summary>Comes back to the game after so many seconds, by default enough for a new session.</summary>
    protected void ComeBack(double secondsAway = SessionManager.MaxAwaySeconds)
    {
        App.SetFocus(false);
        App.DeviceSleepTime += secondsAway;
        App.SetFocus(true);
    }

    /// <summary>Taps on the advert's button and watches the film to its end.</summary>
    protected void WatchAd()
    {
        Host.Tap(WatchButton!);
        Assert.True(Host.RunUntil(() => Theatre != null));
        Assert.True(Host.RunUntil(() => Theatre == null, 20));
        Host.Run(1.5f);
    }

    /// <summary>Ends the network's video ad with this outcome.</summary>
    protected void EndAd(AdOutcome outcome)
    {
        Assert.True(Host.RunUntil(() => Button($"{outcome}") != null));
        Host.Run(.5f);
        Host.Tap(Button($"{outcome}")!);
    }
}
