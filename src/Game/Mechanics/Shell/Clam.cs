/*
 * Builds the clam from two painted halves and draws the throat and its contents itself, in the gap
 * between them. Opening lifts the lid and sets the size of that gap, while IsAwake and Gaze are
 * handed on to the face on the lid. HoldsHeart and IsEmpty decide what lies in the gap.
 */
namespace Zimoweave;

/// <summary>
/// A clam that sleeps, wakes up, and opens wider with each solved water cell, until its pearl is visible.
/// </summary>
internal sealed class Clam : Node
{
    private const float RimPosition = .58f, MaxOpening = .3f;
    private static readonly Color throat = new(0xFF7A3068), pearl = new(0xFFFFFAFF), gloss = new(0xFFD9C4F0);
    private readonly ClamHalf lid = new(isLid: true), bottom = new(isLid: false);

    /// <summary>How far the clam is open, from 0 (shut) to 1.</summary>
    public float Opening
    {
        // The lid's offset is worked out only here, from Width, so Width has to be set before
        // Opening. At a width of 200, an opening of 1 lifts the lid by 60.
        get;
        set
        {
            field = value;
            lid.Translation = new(0, -MaxOpening * value * Width.Value);
            Redraw();
        }
    }
    public bool IsAwake { get; set { field = value; lid.Face.IsAwake = value; } }
    public Vector2 Gaze { get; set { field = value; lid.Face.Gaze = value; } }
    /// <summary>True if the clam holds a heart instead of a pearl.</summary>
    public bool HoldsHeart;
    /// <summary>True when the clam has given away its pearl or heart.</summary>
    public bool IsEmpty;

    public Clam() => Children = [bottom, lid];

    protected override void Draw(Pen pen)
    {
        // Uses the same share of the width as the lid's offset, so the throat fills what the lid
        // uncovers. With a width of 200 and fully open, the gap is 60 and the bottom rim lies at
        // 116.
        float width = ActualSize.X, gap = MaxOpening * Opening * width, bottomRim = RimPosition * width;
        if (gap < 1) return;
        var inside = new Rect(width * .12f, bottomRim - gap - width * .06f, width * .88f, bottomRim + width * .1f);
        pen.Box(inside, width * .1f, throat);
        if (IsEmpty) return;
        var pearlMiddle = new Vector2(width / 2, bottomRim - gap * .34f);
        // The pearl grows with the opening and has its full radius, 14% of the width, from .55
        // onwards.
        float size = width * .14f * Math.Min(1, .45f + Opening);
        if (HoldsHeart)
        {
            pen.Icon("red-heart", Rect.Create(pearlMiddle.X - size, pearlMiddle.Y - size, 2 * size, 2 * size));
            return;
        }
        pen.Circle(pearlMiddle, size, gloss);
        // Smaller and shifted to the upper left, so that a crescent of the gloss stays visible at
        // the lower right.
        pen.Circle(pearlMiddle - new Vector2(size * .12f), size * .84f, pearl);
    }

    /// <summary>One half of the clam: ribbed, with a wavy rim.</summary>
    private sealed class ClamHalf : ClayPicture
    {
        private const int RibCount = 5;
        private const float HalfWidth = 44, RibWidth = 2 * HalfWidth / RibCount;
        private static readonly Color pink = new(0xFFFF9CBC), berry = new(0xFFC9539A), groove = new(0x70D94F80);
        private readonly bool isLid;
        /// <summary>
        /// Both halves create a face, but only the lid adds it to its children.
        /// </summary>
        public readonly ClamFace Face = new();

        public ClamHalf(bool isLid)
        {
            this.isLid = isLid;
            Size = Length.Fill;
            Touchable = false;
            if (isLid) Children = [Face];
        }

        /// <summary>
        /// The halves differ in shape and colour only by isLid, so the key has to tell them apart.
        /// </summary>
        protected override object PaintKey => isLid;

        protected override void Paint(ClayPen c)
        {
            c.DrawAt(ActualSize.X / 2, ActualSize.Y * RimPosition, ActualSize.X, () =>
            {
                // Heights are measured from the rim, and negative ones point up: the lid rises 54,
                // the bottom reaches down 30.
                float height = isLid ? -54 : 30;
                c.Shape(BuildOutline(height), isLid ? pink : berry, 9);
                // Five ribs need four grooves between them, at -26.4, -8.8, 8.8 and 26.4.
                for (int i = 1; i < RibCount; i++)
                {
                    float x = -HalfWidth + i * RibWidth;
                    var rib = Arc(V(x, height * .04f), V(x * .96f, height * .3f), V(x * .78f, height * .52f));
                    c.Line(rib, 2.6f, groove);
                }
            });
        }

        private SKPath BuildOutline(float height) => Build(path =>
        {
            path.MoveTo(-HalfWidth, 0);
            path.CubicTo(-HalfWidth - 3, height * .62f, -HalfWidth * .5f, height, 0, height);
            path.CubicTo(HalfWidth * .5f, height, HalfWidth + 3, height * .62f, HalfWidth, 0);
            // Runs back from 44 to -44 in five steps of 17.6. The extra 1 in the limit keeps a
            // rounding error from adding a sixth wave.
            for (float x = HalfWidth; x > -HalfWidth + 1; x -= RibWidth)  // one wave of the rim for each rib
                path.QuadTo(x - RibWidth / 2, isLid ? 15 : -6, x - RibWidth, 0);
            path.Close();
        });
    }
}

/// <summary>The eyes of the clam, on its lid.</summary>
internal sealed class ClamFace : Node
{
    public bool IsAwake { get; set { field = value; Redraw(); } }
    public Vector2 Gaze { get; set { field = value; Redraw(); } }

    public ClamFace()
    {
        Size = Length.Fill;
        Touchable = false;
    }

    protected override void Draw(Pen pen)
    {
        float width = ActualSize.X;
        var middle = new Vector2(width / 2, width * .34f);
        // Gaze is scaled by the width, so a gaze of length 1 gives an offset of 3% of it at any
        // size.
        Eyes.Draw(pen, middle, width * .12f, width * .085f, Gaze * width * .03f, isShut: !IsAwake);
    }
}
