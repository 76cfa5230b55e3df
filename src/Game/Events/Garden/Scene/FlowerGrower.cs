namespace Zimoweave;

/// <summary>A flower that grows: first the stem and then, before the stem is complete, the head on its tip.</summary>
public sealed class FlowerGrower : Node
{
    private const float StemHeight = 190;
    /// <summary>The parts of the whole growth in which the stem grows, and in which the flower opens.</summary>
    private static readonly Vector2 stemRange = V(0, .65f), bloomRange = V(.45f, 1);
    private static readonly Color green = new(0xFF55B058);

    private readonly float size, variation;
    /// <summary>The side to which the stem bends: -1 or 1.</summary>
    private readonly float bend;
    private readonly FlowerKind bloom;
    private readonly Node stem, head;
    private Node? headPicture;
    private int shownImage = -1;

    /// <param name="size">The size; 1 for a flower in front.</param>
    /// <param name="variation">A number from 0 to 1, different for each flower, so that the flowers don't all bend and
    /// sway alike.</param>
    public FlowerGrower(FlowerKind bloom, float size, float variation)
    {
        this.bloom = bloom;
        this.size = size;
        this.variation = variation;
        bend = variation % .4f < .2f ? -1 : 1;
        Size = 0;
        Anchor = Place.TopLeft;
        Touchable = false;
        stem = new StemPicture(bend, size);
        head = new Node { Size = 0 };
        Children = [stem, head];
    }

    /// <summary>From 0, a seed, to 1, in full bloom.</summary>
    public float Growth
    {
        get;
        set
        {
            field = value;
            float stemGrowth = Remap(value, stemRange), opening = Remap(value, bloomRange);
            stem.Scale = stemGrowth;
            head.Translation = V(8 * bend, -StemHeight) * size * stemGrowth;
            head.Scale = stemGrowth * (.45f + .55f * opening);
            ShowImage((int)MathF.Round(opening * (FlowerKind.ImageCount - 1)));
        }
    }

    /// <summary>Returns how far a part has grown that grows only between two points of the whole growth.</summary>
    public static float Remap(float value, Vector2 range) =>
        Math.Clamp((value - range.X) / (MathF.Max(range.Y, range.X + .0001f) - range.X), 0, 1);

    private void ShowImage(int image)
    {
        if (image == shownImage) return;
        shownImage = image;
        var old = headPicture;
        headPicture = head.Add(new BloomPicture(bloom, shownImage, size, canAppearLate: old == null));
        old?.Remove();
    }

    public void Sway(float time) => Rotation = .035f * MathF.Sin(time * 1.3f + variation * 9) * (1 + Growth);

    private static void PaintStem(ClayPen c, float bend)
    {
        using var stalk = Arc(default, V(-14 * bend, -StemHeight * .55f), V(8 * bend, -StemHeight));
        c.Line(stalk, 13, green.Darker());
        c.Line(stalk.Moved(-1.5f, 0), 7, green.Lighter());
        PaintLeaf(c, V(-4 * bend, -36), V(-62 * bend, -104));
        PaintLeaf(c, V(-5 * bend, -60), V(54 * bend, -122));
    }

    private static void PaintLeaf(ClayPen c, Vector2 from, Vector2 tip)
    {
        Vector2 leaf = tip - from, side = V(-leaf.Y, leaf.X) * .24f, middle = from + leaf * .5f;
        c.Shape(Blob(from, middle + side, tip, middle - side), green, 6);
    }

    private abstract class Picture : Node
    {
        protected Picture()
        {
            Size = 0;
            Touchable = false;
        }

        protected abstract void Paint(ClayPen c);
        protected sealed override void Paint(Pen pen) => Paint(new ClayPen(pen, Light.Noon));
    }

    private sealed class StemPicture(float bend, float size) : Picture
    {
        protected override bool CanAppearLate => true;
        protected override object? PaintKey => (bend, size);
        protected override void Paint(ClayPen c) => c.DrawAt(0, 0, 100 * size, () => PaintStem(c, bend));
    }

    /// <param name="image">Which of the images of the opening bloom is shown.</param>
    /// <param name="canAppearLate">False if the picture replaces another one.</param>
    private sealed class BloomPicture(FlowerKind bloom, int image, float size, bool canAppearLate) : Picture
    {
        protected override bool CanAppearLate => canAppearLate;
        protected override object? PaintKey => (bloom, image, size);
        protected override void Paint(ClayPen c) =>
            c.DrawAt(0, 0, 100 * size, () => bloom.Draw(c, image / (FlowerKind.ImageCount - 1f)));
    }
}
