/// <summary>Creatures that move or wait on the board: slime, bees, shells, worms.</summary>
public class CreatureTests : ObstacleTestBase
{
    /// <summary>
    /// Here x counts rows from the bottom and y counts columns from the left, so the top row of a
    /// five-row pattern is x = 4. The press always fills, which makes it a mistake on a cell that
    /// should stay empty.
    /// </summary>
    private static void PlayCell(RobotHand hand, int x, int y) => hand.Drag(new(x, y), new(x, y));

    [Fact]
    public void A_slime_crawls_after_a_move_and_loses_its_tail_beside_solved_cells()
    {
        // The digits give the order of the parts from the head: 1 lies at (2, 1) and becomes the
        // first entry of slimeTiles, 3 is the tail at (2, 3).
        var slimePattern = RobotHand.Pattern(".....", ".....", ".123.", ".....", ".....");
        var hand = Play(level => level.slimePattern = slimePattern, FullRows);
        var slime = hand.Board.Slime!;
        Assert.Equal([new(2, 1), new(2, 2), new(2, 3)], slime.slimeTiles);

        // The far corner touches no part of the slime, so it crawls at full length: the head
        // leaves (2, 1) and the tail frees (2, 3), which is still unsolved.
        PlayCell(hand, 4, 4);
        Assert.Equal(3, slime.slimeTiles.Count);
        Assert.NotEqual(new Vector2Int(2, 1), slime.slimeTiles[0]);
        Assert.Equal(TileState.Default, hand.Board[new(2, 3)].State);
        // The snapshot must follow the crawl at once, with the parts numbered from 1 without gaps.
        var storedParts = hand.Board.RegularSnapshot.slimePositions;
        Assert.Equal(Enumerable.Range(1, slime.slimeTiles.Count), storedParts.Select(part => part.slimePart));

        // Each round solves a cell beside the head, wherever the slime has crawled. A round
        // without such a cell does nothing, and the limit of 30 ends the test if the slime stops
        // shrinking.
        for (int i = 0; i < 30 && slime.slimeTiles.Count > 0; i++)
            if (Util.GetNearTiles(slime.slimeTiles[0], false, false, false) is [var neighbour, ..])
                PlayCell(hand, neighbour.x, neighbour.y);
        Assert.Equal(1, Stats.slimesSolvedInLevel);
        // A part left in the snapshot would outlive the solved slime in the stored game.
        Assert.Empty(hand.Board.RegularSnapshot.slimePositions);
    }

    [Fact]
    public void Solving_a_cell_next_to_a_slimes_head_and_tail_removes_two_parts()
    {
        var bentSlime = RobotHand.Pattern(".....", ".12..", "..3..", ".....", ".....");
        var hand = Play(level => level.slimePattern = bentSlime, FullRows);
        // The cell (2, 1) lies below the head at (3, 1) and left of the tail at (2, 2), so one
        // solve takes a part for each: 3 - 2 = 1.
        hand.Board.SolveTile(2, 1);
        Assert.Single(hand.Board.Slime!.slimeTiles);
    }

    [Fact]
    public void A_cell_that_a_slime_has_left_is_still_unsolved_when_the_level_resumes()
    {
        string[] rows = ["#...", "####", "####", "####"];
        // The slime fills the whole right column, with its head on (3, 3) in the top row.
        var hand = Play(level => level.slimePattern = RobotHand.Pattern("...1", "...2", "...3", "...4"), rows);
        PlayCell(hand, 3, 0);  // crosses out its row, but for the cell beneath the slime, which then crawls away
        Assert.Equal(TileState.Default, hand.Board[new(3, 3)].State);
        Assert.DoesNotContain(new(3, 3), hand.Board.Slime!.slimeTiles);
        Host.Step();
        hand.Board.End();
        // The level comes without a slime, so the state of (3, 3) has to come from the stored
        // game. If it were restored as crossed out with the rest of its row, this would fail.
        hand = RobotHand.ContinueLevel(Host, RobotHand.Level(3, rows));
        Assert.Equal(TileState.Default, hand.Board[new(3, 3)].State);
    }

    [Fact]
    public void A_bee_that_cannot_move_is_caught()
    {
        var hand = Play(level => level.bees = [[2, 2]], FullRows);
        // Solving cells directly does not make the bee move, so it stays on (2, 2) while three of
        // its sides close. The press on (2, 3) closes the fourth and is the move to which the bee
        // reacts.
        foreach (var (x, y) in new[] { (1, 2), (2, 1), (3, 2) }) hand.Board.SolveTile(x, y);
        PlayCell(hand, 2, 3);
        Assert.True(Host.RunUntil(() => hand.Board.Bees[0].IsGone, 1));
        Assert.Equal((1, 3), (Stats.beeSavedInLevel, Game.livesCount));
    }

    [Fact]
    public void A_bee_trapped_by_the_winning_move_is_caught_and_pays_coins()
    {
        // The bee sits on the one cell that is not part of the picture. With (2, 3) left over, the
        // last press both completes the picture and closes the bee's last side.
        var hand = Play(level => level.bees = [[2, 2]], "#####", "#####", "##.##", "#####", "#####");
        foreach (var cell in hand.Board.Cells.Where(
            cell => cell.ShouldBeFilled && cell.TileIndex != new Vector2Int(2, 3)))
            hand.Board.SolveTile(cell.TileIndex.x, cell.TileIndex.y);
        Assert.False(hand.Board.Bees[0].IsGone);
        PlayCell(hand, 2, 3);
        Assert.True(Host.RunUntil(() => Stats.passed, 3));
        Assert.Equal((1, ConfigVariables.CoinsGainedPerBeeSaved), (Stats.beeSavedInLevel, Stats.ExtraCoins));
    }

    private sealed class LightTilesEvent : EventOnBoard
    {
        /// <summary>
        /// Column 3 is the one column left free for the bee.
        /// </summary>
        public override bool IsLightTile(Vector2Int cell) => cell.y != 3;
    }

    [Fact]
    public void A_bee_never_lands_on_cells_that_a_live_event_uses()
    {
        var hand = Play(level => level.bees = [[2, 2]], FullRows);
        hand.Board.EventObjects.Add(new LightTilesEvent());
        PlayCell(hand, 4, 4);
        // Of the four cells beside (2, 2), just (2, 3) lies in column 3. The position changes with
        // the move itself, before any frame has run.
        Assert.Equal(new(2, 3), hand.Board.Bees[0].beePosition);
    }

    [Fact]
    public void A_bee_beside_soap_is_caught_when_no_other_cell_is_open()
    {
        var hand = Play(level =>
        {
            // The bees sit on the two side neighbours of the soap in the corner (0, 0). The six
            // cells solved below are all the others.
            level.bees = [[0, 1], [1, 0]];
            level.soapPattern = RobotHand.Pattern("...", "...", "1..");
        }, "###", "###", "###");
        foreach (var (x, y) in new[] { (0, 2), (1, 1), (2, 0), (2, 1), (1, 2) }) hand.Board.SolveTile(x, y);
        PlayCell(hand, 2, 2);  // now the bees have no way left but the soap, which only cells under bees could wash off
        Assert.True(Host.RunUntil(() => hand.Board.Bees[0].IsGone, 1));
        // With the first bee gone, its cell can be played, and solving it washes the soap off (0,
        // 0).
        PlayCell(hand, 0, 1);
        Assert.Equal((true, 3), (hand.Board[new(0, 0)].IsDefaultBasedType(), Game.livesCount));
    }

    [Fact]
    public void The_last_bee_is_caught_when_jelly_has_solved_all_other_cells()
    {
        // The bee on (2, 2) covers the one empty cell of the picture, so its row is finished as
        // soon as the jelly fills (2, 3).
        var hand = Play(level => level.bees = [[2, 2], [0, 0]], "#####", "#####", "##.##", "#####", "#####");
        var (bubble, jellyTarget) = (hand.Board[new(4, 4)], new Vector2Int(2, 3));
        bubble.InsertAsCurrentLayer(TileType.TileBubble);
        // The array fixes the choice of cells before the first one is solved, so the filter does
        // not run over a board that is changing.
        foreach (var cell in hand.Board.Cells.Where(cell => cell.IsCurrentTileType(TileType.TileDefault)).ToArray())
            if (cell.TileIndex != jellyTarget) cell.SolveDefaultState();
        PlayCell(hand, 4, 4);  // the first bee is caught; then the jelly finishes its row and crosses out its cell
        Assert.True(Host.RunUntil(() => hand.Board.Bees[1].IsGone, 3));
        // The cell that the second bee covered is the last open one, so this press ends the level.
        PlayCell(hand, 0, 0);
        Assert.Equal((true, 2), (hand.Board.endCoroutineAlreadyCalled, Stats.beeSavedInLevel));
    }

    /// <summary>The second bee waits, because the player can play the cell that the first one has left.</summary>
    [Fact]
    public void Only_the_bee_whose_turn_it_is_reacts_to_the_last_open_cell()
    {
        var hand = Play(level => level.bees = [[2, 2], [0, 0]], FullRows);
        foreach (var cell in hand.Board.Cells.Where(cell => cell.IsCurrentTileType(TileType.TileDefault)).ToArray())
            if (cell.TileIndex != new Vector2Int(2, 3)) cell.SolveDefaultState();
        PlayCell(hand, 2, 3);
        Host.Run(1);
        // If both bees reacted to the same move, two would be counted here.
        Assert.Equal((1, 1), (Stats.beeSavedInLevel, Stats.movesCaptureBee));
    }

    [Fact]
    public void A_life_lost_just_after_the_last_worm_was_found_does_not_block_the_game()
    {
        var hand = Play(level =>
        {
            (level.levelType, level.worms) = (LevelType.Worm, [3]);
            level.wormsPattern = RobotHand.Pattern("...", "123", "...");
        }, "...", "###", "...");
        // With a single life, the loss below takes the last one right after the drag has found the
        // whole worm.
        Game.livesCount = 1;
        hand.Drag(new(1, 0), new(1, 2));
        Game.LoseLife(new(0, 0));  // as a bee does that escapes
        Host.Run(2);
        // Without lives the found worm must not end the level yet, and the Ui must stay usable so
        // that the player can get lives back.
        Assert.Equal((false, false),
            (InputBlockerController.IsInputBlocked(BlockerType.Ui), hand.Board.endCoroutineAlreadyCalled));
        Game.RewindGame("coins", 0, "test");
        Game.CheckForEndgame();  // as the hearts do when a life is back
        Assert.True(hand.Board.endCoroutineAlreadyCalled);
    }

    [Fact]
    public void A_bee_that_escapes_over_the_edge_costs_a_life_and_comes_back()
    {
        var hand = Play(level => level.bees = [[1, 2]], FullRows);
        PlayCell(hand, 4, 4);
        // while the bee flies, no move is possible that would make it fly again
        PlayCell(hand, 4, 0);
        PlayCell(hand, 4, 2);
        Host.Run(2);
        // Three cells were pressed, but one flight costs one life: 3 - 1 = 2.
        Assert.Equal(2, Game.livesCount);
        // The bee returns to an inner cell, which on this board means x and y from 1 to 3.
        Assert.False(Util.IsBorderTile(hand.Board.Bees[0].beePosition));
        Assert.True(hand.Board[hand.Board.Bees[0].beePosition].IsCurrentTileType(TileType.TileBee));
    }

    [Fact]
    public void Closing_the_game_while_a_bee_escapes_does_not_save_the_life()
    {
        PlayCell(Play(level => level.bees = [[1, 2]], FullRows), 4, 4);
        Host.Step(10);
        // The life is taken when the flight ends, so a game closed in the middle of it still shows
        // three. The stored game must already contain the loss.
        Assert.Equal(3, Game.livesCount);
        QuitAndRestart();
        var hand = RobotHand.ContinueLevel(Host, RobotHand.Level(3, FullRows));
        Assert.Equal((2, 1), (Game.livesCount, Stats.mistakesMade));
        // The resumed level names no bees, so this one comes from the stored game. It has been
        // given a new inner cell, not the one it fled from.
        Assert.False(Util.IsBorderTile(Assert.Single(hand.Board.Bees).beePosition));
        Assert.NotEqual(new(1, 2), hand.Board.Bees[0].beePosition);
    }

    /// <summary>
    /// Only the cell beneath the bee is left, or none that belongs to the picture: then the level is won.
    /// </summary>
    [Theory, InlineData("#####", false), InlineData("##.##", true)]
    public void A_bee_costs_no_life_if_jelly_solves_the_last_open_cells_while_it_escapes(string beeRow, bool wins)
    {
        // beeRow is the row x = 1, with the bee over its middle cell. If that cell belongs to the
        // picture, it still has to be filled and the level goes on; if not, the picture is
        // complete without it.
        var hand = Play(level => level.bees = [[1, 2]], "#####", "#####", "#####", beeRow, "##.##");
        PlayCell(hand, 4, 4);
        Host.Step();
        // This stands for the jelly: it solves the uncovered cells after the flight has begun,
        // without a move by the player. The end of a move therefore has to be raised by hand.
        foreach (var cell in hand.Board.Cells.Where(cell => cell.CurrentTile is PlayedTile)) cell.SolveDefaultState();
        TileManager.moveEnded.Raise();
        Host.Run(2);
        // In both cases the bee counts as saved and the three lives stay.
        Assert.Equal((wins, 3, 1), (Stats.passed, Game.livesCount, Stats.beeSavedInLevel));
        Assert.False(hand.Board[new(1, 2)].IsCurrentTileType(TileType.TileBee));
    }

    /// <summary>The jelly would remove the bee instead of solving the cell.</summary>
    [Fact]
    public void A_bee_that_escaped_does_not_come_back_to_a_cell_that_jelly_is_about_to_solve()
    {
        var hand = Play(level => level.bees = [[1, 2]], FullRows);
        var allCells = hand.Board.Cells.Select(cell => cell.TileIndex);
        // Two cells are left out of the targets. A bee does not come back to (0, 2), which is on
        // the border, so (3, 1) is the one place to land.
        hand.Board.jellyTargets.AddRange(allCells.Except([new(0, 2), new(3, 1)]));
        PlayCell(hand, 4, 4);
        Host.Run(1);
        Assert.Equal(new(3, 1), hand.Board.Bees[0].beePosition);
    }

    /// <summary>On a slow computer, one frame may contain the end of a click and the next press.</summary>
    [Fact]
    public void A_bee_escapes_only_once_if_the_next_press_comes_in_the_same_frame()
    {
        var hand = Play(level => level.bees = [[1, 2]], FullRows);
        var input = hand.Board.playerInput;
        input.PressCell(new(4, 4));
        Host.Step(2);
        // No frame runs between the release, which ends the first move, and the next press. The
        // flight must therefore already block input within this frame, or the second press would
        // cost another life.
        input.MouseRelesed();
        input.PressCell(new(4, 0));
        Host.Run(2);
        Assert.Equal(2, Game.livesCount);
    }

    [Fact]
    public void A_bee_that_found_no_place_to_land_can_be_called_back_for_coins()
    {
        var hand = Play(level => level.bees = [[1, 1]], "###", "###", "###");  // the bee sits on the only inner cell
        PlayCell(hand, 2, 2);
        Assert.True(Host.RunUntil(() => Game.BeeFail, 2));
        // The escape has cost its life, but the level is not lost: it waits for the player's
        // answer.
        Assert.Equal((2, false), (Game.livesCount, Game.IsLevelLost));

        // This tops the coins up to exactly the price, so a balance of 0 afterwards shows that the
        // bee was paid for once and in full.
        Wallet.Increase(Consumable.Coin, ConfigVariables.CoinPriceExtraBee - Coins, "test", "test");
        PopupManager.Instance.ShowPopupNow(PopupType.BeeFailed, new BeeFailedParam(new(0, 1), new(1, 1)));
        Host.Run(1);
        Host.Tap(App.Root.Find<Button>("continue")!);
        Host.Run(3);
        Assert.Equal((false, 0, 1), (Game.BeeFail, Coins, Stats.extraBeesPaid));
        Assert.True(hand.Board[new(1, 1)].IsCurrentTileType(TileType.TileBee));
    }

    [Theory]
    [InlineData(false, 1, 0)]
    [InlineData(true, 0, 1)]
    public void A_shell_opens_when_the_cells_around_it_are_solved_and_breaks_on_a_mistake(bool isMistake, int opened,
        int broken)
    {
        // The outer list holds the shells, each shell is a list of cells, and each cell is a pair
        // of x and y. Corner neighbours count as near, hence eight cells around one.
        var hand = Play(level => level.shells = [[[2, 2]]], FullRows);
        var surroundingCells = hand.Board.Shells[0].nearTiles;
        Assert.Equal(8, surroundingCells.Count);
        // This begins the shell. The mistake that then breaks it is made at (4, 4), which does not
        // touch it.
        PlayCell(hand, 1, 1);
        if (isMistake) hand.Drag(new(4, 4), new(4, 4), crosses: true);
        else foreach (var cell in surroundingCells) hand.Board.SolveTile(cell.x, cell.y);
        Host.Run(2);
        Assert.Equal((opened, broken), (Stats.shellsSolved, Stats.shellsFailed));
        Assert.True(hand.Board[new(2, 2)].IsDefaultBasedType());
        // The shell covers one cell, so the number of broken shells equals the number of failed
        // cells in the snapshot.
        Assert.Equal(broken, hand.Board.RegularSnapshot.failedShellTiles.Count);
    }

    [Fact]
    public void A_line_that_opens_a_shell_is_played_to_its_end()
    {
        var hand = Play(level => level.shells = [[[2, 2]]], FullRows);
        foreach (var cell in hand.Board.Shells[0].nearTiles.Where(cell => cell != new Vector2Int(3, 3)))
            hand.Board.SolveTile(cell.x, cell.y);
        // The first cell of this drag is the last one the shell waits for. The opening must not
        // cut the drag short before it reaches (3, 4).
        hand.Drag(new(3, 3), new(3, 4));
        Assert.Equal((1, true), (Stats.shellsSolved, hand.Board[new(3, 4)].IsSolved()));
    }

    [Fact]
    public void The_pearl_of_a_shell_gives_a_life_if_only_one_is_left()
    {
        var hand = Play(level => level.shells = [[[2, 2]]], FullRows);
        Game.livesCount = 1;
        foreach (var cell in hand.Board.Shells[0].nearTiles) hand.Board.SolveTile(cell.x, cell.y);
        // The pearl pays in one way: here a life, and therefore no coins.
        Assert.Equal((2, 0), (Game.livesCount, Stats.ExtraCoins));
    }

    [Fact]
    public void A_mistake_under_an_opened_shell_is_restored_when_the_level_resumes()
    {
        var hand = Play(level => level.shells = [[[2, 2]]], FullRows);
        foreach (var cell in hand.Board.Shells[0].nearTiles) hand.Board.SolveTile(cell.x, cell.y);
        Host.Run(2);
        hand.Drag(new(2, 2), new(2, 2), crosses: true);
        QuitAndRestart();
        var level = RobotHand.Level(3, FullRows);
        // The level still lists the shell, so the resumed board must know that it was opened, or
        // it would cover the mistake again.
        level.shells = [[[2, 2]]];
        Assert.Equal(TileState.Incorrect, RobotHand.ContinueLevel(Host, level).Board[new(2, 2)].State);
    }

    [Fact]
    public void A_begun_shell_warns_at_the_first_move_elsewhere_and_fails_at_the_second()
    {
        var hand = Play(level => level.shells = [[[2, 2]]], FullRows);
        var shell = hand.Board.Shells[0];
        // The cell (1, 1) touches the shell by a corner and begins it. The corners (4, 4) and (4,
        // 0) are both two rows away, so each counts as a move elsewhere.
        PlayCell(hand, 1, 1);
        PlayCell(hand, 4, 4);
        Assert.Equal((true, false), (shell.shellWarning, shell.shellFailed));
        PlayCell(hand, 4, 0);
        Assert.True(shell.shellFailed);
    }

    [Fact]
    public void Worm_boards_are_won_when_every_worm_is_found()
    {
        var hand = Play(level =>
        {
            // The lengths split one running number: 1 to 3 are the first worm, 4 and 5 the second,
            // which lies from right to left.
            level.worms = [3, 2];
            level.levelType = LevelType.Worm;
            level.wormsPattern = RobotHand.Pattern("12...", ".3...", ".....", "...54", ".....");
            level.FixWormLevelPattern();
        }, FullRows);
        foreach (var worm in hand.Board.wormsBoard!.wormBodyList)
            foreach (var cell in worm.wormCoordinates) hand.Drag(cell, cell);
        Assert.True(Host.RunUntil(() => Stats.passed, 4));
        Assert.Equal((2, 3), (Stats.wormsSolvedSnapshot, Game.livesCount));
    }

    [Fact]
    public void A_worm_board_left_after_its_last_worm_is_won_when_the_level_resumes()
    {
        static void AddWorm(LevelModel level)
        {
            level.worms = [2];
            level.levelType = LevelType.Worm;
            level.wormsPattern = RobotHand.Pattern("12.", "...", "...");
            level.FixWormLevelPattern();
        }
        // These rows fill no cell. Which cells are right comes from the worm, so (2, 0) and (2, 1)
        // can be filled while (0, 0) is a mistake.
        var hand = Play(AddWorm, "...", "...", "...");
        hand.Drag(new(0, 0), new(0, 0));  // a mistake
        hand.Drag(new(2, 0), new(2, 1));
        // The win takes some time after the last worm, and the board is ended before any frame has
        // run.
        Assert.False(Stats.passed);
        hand.Board.End();

        var level = RobotHand.Level(3, "...", "...", "...");
        AddWorm(level);
        RobotHand.ContinueLevel(Host, level);
        // No further move is made: the resumed level must notice by itself that its worm is found,
        // and it keeps the earlier mistake and the lost life.
        Assert.True(Host.RunUntil(() => Stats.passed, 4));
        Assert.Equal((2, 1), (Game.livesCount, Stats.mistakesMade));
    }
}
