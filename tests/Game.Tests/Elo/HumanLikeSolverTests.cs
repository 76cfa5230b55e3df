/// <summary>
/// Tests a solver that works through picture puzzles step by step and counts what it did. Grid
/// turns short texts into the arrays for the picture and for the things that lie on it, such as
/// covers, soap and slime. The first tests solve plain pictures, later ones add obstacles and check
/// both the solution and the counters. The last two feed handmade results into the rating and the
/// boss estimates. In a solved grid 1 is filled, 0 is empty and -1 is still unknown.
/// </summary>
public class HumanLikeSolverTests
{
    /// <summary>
    /// Rows are separated by spaces. A digit stands for itself, so "..2.." becomes [0, 0, 2, 0, 0],
    /// which serves to give the layers of a cover.
    /// </summary>
    private static int[][] Grid(string rows) =>
        [.. rows.Split(' ').Select(row => row.Select(c => c == '#' ? 1 : c == '.' ? 0 : c - '0').ToArray())];

    /// <summary>
    /// Shared by several tests and compared with results, so nothing may write into it.
    /// </summary>
    private static readonly int[][] heart = Grid(".#.#. ##### ##### .###. ..#..");

    [Fact]
    public void A_picture_is_solved_without_guessing()
    {
        var result = HumanLikeSolver.Solve(heart);
        Assert.True(result.Solved);
        Assert.Equal(heart, result.Grid);
        // Each deduction belongs to exactly one chain, so the lengths add up to the total. All 25
        // cells are written, including the empty ones, and the 10 gestures stand for five rows and
        // five columns.
        Assert.Equal(result.Deductions, result.ChainLengths.Sum());
        Assert.Equal(25, result.CellsWritten);
        Assert.Equal(10, result.LineSolveGestures.Count);
    }

    [Fact]
    public void A_board_of_one_cell_is_solved_by_the_opening()
    {
        var result = HumanLikeSolver.Solve(Grid("#"));
        Assert.Equal((true, 1, 1, 1), (result.Solved, result.OpeningLength, result.FalseStarts, result.Footholds));
    }

    /// <summary>
    /// Each row and column has a single filled cell, and the mirrored picture fits the same clues.
    /// No cell can be deduced, so all four stay open.
    /// </summary>
    [Fact]
    public void A_puzzle_with_two_solutions_needs_guessing()
    {
        var result = HumanLikeSolver.Solve(Grid("#. .#"));
        Assert.Equal((false, true, 4), (result.Solved, result.NeedsGuessing, result.UnsolvedCells));
        Assert.Contains("NeedsGuessing: True  Unsolved cells: 4", result.ToString());
    }

    [Fact]
    public void An_invalid_level_is_not_solved_and_its_problems_are_listed()
    {
        // Rows are counted from 0, so the empty middle row is row 1.
        Assert.Equal(["Row 1: empty"], HumanLikeSolver.Solve(Grid("### ... ###")).Problems);
        var crowded = HumanLikeSolver.Solve(Grid("#.#.#.#.#.#.# #############"));
        // The solver refuses such a level before it starts, so no cells are counted as unsolved.
        Assert.Equal((false, 0), (crowded.Solved, crowded.UnsolvedCells));
        Assert.Equal(["Row 0: 7 groups"], crowded.Problems);
        Assert.Throws<ArgumentException>("pattern", () => HumanLikeSolver.Solve([]));
    }

    [Fact]
    public void A_worm_level_ends_with_its_last_filled_cell()
    {
        var result = HumanLikeSolver.Solve(Grid("#.."), wormLevel: true, autoFill: true);
        Assert.Equal((0, 0), (result.UnsolvedCells, result.AutoFills));
        // Once the one filled cell is found the level is over. The other two stay unknown, yet
        // they count neither as unsolved nor as filled in automatically.
        Assert.Equal([1, -1, -1], result.Grid[0]);
    }

    [Fact]
    public void A_cover_opens_when_as_many_neighbours_as_it_has_layers_are_solved()
    {
        var open = HumanLikeSolver.Solve(heart, cover: Grid("..... ..... ..2.. ..... ....."));
        Assert.Equal((true, 1, 2), (open.Solved, open.CoversCleared, open.CoverLayersCleared));
        // A corner cell has two neighbours at its sides, too few for three layers. The cover
        // stays, and the cell below it remains unknown.
        var stuck = HumanLikeSolver.Solve(heart, cover: Grid("3.... ..... ..... ..... ....."));
        Assert.Equal((false, 0), (stuck.Solved, stuck.CoversCleared));
        Assert.Equal(-1, stuck.Grid[0][0]);
    }

    [Fact]
    public void Soap_can_only_be_cleared_beside_a_solved_cell()
    {
        var result = HumanLikeSolver.Solve(heart, soap: Grid("..... ..... ##### ..... ....."));
        Assert.Equal((true, 5, 5), (result.Solved, result.SoapCells, result.SoapCleared));
        // On a board of one cell there is no neighbour that could be solved first, so the soap can
        // never be cleared.
        Assert.False(HumanLikeSolver.Solve(Grid("#"), soap: Grid("#")).Solved);
    }

    [Fact]
    public void A_bubble_frees_two_cells_or_as_many_as_are_left()
    {
        var result = HumanLikeSolver.Solve(Grid("## ##"), bubbles: 4);
        Assert.True(result.Solved);
        Assert.Equal(4, result.Bubbles);
        Assert.Equal(2, result.BubbleCellsFreed);
    }

    [Fact]
    public void A_cell_that_a_bubble_frees_while_a_cover_opens_there_counts_once()
    {
        // Whether a bubble and a cover free the same cell in one step depends on the random
        // choices. The seed is part of the test: if the solver draws its numbers in another order,
        // this case may no longer occur.
        var result = HumanLikeSolver.Solve(Grid("#### #.#. .#.. .##."), cover: Grid("1... ..1. ...1 ...."),
            bubbles: 2, seed: 74, autoFill: true);
        Assert.Equal((true, 0), (result.Solved, result.UnsolvedCells));
    }

    [Fact]
    public void A_spider_forbids_filling_for_three_moves_and_dies_at_the_end()
    {
        var picture = Grid(".###. #...# ##.## #...# .###.");
        var result = HumanLikeSolver.Solve(picture, spiderLives: 1, spiderCastMoves: [1]);
        Assert.Equal((true, 1, true), (result.Solved, result.SpiderWebs, result.SpiderKilled));
    }

    [Fact]
    public void Creatures_keep_the_board_solvable_and_the_same_seed_repeats_the_solve()
    {
        var slime = Grid("..... ..... 12... ..... .....");
        var first = HumanLikeSolver.Solve(heart, slime: slime, beeRow: 2, beeColumn: 3, seed: 5);
        var second = HumanLikeSolver.Solve(heart, slime: slime, beeRow: 2, beeColumn: 3, seed: 5);
        Assert.Equal((2, 1), (first.SlimeCells, first.Bees));
        Assert.True(first.SlimeShrinks > 0 && first.BeeMoves > 0);
        // Comparing the printed results covers all the statistics that the text shows, not just a
        // few of them.
        Assert.Equal(first.ToString(), second.ToString());
    }

    [Fact]
    public void The_level_rating_is_computed_from_the_statistics_of_the_solve()
    {
        // Makes a new object for each call, because Elo also writes into the result that it rates.
        HumanLikeSolver.Result CreateResult() => new()
        {
            ChainRestarts = 3, SearchEffort = 40, EarlyDeductions = 10, EarlyThinDeductions = 2, OpeningCells = 45,
            ClueGroupsPerLine = 2,
        };
        Assert.Equal(975, HumanLikeSolver.Elo(CreateResult(), 15, 15));
        Assert.Equal(947, HumanLikeSolver.Elo(CreateResult(), 15, 15, bubbles: 2));
        // An opening that fills all 100 cells of a 10 x 10 board leaves nothing to work out, so
        // the rating is 0.
        Assert.Equal(0, HumanLikeSolver.Elo(new() { OpeningCells = 100, ClueGroupsPerLine = 1 }, 10, 10));
        var slimy = CreateResult();
        // The two values are set to something absurd first, to show that Elo replaces them instead
        // of adding to them.
        slimy.ExtraRestarts = 99;
        slimy.ExtraSearchEffort = 99;
        HumanLikeSolver.Elo(slimy, 15, 15, slimeCells: 10);
        Assert.Equal((1.125, 6.75), (slimy.ExtraRestarts, slimy.ExtraSearchEffort));
    }

    [Theory]
    [InlineData(9, 1)]
    [InlineData(4, 0)]
    public void A_boss_attacks_until_its_last_life_is_gone(int thirdLine, int attacks)
    {
        // The boss has three lives and loses the last with the third solved line. What counts is
        // the gesture of that line, 9 or 4, and not the 99 gestures of the whole solve. The ice
        // estimate below is the same in both cases.
        var result = new HumanLikeSolver.Result { LineSolveGestures = [1, 2, thirdLine], Gestures = 99 };
        Assert.Equal(attacks, HumanLikeSolver.ExpectedBossThrows(result, 3, [4, 6]));
        Assert.Equal(4.5, HumanLikeSolver.ExpectedIceLayers(result, 3, [0, 6]));
    }
}
