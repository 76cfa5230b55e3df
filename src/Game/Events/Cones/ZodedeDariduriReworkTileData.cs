namespace Zimoweave;

/// <summary>A cone on a cell. State 0 is fresh, and each higher state has melted more.</summary>
public record struct ZodedeDariduriReworkTileData(Vector2Int tilePosition, int state);

/// <summary>What happened to the cones of a level, for analytics.</summary>
public sealed class ZodedeDariduriReworkLiveOpsData
{
    /// <summary>
    /// The points are counted by how far the cones had melted: pointsState1 is for fresh cones, which have state 0, and
    /// pointsState3 for state 2 and above.
    /// </summary>
    public int conesCollected, coneWrongGuess, pointsState1, pointsState2, pointsState3;
    /// <summary>The cones that were taken by moves, by boosters, and by boosters that run for a limited time.</summary>
    public int collectedRegular, collectedBoosters, collectedTimed;
}

public sealed partial class RegularSnapshot
{
    public int zodedeDariduriReworkLevelPoints;
    public List<ZodedeDariduriReworkTileData> zodedeDariduriReworkTileData = [];
    public ZodedeDariduriReworkLiveOpsData? zodedeDariduriReworkLiveOpsData;
}
