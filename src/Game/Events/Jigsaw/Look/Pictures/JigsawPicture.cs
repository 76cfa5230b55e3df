namespace Zimoweave;

/// <summary>
/// A picture for a jigsaw, full to the edge. There is one drawing of it: in the pieces everything stands still, and
/// when the last one lies, the same things begin to move, and lights go on.
/// </summary>
public abstract class JigsawPicture
{
    public const float Side = 2000;
    public static readonly Rect Area = new(0, 0, Side, Side);

    public virtual Light Light => Light.Noon;

    /// <summary>Nothing moves before.</summary>
    public bool IsAwake { get; set; }

    /// <summary>A number that has none shows the night market.</summary>
    public static JigsawPicture Of(int board) => board switch
    {
        2 => new Harbour(),
        3 => new Greenhouse(),
        4 => new BigKitchen(),
        5 => new Reef(),
        6 => new SnowFair(),
        _ => new NightMarket(),
    };

    public const int Count = 6;

    /// <summary>What never moves.</summary>
    protected abstract void Still(Clay c);
    /// <summary>What moves once the picture is done, the hindmost first.</summary>
    public abstract IEnumerable<Part> Life();
    /// <summary>What comes only then: lit lamps, smoke.</summary>
    public virtual IEnumerable<Part> Late() => [];

    /// <summary>All that stands still, on a ground that closes the joints between its parts.</summary>
    public void DrawStill(Clay c)
    {
        c.Flat(Outlines.Slab(0, 0, Side, Side), new(0xFFE8D3C0));
        Still(c);
    }

    /// <summary>As the pieces show it.</summary>
    public void Draw(SKCanvas canvas)
    {
        DrawStill(new Clay(canvas, Light));
        foreach (var part in Life()) part.DrawAtRest(canvas);
    }

    /// <summary>Zimo hides in every picture.</summary>
    protected Part Hidden(float x, float y, float size) =>
        Moving(x, y, Moves.Sway(.09f, 1.8f), c => c.Zimo(0, 0, size, Pose.Stand));

    /// <summary>Its motion begins where the pieces show it.</summary>
    protected Part Moving(float x, float y, Motion move, Action<Clay> draw)
    {
        float? start = null;
        return new(x, y, Light, draw, t => move(IsAwake ? t - (start ??= t) : 0));
    }
}
