namespace Zimoweave;

/// <summary>The hand shows one way after the other, again and again. It never ends a step.</summary>
public abstract class HandTutorialAction : InvokableTutorialActionBase
{
    /// <summary>From where to where; the same place twice is a tap.</summary>
    protected abstract IEnumerable<(Vector2 From, Vector2 To)> Ways(LessonLayer on);

    protected override void Begin(Action? SetMoveToNextStep)
    {
        if (Layer is not { } on) return;
        var hand = on.AddHand();
        Run.Lease("hand", hand.Remove);
        on.Keep(Run, () => hand.Sweep(() => Ways(on)));
    }
}

/// <summary>Between places on the board, in cells from its lower left corner: x, y, and those of the end.</summary>
public sealed class FreeHandAnimationTutorialAction : HandTutorialAction
{
    public List<Vector4> positionsToTap = [];

    protected override IEnumerable<(Vector2, Vector2)> Ways(LessonLayer on) =>
        positionsToTap.Select(way => (on.PlaceOf(new Vector2(way.X, way.Y)), on.PlaceOf(new Vector2(way.Z, way.W))));
}

/// <summary>Over cells: each set from its first one to its last, as long as something of it is left to do.</summary>
public sealed class TileHandAnimationTutorialAction : HandTutorialAction
{
    public sealed record TileSet(List<Vector2Int> tiles);
    public List<TileSet> tilesToTap = [];

    protected override IEnumerable<(Vector2, Vector2)> Ways(LessonLayer on) => tilesToTap
        .Select(tileSet => tileSet.tiles.FindAll(cell => !Board.IsTileCompleted(cell)))
        .Where(left => left.Count > 0)
        .Select(left => (on.PlaceOf(left[0]), on.PlaceOf(left[^1])));
}

/// <summary>Taps on something.</summary>
public sealed class UiHandAnimationTutorialAction : HandTutorialAction
{
    public string identifier = "";
    public Vector2 customOffset;

    protected override IEnumerable<(Vector2, Vector2)> Ways(LessonLayer on)
    {
        if (TutorialObjectIdentifier.Find(identifier) is not { } thing) yield break;
        var place = on.ToLocal(thing.Center) + customOffset;
        yield return (place, place);
    }
}
