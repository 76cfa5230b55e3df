namespace Zimoweave;

/// <summary>Lets the hand show one or more movements, again and again. It never ends a step.</summary>
public abstract class HandTutorialAction : InvokableTutorialActionBase
{
    /// <summary>Returns the start and the end of each movement. The same place twice is a tap.</summary>
    protected abstract IEnumerable<(Vector2 From, Vector2 To)> GetMovements(TutorialLayer layer);

    protected override void Begin(Action? SetMoveToNextStep)
    {
        if (Layer is not { } layer) return;
        var hand = layer.AddHand();
        Run.Lease("hand", hand.Remove);
        layer.KeepPlaced(Run, () => hand.Sweep(() => GetMovements(layer)));
    }
}

/// <summary>
/// Shows movements between any places of the board. They are measured in cells from its lower left corner: x and y of
/// the start, then those of the end.
/// </summary>
public sealed class FreeHandAnimationTutorialAction : HandTutorialAction
{
    public List<Vector4> positionsToTap = [];

    protected override IEnumerable<(Vector2, Vector2)> GetMovements(TutorialLayer layer) =>
        from movement in positionsToTap
        let start = new Vector2(movement.X, movement.Y)
        let end = new Vector2(movement.Z, movement.W)
        select (layer.PositionOf(start), layer.PositionOf(end));
}

/// <summary>
/// Shows movements over cells: in each set from the first cell that is still to be solved to the last one.
/// </summary>
public sealed class TileHandAnimationTutorialAction : HandTutorialAction
{
    public sealed record TileSet(List<Vector2Int> tiles);
    public List<TileSet> tilesToTap = [];

    protected override IEnumerable<(Vector2, Vector2)> GetMovements(TutorialLayer layer) => tilesToTap
        .Select(tileSet => tileSet.tiles.FindAll(cell => !Board.IsTileCompleted(cell)))
        .Where(openCells => openCells.Count > 0)
        .Select(openCells => (layer.PositionOf(openCells[0]), layer.PositionOf(openCells[^1])));
}

/// <summary>Shows a tap on a thing.</summary>
public sealed class UiHandAnimationTutorialAction : HandTutorialAction
{
    public string identifier = "";
    public Vector2 customOffset;

    protected override IEnumerable<(Vector2, Vector2)> GetMovements(TutorialLayer layer)
    {
        if (TutorialObjectIdentifier.Find(identifier) is not { } element) yield break;
        var position = layer.ToLocal(element.Center) + customOffset;
        yield return (position, position);
    }
}
