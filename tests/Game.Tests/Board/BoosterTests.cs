/// <summary>
/// Checks what the shovel, the rockets and the roller do to the board, the wallet and the
/// selection. Begin starts a level, fills the wallet and selects the booster, and the test then
/// uses it by a press, by a tap on clues or by a direct call. Boosters need time to reach their
/// cells, so results on the board are read after the host has run. Some tests solve cells with
/// SolveTile instead, to stand for jelly that lands without a move by the player.
/// </summary>
public class BoosterTests : GameTestBase
{
    /// <summary>
    /// Each access calls RobotHand.Level again, so a test that adds a pattern keeps the level in a
    /// variable and passes that one to Begin.
    /// </summary>
    private static LevelModel PlainLevel => RobotHand.Level(3, "##.##", "#####", ".###.", "#####", "##.##");

    private RobotHand Begin(Consumable booster, int owned, LevelModel? model = null)
    {
        var hand = RobotHand.StartLevel(Host, 73, model ?? PlainLevel);
        if (owned > 0) Wallet.Increase(booster, owned, "test", "test");
        hand.Board.ActivateBooster(booster);
        return hand;
    }

    [Theory]
    [InlineData(Consumable.BoosterShovel, 1, false)]
    [InlineData(Consumable.BoosterRocket, 3, false)]
    [InlineData(Consumable.BoosterRocket, 3, true)]
    public void Using_a_booster_solves_its_cells_costs_one_and_deselects_it(Consumable booster, int cells,
        bool isSoaped)
    {
        var level = PlainLevel;
        if (isSoaped) level.soapPattern = RobotHand.Pattern("11111", "11111", "11111", "11111", "11111");
        var hand = Begin(booster, 2, level);
        hand.Board.playerInput.PressCell(new(0, 0));
        hand.Board.playerInput.MouseRelesed();
        Host.Run(2);
        // Crosses that the board adds to finished lines are left out, as they aren't the booster's
        // work.
        Assert.Equal(cells, hand.Board.Cells.Count(cell => cell.IsSolved() && !cell.IsAutoSolved));
        // quests count these moves
        Assert.Equal(cells, Game.levelStats.movesFillMade + Game.levelStats.movesCrossMade);
        Assert.Equal((1, Consumable.None), (Wallet.Get(booster), Game.boosterActive));
        Assert.False(InputBlockerController.IsInputBlocked(BlockerType.Board));
    }

    [Fact]
    public void The_roller_solves_the_last_line_and_wins()
    {
        var level = RobotHand.Level(3, "##.", "...");
        level.soapPattern = RobotHand.Pattern("1..", "...");  // soap doesn't stop the roller
        var hand = Begin(Consumable.BoosterPaint, 1, level);
        // Row 1 is the top row, the one with the filled cells, so rolling it wins the level.
        hand.Board.OnPairHolderTapped(hand.Board.GetPairHolder(1, isRow: true));
        Assert.DoesNotContain(hand.Board.PairHolders, strip => strip.isHighlighted);
        Assert.True(Host.RunUntil(() => Game.levelStats.passed));
        Assert.True(hand.Board is { shouldAutoFillRow: true, shouldAutoFillColumn: true });
    }

    [Fact]
    public void The_roller_highlights_only_the_lines_on_which_it_can_be_used()
    {
        var level = PlainLevel;
        // The hedge is in the top left corner, which is x = 4, y = 0. It rules out row 4 and
        // column 0, the two lines that cross there.
        level.hedgePattern = RobotHand.Pattern("1....", ".....", ".....", ".....", ".....");
        var hand = Begin(Consumable.BoosterPaint, 1, level);
        var unlitStrips = hand.Board.PairHolders.Where(strip => !strip.isHighlighted).ToArray();
        Assert.Equal([(0, false), (4, true)], unlitStrips.Select(strip => (strip.MyIndex, strip.IsRow)));
        foreach (var strip in unlitStrips) hand.Board.OnPairHolderTapped(strip);
        // Tapping a line that isn't lit must neither spend the roller nor put it away.
        Assert.Equal((1, Consumable.BoosterPaint), (Wallet.Get(Consumable.BoosterPaint), Game.boosterActive));

        var row = hand.Board.GetPairHolder(0, isRow: true);
        Assert.True(row.isHighlighted);
        foreach (var cell in row.AllTiles) hand.Board.SolveTile(cell.x, cell.y);  // as jelly does when it lands
        // SolveTile isn't a move of the player, so the signal that makes the board look at its
        // lines again is raised by hand.
        TileManager.moveEnded.Raise();
        Assert.False(row.isHighlighted);
    }

    /// <summary>The line would stay lit until another cell is solved, but the roller couldn't be used there.</summary>
    [Fact]
    public void The_roller_does_not_highlight_a_line_that_a_bubble_has_just_finished()
    {
        // The roller isn't selected yet, because the drag below has to play the bubble and not use
        // a booster.
        var hand = Begin(Consumable.None, 0);
        Wallet.Increase(Consumable.BoosterPaint, 1, "test", "test");
        var row = hand.Board.GetPairHolder(0, isRow: true);
        var bubble = hand.Board[new(0, 0)];
        bubble.InsertAsCurrentLayer(TileType.TileBubble);
        foreach (var cell in row.AllTiles.Where(cell => cell != bubble.TileIndex)) hand.Board.SolveTile(cell.x, cell.y);
        hand.Drag(bubble.TileIndex, bubble.TileIndex);
        hand.Board.ActivateBooster(Consumable.BoosterPaint);
        // The bubble has been touched but isn't solved yet, so for now the row still counts as
        // usable.
        Assert.True(row.isHighlighted);
        Assert.True(Host.RunUntil(bubble.IsSolved));
        Assert.False(row.isHighlighted);
    }

    /// <summary>
    /// The row above the roller's line has all its filled cells. The roller thaws its hedge, which was the last
    /// obstacle.
    /// </summary>
    [Fact]
    public void A_row_finished_while_the_roller_moves_gets_its_crosses_afterwards()
    {
        var level = RobotHand.Level(3, "#.......", "....#...", "########");
        level.hedgePattern = RobotHand.Pattern("........", "1.......", "........");
        var hand = Begin(Consumable.BoosterPaint, 0, level);
        hand.Drag(new(1, 4), new(1, 4));
        // Row 1 has its one filled cell, but the hedge at y = 0 keeps the line from being
        // finished, so its other cells have no crosses yet.
        Assert.False(hand.Board[new(1, 7)].IsSolved());
        // The wallet holds no roller, so this use is marked as free. It runs along row 0, next to
        // the hedge.
        hand.Board.UsePaintBooster(hand.Board.GetPairHolder(0, isRow: true).AllTiles, isRow: true, isFree: true);
        Host.Run(2);
        Assert.All(hand.Board.GetPairHolder(1, isRow: true).GetMyTileStacks(), cell => Assert.True(cell.IsSolved()));
    }

    /// <summary>
    /// The player takes the shovel while jelly still flies to the last cell. When it arrives, the level is solved with
    /// a booster in the hand.
    /// </summary>
    [Fact]
    public void Finishing_the_board_with_a_booster_selected_deselects_it()
    {
        var hand = Begin(Consumable.BoosterShovel, 1, RobotHand.Level(3, "#.", ".."));
        Assert.Equal(Consumable.BoosterShovel, Game.boosterActive);
        // This is the puzzle's single filled cell, so solving it ends the level at once. The check
        // follows without a frame in between.
        hand.Board.SolveTile(1, 0);
        Assert.Equal((true, Consumable.None), (hand.Board.endCoroutineAlreadyCalled, Game.boosterActive));
    }

    [Fact]
    public void A_shovel_on_a_locked_cell_is_free_and_dragging_on_digs_the_next_cell()
    {
        var hand = Begin(Consumable.BoosterShovel, 1);
        hand.Board[new(0, 0)].isLockTile = true;
        hand.Board.playerInput.PressCell(new(0, 0));
        // The press on the locked cell has no use for the shovel, so it isn't paid for. The same
        // drag can still spend it on the next cell.
        Assert.Equal(1, Wallet.Get(Consumable.BoosterShovel));
        hand.Board.playerInput.DragTo(new(0, 1));
        Host.Run(2);
        Assert.True(hand.Board[new(0, 1)].IsSolved());
        Assert.Equal(0, Wallet.Get(Consumable.BoosterShovel));
    }

    [Fact]
    public void Quitting_while_rockets_fly_still_saves_the_cells_they_solve()
    {
        var hand = Begin(Consumable.BoosterRocket, 1);
        hand.Board.UseRocketBooster();
        // Three frames are too few for the rockets to land, so the game is left while their cells
        // are still unsolved on the screen.
        Host.Step(3);
        App.Quit();
        var snapshot = SaveSystem.GetData<SnapshotSave>().RegularSnapshot!;
        // One use is worth three cells, and they must be in the snapshot. Crosses added
        // automatically would raise the number, so they are left out.
        Assert.Equal(3, snapshot.completedTiles.Count(cell => !hand.Board[cell].IsAutoSolved));
    }
}
