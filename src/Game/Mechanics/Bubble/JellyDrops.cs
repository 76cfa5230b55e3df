/*
 * Starts a separate flight for each JellyShot, so several drops can be in the air at once; they
 * are only for show, because TileBubble solves the cells itself after the same FlightTime.
 */
namespace Zimoweave;

/// <summary>Jelly that flies from a burst bubble to the cells that it solves.</summary>
public sealed class JellyDrops(BoardView view) : Node
{
    protected override void OnEnter() => Listen(TileBubble.JellyShot, (from, to) => Start(Fly(from, to)));

    private Steps Fly(Vector2Int from, Vector2Int to)
    {
        var halfCell = new Vector2(BoardView.CellSize / 2);
        Vector2 start = view.TopLeftOf(from) + halfCell, end = view.TopLeftOf(to) + halfCell;
        var drop = Add(new Icon("jelly", 56) { Anchor = Place.TopLeft, Pivot = Place.Center, Touchable = false });
        yield return drop.Tween(TileBubble.FlightTime, t =>
        {
            // The sine is 0 at both ends and 1 at t = .5, where the drop is 130 above the straight
            // line.
            drop.Translation = Vector2.Lerp(start, end, t) - new Vector2(0, 130 * MathF.Sin(t * MathF.PI));
            drop.Rotation = 5 * t;
        }, Ease.InOut);
        drop.FadeAway(.3f, growth: .6f);
    }
}
