namespace Zimoweave;

/// <summary>Lets the hand show one or more movements, again and again. It never ends a step.</summary>
public abstract class HandTutorialAction : InvokableTutorialActionBase
{
    /// <summary>Returns the start and the end of each movement. The same place twice is a tap.</summary>
    protected abstract IEnumerable<(Vector2 From, Vector2 To)> Movements(TutorialLayer on);

    protected override void Begin(Action? SetMoveToNextStep)
    {
        if (Layer is not { } on) return;
        var hand = on.AddHand();
        Run.Lease("hand", hand.Remove);
        on.KeepPlaced(Run, () => hand.Sweep(() => Movements(on)));
    }
}

/// <summary>
/// Shows movements between any places of the board. They are measured in cells from its lower left corner: x and y of
/// the start, then those of the end.
/// </summary>
public sealed class FreeHandAnimationTutorialAction : HandTutorialAction
{
    public List<Vector4> positionsToTap = [];

    protected override IEnumerable<(Vector2, Vector2)> Movements(TutorialLayer on) =>
        positionsToTap.Select(way =>
            (on.PositionOf(new Vector2(way.X, way.Y)), on.PositionOf(new Vector2(way.Z, way.W))));
}

/// <summary>
/// Shows movements over cells: in each set from the first cell that is still to be solved to the last one.
/// </summary>
public sealed class TileHandAnimationTutorialAction : HandTutorialAction
{
    public sealed record TileSet(List<Vector2Int> tiles);
    public List<TileSet> tilesToTap = [];

    protected override IEnumerable<(Vector2, Vector2)> Movements(TutorialLayer on) => tilesToTap
        .Select(tileSet => tileSet.tiles.FindAll(cell => !Board.IsTileCompleted(cell)))
        .Where(left => left.Count > 0)
        .Select(left => (on.PositionOf(left[0]), on.PositionOf(left[^1])));
}

/// <summary>Shows a tap on a thing.</summary>
public sealed class UiHandAnimationTutorialAction : HandTutorialAction
{
    public string identifier = "";
    public Vector2 customOffset;

    protected override IEnumerable<(Vector2, Vector2)> Movements(TutorialLayer on)
    {
        if (TutorialObjectIdentifier.Find(identifier) is not { } thing) yield break;
        var place = on.ToLocal(thing.Center) + customOffset;
        yield return (place, place);
    }
}
