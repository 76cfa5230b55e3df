using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>An open envelope, with a letter that rises between its back and its front.</summary>
public sealed class Envelope : Node
{
    public const float Wide = 920, High = 560, Flap = 250;
    /// <summary>The maximum height of the letter.</summary>
    private const float Room = 6000;
    private static readonly Color outside = new(0xFFFFC9A8), inside = new(0xFFE79A86);

    /// <param name="letter">The letter. Its lower end stays behind the front of the envelope.</param>
    public Envelope(Node letter)
    {
        Width = Wide;
        Height = High;
        Anchor = Place.Bottom;
        Children =
        [
            new Side(Back),
            new Node                                            // clips a long letter at the bottom
            {
                Loose = true, Width = Wide, Height = Room, Anchor = Place.Bottom, Clips = true, Children = [letter],
            },
            new Side(Front),
        ];
    }

    private sealed class Side : Node
    {
        private readonly Action<ClayPen> draw;
        public Side(Action<ClayPen> draw)
        {
            this.draw = draw;
            Width = Wide;
            Height = High;
            Touchable = false;
            Loose = true;
        }
        protected override object? PaintKey => draw;
        protected override void Paint(Pen pen) => draw(new ClayPen(pen, Light.Noon));
    }

    private static void Back(ClayPen clay) =>
        clay.Shape(Polygon(26, V(0, 10), V(Wide / 2, -Flap), V(Wide, 10), V(Wide, High), V(0, High)), inside, 12,
            .3f, .25f);

    private static void Front(ClayPen clay)
    {
        var middle = V(Wide / 2, High * .52f);
        clay.Shape(Polygon(26, V(0, 0), middle, V(Wide, 0), V(Wide, High), V(0, High)), outside, 16, .6f, .2f);
        clay.Line(Polyline(V(24, High - 24), V(Wide / 2 - 30, High * .56f)), 5, outside.Darker().Fade(.5f));
        clay.Line(Polyline(V(Wide - 24, High - 24), V(Wide / 2 + 30, High * .56f)), 5, outside.Darker().Fade(.5f));
        Seal(clay, middle + V(0, 40));
    }

    /// <summary>Draws the seal: a heart made of cells, like the one on Zimo's wings.</summary>
    private static void Seal(ClayPen clay, Vector2 at)
    {
        clay.Ball(at.X, at.Y, 92, 92, Palette.Coral, 14);
        clay.HeartOfCells(at + V(2, 4), 24, Palette.Paper, flat: true);
    }
}
