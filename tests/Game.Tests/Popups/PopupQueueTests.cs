public class PopupQueueTests : GameTest
{
    private readonly List<string> ran = [];

    private sealed class Step(List<string> ran, string name, int rank, bool fails = false, Patience waits = default)
        : ZimoInteraction
    {
        public override object Kind => name;
        public override int GetPriority() => rank;
        public override Patience Patience => waits;
        public override void Run()
        {
            ran.Add(name);
            if (fails) throw new InvalidOperationException(name);
        }
    }

    public PopupQueueTests() => Now = new(2026, 5, 4, 10, 0, 0, DateTimeKind.Utc);

    private static PopupQueue Queue => PopupQueue.Instance;
    private static SaveableQueue Map => Game.MapInteractionQueue;
    private static string? Next => Map.PeekNext()?.Kind as string;
    private static void EndLevel(GameMode mode, bool passed = true) =>
        GameManager.OnEndGame.Raise(new LevelStats { gameMode = mode, passed = passed });

    [Fact]
    public void The_most_important_runs_first_and_one_that_fails_is_passed_over()
    {
        foreach (var step in new Step[] { new(ran, "a", 100), new(ran, "b", 300, fails: true), new(ran, "c", 300),
            new(ran, "a", 900) }) Map.AddInteraction(step);
        Map.RunNext();
        Map.RunNext();
        Map.RunNext();
        Assert.Equal(["b", "c", "a"], ran);
    }

    [Fact]
    public void Between_two_puzzles_one_thing_comes_and_after_it_a_rest()
    {
        void Add(string name, int rank, Patience waits) => Map.AddInteraction(new Step(ran, name, rank, waits: waits));
        string Visit()
        {
            ran.Clear();
            while (Map.RunNext()) Map.TakeVisit();                // each opens something
            Map.EndVisit();
            return string.Join(' ', ran);
        }
        Add("news", 700, Patience.Rest);
        Add("older", 600, Patience.Rest);
        Assert.Equal("news", Visit());
        Add("news", 700, Patience.Rest);
        Assert.Equal("", Visit());
        Assert.Equal("older", Visit());                         // it has waited longest
        Add("invitation", 1, Patience.Visit);
        Assert.Equal("invitation", Visit());                    // comes once, and needs no rest
        Add("prize", 1, Patience.None);
        Add("result", 900, Patience.None);
        Assert.Equal("result prize", Visit());                  // what is due is due
        Add("news", 1, Patience.None);                          // now it can't wait any more
        Assert.Equal("news", Visit());
        Assert.Equal(0, Map.Count);
        Map.TakeVisit();                                          // a place comes alive
        Add("news", 700, Patience.Visit);
        Assert.Equal("", Visit());
        Assert.Equal("news", Visit());
    }

    [Fact]
    public void The_player_gets_the_map_though_the_last_thing_on_it_fails()
    {
        Map.AddInteraction(new Step(ran, "broken", 1, fails: true));
        ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
        Assert.True(Host.RunUntil(() => Game.mapState == SelectLevelState.Player));
        Assert.Equal(["broken"], ran);
    }

    [Fact]
    public void At_the_start_each_list_shows_one_popup_and_the_others_wait()
    {
        Queue.AddToActivePopup("nwelcome");
        Queue.AddToActivePopup("supersale");
        Queue.AddToActivePopup("nobody_knows_it");
        Queue.AddToEnterInteraction();
        Assert.Equal((1, "supersale"), (Map.Count, Next));
        Map.ClearAll();
        Queue.AddToEnterInteraction();
        Assert.Equal("nwelcome", Next);
    }

    [Fact]
    public void Who_goes_on_with_a_level_first_finds_the_gift_of_the_day_afterwards()
    {
        Queue.AddToActivePopup("daily_prize");
        Queue.AddToActivePopup("supersale");
        Queue.AddToEnterInteraction();
        Map.EndVisit();
        Assert.Equal((1, "daily_prize"), (Map.Count, Next));
    }

    [Fact]
    public void A_popup_rests_for_its_hours()
    {
        Queue.SetCooldown("supersale");                     // rests a day
        Now = Now.AddHours(23.9);
        Queue.AddToActivePopup("supersale");
        Queue.AddToEnterInteraction();
        Assert.Null(Next);
        Now = Now.AddHours(0.2);
        Queue.AddToEnterInteraction();
        Assert.Equal("supersale", Next);
    }

    [Fact]
    public void Only_levels_of_the_campaign_and_the_raffle_count()
    {
        Queue.AddToActivePopup("rush_hour");                // after every third level
        foreach (var mode in new[] { GameMode.Regular, GameMode.Timed, GameMode.Timed,
            GameMode.ChampionsLottery }) EndLevel(mode);
        Assert.Null(Next);
        EndLevel(GameMode.Regular);
        Assert.Equal("rush_hour", Next);
    }

    [Fact]
    public void Whoever_has_just_lost_is_asked_for_no_favour()
    {
        ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
        Host.Run(1);
        Queue.AddToActivePopup("rate_us");
        foreach (bool passed in new[] { false, true })
        {
            EndLevel(GameMode.Regular, passed);
            Assert.Equal("rate_us", Next);
            Map.RunNext();
            Assert.Equal(passed, PopupManager.Instance.IsPopupOpened(PopupType.RateUs));
        }
    }

    [Fact]
    public void On_a_visit_one_offer_comes_by_itself()
    {
        ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
        Host.Run(1);
        Queue.Show("freegift", () => true);
        Map.RunNext();
        Assert.True(PopupManager.Instance.IsPopupOpened(PopupType.FreeGift));
        bool hasComeUp = false;
        Queue.Show("supersale", () => !(hasComeUp = true));
        Map.RunNext();
        Assert.False(hasComeUp);
        Map.EndVisit();
        Queue.Show("supersale", () => !(hasComeUp = true));
        Map.RunNext();
        Assert.True(hasComeUp);
    }

    [Fact]
    public void Who_finds_a_popup_alone_is_not_shown_it_again_unless_it_is_a_result()
    {
        Queue.Show("zimodoku", () => true);
        Queue.Show("vedarudo", () => true, patience: Patience.None);
        Queue.Show("vedarudo", () => true);                 // now there is news, too
        foreach (var one in new[] { PopupType.ZimodokuEvent, PopupType.Vedarudo })
            PopupManager.OnPopupFocusChanged.Raise(one, true, 0);
        Assert.Equal((1, "vedarudo"), (Map.Count, Next));
    }

    [Fact]
    public void Who_begins_to_play_an_event_is_offered_nothing_more_and_loses_no_result()
    {
        Queue.AddToActivePopup("supersale");
        Queue.AddToEnterInteraction();
        Queue.Show("freegift", () => true);
        Queue.Show("vedarudo", () => true, patience: Patience.None);
        PopupManager.Instance.ShowPopupNow(PopupType.VedarudoStart);
        Host.Run(1);
        Host.Tap(App.Root.Find<VedarudoStartPopup>()!.Find<BigButton>("play")!);
        Assert.Equal("vedarudo", Next);
        Map.RemoveInteraction("vedarudo");
        Assert.Null(Next);
        Map.EndVisit();                                     // an offer keeps its turn
        Assert.Equal("freegift", Next);
    }
}
