namespace Zimoweave;

/// <summary>Calculates a level's rating from the statistics of its solve.</summary>
public static partial class HumanLikeSolver
{
    /// <summary>A level's rating is its difficulty score times this number.</summary>
    public const double EloPerScoreUnit = 1767.0;
    /// <summary>By what share each bubble lowers the rating, because it solves cells.</summary>
    public const double BubbleEloDiscount = 0.0141;

    // ---- what each cell of slime adds to the statistics, before it is multiplied with SlimeJensenScale
    public const double SlimeRestartsPerCell = 0.125;
    public const double SlimeSearchEffortPerCell = 0.75;
    public const double SlimeEarlyThinPerCell = 0.004;
    public const double SlimeJensenScale = 0.9;

    // ---- what bosses add to the difficulty score: the hedge boss by its throws, the ice boss by its layers of ice
    public const double HedgeScorePerThrow = 0.010209;
    /// <summary>The layers of ice that come once, whatever happens in the level.</summary>
    public const double IceVolleyLayers = 4.5;
    public const double IceLayersPerAttack = 1.95;
    public const double IceScorePerLayer = 0.011294;

    /// <summary>
    /// One measure of difficulty, with its weight and the usual range of its values. Measure gets the statistics, the
    /// width and the height of the board. If a term is inverted, low values mean hard levels.
    /// </summary>
    public readonly record struct EloTerm(string Name, double Weight, double Low, double High, bool Inverted,
        Func<Result, int, int, double> Measure);

    public static readonly IReadOnlyList<EloTerm> EloTerms =
    [
        new("restarts", 0.188356, 0, 3.135494, false, (r, _, _) => Math.Log(r.ExtraRestarts + r.ChainRestarts + 1)),
        new("earlyThin", 0.155548, 0, 0.583333, false, (r, _, _) => r.EarlyThinShare),
        new("searchEffort", 0.193088, 0, 5.780744, false, (r, _, _) =>
            Math.Log(r.ExtraSearchEffort + r.SearchEffort + 1)),
        new("size", 0.156201, 4.60517, 5.4161, false, (_, width, height) => Math.Log(width * height)),
        new("openReach", 0.148315, 0, 1, true, (r, width, height) =>
            Math.Sqrt(r.OpeningCells / (double)(width * height))),
        new("groupsPerLine", 0.158492, 1, 4, false, (r, _, _) => r.ClueGroupsPerLine),
    ];

    /// <summary>
    /// Returns how hard the level is by this measure: from 0 to 1 within the usual range, and more beyond its hard end.
    /// </summary>
    public static double Normalised(EloTerm term, Result result, int width, int height)
    {
        double value = Math.Max(0, (term.Measure(result, width, height) - term.Low) / (term.High - term.Low));
        return term.Inverted ? Math.Max(0, 1 - value) : value;
    }

    public static double DifficultyScore(Result result, int width, int height) =>
        EloTerms.Sum(term => term.Weight * Normalised(term, result, width, height));

    /// <summary>
    /// Returns how often a boss attacks before it is beaten. Each solved line takes one of its lives.
    /// </summary>
    /// <param name="castMoves">The least and the greatest number of moves from one attack to the next.</param>
    public static int ExpectedBossThrows(Result result, int lives, int[]? castMoves)
    {
        if (lives < 1 || castMoves is not [>= 1, ..]) return 0;
        double movesPerAttack = (castMoves[0] + castMoves[^1]) / 2.0;
        if (movesPerAttack <= 0) return 0;
        int gestures = result.LineSolveGestures.Count >= lives ? result.LineSolveGestures[lives - 1] : result.Gestures;
        return movesPerAttack > gestures ? 0 : (int)Math.Floor((gestures - movesPerAttack) / (movesPerAttack + 1)) + 1;
    }

    public static double ExpectedIceLayers(Result result, int lives, int[]? castMoves) =>
        lives < 1 ? 0 : ExpectedBossThrows(result, lives, castMoves) * IceLayersPerAttack + IceVolleyLayers;

    /// <summary>Returns the level's rating. Also writes the extra difficulty of slime into the result.</summary>
    public static int Elo(Result result, int width, int height, int bubbles = 0, int slimeCells = 0,
        int hedgeBossLives = 0, int[]? hedgeBossCastMoves = null, int iceBossLives = 0, int[]? iceBossCastMoves = null)
    {
        if (slimeCells > 0)
        {
            result.ExtraRestarts = slimeCells * SlimeRestartsPerCell * SlimeJensenScale;
            result.ExtraSearchEffort = slimeCells * SlimeSearchEffortPerCell * SlimeJensenScale;
            result.ExtraEarlyThinShare = slimeCells * SlimeEarlyThinPerCell * SlimeJensenScale;
        }
        double score = DifficultyScore(result, width, height)
            + ExpectedBossThrows(result, hedgeBossLives, hedgeBossCastMoves) * HedgeScorePerThrow
            + ExpectedIceLayers(result, iceBossLives, iceBossCastMoves) * IceScorePerLayer;
        return (int)Math.Round(score * EloPerScoreUnit * (1 - BubbleEloDiscount * Math.Max(0, bubbles)),
            MidpointRounding.ToEven);
    }
}
