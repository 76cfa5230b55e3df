namespace Zimoweave;

/// <summary>The kind of a block. Each has its own colour and sign, and becomes a sweet of that form.</summary>
public enum BlockKind { Heart, Drop, Star, Clover, Ring, Moon, Flower }

public static class BlockKinds
{
    public static readonly int Count = Enum.GetValues<BlockKind>().Length;

    private static readonly Color[] colours =
    [
        new(0xFFFF6F78), new(0xFFFF9645), new(0xFFFFC93C), new(0xFF53C982), new(0xFF4FA3F7), new(0xFF9A7AF2),
        new(0xFFFF86C3),
    ];

    public static Color Colour(this BlockKind kind) => colours[(int)kind];

    /// <summary>The outline of the sign, centred on (0, 0) and about 100 wide.</summary>
    public static SKPath Sign(this BlockKind kind) => kind switch
    {
        BlockKind.Heart => Heart(50),
        BlockKind.Drop => Blob("0,-52 20,-20 38,12 26,42 0,50 -26,42 -38,12 -20,-20"),
        BlockKind.Star => Star(56),
        BlockKind.Clover => Union([Disc(V(-20, -20), 25), Disc(V(20, -20), 25), Disc(V(-20, 20), 25),
            Disc(V(20, 20), 25), Disc(default, 14)]),
        BlockKind.Ring => Disc(default, 46).Without(Disc(default, 17)),
        BlockKind.Moon => Disc(V(-2, 0), 47).Without(Disc(V(26, -14), 36)),
        _ => Union(
            [Disc(default, 24), .. Enumerable.Range(0, 5).Select(i => Disc(OvalPoint(i / 5f - .25f, 27, 27), 20))]),
    };
}
