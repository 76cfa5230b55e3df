/*
 * Draws the jar in three layers, with the sweets between the glass and the gloss, which also holds
 * the lid. The sweets fill a grid whose cell size is worked out once from the capacity, so a jar
 * for more sweets has smaller ones. Setting SweetCount passes the number to the inner Sweets node,
 * which limits it and repaints.
 */
namespace Zimoweave;

/// <summary>A glass jar that fills with sweets.</summary>
public sealed class SweetJar : Node
{
    private const float FullWidth = 400, FullHeight = 480;
    private readonly Sweets sweets;

    /// <param name="capacity">The number of sweets that fit into the jar.</param>
    public SweetJar(int capacity)
    {
        Width = FullWidth;
        Height = FullHeight;
        Touchable = false;
        Children = [new Glass(), sweets = new Sweets(capacity), new Gloss()];
    }

    /// <summary>The number of sweets in the jar.</summary>
    public int SweetCount { get => sweets.Count; set => sweets.Count = value; }

    /// <summary>
    /// Glass fills this outline and Gloss traces it, so the rim stays on the edge of the body.
    /// </summary>
    private static SKPath BodyOutline => RoundRect(8, 74, FullWidth - 16, FullHeight - 82, 74);

    private sealed class Glass : ClayPicture
    {
        protected override void Paint(ClayPen clay)
        {
            clay.Blur(Oval(FullWidth / 2, FullHeight - 4, FullWidth * .46f, 22), 14, Light.Noon.Shade.Fade(.35f));
            clay.Gradient(BodyOutline, new(0xB8F2FCFF), new(0xB0CDEBFA));
        }
    }

    private sealed class Sweets : Node
    {
        private const float LeftX = 44, BottomY = FullHeight - 28, TopY = 112;

        private static readonly Fill[] flavours =
            [new Color(0xFFFF7FA8), new Color(0xFFFFC24A), new Color(0xFF7FD8A6), new Color(0xFF8FB8FF),
                new Color(0xFFC39BFF)];

        private readonly float sweetWidth, sweetHeight;
        private readonly int capacity, columns;

        public Sweets(int capacity)
        {
            this.capacity = capacity;
            Width = FullWidth;
            Height = FullHeight;
            const float FillWidth = FullWidth - 2 * LeftX, FillHeight = BottomY - TopY;
            // Chooses columns so that cells come out nearly square: for 100 sweets, the square
            // root of 100 * 312 / 340 is 9.58, so 10 columns and 10 rows of 31.2 by 34. The
            // minimum of 1 keeps a capacity of 0 from dividing by zero columns.
            columns = Math.Max(1, (int)MathF.Round(MathF.Sqrt(capacity * FillWidth / FillHeight)));
            sweetWidth = FillWidth / columns;
            sweetHeight = FillHeight / MathF.Ceiling(capacity / (float)columns);
        }

        /// <summary>
        /// The limit keeps the sweets inside the grid, which has cells only for the capacity.
        /// </summary>
        public int Count { get; set { field = Math.Clamp(value, 0, capacity); Repaint(); } }

        protected override void Paint(Pen pen)
        {
            for (int i = 0; i < Count; i++)
            {
                int row = i / columns, column = i % columns;
                // Row 0 lies at the bottom, and y is a cell's upper edge, hence row + 1.
                float x = LeftX + column * sweetWidth, y = BottomY - (row + 1) * sweetHeight;
                var sweet = Rect.Create(x, y, sweetWidth, sweetHeight);
                sweet.Inflate(-2, -2);
                // Neighbours in a row differ by 7, thus by 2 of the 5 flavours. With 10 columns,
                // row * 3 stops each column from having a single colour.
                pen.Box(sweet, sweetHeight * .3f, flavours[(i * 7 + row * 3) % flavours.Length]);
                var shine = new Rect(sweet.Left + 5, sweet.Top + 4, sweet.Right - 5, sweet.MidY - 2);
                pen.Box(shine, 5, new Color(0x50FFFFFF));
            }
        }
    }

    private sealed class Gloss : ClayPicture
    {
        protected override void Paint(ClayPen clay)
        {
            clay.Line(BodyOutline, 9, new(0xE6FFFFFF));
            clay.Line(Arc(V(30, 150), V(24, 280), V(32, FullHeight - 100)), 12, new(0x9CFFFFFF));
            // The lid and its knob.
            clay.Shape(RoundRect(34, 30, FullWidth - 68, 66, 26), new(0xFFFF7FA8), 12);
            clay.Shape(RoundRect(58, 6, FullWidth - 116, 44, 20), new(0xFFFF9DBD), 9);
        }
    }
}
