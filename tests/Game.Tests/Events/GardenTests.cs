/*
 * Drives the flower fest by raising the game's level-over event and checks flowers, win streak,
 * coins and event state. Begin announces a configuration, EndLevel reports a level to the
 * controller, and the player's record shows what came of it. Milestones are paid together with the
 * level that reaches them, while the prize for the rank needs the server's answer after the end.
 * Several tests restart the game or merge a server copy to see that nothing is paid twice, and
 * others run the popups to check what is shown and when.
 */
using Newtonsoft.Json.Linq;

/// <summary>The flower fest: what a level is worth, what is paid on the way, how it ends, and what is seen.</summary>
public sealed class GardenTests : EventTestBase
{
    private static RadiviRozoEventController Fest => Event<RadiviRozoEventController>();
    /// <summary>
    /// Looked up again at each use, so after a restart or a new version the tests read the current
    /// record and not one they held on to.
    /// </summary>
    private static RadiviRozoPlayerData Data => Fest.PlayerData;

    private void Begin(int version = 1, double hours = 30, object? extraFields = null)
    {
        // Each milestone pays as many coins as it needs flowers, so the coins tell which ones were
        // paid: 3 + 8 = 11 for two, 3 + 8 + 10 = 21 for three. The last, at 1000, stays out of
        // reach. Ranks 1 to 5 all win 500 coins, so the player's exact place doesn't matter.
        var config = Config(version, hours, new
        {
            MaxPlayers = 5,
            PlacementRewards = Enumerable.Range(1, 5)
                .Select(rank => new RankRewards(rank, [new(Consumable.Coin, 500)])),
            Milestones = new[] { 3, 8, 10, 1000 }
                .Select(score => new { ScoreRequired = score, Rewards = new[] { new Reward(Consumable.Coin, score) } }),
        });
        // Merge replaces single values but by default appends to arrays, so an extra Milestones
        // list would be added to the one above instead of replacing it.
        if (extraFields != null) config.Merge(JObject.FromObject(extraFields));
        Announce(EventName.RadiviRozo, config);
    }

    /// <summary>
    /// The defaults describe a level worth 1 flower, so a row of plain wins from a fresh start pays
    /// 1, 2, 3 and 4, which is 10 after four wins.
    /// </summary>
    private static void EndLevel(bool passed, int size = 10, string difficulty = "easy", int layers = 0,
        GameMode mode = GameMode.Regular) => GameManager.OnLevelOver.Raise(new LevelStats
        {
            passed = passed, gridSize = size, difficulty = difficulty, layerAmount = layers, gameMode = mode,
        });

    [Fact]
    public void A_level_pays_flowers_for_its_kind_multiplied_by_the_win_streak()
    {
        Begin();
        EndLevel(true, 15);                                         // 2 flowers × 1, for the first win
        EndLevel(true, 15, layers: 3);                              // 4 flowers × 2, for the second win in a row
        Assert.Equal((10, 2, 8), (Data.Score, Data.WinStreak, Data.LastLevelBankedPoints));
        EndLevel(true, 15, "hard", mode: GameMode.Timed);           // 3 × 3: every kind of level counts
        for (int i = 0; i < 3; i++) EndLevel(true, 10, "hard");     // 1 × 4, 5, 5: the multiplier ends at 5
        // 10 from the first two wins, 9 from the timed level and 4 + 5 + 5 = 14 from the last
        // three.
        Assert.Equal(33, Data.Score);
        EndLevel(false);
        Assert.Equal((33, 0), (Data.Score, Data.WinStreak));
        // The loss has reset the streak, so this win pays 1 × 1. The reset below does the same to
        // the next one, which gives 35; with an unbroken streak it would have been 36.
        EndLevel(true);
        GameManager.ResetEventData.Raise();  // the player doesn't continue a stored board, which breaks the row of wins
        EndLevel(true);
        Assert.Equal((35, 1), (Data.Score, Data.WinStreak));
        Device.Instance.IsOnline = () => false;
        // A win without a connection counts too, and continues the streak: 1 × 2 makes 37.
        EndLevel(true);
        Assert.Equal(37, Data.Score);
    }

    /// <summary>
    /// Three wins put the next one at × 4, and a level of size 15 is worth 2 flowers, so 8 are at
    /// stake. The same stats object is used for the promise and for the win, so a difference can
    /// only come from the two calculations.
    /// </summary>
    [Fact]
    public void The_flowers_shown_as_at_stake_are_those_that_a_win_would_pay()
    {
        Begin();
        for (int wins = 0; wins < 3; wins++) EndLevel(true);
        Game.levelStats = new LevelStats { passed = true, gridSize = 15, difficulty = "easy" };
        string promised = Stakes.Instance.GetLines(kind => kind == StakeKind.Flowers).Single().amount;
        GameManager.OnLevelOver.Raise(Game.levelStats);
        Assert.Equal(("8", 8), (promised, Data.LastLevelBankedPoints));
    }

    [Fact]
    public void Missing_values_in_the_configuration_have_defaults()
    {
        Begin(extraFields: new { ScoringSystem = new[] { 5, 6 }, StreakMultipliers = Array.Empty<int>() });
        // A scoring list that is too short is filled up by position: the first two values come
        // from the configuration, the last two are the defaults 3 and 4.
        Assert.Equal([5, 6, 3, 4], Enumerable.Range(0, 4).Select(Fest.EventData!.GetPointsForCategory));
        // An empty list of multipliers falls back to the default steps, where a streak of 0 still
        // gives 1 and anything above 5 stays at 5.
        Assert.Equal([1, 1, 2, 5, 5], new[] { 0, 1, 2, 5, 9 }.Select(Fest.EventData.GetStreakMultiplier));
        // A list with a single entry is used as it is, and its last value also serves longer
        // streaks.
        Begin(2, extraFields: new { StreakMultipliers = new[] { 3 } });
        Assert.Equal([3, 3, 3], new[] { 0, 1, 9 }.Select(Fest.EventData!.GetStreakMultiplier));
    }

    /// <summary>
    /// After a kill the disk holds the flowers together with the prizes that they brought, or the level counts as not
    /// won yet.
    /// </summary>
    [Fact]
    public void A_level_can_pay_several_milestones_and_a_kill_pays_none_of_them_twice()
    {
        Begin(extraFields: new { ScoringSystem = new[] { 1, 1, 1, 9 } });
        // The layered level is worth 9 flowers here, which passes the milestones at 3 and 8 at
        // once.
        EndLevel(true, layers: 2);
        Assert.Equal((3 + 8, 2, true), (Coins, Data.ClaimedMilestones, Fest.HasUnseenMilestones));
        // Puts this state on the disk, so that the kill below has something definite to return to.
        SaveSystem.ForceFlaggedSaves();
        using (SaveSystem.DelaySaving(Game, "end of a level"))
        {
            // 1 × 2 flowers bring the score to 11 and pay the third milestone, but only in memory,
            // as saving is held back. The kill must therefore take back the flowers, the coins and
            // the claim together.
            EndLevel(true);
            Assert.Equal(21, Coins);
            KillAndRestart();
        }
        Fest.UpdateRun();
        Assert.Equal((11, 9, 2), (Coins, Data.Score, Data.ClaimedMilestones));
        // The lost win is played again and pays the third milestone properly. After the next
        // restart, one more win at × 3 gives 9 + 2 + 3 = 14 flowers and no further coins.
        EndLevel(true);
        SaveSystem.ForceFlaggedSaves();
        KillAndRestart();
        Fest.UpdateRun();
        EndLevel(true);
        Assert.Equal((21, 14, 3), (Coins, Data.Score, Data.ClaimedMilestones));
        // Four calls for three paid milestones: the seen count must stop at the number claimed.
        for (int i = 0; i < 4; i++) Fest.MarkNextMilestoneSeen();
        Assert.Equal((3, false), (Data.SeenMilestones, Fest.HasUnseenMilestones));
    }

    /// <summary>
    /// The prize for the player's place is paid once, as soon as the server has sent the final result.
    /// </summary>
    [Theory, InlineData(false), InlineData(true)]
    public void The_event_ends_on_time_and_pays_the_rank_once_even_if_the_game_was_closed(bool wasClosed)
    {
        Begin();
        // A single flower stays below the first milestone, so any coins further down are the prize
        // for the rank.
        EndLevel(true);
        Host.Run(1);
        if (wasClosed)
        {
            QuitAndRestart();
            World = LocalServer.Open();
            SendRequest(Web.SyncFullPlayer());
        }
        // Without a connection there is no final result, so the event has to wait in its Ending
        // state and pay nothing.
        World.Line.FaultFor = _ => Fault.NoConnection;
        AdvanceTime(TimeSpan.FromHours(31));
        Fest.UpdateRun();
        EndLevel(true);  // won after the end, so it doesn't count
        Fest.Finish();
        Host.Run(2);
        Assert.Equal((1, 0, EventState.Ending), (Data.Score, Coins, Fest.State));
        World.Line.FaultFor = _ => Fault.None;
        // Finishing twice before the answer arrives must still lead to one payment of 500.
        Fest.Finish();
        Fest.Finish();
        Host.Run(2);
        Assert.Equal((500, EventState.Unavailable, true), (Coins, Fest.State, Data.HasCollectedPlacementReward));
        // The payment is saved before the kill, so the restarted game must know of it and not pay
        // again.
        SaveSystem.ForceFlaggedSaves();
        KillAndRestart();
        Fest.UpdateRun();
        Assert.Equal((500, EventState.Unavailable), (Coins, Fest.State));
    }

    [Fact]
    public void A_newer_fest_replaces_an_open_one_and_counts_afresh()
    {
        Begin();
        EndLevel(true);
        EndLevel(true);
        // The old run had 1 + 2 = 3 flowers and paid the milestone at 3. Those coins stay, while
        // score, streak and the last seen tier start again.
        Begin(2);
        Assert.Equal((2, 0, 0, -1), (Data.version, Data.Score, Data.WinStreak, Data.LastSeenMultiplierTier));
        EndLevel(true);
        Assert.Equal((1, 3), (Data.Score, Coins));
        Assert.Equal(1, SaveSystem.GetData<EventProgressData>().GetBucketingScore(EventName.RadiviRozo));
    }

    [Fact]
    public void A_hard_kill_hides_the_event_keeps_its_flowers_and_does_not_block_the_next()
    {
        Begin();
        EndLevel(true, 15);
        // The first pass brings back the same version, which continues with its 2 flowers. The
        // second brings version 2, which starts at 0. In both, the win during the kill switch adds
        // nothing.
        foreach (int nextVersion in new[] { 1, 2 })
        {
            Begin(extraFields: new { KillSwitch = KillType.Hard });
            EndLevel(true);
            Assert.Equal((EventState.Unavailable, 2), (Fest.State, Data.Score));
            Begin(nextVersion);
            Assert.Equal((EventState.InProgress, nextVersion == 1 ? 2 : 0), (Fest.State, Data.Score));
        }
    }

    /// <summary>
    /// The garden opens as the player saw it last, and then shows what won levels have added. A tap skips to the end of
    /// that show, and nothing is lost.
    /// </summary>
    [Theory, InlineData(false), InlineData(true)]
    public void The_garden_opens_as_it_was_seen_last_and_catches_up(bool isSkipped)
    {
        Begin();
        Data.LastSeenMultiplierTier = 0;
        for (int i = 0; i < 4; i++) EndLevel(true);  // 10 flowers: three milestones
        PopupManager.Instance.ShowPopupNow(PopupType.RadiviRozo);
        var popup = App.Root.Find<RadiviRozoPopup>()!;
        var garden = popup.Find<RadiviRozoGarden>()!;
        // The popup can't be closed while it catches up, which marks the start of the show.
        Assert.True(Host.RunUntil(() => !popup.canBeClosed));
        Assert.Equal((0, 0), (garden.Phase, Data.SeenMilestones));
        if (isSkipped) Host.Tap(popup);
        Host.Step(3);
        // After so few steps only a tapped garden can have reached its last phase.
        Assert.Equal(isSkipped, garden.Phase == 3);
        Assert.True(Host.RunUntil(() => App.Root.Find<RewardPopup>() != null, 20));
        Assert.Equal((3, 3, true), (garden.Phase, Data.SeenMilestones, popup.canBeClosed));
        Assert.Equal(21, Coins);  // the milestones were already paid with the levels
        PopupManager.Instance.CloseAllPopups();
        Host.Run(2);
        PopupManager.Instance.ShowPopupNow(PopupType.RadiviRozo);
        Host.Run(1);
        Assert.True(App.Root.Find<RadiviRozoPopup>()!.canBeClosed);  // nothing new has to be shown
    }

    /// <summary>
    /// The time runs out in the middle of the show. The rank prize must wait until the milestones'
    /// reward popup is closed, and then adds 500 to the 21 coins.
    /// </summary>
    [Fact]
    public void The_rank_prize_waits_until_flying_flowers_have_landed()
    {
        Begin();
        for (int i = 0; i < 4; i++) EndLevel(true);  // three milestones
        PopupManager.Instance.ShowPopupNow(PopupType.RadiviRozo);
        var popup = App.Root.Find<RadiviRozoPopup>()!;
        Assert.True(Host.RunUntil(() => !popup.canBeClosed));
        AdvanceTime(TimeSpan.FromHours(31));
        Assert.True(Host.RunUntil(() => App.Root.Find<RewardPopup>() != null, 20));
        Assert.Equal((EventState.Ending, 21), (Fest.State, Coins));
        App.Root.Find<RewardPopup>()!.Close();
        Assert.True(Host.RunUntil(() => Coins == 521));
    }

    [Fact]
    public void The_event_opens_by_itself_for_its_introduction_and_for_new_milestones()
    {
        StartOnFreeMap(60);
        Begin();
        Game.TryRunNext();
        Assert.True(Host.RunUntil(() => App.Root.Find<RadiviRozoStartPopup>() is { popuper.IsTransitioning: false }));
        App.Root.Find<RadiviRozoStartPopup>()!.Close();
        Host.Run(1);
        // The first win gives 1 flower and reaches no milestone, the second brings the score to 3
        // and reaches one. UpdateRun alone must not queue anything for the map; ShowAfterLevel
        // does so, and only for the milestone.
        foreach (bool isMilestone in new[] { false, true })
        {
            EndLevel(true);
            Fest.UpdateRun();
            Assert.False(Game.HasMapInteraction());
            Fest.ShowAfterLevel();
            Assert.Equal(isMilestone, Game.HasMapInteraction());
        }
        Game.TryRunNext();
        Assert.True(Host.RunUntil(() => App.Root.Find<RadiviRozoPopup>() != null));
    }

    [Fact]
    public void The_coin_counter_includes_a_milestones_coins_even_if_its_popup_was_dropped()
    {
        StartOnFreeMap(60);
        Begin();
        // Keeps the introduction from being the popup that opens on the map.
        Fest.MarkIntroSeen();
        int coinsBefore = Coins;
        for (int i = 0; i < 4; i++) EndLevel(true);
        Fest.ShowAfterLevel();
        PopupManager.Instance.ShowPopupNow(PopupType.Settings);
        Host.Run(1);
        // The wallet already holds the 21 coins, but the counter keeps the old number while their
        // popup is still to come.
        Assert.Equal((coinsBefore + 21, $"{coinsBefore}"), (Coins, ReadCounter()));
        PopupManager.Instance.CancelAllQueues();  // as happens on the way to a duel
        PopupManager.Instance.CloseAllPopups();
        Host.Run(1);
        Assert.Equal($"{Coins}", ReadCounter());

        string ReadCounter() => App.Root.Find<CoinsUiIndicator>()!.Find<Label>()!.Text;
    }

    [Theory, InlineData(false, 500), InlineData(true, 0)]
    public void A_rank_prize_that_was_paid_on_another_device_is_not_paid_here(bool isPaid, int coins)
    {
        Begin();
        EndLevel(true);
        // Both records have the same version and the same flowers, so only the flag for the
        // collected prize differs. It must survive the merge.
        var otherDevice = new RadiviRozoPlayerData { version = 1, Score = 1, HasCollectedPlacementReward = isPaid };
        Data.MergeServerCopy(otherDevice.WriteForServer());
        AdvanceTime(TimeSpan.FromHours(31));
        Fest.UpdateRun();
        Fest.Finish();
        Host.Run(2);
        Assert.Equal((coins, true), (Coins, Data.ended));
    }

    /// <summary>An older copy from the server must not undo what was won here.</summary>
    [Theory]
    [InlineData(2, 5, false, 5)]  // the server's copy (version, flowers, ended), and the flowers that remain
    [InlineData(1, 4, false, 2)]
    [InlineData(2, 1, false, 2)]
    [InlineData(2, 2, true, 2)]
    [InlineData(3, 1, false, 1)]
    public void Syncing_keeps_the_newer_event_or_else_the_record_with_more_flowers(int version, int score, bool ended,
        int expectedScore)
    {
        // The local record is version 2 with 2 flowers and not ended. A newer version wins even
        // with fewer flowers, an older one loses even with more, and a tie keeps the local record,
        // including its open state.
        Begin(2);
        Data.Score = 2;
        Data.ended = false;
        var otherDevice = JObject.FromObject(new { version, Score = score, ended });
        EventRecords.MergeServerCopies(new() { ["RadiviRozo"] = $"{otherDevice}" });
        Assert.Equal((expectedScore, false), (Data.Score, Data.ended));
    }
}
