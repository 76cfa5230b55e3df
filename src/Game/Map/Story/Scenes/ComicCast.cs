namespace Zimoweave;

/// <summary>
/// The characters and things that can appear in a picture of the story, besides Zimo. Any other name is that of an
/// icon.
/// </summary>
public static partial class ComicCast
{
    private static readonly Color gold = new(0xFFFFC93E), rose = new(0xFFFF7FA0), lilac = new(0xFFB79BF5),
        cream = new(0xFFFFF6EA), leaf = new(0xFF74CE74), stem = new(0xFF4FB35F), dark = new(0xFF7A4A2E),
        sky = new(0xFF7BE0F0), lime = new(0xFF9BE86A);

    private static readonly Dictionary<string, Action<ClayPen, ComicActor>> cast = new()
    {
        ["Hedgehog"] = (c, a) => c.Hedgehog(0, 0, a.size, a.mood, a.Look),
        ["Slime"] = (c, a) => c.Slime(0, 0, a.size, a.mood, a.Look),
        ["Balloon"] = (c, a) => c.AirBalloon(a.size, rose, cream),
        ["Boat"] = (c, a) => c.Boat(a.size, lilac, cream),
        ["Cloud"] = (c, a) => c.Cloud(a.size, SKColors.White),
        ["Tent"] = Tent, ["Note"] = Note,
        ["Firework"] = (c, a) => c.Firework(0, 0, a.size, gold, Pick(a, sky, rose)),
        ["Crumbs"] = Crumbs, ["Cell"] = (c, a) => c.DrawAt(0, 0, a.size, () => Cell(c, default, 100, gold)),
        ["LeafBed"] = LeafBed, ["LeafBlanket"] = LeafBlanket, ["Spool"] = Spool, ["Thread"] = Thread,
        ["FlowerToBe"] = FlowerToBe, ["GreatFlower"] = GreatFlower, ["Shine"] = Shine, ["MillToBe"] = MillToBe,
        ["Faraway"] = Faraway, ["Chart"] = Chart, ["Lanterns"] = Lanterns, ["Bunting"] = Bunting, ["Bed"] = Bed,
        ["Pier"] = (c, a) => c.Pier(0, 0, a.size), ["ShipSail"] = ShipSail, ["ShipHull"] = ShipHull, ["Sun"] = Sun,
        ["NextStone"] = NextStone,
    };

    public static void Draw(ClayPen c, ComicActor actor)
    {
        if (cast.TryGetValue(actor.who, out var draw)) draw(c, actor);
        else c.Icon(actor.who, 0, 0, actor.size, shadow: actor.does == null ? 34 : 0);
    }

    /// <summary>Chooses one of several looks by the actor's position, so that neighbours look different.</summary>
    private static T Pick<T>(ComicActor actor, params T[] looks) => looks[(int)actor.x % looks.Length];

    /// <summary>Draws a cell of the puzzle, with its middle at a point.</summary>
    private static void Cell(ClayPen c, Vector2 position, float size, Color colour)
    {
        float halfSize = size * .46f;
        var cell = RoundRect(position.X - halfSize, position.Y - halfSize, halfSize * 2, halfSize * 2, size * .24f);
        c.Shape(cell, colour, size * .16f);
    }
}
