using Zimoweave.LocalServices;

/// <summary>Whatever an advert network does, each tap on an advert's button gets exactly one answer.</summary>
public sealed class AdNetworkTests : AdTest
{
    private readonly List<string> answers = [];

    private void Ask() => Offer<AdFreeEnergy>().ShowAd(() => answers.Add("paid"), () => answers.Add("not"));

    [Theory]
    [InlineData(AdOutcome.Seen, 0, "paid")]
    [InlineData(AdOutcome.ClosedEarly, 2.2f, "not")]
    [InlineData(AdOutcome.GiftComesLate, 1.7f, "paid")]
    [InlineData(AdOutcome.GiftComesTooLate, 2.2f, "not")]
    [InlineData(AdOutcome.CannotBeShown, 0, "not")]
    [InlineData(AdOutcome.NeverEnds, 121, "not")]
    public void Each_tap_has_one_answer(AdOutcome outcome, float after, string answer)
    {
        Begin(network: true);
        AudioManager.Instance.PlayMusic(AudioType.MUSIC_Map);
        Ask();
        Assert.True(AudioManager.Instance.IsMusicPaused);
        Answer(outcome);
        Assert.Equal(after == 0 ? 1 : 0, answers.Count);
        Host.Run(after + .1f);
        Assert.Equal(answer == "not", App.Root.Find<Notice>() != null);         // a player who gets nothing is told so
        Host.Run(3);
        Assert.Equal([answer], answers);
        Assert.Equal((answer == "paid" ? 1 : 0, false),
            (Offer<AdFreeEnergy>().dailyAdsShown, AudioManager.Instance.IsMusicPaused));

        Ask();                                                          // the next film can be seen
        Answer(AdOutcome.Seen);
        Assert.Equal([answer, "paid"], answers);
    }

    [Fact]
    public void One_that_waits_for_its_gift_is_answered_before_the_next()
    {
        Begin(network: true);
        AudioManager.Instance.PlayMusic(AudioType.MUSIC_Map);
        Ask();
        Answer(AdOutcome.GiftComesTooLate);
        Host.Run(1);
        Ask();
        Assert.Equal(["not"], answers);
        Host.Run(2);
        Assert.True(AudioManager.Instance.IsMusicPaused);
        Answer(AdOutcome.Seen);
        Host.Run(4);
        Assert.Equal(["not", "paid"], answers);
    }

    /// <summary>
    /// While the network has no film, the game asks it again after 2, 4, 8 … seconds and shows films of its own.
    /// </summary>
    [Fact]
    public void Without_a_film_the_game_shows_its_own()
    {
        Network.HasFilms = false;
        Begin(network: true);
        Ask();
        Assert.NotNull(Theatre);
        Host.Run(16);
        Assert.Equal(["paid"], answers);
        int requests = Network.Requests / 2;  // half of the requests are for each kind of advert
        Assert.Equal(4, requests);
        Host.Run(128);
        Assert.Equal(7, Network.Requests / 2);
        Network.HasFilms = true;
        Host.Run(65);
        Assert.True(Network.IsReady(AdKind.rewarded));
        Ads.ForceHouseAdOnce = true;
        Ask();
        Assert.Null(Button($"{AdOutcome.Seen}"));
    }

    private sealed class Listening : IAdNetwork
    {
        public (string User, bool HasConsent) Heard;
        public string Name => "listening";
        public void Start(string user, bool hasConsent, IAdNetworkListener hears) => Heard = (user, hasConsent);
        public void Load(AdKind kind) { }
        public bool IsReady(AdKind kind) => throw new InvalidOperationException("not started");
        public void Show(AdKind kind, string placement) { }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void It_learns_neither_who_the_player_is_nor_what_they_did_not_agree_to(bool agrees)
    {
        var network = new Listening();
        Outside.Instance.AdNetwork = network;
        Player.GoogleConsentAnswered = agrees;
        Player.EventConfigData.Init();
        Ads.Init();
        Assert.Equal((32, agrees), (network.Heard.User.Length, network.Heard.HasConsent));
        Assert.DoesNotContain(Player.UniqueID!.Replace("-", ""), network.Heard.User,
            StringComparison.OrdinalIgnoreCase);
        Ask();
        Assert.NotNull(Theatre);  // this network never answers, so the game shows its own film
    }
}
