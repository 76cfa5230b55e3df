using Cell = (int Row, int Column);

/// <summary>The rules of the block puzzle, without a screen.</summary>
public sealed class ZimodokuBoardTests
{
    private static readonly ZimodokuShape single = ZimodokuShape.All[0];

    [Theory]
    [InlineData("row 4", 1, 9)]
    [InlineData("column 4", 1, 9)]
    [InlineData("square 4", 1, 9)]
    [InlineData("row 4, square 4", 2, 15)]
    [InlineData("row 4, column 4", 2, 17)]
    [InlineData("row 4, column 4, square 4", 3, 21)]
    public void Each_cleared_cell_scores_one_point_more_than_the_number_of_full_lines(string lines, int combo,
        int cells)
    {
        var board = new ZimodokuBoard(new Random(1));
        board.Begin();
        var full = ZimodokuBoard.Cells.Where(cell => lines.Contains("row") && cell.Row == 4
            || lines.Contains("column") && cell.Column == 4
            || lines.Contains("square") && (cell.Row / 3, cell.Column / 3) == (1, 1));
        foreach (var (row, column) in full)
            if ((row, column) != (4, 4)) Assert.Equal(1, board.Place(single, row, column).gain);
        Assert.Equal(cells, board.CheckPossibleSolve(single, 4, 4).Length);
        var move = board.Place(single, 4, 4);
        Assert.Equal((combo, 1 + cells * (combo + 1)), (move.combo, move.gain));
        Assert.Equal(cells, move.solvedTiles.Distinct().Count());
        Assert.Equal(cells - 1 + move.gain, board.CurrentScore);
        Assert.DoesNotContain(move.solvedTiles, board.IsFilled);
    }

    [Fact]
    public void Shapes_rotate_clockwise_and_four_rotations_restore_them()
    {
        var hook = ZimodokuShape.All.First(shape => shape.Cells.SequenceEqual([(0, 0), (0, 1), (1, 0), (2, 0)]));
        Assert.Equal([(0, 0), (1, 0), (1, 1), (1, 2)], hook.RotateShape(1).Cells);
        Assert.Equal([(0, 1), (1, 1), (2, 0), (2, 1)], hook.RotateShape(2).Cells);
        foreach (var shape in ZimodokuShape.All)
        {
            Cell[][] turns = [.. Enumerable.Range(0, 4).Select(turn => shape.RotateShape(turn).Cells)];
            int different = turns.Count(turn => !turn.SequenceEqual(turns[0])) + 1;
            Assert.True(shape.possibleRotation <= different, $"{shape.shapeId} is dealt twice in the same turn");
            Assert.Equal(shape.Cells, shape.RotateShape(4).Cells);
        }
    }

    [Theory, InlineData(false), InlineData(true)]
    public void Thousands_of_games_keep_the_rules(bool isCareful)
    {
        List<int> laid = [], points = [];
        for (int seed = 0; seed < (isCareful ? 60 : 1000); seed++)
        {
            var board = new ZimodokuBoard(new Random(seed));
            board.Begin();
            int shapes = 0, score = 0;
            for (; BlockPlayer.FindBestPlace(board, isCareful) is var (shape, row, column); shapes++)
            {
                bool isLast = board.Shapes.activeShapes.Count == 1;
                var full = board.CheckPossibleSolve(shape, row, column);
                var move = board.Place(shape, row, column);
                Assert.Equal(score += move.gain, board.CurrentScore);
                Assert.Equal(full, move.solvedTiles);
                Assert.DoesNotContain(move.solvedTiles, board.IsFilled);
                if (isLast && move.combo == 0) CheckDeal(board);
            }
            Assert.True(board.IsLost);
            board.Shapes.RemakeAllShapes(0);
            for (int i = 0; i < 3; i++)
            {
                // the three new shapes of a game that goes on can all be placed
                var (block, row, column) = BlockPlayer.FindBestPlace(board)!.Value;
                board.Place(block, row, column);
            }
            laid.Add(shapes);
            points.Add(score);
        }
        laid = [.. laid.Order()];
        points = [.. points.Order()];
        Assert.InRange(laid[laid.Count / 2], isCareful ? 45 : 25, isCareful ? 90 : 45);
        Assert.InRange(points[points.Count / 2], isCareful ? 400 : 170, isCareful ? 1100 : 400);
    }

    /// <summary>
    /// Checks the three shapes that were dealt. They differ, and become larger as the score grows. At least one fits,
    /// as long as more than a single block fits anywhere.
    /// </summary>
    private static void CheckDeal(ZimodokuBoard board)
    {
        var dealt = board.Shapes.activeShapes;
        Assert.Equal(3, dealt.Count);
        bool isHelped = !dealt.Take(2).Any(board.CanBePlaced);
        if (isHelped) Assert.True(board.CanBePlaced(dealt[2]) || dealt[2].shapeId == 0);
        else Assert.Equal(3, dealt.DistinctBy(shape => shape.shapeId).Count());
        int[] sizes = [.. dealt.Take(isHelped ? 2 : 3).Select(shape => shape.numberOfBlocks)];
        if (board.CurrentScore >= 200) Assert.All(sizes, size => Assert.InRange(size, 4, 5));
        else if (board.CurrentScore >= 100) Assert.DoesNotContain(1, sizes);
        if (board.CurrentScore >= 200 && !isHelped) Assert.Contains(5, sizes);
    }
}
