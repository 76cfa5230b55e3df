/// <summary>Obstacles that cover a cell and go when a neighbour is solved: hedge, frost, soap, bubbles.</summary>
public class CoveredCellTests : ObstacleTestBase
{
    /// <summary>Presses a cell by its place in the level's rows.</summary>
    private static void PlayCell(RobotHand hand, int row, int column)
    {
        // The picture decides between filling and crossing, so a press made here is the right move
        // for its cell.
        var cell = Cell(hand, row, column);
        hand.Drag(cell.TileIndex, cell.TileIndex, crosses: !cell.ShouldBeFilled);
    }

    /// <summary>
    /// Level rows are written from the top, but the board's x counts from the bottom: with three
    /// rows, row 0 is x = 2 and row 2 is x = 0.
    /// </summary>
    private static TileStack Cell(RobotHand hand, int row, int column) =>
        hand.Board.tiles[hand.Board.GridSize.x - 1 - row, column];

    [Fact]
    public void A_hedge_goes_when_a_side_neighbour_is_solved_but_not_a_diagonal_one()
    {
        // The cell (0, 0) touches the hedge in the middle by a corner; (0, 1) and (1, 0) touch it
        // by a side.
        var hand = Play(level => level.hedgePattern = RobotHand.Pattern("...", ".1.", "..."), "##.", "#.#", "###");
        var hedge = Cell(hand, 1, 1);
        Game.ToggleInputMode();
        // all other cells are marked as ones that can be crossed
        Assert.Equal([hedge], hand.Board.Cells.Where(cell => !cell.crossModeHelper));
        // The input mode must be back to filling before the moves that follow.
        Game.ToggleInputMode();
        // A press on the hedge itself has no effect. The single move counted below is the one on
        // (0, 0).
        PlayCell(hand, 1, 1);
        PlayCell(hand, 0, 0);
        Host.Run(1);
        Assert.True(hedge.IsCurrentTileType(TileType.TileHedge));
        Assert.Equal((3, 1), (Game.livesCount, Stats.movesMade));
        Assert.Equal(2, hand.Board.PairHolders.Count(strip => strip.Covers.Count == 1));

        PlayCell(hand, 0, 1);
        PlayCell(hand, 1, 0);  // a second neighbour, before the hedge has gone
        // Two side neighbours have been solved, yet the one hedge is counted once.
        Assert.Equal(1, Stats.hedgesSolved);  // already now, because the level may end with this move
        Host.Run(1);
        Assert.True(hedge.IsCurrentTileType(TileType.TileDefault));
        Assert.DoesNotContain(hand.Board.PairHolders, strip => strip.Covers.Count > 0);
    }

    [Fact]
    public void Each_neighbour_thaws_one_layer_of_frost()
    {
        var hand = Play(level => level.frostPattern = RobotHand.Pattern("...", ".3.", "..."), "##.", "###", "###");
        // The frost starts with three layers. (0, 1) takes one, the corner neighbour (0, 0) takes
        // none although it also finishes its row, and (1, 0) takes the next. The last layer goes
        // with (2, 1).
        foreach (var (row, column, layersLeft) in new[] { (0, 1, 2), (0, 0, 2), (1, 0, 1) })
        {
            PlayCell(hand, row, column);
            Assert.Equal(layersLeft, (Cell(hand, 1, 1).CurrentTile as TileFrost)?.CurrentLayerCount);
        }
        PlayCell(hand, 2, 1);
        Assert.True(Cell(hand, 1, 1).IsCurrentTileType(TileType.TileDefault));
        Assert.Equal((3, 1), (Stats.frostLayersSolved, Stats.frostTilesSolved));
    }

    [Fact]
    public void New_frost_has_one_layer_even_where_thick_frost_was_before()
    {
        var hand = Play(level => level.frostPattern = RobotHand.Pattern("...", ".4.", "..."), "##.", "###", "###");
        var cell = Cell(hand, 1, 1);
        Assert.Equal(4, ((TileFrost)cell.CurrentTile!).CurrentLayerCount);
        // The layer count belongs to the frost that is put in, so the four layers of the old frost
        // must not carry over to the new one.
        cell.SolveCurrentTile(true);
        cell.InsertAsCurrentLayer(TileType.TileFrost);
        Assert.Equal(1, ((TileFrost)cell.CurrentTile!).CurrentLayerCount);
    }

    [Fact]
    public void Washing_off_soap_leaves_the_soap_on_neighbouring_cells()
    {
        // Soap covers the middle cell and the one below it. Both cells played next touch the upper
        // soap by a side but the lower one just by a corner.
        var hand = Play(level => level.soapPattern = RobotHand.Pattern("...", ".1.", ".1."), "###", "###", "###");
        Assert.Equal(2, hand.Board.unsolvedSoaptiles);
        PlayCell(hand, 1, 0);
        PlayCell(hand, 1, 2);
        Assert.Equal(1, hand.Board.unsolvedSoaptiles);
        Assert.True(Cell(hand, 2, 1).IsCurrentTileType(TileType.TileSoap));
        hand.Solve();
        Host.Run(3);
        Assert.True(Stats.passed);
    }

    /// <summary>The player's own moves have a sound, and creatures react to them.</summary>
    [Fact]
    public void A_cell_washed_by_a_finished_line_still_counts_as_the_players_own_move()
    {
        // The top row needs its two right cells filled. Once they are, the line crosses out (0, 1)
        // by itself, but (0, 0) loses its soap and stays open for the player.
        var hand = Play(level => level.soapPattern = RobotHand.Pattern("1...", "....", "....", "...."),
            "..##", "####", "####", "####");
        PlayCell(hand, 0, 2);
        PlayCell(hand, 0, 3);
        Assert.Equal((TileState.Default, TileState.Correct), (Cell(hand, 0, 0).State, Cell(hand, 0, 1).State));
        PlayCell(hand, 0, 0);
        Assert.Equal((TileState.Correct, false), (Cell(hand, 0, 0).State, Cell(hand, 0, 0).IsAutoSolved));
    }

    [Fact]
    public void Bursting_a_bubble_solves_other_cells_unless_it_was_a_mistake()
    {
        var hand = Play(level => level.randomBubbles = 2, FullRows);
        var bubbles = hand.Board.Cells.Where(cell => cell.IsCurrentTileType(TileType.TileBubble)).ToArray();
        Assert.Equal(2, bubbles.Length);
        hand.Drag(bubbles[0].TileIndex, bubbles[0].TileIndex);
        Host.Run(2);
        // The bubble's own cell and three others are solved.
        Assert.Equal(4, hand.Board.Cells.Count(cell => cell.State == TileState.Correct));

        // Every cell of this picture is to be filled, so a cross is a mistake. The bubble still
        // counts as destroyed, but it costs a life.
        hand.Drag(bubbles[1].TileIndex, bubbles[1].TileIndex, crosses: true);
        Host.Run(2);
        Assert.Equal(TileState.Incorrect, bubbles[1].State);
        Assert.Equal((2, 1, 2), (Stats.bubblesDestroyed, Stats.bubblesMistakes, Game.livesCount));
    }

    [Fact]
    public void A_shovel_bursts_a_bubble_and_solves_its_cell_once()
    {
        var hand = Play(level => level.randomBubbles = 1, FullRows);
        var bubble = hand.Board.Cells.First(cell => cell.IsCurrentTileType(TileType.TileBubble));
        List<Vector2Int> solved = [];
        // The listener records each solve with its cell, so a cell solved by both the shovel and
        // the jelly would appear twice.
        App.Root.Listen(TileStack.OnTileSolved, solved.Add);
        hand.Board.UseShovelBooster(bubble.TileIndex, isFree: true);
        Host.Run(3);
        Assert.Equal(4, solved.Count);
        Assert.Single(solved, bubble.TileIndex);
    }

    /// <param name="frames">The time until the game is left. After 30 frames the bubble's own cell is solved, and the
    /// jelly still flies.</param>
    [Theory, InlineData(0), InlineData(30)]
    public void Jelly_still_flying_when_the_game_is_left_solves_its_cells_on_resume(int frames)
    {
        string[] rows = ["###", "###", "###"];
        var hand = Play(level =>
        {
            level.randomBubbles = 1;
            level.frostPattern = RobotHand.Pattern("...", ".4.", "...");
        }, rows);
        var bubble = hand.Board.Cells.First(cell => cell.IsCurrentTileType(TileType.TileBubble));
        hand.Drag(bubble.TileIndex, bubble.TileIndex);
        Assert.Equal(4, ((TileFrost)Cell(hand, 1, 1).CurrentTile!).CurrentLayerCount);
        // The targets are copied because they are needed after this board has ended. They include
        // the bubble's own cell.
        var jellyTargets = hand.Board.jellyTargets.ToArray();
        Assert.Equal(4, jellyTargets.Length);
        Host.Step(frames);
        hand.Board.End();

        // This level names neither bubble nor frost, so the frost on the resumed board comes from
        // the stored game.
        hand = RobotHand.ContinueLevel(Host, RobotHand.Level(3, rows));
        Assert.All(jellyTargets, cell => Assert.True(hand.Board[cell].IsSolved()));
        // Each target at a side of the middle cell must thaw one of its four layers: with two such
        // targets, two layers are left. A frost that is gone counts as 0.
        int neighbours = jellyTargets.Count(cell => Math.Abs(cell.x - 1) + Math.Abs(cell.y - 1) == 1);
        Assert.Equal(4 - neighbours, ((TileFrost?)(Cell(hand, 1, 1).CurrentTile as TileFrost))?.CurrentLayerCount ?? 0);
    }
}
