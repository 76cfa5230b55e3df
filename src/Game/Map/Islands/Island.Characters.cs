namespace Zimoweave;

// Characters that walk about on the island, and cells that fly from the path to a place.
public abstract partial class Island
{
    /// <summary>
    /// How far from the last stone a character stands at the landmark: neither in front of it nor on the star below it.
    /// </summary>
    protected virtual Vector2 LandmarkCharacterOffset => V(Spots[^1].SignPosition.X < 0 ? 196 : -196, 34);

    /// <summary>
    /// Puts a character on the stone of a level; the first level is 0. The character's pivot must be at its feet.
    /// </summary>
    public void PutOnStone(Node character, int level) =>
        PlaceCharacter(character, Stones[level] + (level >= Levels - 1 ? LandmarkCharacterOffset : default));

    /// <summary>Puts a character beside a place.</summary>
    public void PutBeside(Node character, MissionSpot place) => PlaceCharacter(character, PointBeside(place));

    /// <summary>
    /// Returns the point where a character stands beside a place: on the side towards the middle of the island, except
    /// at the landmark.
    /// </summary>
    public Vector2 PointBeside(MissionSpot place)
    {
        if (place == Spots[^1]) return Stones[Levels - 1] + LandmarkCharacterOffset;
        float distance = place.Frame.Width / 2 + 24;
        return place.Offset + V(place.Offset.X < Frame.MidX ? distance : -distance, 24);
    }

    private void PlaceCharacter(Node character, Vector2 position)
    {
        character.Anchor = Place.TopLeft;
        character.Offset = position;
        character.Order = 9000;  // in front of all places
        if (character.Parent == null) Add(character);
        else if (character.Parent != this) character.MoveTo(this);
        character.Translation = default;  // MoveTo sets it to keep the character where it was
    }

    /// <summary>Lets a character hop from stone to stone.</summary>
    public Routine Walk(Node character, int fromLevel, int toLevel) =>
        Start(HopAlongPath(character, fromLevel, toLevel));

    private Steps HopAlongPath(Node character, int level, int toLevel)
    {
        try
        {
            while (level != toLevel)
            {
                var start = Stones[level];
                level += Math.Sign(toLevel - level);
                var end = Stones[level];
                if (level == Levels - 1) end += LandmarkCharacterOffset;
                character.Offset = end;
                yield return character.Tween(.3f, t =>
                    character.Translation = (start - end) * (1 - t) - V(0, 150 * t * (1 - t)), Ease.InOut);
                Stones.Press(level);
            }
        }
        finally { PutOnStone(character, toLevel); }
    }

    /// <summary>Lets the cell that the player has won rise from the level's stone and fly into a place.</summary>
    public Routine FlyCell(int level, MissionSpot place) =>
        Start(MoveFlyingCell(Stones[level], place.Offset + place.Top * .5f));

    private Steps MoveFlyingCell(Vector2 from, Vector2 to)
    {
        var cell = Add(new PicturePart(0, 0, TimeOfDay.Light,
            c => c.Shape(RoundRect(-28, -28, 56, 56, 15), Materials.Cell, 13))
        {
            Order = 9500,  // in front of the characters
        });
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
