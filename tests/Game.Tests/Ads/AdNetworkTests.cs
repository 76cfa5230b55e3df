/// <summary>Whatever an advert network does, each tap on an advert's button gets exactly one answer.</summary>
public sealed class AdNetworkTests : AdTestBase
{
    /// <summary>
    /// Collects the answers to all requests of a test in their order. xUnit creates a new instance
    /// for each test case, so the list starts empty.
    /// </summary>
    private readonly List<string> answers = [];

    private void RequestAd() => Placement<AdFreeEnergy>().ShowAd(() => answers.Add("paid"), () => answers.Add("not"));

    /// <summary>
    /// A time of 0 means that the answer comes during EndAd. After an ad has closed, the game waits
    /// for a late reward: one within 1.7 seconds still pays, and without one the refusal is there
    /// by 2.3 seconds.
    /// </summary>
    [Theory]
    [InlineData(AdOutcome.Seen, 0, "paid")]
    [InlineData(AdOutcome.ClosedEarly, 2.2f, "not")]
    [InlineData(AdOutcome.GiftComesLate, 1.7f, "paid")]
    [InlineData(AdOutcome.GiftComesTooLate, 2.2f, "not")]
    [InlineData(AdOutcome.CannotBeShown, 0, "not")]
    [InlineData(AdOutcome.NeverEnds, 121, "not")]
    public void Each_ad_request_gets_exactly_one_answer_whatever_the_ad_network_does(AdOutcome outcome,
        float secondsUntilAnswer, string answer)
    {
        StartAds(usesNetwork: true);
        AudioManager.Instance.PlayMusic(AudioType.MUSIC_Map);
        RequestAd();
        Assert.True(AudioManager.Instance.IsMusicPaused);
        EndAd(outcome);
        Assert.Equal(secondsUntilAnswer == 0 ? 1 : 0, answers.Count);
        Host.Run(secondsUntilAnswer + .1f);
        Assert.Equal(answer == "not", App.Root.Find<Notice>() != null);  // a player who gets nothing is told so
        // Leaves time for a second answer or a reward that comes too late; neither may add to the
        // list.
        Host.Run(3);
        Assert.Equal([answer], answers);
        // Only a paid ad uses up one of the day's ads, but the music goes on after each outcome.
        Assert.Equal((answer == "paid" ? 1 : 0, false),
            (Placement<AdFreeEnergy>().dailyAdsShown, AudioManager.Instance.IsMusicPaused));

        RequestAd();  // the next video ad can be seen
        EndAd(AdOutcome.Seen);
        Assert.Equal([answer, "paid"], answers);
    }

    [Fact]
    public void An_ad_that_still_waits_for_its_reward_fails_when_the_next_ad_starts()
    {
        StartAds(usesNetwork: true);
        AudioManager.Instance.PlayMusic(AudioType.MUSIC_Map);
        RequestAd();
        EndAd(AdOutcome.GiftComesTooLate);
        // One second is still within the wait for the reward, so the first request has no answer
        // until the next one forces it.
        Host.Run(1);
        RequestAd();
        Assert.Equal(["not"], answers);
        // By now the first ad's wait would have run out. It must not start the music again under
        // the second ad.
        Host.Run(2);
        Assert.True(AudioManager.Instance.IsMusicPaused);
        EndAd(AdOutcome.Seen);
        Host.Run(4);
        Assert.Equal(["not", "paid"], answers);
    }

    /// <summary>
    /// While the network has no video ad, the game asks it again after 2, 4, 8 … seconds and shows its own ads.
    /// </summary>
    [Fact]
    public void House_ads_are_shown_while_requests_to_the_ad_network_are_retried()
    {
        Network.HasAds = false;
        StartAds(usesNetwork: true);
        RequestAd();
        Assert.NotNull(Theatre);
        Host.Run(16);
        Assert.Equal(["paid"], answers);
        int requests = Network.Requests / 2;  // half of the requests are for each kind of advert
        // With pauses of 2, 4 and 8 seconds, requests come at about 0, 2, 6 and 14 seconds, which
        // makes 4 within 16.
        Assert.Equal(4, requests);
        Host.Run(128);
        // Pauses of 16, 32 and 64 seconds add requests at about 30, 62 and 126, which makes 7
        // within 144.
        Assert.Equal(7, Network.Requests / 2);
        Network.HasAds = true;
        // The pause stays at 64 seconds, so the next request comes at about 190, before this ends
        // at 209. A pause of 128 would put it at 254.
        Host.Run(65);
        Assert.True(Network.IsReady(AdKind.rewarded));
        Ads.ForceHouseAdOnce = true;
        RequestAd();
        // The network has an ad ready, but its buttons are missing, so the game's own ad was
        // shown.
        Assert.Null(Button($"{AdOutcome.Seen}"));
    }

    /// <summary>
    /// Drops the listener, so the game never hears back from this network, and keeps what Start was
    /// given for the test to read.
    /// </summary>
    private sealed class SilentNetwork : IAdNetwork
    {
        public (string User, bool HasConsent) StartedWith;
        public string Name => "listening";
        public void Start(string user, bool hasConsent, IAdNetworkListener listener) =>
            StartedWith = (user, hasConsent);
        public void Load(AdKind kind) { }
        public bool IsReady(AdKind kind) => throw new InvalidOperationException("not started");
        public void Show(AdKind kind, string placement) { }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_ad_network_gets_an_anonymous_id_and_the_consent_of_the_player(bool hasConsent)
    {
        var network = new SilentNetwork();
        // Must be in place before Ads.Init, which starts the network.
        ExternalServices.Instance.AdNetwork = network;
        Player.GoogleConsentAnswered = hasConsent;
        Player.EventConfigData.Init();
        Ads.Init();
        Assert.Equal((32, hasConsent), (network.StartedWith.User.Length, network.StartedWith.HasConsent));
        // Hyphens and case don't count, so the player's own id in another notation would fail too.
        Assert.DoesNotContain(Player.UniqueID!.Replace("-", ""), network.StartedWith.User,
            StringComparison.OrdinalIgnoreCase);
        RequestAd();
        Assert.NotNull(Theatre);  // this network never answers, so the game shows its own ad
    }
}
