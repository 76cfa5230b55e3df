/// <summary>Kills the game during a level. The next start knows only what has reached the disk by then.</summary>
public sealed class ResumeTests : GameTestBase
{
    /// <summary>A level of the campaign without obstacles.</summary>
    private const int Plain = 76;

    private static int Energy => Wallet.Get(Consumable.Energy);

    [Fact]
    public void A_level_resumes_after_a_kill_as_it_was_after_the_last_move()
    {
        var hand = RobotHand.StartLevel(Host, Plain);
        // Filling a cell that should stay empty is the mistake that costs a life further down.
        var empty = hand.Board.Cells.First(cell => !cell.ShouldBeFilled).TileIndex;
        var run = hand.Board.PairHolders.First(strip => strip.IsRow).TextPairs[0].TileIndexes;
        hand.Drag(run[0], run[^1]);
        hand.Drag(empty, empty);
        // Copied into an array before the kill, because the query is lazy and would otherwise read
        // the cells only when it is compared.
        var states = hand.Board.Cells.Select(cell => cell.State).ToArray();
        var (lives, energy, played) = (Game.livesCount, Energy, Game.levelStats.totalTilesSolved);

        KillAndRestart();
        hand = RobotHand.ContinueLevel(Host);
        Assert.Equal(states, hand.Board.Cells.Select(cell => cell.State));
        // The first pair proves that the mistake had cost a life before the kill (3 - 1 = 2). The
        // second proves that the same number came back.
        Assert.Equal((2, lives, energy, played), (lives, Game.livesCount, Energy, Game.levelStats.totalTilesSolved));

        hand.Solve();
        // Game.currentLevel counts from zero while Plain counts from one. Level 76 is played at
        // index 75, and winning it moves the index to 76.
        Assert.True(Host.RunUntil(() => Game.currentLevel == Plain));
    }

    /// <summary>The support team may set the streak while a level waits to be resumed.</summary>
    [Fact]
    public void A_resumed_level_does_not_shorten_a_streak_that_has_grown_meanwhile()
    {
        RobotHand.StartLevel(Host, Plain);
        KillAndRestart();
        // Set between the restart and the resumption, so a streak stored with the board would be
        // older than this value and must not replace it.
        StreakController.Instance.LevelsPassedCount = 7;
        RobotHand.ContinueLevel(Host);
        Assert.Equal(7, StreakController.Instance.LevelsPassedCount);
    }

    [Fact]
    public void A_level_lost_on_its_last_cell_is_not_won_by_a_restart()
    {
        LevelModel Level() => RobotHand.Level(lives: 1, "#.", "..");
        var hand = RobotHand.StartLevel(Host, model: Level());
        // Crosses the only cell that should be filled. This takes the last life and leaves no cell
        // open, so a resumed board could be mistaken for a solved one.
        hand.Drag(new(1, 0), new(1, 0), crosses: true);
        Assert.Equal(0, Game.livesCount);

        KillAndRestart();
        RobotHand.ContinueLevel(Host, Level());
        Host.Run(2);
        Assert.Equal((0, 0, false), (Game.livesCount, Game.currentLevel, Game.levelStats.passed));
    }

    /// <summary>
    /// The frame counts lie on both sides of the moment at which the rocket is saved: after 2 and
    /// 40 frames neither the payment nor the cells may be on the disk, after 90 frames both must
    /// be.
    /// </summary>
    [Theory, InlineData(2), InlineData(40), InlineData(90)]
    public void A_kill_saves_both_a_used_rocket_and_its_solved_cells_or_neither(int framesAfterTheTap)
    {
        var hand = RobotHand.StartLevel(Host, Plain);
        Wallet.Increase(Consumable.BoosterRocket, 2, "test", "test");
        Host.Step();
        hand.Board.ActivateBooster(Consumable.BoosterRocket);
        hand.Board.UseRocketBooster();
        App.SetFocus(false);  // losing the focus saves everything that may be saved at this moment
        Host.Step(framesAfterTheTap);

        KillAndRestart();
        hand = RobotHand.ContinueLevel(Host);
        bool used = Wallet.Get(Consumable.BoosterRocket) == 1;
        // One rocket left of two means that the use was saved, and then its three cells must be
        // there. Cells solved automatically as a consequence are not counted.
        Assert.Equal(used ? 3 : 0, hand.Board.Cells.Count(cell => cell.IsSolved() && !cell.IsAutoSolved));
        Assert.Equal(framesAfterTheTap > 60, used);
    }

    [Fact]
    public void A_saved_board_is_not_offered_after_the_player_was_moved_to_another_level()
    {
        RobotHand.StartLevel(Host, Plain);
        Host.Step();
        // The level is still the same here, so this call must keep the board. It shows that the
        // second call reacts to the new level and not merely to being called.
        Game.DiscardSnapshotIfLevelChanged();
        Assert.True(SaveSystem.GetData<SnapshotSave>().RegularSnapshot!.canBeShown);
        Player.Levels.currentLevel = Plain + 4;
        Game.DiscardSnapshotIfLevelChanged();
        Assert.False(SaveSystem.GetData<SnapshotSave>().RegularSnapshot!.canBeShown);
    }

    /// <summary>
    /// An update has replaced the picture of this level. Cells that were solved in the old picture would spoil the new
    /// one.
    /// </summary>
    [Fact]
    public void A_saved_board_is_refunded_if_an_update_has_changed_its_level()
    {
        Wallet.Increase(Consumable.BoosterShovel, 2, "test", "test");
        Wallet.Set(Consumable.FreeExtraLives, 1);
        RobotHand.StartLevel(Host, Plain);
        Game.PayForBooster(Consumable.BoosterShovel);
        Wallet.Decrease(Consumable.FreeExtraLives, 1, "test", "test");
        Game.RewindGame("free", 0, "test");
        // Of these 2300 coins 1500 went into boosters. Boosters are given back as boosters, so
        // only 2300 - 1500 = 800 coins are refunded.
        Game.levelStats.goldSpent = 2300;
        Game.levelStats.goldSpentOnBoosters = 1500;
        Host.Step();
        // Read after the start, when the energy for the level has already been paid. The refund
        // must therefore raise it by exactly one level cost.
        var (energy, coins) = (Energy, Coins);
        // A version that differs from the one of the shipped level makes the saved board outdated.
        SaveSystem.GetData<SnapshotSave>().RegularSnapshot!.levelStats.levelVersion = "0";
        bool isStreakLost = false;
        // A refund is not a defeat, so the event that resets the streak must not be raised while
        // the board is discarded.
        Game.Listen(GameManager.ResetEventData, () => isStreakLost = true);
        Game.DiscardSnapshotIfLevelChanged();
        Assert.False(SaveSystem.GetData<SnapshotSave>().RegularSnapshot!.canBeShown);
        // The shovel count goes from 2 to 1 and back to 2, and the free extra life from 1 to 0 and
        // back to 1.
        Assert.Equal((energy + Game.GetLevelCost(), coins + 800, 2, 1, false), (Energy, Coins,
            Wallet.Get(Consumable.BoosterShovel), Wallet.Get(Consumable.FreeExtraLives), isStreakLost));
    }

    /// <summary>
    /// The board of a finished attempt stays on the screen for a while: behind the next popup, while the energy flies,
    /// and until the map has come. It must not be stored again.
    /// </summary>
    [Theory, InlineData("lost"), InlineData("left")]
    public void The_board_of_a_lost_or_quit_level_is_not_saved_again(string end)
    {
        var hand = RobotHand.StartLevel(Host, Plain);
        var run = hand.Board.PairHolders.First(strip => strip.IsRow).TextPairs[0].TileIndexes;
        hand.Drag(run[0], run[^1]);
        if (end == "left") Game.LevelQuit();
        else Game.EndGame(false);
        Host.Run(1);
        // Losing the focus triggers a save while the finished board is still on the screen, which
        // is the moment at which it could be stored again.
        App.SetFocus(false);
        QuitAndRestart();
        Assert.False(SaveSystem.GetData<SnapshotSave>().RegularSnapshot!.canBeShown);
    }

    /// <summary>
    /// The player has started the level again and paid the energy, but the game is closed before the new board is
    /// there.
    /// </summary>
    [Theory, InlineData(false), InlineData(true)]
    public void Closing_the_game_before_a_paid_level_opens_loses_no_energy(bool isKilled)
    {
        var hand = RobotHand.StartLevel(Host, Plain);
        var run = hand.Board.PairHolders.First(strip => strip.IsRow).TextPairs[0].TileIndexes;
        hand.Drag(run[0], run[^1]);
        Game.EndGame(false);
        Host.Run(1);
        // Taken after the defeat and before the new start, so it is the balance without the second
        // payment.
        int energy = Energy, cost = Game.GetLevelCost();
        Game.StartLevel(Plain - 1);
        App.SetFocus(false);
        Host.Run(.3f);
        if (isKilled) KillAndRestart();
        else QuitAndRestart();
        // The payment and the new board must reach the disk together. After a kill neither is
        // there, and the energy is untouched. After a regular quit both are there.
        Assert.Equal((isKilled ? energy : energy - cost, !isKilled),
            (Energy, SaveSystem.GetData<SnapshotSave>().RegularSnapshot!.canBeShown));
        if (isKilled) return;
        hand = RobotHand.ContinueLevel(Host);
        // Resuming must not charge again, and the board must be the fresh one: full lives and none
        // of the cells solved in the lost attempt.
        Assert.Equal((energy - cost, 3, 0), (Energy, Game.livesCount, hand.Board.Cells.Count(cell => cell.IsSolved())));
    }

    [Theory, InlineData(false), InlineData(true)]
    public void A_saved_board_is_refunded_if_a_server_switch_disables_it(bool layers)
    {
        RobotHand.StartLevel(Host, layers ? LayerTests.LevelWith(3) : Plain);
        Host.Step();
        int energy = Energy;
        // Layered levels have a switch of their own, so each case sets only the switch that
        // concerns its board.
        if (layers) Player.MultilayeredKillSwitch = 1;
        else Player.ContinueLevelKillSwitch = 1;
        Game.DiscardSnapshotIfLevelChanged();
        Assert.Equal((energy + Game.GetLevelCost(), false),
            (Energy, SaveSystem.GetData<SnapshotSave>().RegularSnapshot!.canBeShown));
    }

    [Fact]
    public void A_saved_raffle_board_is_refunded_when_new_levels_end_the_raffle()
    {
        Player.SetLevelAndChapter(Game.maxLevel + 1, false);
        ChampionsLotteryController.Instance.RefreshState();
        RobotHand.StartLevel(Host, Game.maxLevel + 1);
        Host.Step();
        int energy = Energy, cost = Game.GetLevelCost();
        // Puts the player back on a campaign level, as happens when new levels arrive after the
        // end of the campaign had been reached. The raffle board then no longer fits the player's
        // position.
        Player.SetLevelAndChapter(Plain, false);
        ChampionsLotteryController.Instance.RefreshState();
        Game.DiscardSnapshotIfLevelChanged();
        Assert.Equal((energy + cost, false),
            (Energy, SaveSystem.GetData<SnapshotSave>().RegularSnapshot!.canBeShown));
    }

    [Fact]
    public void A_saved_board_of_the_map_stays_when_the_server_ends_the_raffle()
    {
        RobotHand.StartLevel(Host, Plain);
        Host.Step();
        // Ends the raffle only. The saved board belongs to a campaign level and must survive the
        // check that runs when the game offers to continue.
        ConfigVariables.LotteryKillswitch = 1;
        ChampionsLotteryController.Instance.RefreshState();
        new InteractionContinueLevel().Run();
        Assert.True(SaveSystem.GetData<SnapshotSave>().RegularSnapshot!.canBeShown);
    }

    [Theory, InlineData(0), InlineData(5), InlineData(12), InlineData(30), InlineData(45), InlineData(70)]
    public void A_win_interrupted_by_a_kill_is_saved_completely_or_can_be_repeated(int framesAfterTheLastCell)
    {
        var hand = RobotHand.StartLevel(Host, Plain);
        int coins = Coins, energy = Energy;
        hand.Solve();
        Host.Step(framesAfterTheLastCell);

        KillAndRestart();
        // The index has not moved, so the win was not saved. The coins must be missing too, or
        // repeating the win would pay them twice.
        if (Game.currentLevel == Plain - 1)
        {
            Assert.Equal(coins, Coins);
            RobotHand.ContinueLevel(Host);
            Assert.True(Host.RunUntil(() => Game.currentLevel == Plain));
        }
        // Both ways must lead to the same result: the reward of 3 coins exactly once, and no
        // energy charged for repeating the win.
        Assert.Equal((coins + 3, energy), (Coins, Energy));
        Assert.False(SaveSystem.GetData<SnapshotSave>().RegularSnapshot!.canBeShown);
    }
}
