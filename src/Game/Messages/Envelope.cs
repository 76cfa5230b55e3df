namespace Zimoweave;

/// <summary>An open envelope, with a letter that rises between its back and its front.</summary>
public sealed class Envelope : Node
{
    public const float FullWidth = 920, FullHeight = 560, FlapHeight = 250;
    /// <summary>The maximum height of the letter.</summary>
    private const float LetterSpace = 6000;
    private static readonly Color outside = new(0xFFFFC9A8), inside = new(0xFFE79A86);

    /// <param name="letter">The letter. Its lower end stays behind the front of the envelope.</param>
    public Envelope(Node letter)
    {
        Width = FullWidth;
        Height = FullHeight;
        Anchor = Place.Bottom;
        Children =
        [
            new Side(DrawBack),
            new Node  // clips a long letter at the bottom
            {
                IgnoresLayout = true, Width = FullWidth, Height = LetterSpace, Anchor = Place.Bottom, Clips = true,
                Children = [letter],
            },
            new Side(DrawFront),
        ];
    }

    private sealed class Side : Node
    {
        private readonly Action<ClayPen> draw;
        public Side(Action<ClayPen> draw)
        {
            this.draw = draw;
            Width = FullWidth;
            Height = FullHeight;
            Touchable = false;
            IgnoresLayout = true;
        }
        protected override object? PaintKey => draw;
        protected override void Paint(Pen pen) => draw(new ClayPen(pen, Light.Noon));
    }

    /// <summary>Draws the inner side of the envelope, with the flap open at the top.</summary>
    private static void DrawBack(ClayPen c)
    {
        var outline = Polygon(26, V(0, 10), V(FullWidth / 2, -FlapHeight), V(FullWidth, 10),
            V(FullWidth, FullHeight), V(0, FullHeight));
        c.Shape(outline, inside, 12, .3f, .25f);
    }

    private static void DrawFront(ClayPen c)
    {
        var middle = V(FullWidth / 2, FullHeight * .52f);
        c.Shape(Polygon(26, V(0, 0), middle, V(FullWidth, 0), V(FullWidth, FullHeight), V(0, FullHeight)), outside,
            16, .6f, .2f);
        // The two folds, from the lower corners to the middle.
        c.Line(Polyline(V(24, FullHeight - 24), V(FullWidth / 2 - 30, FullHeight * .56f)), 5,
            outside.Darker().Fade(.5f));
        c.Line(Polyline(V(FullWidth - 24, FullHeight - 24), V(FullWidth / 2 + 30, FullHeight * .56f)), 5,
            outside.Darker().Fade(.5f));
        DrawSeal(c, middle + V(0, 40));
    }

    /// <summary>Draws the seal: a heart made of cells, like the one on Zimo's wings.</summary>
    private static void DrawSeal(ClayPen c, Vector2 position)
    {
        c.Ball(position.X, position.Y, 92, 92, Palette.Coral, 14);
        c.HeartOfCells(position + V(2, 4), 24, Palette.Paper, flat: true);
    }
}
