using Zimoweave.LocalServices;

/// <summary>A game whose films can be had. Without a network they are the game's own.</summary>
public abstract class AdTest : WorldTest
{
    protected static AdsController Ads => AdsController.Instance;
    protected static PlayNetwork Network => App.One<PlayNetwork>();
    protected FilmTheatre? Theatre => App.Root.Find<FilmTheatre>();
    protected Button? Button(string name) => App.Root.Find<Button>(name);
    protected AdButton? Watch => App.Root.Find<AdButton>();

    /// <summary>On the player's own clock.</summary>
    protected static TimeSpan UntilTomorrow => Util.DateNow.Date.AddDays(1) - Util.DateNow;

    protected static T Offer<T>() where T : AdPlacementBase, new() => Ads.GetAdPlacement<T>()!;

    protected void Begin(bool network = false)
    {
        Player.AcceptTC();
        Outside.Instance.AdNetwork = network ? Network : null;
        Player.EventConfigData.Init();
        Ask(Web.GetEventConfigData());
        Ads.Init();
        Host.Run(1);
    }

    /// <summary>The next sitting of the player: they were away for so many seconds.</summary>
    protected void ComeBack(double after = SessionManager.Away)
    {
        App.SetFocus(false);
        App.Slept += after;
        App.SetFocus(true);
    }

    /// <summary>Taps on the button and sees the film to its end.</summary>
    protected void See()
    {
        Host.Tap(Watch!);
        Assert.True(Host.RunUntil(() => Theatre != null));
        Assert.True(Host.RunUntil(() => Theatre == null, 20));
        Host.Run(1.5f);
    }

    /// <summary>What the network's film comes to.</summary>
    protected void Answer(AdOutcome outcome)
    {
        Assert.True(Host.RunUntil(() => Button($"{outcome}") != null));
        Host.Run(.5f);
        Host.Tap(Button($"{outcome}")!);
    }
}
