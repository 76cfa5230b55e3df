/*
 * Drives the puzzle board directly, without a scene, and gives it a seeded Random. One test fills
 * lines that cross at the centre and checks the points, another pins down how shapes turn, and the
 * third lets BlockPlayer choose moves for whole games, comparing what the board says before a move
 * with what the move did. CheckDeal serves that last test and inspects the shapes dealt once the
 * tray was empty. A board needs Begin before shapes are placed on it.
 */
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
        // The lines overlap, and a shared cell counts once: row and column cover 9 + 9 - 1 = 17
        // cells, and the square adds its 4 corners to make 21.
        var cellsOfLines = ZimodokuBoard.Cells.Where(cell => lines.Contains("row") && cell.Row == 4
            || lines.Contains("column") && cell.Column == 4
            || lines.Contains("square") && (cell.Row / 3, cell.Column / 3) == (1, 1));
        // The centre belongs to all the chosen lines and stays empty, so none of these blocks
        // completes a line and each gains only its own point.
        foreach (var (row, column) in cellsOfLines)
            if ((row, column) != (4, 4)) Assert.Equal(1, board.Place(single, row, column).gain);
        Assert.Equal(cells, board.CheckPossibleSolve(single, 4, 4).Length);
        var move = board.Place(single, 4, 4);
        // For row 4 alone the last block gains 1 + 9 * 2 = 19. With the 8 points of the blocks
        // before it, the score is 27.
        Assert.Equal((combo, 1 + cells * (combo + 1)), (move.combo, move.gain));
        Assert.Equal(cells, move.solvedTiles.Distinct().Count());
        Assert.Equal(cells - 1 + move.gain, board.CurrentScore);
        Assert.DoesNotContain(move.solvedTiles, board.IsFilled);
    }

    [Fact]
    public void Shapes_rotate_clockwise_and_four_rotations_restore_them()
    {
        var lShape = ZimodokuShape.All.First(shape => shape.Cells.SequenceEqual([(0, 0), (0, 1), (1, 0), (2, 0)]));
        // Rows count upwards. The shape is an upright bar with a foot at the lower right, so after
        // one clockwise turn the bar lies in row 1 and the foot hangs below its left end at (0,
        // 0).
        Assert.Equal([(0, 0), (1, 0), (1, 1), (1, 2)], lShape.RotateShape(1).Cells);
        Assert.Equal([(0, 1), (1, 1), (2, 0), (2, 1)], lShape.RotateShape(2).Cells);
        foreach (var shape in ZimodokuShape.All)
        {
            Cell[][] rotations = [.. Enumerable.Range(0, 4).Select(turn => shape.RotateShape(turn).Cells)];
            int different = rotations.Count(turn => !turn.SequenceEqual(rotations[0])) + 1;
            Assert.True(shape.possibleRotation <= different, $"{shape.shapeId} is dealt twice in the same turn");
            Assert.Equal(shape.Cells, shape.RotateShape(4).Cells);
        }
    }

    [Theory, InlineData(false), InlineData(true)]
    public void Thousands_of_games_keep_the_rules(bool isCareful)
    {
        List<int> shapeCounts = [], scores = [];
        for (int seed = 0; seed < (isCareful ? 60 : 1000); seed++)
        {
            var board = new ZimodokuBoard(new Random(seed));
            board.Begin();
            int shapesPlaced = 0, score = 0;
            // The pattern doesn't match null, which FindBestPlace returns when no shape fits, so
            // the loop ends with the game.
            for (; BlockPlayer.FindBestPlace(board, isCareful) is var (shape, row, column); shapesPlaced++)
            {
                // This and the expected cells must be read before Place, which uses up the shape
                // and clears the solved cells.
                bool isLast = board.Shapes.activeShapes.Count == 1;
                var expectedSolved = board.CheckPossibleSolve(shape, row, column);
                var move = board.Place(shape, row, column);
                Assert.Equal(score += move.gain, board.CurrentScore);
                Assert.Equal(expectedSolved, move.solvedTiles);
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
            shapeCounts.Add(shapesPlaced);
            scores.Add(score);
        }
        shapeCounts = [.. shapeCounts.Order()];
        scores = [.. scores.Order()];
        // The middle of the sorted list, index 500 of 1000 or 30 of 60, is hardly moved by a few
        // extreme games.
        Assert.InRange(shapeCounts[shapeCounts.Count / 2], isCareful ? 45 : 25, isCareful ? 90 : 45);
        Assert.InRange(scores[scores.Count / 2], isCareful ? 400 : 170, isCareful ? 1100 : 400);
    }

    /// <summary>
    /// Checks the three shapes that were dealt. They differ, and become larger as the score grows. At least one fits,
    /// as long as more than a single block fits anywhere.
    /// </summary>
    private static void CheckDeal(ZimodokuBoard board)
    {
        var shapes = board.Shapes.activeShapes;
        Assert.Equal(3, shapes.Count);
        // If neither of the first two shapes fits, the third comes to the rescue. It may then
        // repeat one of them, and the size rules below leave it out.
        bool isHelped = !shapes.Take(2).Any(board.CanBePlaced);
        if (isHelped) Assert.True(board.CanBePlaced(shapes[2]) || shapes[2].shapeId == 0);
        else Assert.Equal(3, shapes.DistinctBy(shape => shape.shapeId).Count());
        int[] sizes = [.. shapes.Take(isHelped ? 2 : 3).Select(shape => shape.numberOfBlocks)];
        if (board.CurrentScore >= 200) Assert.All(sizes, size => Assert.InRange(size, 4, 5));
        else if (board.CurrentScore >= 100) Assert.DoesNotContain(1, sizes);
        if (board.CurrentScore >= 200 && !isHelped) Assert.Contains(5, sizes);
    }
}
