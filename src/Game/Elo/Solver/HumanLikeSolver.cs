namespace Zimoweave;

/// <summary>
/// Solves a puzzle as a careful player does: line by line, without guessing, and hindered by the obstacles. The
/// statistics of the solve show how hard the level is.
/// </summary>
public static partial class HumanLikeSolver
{
    /// <summary>A level with more runs in a line counts as badly made.</summary>
    public const int MaxRunsPerLine = 6;
    /// <summary>How often the solver may try out a value before it gives up.</summary>
    public const int ProbeBudget = 4000;
    /// <summary>Deductions count as early until this share of the cells is known.</summary>
    public const double MopUpThreshold = 0.75;
    /// <summary>
    /// The number of other cells that a bubble solves when it pops. In the game, there are 3 of them.
    /// </summary>
    public const int BubblePayload = 2;
    /// <summary>The number of moves for which a spider's web stays. Meanwhile no cell can be filled.</summary>
    public const int WebMovesToClear = 3;

    /// <summary>
    /// How a deduction was found, from the plainest to the hardest: the line had only one arrangement left, its end was
    /// known, its arrangements overlapped, or a value was tried out.
    /// </summary>
    public enum Technique { Forced, Edge, Overlap, CrossRef }

    /// <summary>
    /// Solves a pattern (1 filled, 0 empty). Every other grid may be missing or smaller; a negative bee place means no
    /// bee.
    /// </summary>
    public static Result Solve(int[][] pattern, int[][]? cover = null, int[][]? presolved = null, int[][]? soap = null,
        int bubbles = 0, int seed = 0, int[][]? shells = null, bool wormLevel = false, int[][]? slime = null,
        int beeRow = -1, int beeColumn = -1, bool autoFill = false, int spiderLives = 0, int[]? spiderCastMoves = null)
    {
        if (pattern is not [not null, ..])
            throw new ArgumentException("pattern must be a non-empty grid", nameof(pattern));
        var board = new Board(pattern, presolved, seed, wormLevel, autoFill);
        board.PlaceCovers(cover);
        board.PlaceSoap(soap);
        board.PlaceShells(shells);
        board.PlaceSlime(slime);
        board.PlaceSpider(spiderLives, spiderCastMoves);
        board.PlaceBee(beeRow, beeColumn);
        board.PlaceBubbles(bubbles);
        return board.Run();
    }

    /// <summary>
    /// True if a careful player is sure of a cell that can be played now, without trying out values. The grids are
    /// those of <see cref="Solve"/>.
    /// </summary>
    public static bool HasCertainCell(int[][] pattern, int[][] cover, int[][] presolved, int[][] soap, int[][] slime)
    {
        var board = new Board(pattern, presolved, seed: 0, isWormLevel: false, autoFills: false);
        board.PlaceCovers(cover);
        board.PlaceSoap(soap);
        board.PlaceSlime(slime);
        return board.HasCertainCell();
    }
}
