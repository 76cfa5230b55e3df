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
        float distance = place.Frame.Width / 2 + 24;
        return place.Offset + V(place.Offset.X < Frame.MidX ? distance : -distance, 24);
    }

    private void PlaceGuest(Node guest, Vector2 position)
    {
        guest.Anchor = Place.TopLeft;
        guest.Offset = position;
        guest.Translation = default;
        guest.Order = 9000;
        if (guest.Parent == null) Add(guest);
        else if (guest.Parent != this) guest.MoveTo(this);
        guest.Translation = default;
    }

    /// <summary>Lets a character hop from stone to stone.</summary>
    public Routine Walk(Node guest, int fromLevel, int toLevel) => Start(HopAlongPath(guest, fromLevel, toLevel));

    private Steps HopAlongPath(Node guest, int level, int toLevel)
    {
        try
        {
            while (level != toLevel)
            {
                var start = Stones[level];
                level += Math.Sign(toLevel - level);
                var end = Stones[level];
                if (level == Levels - 1) end += LandmarkGuestOffset;
                guest.Offset = end;
                yield return guest.Tween(.3f, t =>
                    guest.Translation = (start - end) * (1 - t) - V(0, 150 * t * (1 - t)), Ease.InOut);
                Stones.Press(level);
            }
        }
        finally { PutOnStone(guest, toLevel); }
    }

    /// <summary>Lets the cell that the player has won rise from the level's stone and fly into a place.</summary>
    public Routine FlyCell(int level, Spot place) =>
        Start(MoveFlyingCell(Stones[level], place.Offset + place.Top * .5f));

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
