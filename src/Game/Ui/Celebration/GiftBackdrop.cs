namespace Zimoweave;

/// <summary>
/// The background for opening gifts: from violet to blue, with bright cells that rise. There are only a few, each a
/// node of its own, so that only their places are painted again.
/// </summary>
public sealed class GiftBackdrop : Node
{
    private const int CellCount = 5;

    /// <summary>The colour for rays on this background, and the colour for the outline of text on it.</summary>
    public static readonly Color RayColour = new(0x2CC7B2FF), OutlineColour = new(0xFF4A2AA8);

    public GiftBackdrop()
    {
        Size = Length.Fill;
        Touchable = false;
        for (int i = 0; i < CellCount; i++) Add(new Cell(i));
    }

    protected override object? PaintKey => typeof(GiftBackdrop);
    protected override void Paint(Pen pen)
    {
        var area = new Rect(0, 0, ActualSize.X, ActualSize.Y);
        pen.Box(area, 0, new Fill(OutlineColour, new(0xFF6A3FD0), new(0xFF5A63EA), new(0xFF4C9BF5)));
    }

    private sealed class Cell : Box
    {
        private readonly int number;
        private float time;

        public Cell(int number)
        {
            this.number = number;
            Size = 56 + number * 37 % 70;
            Anchor = Place.TopLeft;
            Pivot = Place.Center;
            Opacity = 0;
            Radius = Width.Value * .26f;
            Fill = Palette.Paper;
        }

        protected override bool IsAmbient => true;
        protected override void Update(float delta)
        {
            time += delta;
            var parentSize = Parent!.ActualSize;
            float progress = (time / (16 + number * 3) + number * .381f) % 1;
            float x = (number * .618f + .08f) % 1 * parentSize.X + 26 * MathF.Sin(time * .5f + number);
            Translation = new(x, parentSize.Y * (1.04f - 1.08f * progress));
            Opacity = .18f * MathF.Min(1, 5 * MathF.Min(progress, 1 - progress));
        }
    }
}
