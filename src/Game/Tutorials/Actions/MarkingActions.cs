namespace Zimoweave;

/// <summary>A block of cells, given by two of its corners.</summary>
public sealed record TilesData(Vector2Int startTile, Vector2Int endTile);

/// <summary>
/// Frames blocks of cells, and locks all cells except those of blocks that are a single line. The frames stay until
/// they are removed.
/// </summary>
public sealed class CircleTilesTutorialAction : InvokableTutorialActionBase
{
    public List<TilesData> tilesToCircleUp = [];

    protected override void Begin(Action? SetMoveToNextStep)
    {
        foreach (var (start, end) in tilesToCircleUp)
            Layer?.AddFrame(layer => layer.AreaOf(start, end));
        Tutorial.LockAllBut([.. tilesToCircleUp.SelectMany(block =>
            Util.GetTilesBetweenTwoPoints(block.startTile, block.endTile))]);
        Run.Lease("locked cells", () => Tutorial.LockAllBut(null));
    }
}

/// <summary>
/// Frames numbers of clue strips: "2:0,1" means the first two of line 2. The frames stay until they are removed.
/// </summary>
public sealed class CirclePairHolderTextTutorialAction : InvokableTutorialActionBase
{
    public List<string> rows = [], columns = [];

    protected override void Begin(Action? SetMoveToNextStep)
    {
        foreach (var (strip, number) in ClueAddress.Find(Board, rows, columns))
            Layer?.AddFrame(layer => Util.ScaleRectByPercent(layer.AreaOf(strip, number), 18));
    }
}

/// <summary>Removes all frames, whichever action has drawn them.</summary>
public sealed class RemoveAllCircleObjectsTutorialAction : InvokableTutorialActionBase
{
    public static Signal OnRemoveAllCircleObjects => Events<TileFrameHelper>.Get<Signal>();

    protected override void Begin(Action? SetMoveToNextStep) => OnRemoveAllCircleObjects.Raise();
}

/// <summary>Lays a picture over cells.</summary>
public sealed class ShowImageOverTileTutorialAction : InvokableTutorialActionBase
{
    public List<Vector2Int> tiles = [];
    /// <summary>The name of an icon.</summary>
    public string imageToShow = "";

    protected override void Begin(Action? SetMoveToNextStep)
    {
        if (Layer is not { } layer) return;
        foreach (var cell in tiles)
        {
            var image = layer.Add(new Icon(imageToShow, 0) { Anchor = Place.TopLeft, Pivot = Place.Center });
            image.GrowIn(overshoot: 2);
            Run.Lease("image", image.Remove);
            layer.KeepPlaced(Run, () =>
            {
                float cellSize = layer.AreaOf(cell, cell).Width;
                image.Offset = layer.PositionOf(cell);
                image.Width = cellSize;
                image.Height = cellSize;
            });
        }
    }
}

/// <summary>Shows or hides the numbers of some lines. They stay like that after the step.</summary>
public sealed class ShowHidePairHolderNumbersTutorialAction : InvokableTutorialActionBase
{
    public ActionType actionType;
    public List<int> rows = [], columns = [];

    protected override void Begin(Action? SetMoveToNextStep)
    {
        foreach (var strip in GetStrips(rows, columns)) strip.Show(actionType == ActionType.Show);
    }
}
