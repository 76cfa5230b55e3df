namespace Zimoweave;

/// <summary>
/// A picture for the jigsaw, full to the edge. On the pieces everything stands still. When the last piece is placed,
/// the same things begin to move, and lights go on.
/// </summary>
public abstract class JigsawPicture
{
    /// <summary>The number of pictures. They are counted from 1.</summary>
    public const int Count = 6;
    /// <summary>The width and height of a picture, in drawing units.</summary>
    public const float Side = 2000;
    public static readonly Rect Area = new(0, 0, Side, Side);

    public virtual Light Light => Light.Noon;

    /// <summary>True when the picture is complete. Nothing moves before.</summary>
    public bool IsAnimated { get; set; }

    /// <summary>Returns the picture with this number, or the night market if there is none.</summary>
    public static JigsawPicture Of(int boardId) => boardId switch
    {
        2 => new Harbour(),
        3 => new Greenhouse(),
        4 => new BigKitchen(),
        5 => new Reef(),
        6 => new SnowFair(),
        _ => new NightMarket(),
    };

    /// <summary>Draws everything that never moves.</summary>
    protected abstract void DrawStaticParts(ClayPen c);
    /// <summary>Returns everything that moves when the picture is complete, from back to front.</summary>
    public abstract IEnumerable<PicturePart> MakeMovingParts();
    /// <summary>Returns what appears only when the picture is complete, such as lit lamps and smoke.</summary>
    public abstract IEnumerable<PicturePart> MakeFinalParts();

    /// <summary>Draws everything that never moves, on a plain ground that is seen in gaps between the shapes.</summary>
    public void DrawBackground(ClayPen c)
    {
        c.Flat(Outlines.RoundRect(0, 0, Side, Side), new(0xFFE8D3C0));
        DrawStaticParts(c);
    }

    /// <summary>Draws the picture as the pieces show it.</summary>
    public void Draw(SKCanvas canvas)
    {
        DrawBackground(new ClayPen(canvas, Light));
        foreach (var part in MakeMovingParts()) part.DrawAtRest(canvas);
    }

    /// <summary>Returns Zimo, who hides in every picture.</summary>
    protected PicturePart MakeHiddenZimo(float x, float y, float size) =>
        MakeMovingPart(x, y, Moves.Sway(.09f, 1.8f), c => c.Zimo(0, 0, size, ZimoPose.Stand));

    /// <summary>Returns a thing that begins to move from the place where the pieces show it.</summary>
    protected PicturePart MakeMovingPart(float x, float y, Motion motion, Action<ClayPen> draw)
    {
        float? start = null;
        return new(x, y, Light, draw, time =>
        {
            if (!IsAnimated) return motion(0);
            start ??= time;
            return motion(time - start.Value);
        });
    }
}
