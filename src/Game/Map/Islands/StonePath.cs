namespace Zimoweave;

/// <summary>The path of an island: a cell for each level, blue when it is done, gold when it is next.</summary>
public sealed class StonePath : Node
{
    private readonly Vector2[] stonePositions;
    private readonly Stone[] stones;

    public StonePath(SKPath path, int levels, Light light)
    {
        Anchor = Place.TopLeft;
        Touchable = false;
        // a little less than the exact distance, because rounding might leave out the last stone
        float distance = LengthOf(path) / (levels - .99f);
        stonePositions = [.. path.PointsEvery(distance).Select(point => point.Position).Take(levels)];
        stones = [.. stonePositions.Select(position => Add(new Stone(light) { Offset = position }))];
    }

    /// <summary>The point where a character stands on the stone of a level; the first level is 0.</summary>
    public Vector2 this[int level] => stonePositions[Math.Clamp(level, 0, stonePositions.Length - 1)] - V(0, 6);

    /// <summary>How many levels are done. The next stone turns gold.</summary>
    public int DoneCount
    {
        get;
        set
        {
            field = value;
            for (int i = 0; i < stones.Length; i++) stones[i].Colour = ColourOf(i);
        }
    }

    private Color ColourOf(int level)
    {
        if (level < DoneCount) return Materials.Cell;
        return level == DoneCount ? Materials.Next : Materials.White;
    }

    /// <summary>Lets a stone sink a little when a character lands on it.</summary>
    public void Press(int level) =>
        stones[level].Tween(.35f, t => stones[level].Translation = V(0, 9 * MathF.Sin(t * MathF.PI)));

    private sealed class Stone(Light light) : Node
    {
        public Color Colour { get; set { if (Change(ref field, value)) Repaint(); } } = Materials.White;

        protected override object? PaintKey => (Colour, light);

        /// <summary>Draws a cell of the puzzle that lies flat on the ground.</summary>
        protected override void Paint(Pen pen)
        {
            var clay = new ClayPen(pen, light);
            clay.Blur(RoundRect(-19, -8, 42, 30, 12), 4, light.Shade.Fade(.30f));
            clay.Shape(RoundRect(-21, -9, 42, 30, 12), Colour.Darker(), 4);
            clay.Shape(RoundRect(-21, -16, 42, 30, 12), Colour, 7);
        }
    }
}
