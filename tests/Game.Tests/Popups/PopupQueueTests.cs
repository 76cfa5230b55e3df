/// <summary>
/// Tests the queue of interactions that wait on the map, and the list of popups that feeds it. A
/// popup is put on the list by name, and AddToEnterInteraction or the end of a level moves it to
/// the map's queue, where NextPopup looks at it without running it. Cooldowns are measured against
/// Now, which the constructor fixes and the tests move forward by hours or days. Tests that ask
/// several times clear the map's queue in between, so that an earlier result isn't taken for a new
/// one.
/// </summary>
public class PopupQueueTests : GameTestBase
{
    private readonly List<string> ranSteps = [];

    /// <summary>
    /// Notes its name before it may throw, so that a failing step leaves a trace, too.
    /// </summary>
    private sealed class Step(List<string> ran, string name, int rank, bool fails = false) : ZimoInteraction
    {
        public override object Kind => name;
        public override int GetPriority() => rank;
        public override void Run()
        {
            ran.Add(name);
            if (fails) throw new InvalidOperationException(name);
        }
    }

    public PopupQueueTests() => Now = new(2026, 5, 4, 10, 0, 0, DateTimeKind.Utc);

    private static PopupQueue Queue => PopupQueue.Instance;
    private static SaveableQueue Map => Game.MapInteractionQueue;
    /// <summary>
    /// Null if nothing waits, or if the kind of the next interaction isn't a string.
    /// </summary>
    private static string? NextPopup => Map.PeekNext()?.Kind as string;
    private static void EndLevel(GameMode mode, bool passed = true) =>
        GameManager.OnEndGame.Raise(new LevelStats { gameMode = mode, passed = passed });

    [Fact]
    public void Queued_map_interactions_run_by_priority_and_a_failing_one_is_skipped()
    {
        // The second "a" has the highest rank but the same kind as the first. If it were accepted,
        // "a" would run first; instead it runs last, with the rank of 100. The equal ranks of "b"
        // and "c" keep their order of arrival.
        Step[] steps = [new(ranSteps, "a", 100), new(ranSteps, "b", 300, fails: true), new(ranSteps, "c", 300),
            new(ranSteps, "a", 900)];
        foreach (var step in steps) Map.AddInteraction(step);
        Map.RunNext();
        Map.RunNext();
        Map.RunNext();
        Assert.Equal(["b", "c", "a"], ranSteps);
        // The lower rank is added first, so running by priority would give "high low" here.
        foreach (var step in new Step[] { new(ranSteps, "low", 1), new(ranSteps, "high", 9) }) Map.AddInteraction(step);
        Map.RunAll();  // in the order in which they came
        Assert.Equal((0, "low high"), (Map.Count, string.Join(' ', ranSteps.TakeLast(2))));
    }

    [Fact]
    public void The_map_becomes_playable_even_if_its_last_interaction_fails()
    {
        Map.AddInteraction(new Step(ranSteps, "broken", 1, fails: true));
        ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
        // The state is reached only if the exception of the single waiting step doesn't stop the
        // map's start.
        Assert.True(Host.RunUntil(() => Game.mapState == SelectLevelState.Player));
        Assert.Equal(["broken"], ranSteps);
    }

    [Fact]
    public void Only_the_most_important_popup_of_each_list_opens_at_the_start()
    {
        Queue.AddToActivePopup("nwelcome");
        Queue.AddToActivePopup("supersale");
        Queue.AddToActivePopup("nobody_knows_it");
        Queue.AddToEnterInteraction();
        Assert.Equal((1, "supersale"), (Map.Count, NextPopup));
        // Makes room for a second round, which shows that the less important popup was kept on the
        // list and that the unknown name does no harm.
        Map.ClearAll();
        Queue.AddToEnterInteraction();
        Assert.Equal("nwelcome", NextPopup);
    }

    [Fact]
    public void A_popup_is_not_shown_again_during_its_cooldown()
    {
        Queue.SetCooldown("supersale");
        // The cooldown is in hours: the first try comes 6 minutes before its end, the second 6
        // minutes after it. The popup isn't added again in between, so a refused try must leave it
        // on the list.
        Now = Now.AddHours(Queue.Get("supersale")!.cooldown - .1);
        Queue.AddToActivePopup("supersale");
        Queue.AddToEnterInteraction();
        Assert.Null(NextPopup);
        Now = Now.AddHours(0.2);
        Queue.AddToEnterInteraction();
        Assert.Equal("supersale", NextPopup);
    }

    [Fact]
    public void A_popup_that_is_shown_at_once_no_longer_waits_for_its_turn()
    {
        Queue.AddToActivePopup("after_the_storm");
        Queue.Show("after_the_storm", () => true);  // the event is over
        // Removes what Show may have queued. Anything found after this would come from the waiting
        // list, which Show must have cleared of this popup.
        Map.ClearAll();
        Queue.AddToEnterInteraction();
        Assert.Null(NextPopup);
    }

    /// <summary>
    /// The question comes again after seven days, or ten after a "no", even if the game was closed in between.
    /// </summary>
    [Theory, InlineData(false, 6, 8), InlineData(true, 9, 11)]
    public void The_rating_question_returns_after_days_but_never_comes_in_the_first_session(
        bool isDeclined, int tooEarly, int onTime)
    {
        Player.SetLevelAndChapter(ConfigVariables.OnboardingRateUsUnlock + 2, false);
        SessionManager.isFirstSession = true;
        Assert.False(AsksForRating());
        SessionManager.isFirstSession = false;
        Assert.True(AsksForRating());
        PopupManager.Instance.ShowPopupNow(PopupType.RateUs);
        Queue.SetCooldown("rate_us");
        Host.Run(2);
        if (isDeclined) Host.Tap(App.Root.Find<RateUsPopup>()!.Find<QuietButton>()!);
        Host.Run(1);
        // Both days count from here, not from each other, so the second pass tests day 8 or 11 and
        // not the sum of the two.
        var start = Now;
        foreach (int day in new[] { tooEarly, onTime })
        {
            QuitAndRestart();
            Now = start.AddDays(day);
            Assert.Equal(day == onTime, AsksForRating());
        }

        static bool AsksForRating()
        {
            // Whatever the feature checks queue is thrown away, so that the answer depends on the
            // end of the level alone. A call isn't a mere question: it also ends a regular level.
            Map.ClearAll();
            MapChecks.CheckFeatures();
            Map.ClearAll();
            EndLevel(GameMode.Regular);
            return Map.HasInteraction("rate_us");
        }
    }

    [Fact]
    public void Only_campaign_and_raffle_levels_count_towards_the_next_popup()
    {
        Queue.AddToActivePopup("rush_hour");
        EndLevel(GameMode.ChampionsLottery);
        // Starts at 2 because the raffle level has counted as the first, and one more is left for
        // the end. With a duration of 5, the loop adds three regular levels to make four, and the
        // last EndLevel makes five. The timed levels in between would bring the popup too early if
        // they counted.
        for (int level = 2; level < Queue.Get("rush_hour")!.levelCooldownDuration; level++)
        {
            EndLevel(GameMode.Timed);
            EndLevel(GameMode.Regular);
        }
        Assert.Null(NextPopup);
        EndLevel(GameMode.Regular);
        Assert.Equal("rush_hour", NextPopup);
    }

    [Fact]
    public void Opening_the_dice_game_drops_all_other_waiting_popups()
    {
        // Something has to wait in the queue, or the zero at the end would prove nothing.
        Queue.Show("freegift", () => true);
        PopupManager.Instance.ShowPopupNow(PopupType.VedarudoStart);
        Host.Run(1);
        Host.Tap(App.Root.Find<VedarudoStartPopup>()!.Find<BigButton>("play")!);
        Assert.Equal(0, Map.Count);
    }

    [Fact]
    public void The_dice_game_opens_even_if_its_introduction_is_closed_by_escape()
    {
        PopupManager.Instance.ShowPopupNow(PopupType.VedarudoStart);
        Host.Run(1);
        // Escape leaves the introduction without its play button, so the dice game must open on
        // this way out as well.
        Host.Press(Key.Escape);
        Assert.True(Host.RunUntil(() => PopupManager.Instance.GetCurrentPopupType() == PopupType.Vedarudo));
    }
}
