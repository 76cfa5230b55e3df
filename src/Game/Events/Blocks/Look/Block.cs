namespace Zimoweave;

/// <summary>A cube of painted wood, seen from above, with its sign cut into it.</summary>
public sealed class Block : ClayPicture
{
    public const float CellSize = 108;

    public BlockKind Kind { get; }

    public Block(BlockKind kind)
    {
        Kind = kind;
        Size = CellSize;
        Anchor = Place.TopLeft;
        Touchable = false;
    }

    protected override object? PaintKey => Kind;
    protected override void Paint(ClayPen c)
    {
        var colour = Kind.Colour();
        // The transparent margin gives a turned block smooth edges.
        c.Flat(RoundRect(-3, -3, CellSize + 6, CellSize + 6), SKColors.Transparent);
        c.Flat(RoundRect(3, 12, 102, 93, 22), colour.Darker().Mix(Light.Noon.Shade, .34f));
        c.Shape(RoundRect(3, 2, 102, 94, 22), colour, 13, .9f, .3f);
        c.Shape(RoundRect(15, 12, 78, 72, 15), colour.Lighter().Mix(colour, .55f), 5, .7f, .2f);
        c.DrawAt(54, 48, 50, () =>
        {
            var sign = Kind.Sign();
            c.Flat(sign.Moved(0, 6), SKColors.White.Fade(.55f));
            c.Gradient(sign, colour.Darker(), colour.Darker().Mix(colour, .55f));
        });
    }
}

/// <summary>The sweet that a cleared block turns into. It has the form of the block's sign.</summary>
public sealed class Candy : ClayPicture
{
    public const float FullWidth = 104;
    private readonly BlockKind kind;

    public Candy(BlockKind kind)
    {
        this.kind = kind;
        Size = FullWidth;
        Anchor = Place.TopLeft;
        Touchable = false;
    }

    protected override object? PaintKey => kind;
    protected override void Paint(ClayPen c) => c.DrawAt(FullWidth / 2, FullWidth / 2, 84, () =>
    {
        Color colour = kind.Colour();
        SKPath sign = kind.Sign(), body = sign.Scaled(1.1f);
        c.Flat(RoundRect(-66, -66, 132, 132), SKColors.Transparent);
        c.Shape(body, colour, 20, 1, .6f);
        c.DrawInside(body, () =>
        {
            c.Blur(Oval(10, 30, 34, 16), 9, colour.Lighter().Fade(.9f));  // light that shines through it
            c.Flat(Oval(-19, -28, 14, 8).Turned(-.5f), SKColors.White.Fade(.9f));
            c.Flat(Disc(V(-33, -10), 4.5f), SKColors.White.Fade(.8f));
        });
    });
}
