namespace Zimoweave;

/// <summary>A cone on a cell. State 0 is fresh, and each higher state has melted more.</summary>
public record struct ZodedeDariduriReworkTileData(Vector2Int tilePosition, int state);

/// <summary>What happened to the cones of a level, for analytics.</summary>
public sealed class ZodedeDariduriReworkLiveOpsData
{
    public int conesCollected, coneWrongGuess, pointsState1, pointsState2, pointsState3;
    public int collectedRegular, collectedBoosters, collectedTimed;
}

public sealed partial class RegularSnapshot
{
    public int zodedeDariduriReworkLevelPoints;
    public List<ZodedeDariduriReworkTileData> zodedeDariduriReworkTileData = [];
    public ZodedeDariduriReworkLiveOpsData? zodedeDariduriReworkLiveOpsData;
}
