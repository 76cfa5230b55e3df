/// <summary>Ice creams on the board that melt after some moves: how they come and go, and what they bring.</summary>
public sealed class LolliesTests : EventTestBase
{
    /// <summary>
    /// Looks the controller up on each use, so after KillAndRestart the same name reaches the
    /// controller of the new run.
    /// </summary>
    private static ZodedeDariduriEventController Event => Event<ZodedeDariduriEventController>();

    /// <summary>
    /// Announces a board with four ice creams and three moves, and prizes whose amounts differ by
    /// powers of ten. A coin total therefore shows which prizes were paid: 111 is all three
    /// milestones, 1111 is those plus first place.
    /// </summary>
    private void Begin(bool hasDynamicMoves = false)
    {
        LocalServer.Open();
        Now = Now;
        // Tokens is the size of one step and not a running total. Steps of 5, 10 and 20 are
        // reached at 5, 15 and 35 ice creams.
        object Milestone(int tokens, int coins) =>
            new { Tokens = tokens, Rewards = new[] { new { type = Coin, amount = coins } } };
        Announce(EventName.ZodedeDariduri, Config(1, 40, new
        {
            MaxPlayersInLeaderboard = 5, DynamicMoves = hasDynamicMoves,
            GameDefinitionsByGrid = new Dictionary<int, object>
            {
                [10] = new { NumberOfMovesPerGame = 3, NumberOfIceCreamsInGame = 4 },
            },
            MilestoneRewards = new[] { Milestone(5, 1), Milestone(10, 10), Milestone(20, 100) },
            PlacementRewardsRequiredRank = new[]
            {
                new { RequiredRank = 1, Rewards = new[] { new { type = Coin, amount = 1000 } } },
            },
        }));
    }

    /// <summary>Opens the event's popup. Before the player has seen it, no board has ice creams.</summary>
    private void OpenPopupOnce()
    {
        // Checked before the popup opens, because opening it is what makes the tutorial due.
        Assert.False(Event.IsTutorialDue);
        PopupManager.Instance.ShowPopupNow(PopupType.ZodedeDariduri);
        Host.Run(4);
        PopupManager.Instance.HideAllPopups();
    }

    /// <summary>
    /// Copies cell and melted share into tuples, which compare by value, so a list taken before a
    /// restart can be compared with one taken after it. Single fails unless the board has exactly
    /// one ice cream controller, so this can't be used on a board without the event.
    /// </summary>
    private static (Vector2Int Cell, float Melted)[] ScoopsOf(RobotHand hand) =>
        [.. hand.Board.EventObjects.OfType<ZodedeDariduriTileController>().Single()
            .IceCreams.Select(s => (s.Cell, s.Melted))];

    /// <summary>
    /// Makes one correct move: a cross on an unsolved cell that should stay empty, with or without
    /// an ice cream on it as asked. First throws if no such cell is left.
    /// </summary>
    private static void Play(RobotHand hand, bool onIceCream)
    {
        var iceCreams = hand.Board.EventObjects.OfType<ZodedeDariduriTileController>().Single();
        var cell = hand.Board.Cells.First(cell =>
            !cell.IsSolved() && !cell.ShouldBeFilled && iceCreams.HasIceCreamAt(cell.TileIndex) == onIceCream);
        // Start and end are the same cell, so the drag marks one cell and counts as one move.
        hand.Drag(cell.TileIndex, cell.TileIndex, crosses: true);
    }

    [Fact]
    public void A_collected_ice_cream_is_replaced_but_a_melted_one_is_not()
    {
        Begin(hasDynamicMoves: true);
        OpenPopupOnce();
        var hand = RobotHand.StartLevel(Host, TenByTenLevel);
        Assert.Equal(4, ScoopsOf(hand).Length);
        // This first miss melts all four ice creams by half.
        Play(hand, onIceCream: false);
        Assert.All(ScoopsOf(hand), scoop => Assert.Equal(.5f, scoop.Melted));
        // A collecting move melts nothing: the other three stay at .5, and the replacement starts
        // at 0 at the end of the list.
        Play(hand, onIceCream: true);
        Assert.Equal([.5f, .5f, .5f, 0], ScoopsOf(hand).Select(scoop => scoop.Melted));
        var scoopsBefore = ScoopsOf(hand);

        KillAndRestart();
        // The restarted game has to be told of the event again before the saved level is
        // continued.
        Begin(hasDynamicMoves: true);
        hand = RobotHand.ContinueLevel(Host);
        Assert.Equal(scoopsBefore, ScoopsOf(hand));
        // With these two misses the three older ice creams have seen three in all and are gone.
        // The replacement has seen only two and lasts until the next miss. None of the melted ones
        // is replaced.
        Play(hand, onIceCream: false);
        Play(hand, onIceCream: false);
        Assert.Single(ScoopsOf(hand));
        Play(hand, onIceCream: false);
        Assert.Empty(ScoopsOf(hand));

        // One ice cream was collected, so solving the level brings a score of 1 and a single bonus
        // line of 1.
        hand.Solve();
        Assert.True(Host.RunUntil(() => Game.currentLevel == TenByTenLevel));
        Assert.Equal((1, 1), (Event.Score, LevelBonuses.Instance.GetLines().Single().amount));
        // a level has ice creams only once
        Assert.Empty(RobotHand.StartLevel(Host, TenByTenLevel).Board.EventObjects);
    }

    [Fact]
    public void Ice_creams_do_not_count_offline_and_count_again_once_online()
    {
        Begin();
        OpenPopupOnce();
        Assert.True(Event.IsTutorialDue);
        // Being offline also holds the tutorial back, though the popup has been seen.
        Device.Instance.IsOnline = () => false;
        Assert.False(Event.IsTutorialDue);
        var hand = RobotHand.StartLevel(Host, TenByTenLevel);
        Play(hand, onIceCream: true);
        // The ice cream that was played on stays on the board, so there are still four and none is
        // counted.
        Assert.Equal((4, 0), (ScoopsOf(hand).Length, Game.levelStats.iceCreamsCollectedInLevel));
        Device.Instance.IsOnline = () => true;
        Play(hand, onIceCream: true);
        Assert.Equal(1, Game.levelStats.iceCreamsCollectedInLevel);
    }

    /// <summary>Levels of the raffle have old numbers. Each of its draws counts once all the same.</summary>
    [Fact]
    public void Each_new_level_of_the_raffle_has_ice_creams_once()
    {
        Begin();
        OpenPopupOnce();
        // Level 7 lies far below the last level played, so its number can't show that it is new.
        // The draw's index has to.
        Event.PlayerData.lastLevelPlayed = 400;
        Game.LevelModel = new() { gameMode = GameMode.ChampionsLottery };
        foreach (int draw in new[] { 0, 1 })
        {
            Player.ChampionsLotteryPlayerData.CurrentDifficultyIndex = draw;
            Assert.True(Event.ShouldActivateZodedeDariduriInGame(7));
            // Losing uses up the draw's ice creams as well. Only the next index makes the same
            // question true again.
            Lose(mode: GameMode.ChampionsLottery);
            Assert.False(Event.ShouldActivateZodedeDariduriInGame(7));
        }
    }

    /// <summary>The milestones are paid first, then the place, even if the player closes the popup at once.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void Milestones_and_rank_are_paid_at_the_end_even_if_the_popup_is_closed_early(bool staysOpen)
    {
        Begin();
        WebServiceController.Instance.Request(Event.Leaderboard.UpdateLeaderboard());
        Host.Run(1);
        // Far more than the 35 that all the milestones need together.
        Event.PlayerData.iceCreamsCollected = 90_000;
        // One hour more than the 40 given in Begin, so the event is over when the popup opens.
        AdvanceTime(TimeSpan.FromHours(41));
        PopupManager.Instance.ShowPopupNow(PopupType.ZodedeDariduri);
        // Ten seconds are enough for the reward popup to come up. A tenth of a second closes the
        // event's popup before that.
        Host.Run(staysOpen ? 10 : .1f);
        Assert.Null(App.Root.Find<ZodedeDariduriEventInfoPopup>());  // the rules would cover the result
        if (staysOpen) PopupManager.Instance.ClosePopupByType(PopupType.Reward);
        else PopupManager.Instance.ClosePopupByType(PopupType.ZodedeDariduri);
        Host.Run(10);
        // 1 + 10 + 100 for the milestones and 1000 for first place.
        Assert.Equal((1111, true), (Coins, Event.PlayerData.ended));
    }

    /// <summary>Each milestone counts from the one before. The last one stays full, and each pays once.</summary>
    [Theory]
    [InlineData(0, 0, 0, 0), InlineData(7, 1, 2, 1), InlineData(15, 2, 0, 11), InlineData(40, 2, 20, 111)]
    public void Each_milestone_counts_from_the_previous_one_and_pays_once(int score, int milestone, int milestoneScore,
        int coins)
    {
        Begin();
        // With 7, the first step takes 5 and leaves 2 towards the second, which pays 1 coin. With
        // 40, all steps are full, so the index stays at the last one, 2, and its score stops at 20
        // though 25 are left.
        Event.PlayerData.iceCreamsCollected = score;
        Assert.Equal((milestone, milestoneScore), Event.GetCurrentMilestoneValueAndScore());
        Assert.Equal(1, Event.Leaderboard.GetPlayerRank());  // empty places on the board rank behind every player
        PopupManager.Instance.ShowPopupNow(PopupType.ZodedeDariduri);
        Host.Run(8);
        // Opening the popup pays all the milestones reached, so none is waiting afterwards.
        Assert.Equal((coins, false), (Coins, Event.HasPlayerReachedNextMilestone));
        Assert.Equal(score > 0, App.Sound.Played.Contains("HotStreak_ProgressBarFill"));
    }
}
