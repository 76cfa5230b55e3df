using static Zimoweave.Outlines;

namespace Zimoweave;

// Characters that walk about on the island, and cells that fly from the path to a place.
public abstract partial class Island
{
    /// <summary>
    /// The way from the last stone to the point where a character stands beside the landmark: neither in front of it
    /// nor on the star below it.
    /// </summary>
    protected virtual Vector2 LandmarkGuestOffset => V(Spots[^1].SignPosition.X < 0 ? 196 : -196, 34);

    /// <summary>
    /// Puts a character on the stone of a level; the first level is 0. The character's pivot must be at its feet.
    /// </summary>
    public void PutOnStone(Node guest, int level) =>
        PlaceGuest(guest, Stones[level] + (level >= Levels - 1 ? LandmarkGuestOffset : default));

    /// <summary>Puts a character beside a place.</summary>
    public void PutBeside(Node guest, Spot place) => PlaceGuest(guest, PointBeside(place));

    /// <summary>
    /// Returns the point where a character stands beside a place: on the side towards the middle of the island, except
    /// at the landmark.
    /// </summary>
    public Vector2 PointBeside(Spot place)
    {
        if (place == Spots[^1]) return Stones[Levels - 1] + LandmarkGuestOffset;
        float away = place.Frame.Width / 2 + 24;
        return place.Offset + V(place.Offset.X < Frame.MidX ? away : -away, 24);
    }

    private void PlaceGuest(Node guest, Vector2 at)
    {
        guest.Anchor = Place.TopLeft;
        guest.Offset = at;
        guest.Translation = default;
        guest.Order = 9000;
        if (guest.Parent == null) Add(guest);
        else if (guest.Parent != this) guest.MoveTo(this);
        guest.Translation = default;
    }

    /// <summary>Lets a character hop from stone to stone.</summary>
    public Routine Walk(Node guest, int at, int to) => Start(Walking(guest, at, to));

    private Steps Walking(Node guest, int at, int to)
    {
        try
        {
            while (at != to)
            {
                var from = Stones[at];
                at += Math.Sign(to - at);
                var next = Stones[at];
                if (at == Levels - 1) next += LandmarkGuestOffset;
                guest.Offset = next;
                yield return guest.Tween(.3f, t =>
                    guest.Translation = (from - next) * (1 - t) - V(0, 150 * t * (1 - t)), Ease.InOut);
                Stones.Press(at);
            }
        }
        finally { PutOnStone(guest, to); }
    }

    /// <summary>Lets the cell that the player has won rise from the level's stone and fly into a place.</summary>
    public Routine FlyCell(int level, Spot to) => Start(MoveFlyingCell(Stones[level], to.Offset + to.Top * .5f));

    private Steps MoveFlyingCell(Vector2 from, Vector2 to)
    {
        var cell = Add(new Part(0, 0, TimeOfDay.Light,
            c => c.Shape(RoundRect(-28, -28, 56, 56, 15), Materials.Cell, 13)) { Order = 9500 });
        try
        {
            yield return cell.Tween(.6f, t =>
            {
                cell.Translation = Vector2.Lerp(from, to, t) - V(0, 620 * t * (1 - t));
                cell.Scale = 1 + .7f * MathF.Sin(t * MathF.PI);
            }, Ease.InOut);
        }
        finally { cell.Remove(); }
    }
}
