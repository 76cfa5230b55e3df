namespace LevelMaker;

/// <summary>
/// Says how hard each level should be. A chapter has five waves; each rises higher than the one before and ends with an
/// easy level, except the last, which ends with the hardest level of the chapter.
/// </summary>
static class DifficultyCurve
{
    private const int FirstSteps = 6;
    /// <summary>The rating of the hardest level of each chapter.</summary>
    private static readonly int[] summits =
        [740, 830, 910, 990, 1060, 1110, 1160, 1200, 1240, 1270, 1300, 1340, 1380, 1430, 1500, 1620];

    /// <summary>The ratings of the 25 levels of a chapter, as shares of its hardest one.</summary>
    private static readonly float[] waves =
    [
        .45f, .68f, .50f, .78f, .30f,
        .50f, .72f, .52f, .82f, .30f,
        .55f, .76f, .55f, .86f, .28f,
        .55f, .82f, .58f, .90f, .30f,
        .58f, .85f, .60f, .35f, 1,
    ];

    /// <summary>Returns the rating that a level should have; null for the first six, which are all easy.</summary>
    public static int? WantedRating(int number)
    {
        int step = number - FirstSteps - 1;
        return step < 0 ? null : (int)(summits[step / waves.Length] * waves[step % waves.Length]);
    }
}
