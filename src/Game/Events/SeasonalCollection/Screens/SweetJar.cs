using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>A glass jar that fills with sweets.</summary>
public sealed class SweetJar : Node
{
    private const float Wide = 400, Tall = 480;
    private readonly Sweets sweets;

    /// <param name="room">The number of sweets that fit into the jar.</param>
    public SweetJar(int room)
    {
        Width = Wide;
        Height = Tall;
        Touchable = false;
        Children = [new Glass(), sweets = new Sweets(room), new Gloss()];
    }

    /// <summary>The number of sweets in the jar.</summary>
    public int SweetCount { get => sweets.Count; set => sweets.Count = value; }

    private static SKPath Body => RoundRect(8, 74, Wide - 16, Tall - 82, 74);

    private sealed class Glass : ClayPicture
    {
        protected override void Paint(ClayPen clay)
        {
            clay.Blur(Oval(Wide / 2, Tall - 4, Wide * .46f, 22), 14, Light.Noon.Shade.Fade(.35f));
            clay.Gradient(Body, new(0xB8F2FCFF), new(0xB0CDEBFA));
        }
    }

    private sealed class Sweets : Node
    {
        private const float Left = 44, Foot = Tall - 28, Top = 112;

        private static readonly Fill[] flavours =
            [new Color(0xFFFF7FA8), new Color(0xFFFFC24A), new Color(0xFF7FD8A6), new Color(0xFF8FB8FF),
                new Color(0xFFC39BFF)];

        private readonly float wide, high;
        private readonly int room, across;

        public Sweets(int room)
        {
            this.room = room;
            Width = Wide;
            Height = Tall;
            across = Math.Max(1, (int)MathF.Round(MathF.Sqrt(room * (Wide - 2 * Left) / (Foot - Top))));
            wide = (Wide - 2 * Left) / across;
            high = (Foot - Top) / MathF.Ceiling(room / (float)across);
        }

        public int Count { get; set { field = Math.Clamp(value, 0, room); Repaint(); } }

        protected override void Paint(Pen pen)
        {
            for (int i = 0; i < Count; i++)
            {
                var cell = Rect.Create(Left + i % across * wide, Foot - (i / across + 1) * high, wide, high);
                cell.Inflate(-2, -2);
                pen.Box(cell, high * .3f, flavours[(i * 7 + i / across * 3) % flavours.Length]);
                pen.Box(new Rect(cell.Left + 5, cell.Top + 4, cell.Right - 5, cell.MidY - 2), 5, new Color(0x50FFFFFF));
            }
        }
    }

    private sealed class Gloss : ClayPicture
    {
        protected override void Paint(ClayPen clay)
        {
            clay.Line(Body, 9, new(0xE6FFFFFF));
            clay.Line(Arc(V(30, 150), V(24, 280), V(32, Tall - 100)), 12, new(0x9CFFFFFF));
            clay.Shape(RoundRect(34, 30, Wide - 68, 66, 26), new(0xFFFF7FA8), 12);
            clay.Shape(RoundRect(58, 6, Wide - 116, 44, 20), new(0xFFFF9DBD), 9);
        }
    }
}
