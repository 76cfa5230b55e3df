namespace Zimoweave;

/// <summary>Things for a party that lasts all night.</summary>
public static partial class ComicCast
{
    /// <summary>Lanterns on a cord. The actor's size is the length of the cord.</summary>
    private static void Lanterns(ClayPen c, ComicActor actor) => c.Garland(V(-actor.size / 2, 0), V(actor.size / 2, 0),
        actor.size * .06f, 44, rose, sky, lime, gold, rose, sky, lime, gold);

    private static void Bunting(ClayPen c, ComicActor actor) => c.Bunting(V(-actor.size / 2, 0), V(actor.size / 2, 0),
        actor.size * .07f, 34, rose, gold, lilac, sky);

    /// <summary>The same tent that stands on the island "Music and Stage".</summary>
    private static void Tent(ClayPen c, ComicActor actor) => c.DrawAt(0, 0, actor.size / 3.8f, () =>
    {
        c.Flat(RoundRect(-290, -400, 580, 500), SKColors.Transparent);  // reserves the room that the tent needs
        new MusicAndStage().MakeSpot(4).DrawInto(c.Canvas);
    });

    private static void Note(ClayPen c, ComicActor actor) => c.DrawAt(0, 0, actor.size, () =>
    {
        Color colour = Pick(actor, rose, Materials.Cell, new(0xFF9C84E6));
        c.Line(V(14, -10), V(14, -88), 9, colour.Darker());
        c.Shape(Blob("11,-100 40,-78 38,-48 32,-62 11,-72"), colour, 6);
        c.Ball(-2, -12, 21, 15, colour, 8);
    });

    /// <summary>An empty bed.</summary>
    private static void Bed(ClayPen c, ComicActor actor) => c.DrawAt(0, 0, actor.size, () =>
    {
        c.Shadow(0, 70);
        foreach (int x in new[] { -54, 44 }) c.Shape(RoundRect(x, -20, 10, 22, 4), Materials.Plank, 4);
        c.Shape(Blob("-58,-22 -56,-66 -30,-78 0,-82 30,-78 56,-66 58,-22"), cream, 7);
        foreach (int x in new[] { -26, 26 }) c.Shape(RoundRect(x - 20, -54, 40, 20, 9), new(0xFFFFC4D6), 5);
        // The blanket sags in the middle, where somebody has just jumped.
        c.Shape(Blob("-58,-40 -30,-36 0,-26 30,-36 58,-40 60,-14 0,-10 -60,-14"), new(0xFF7C9BF8), 8);
        foreach (int x in new[] { -40, -20, 0, 20, 40 }) Cell(c, V(x, x == 0 ? -18 : -20), 8, gold.Lighter());
    });
}
