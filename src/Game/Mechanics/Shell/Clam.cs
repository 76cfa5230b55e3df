using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>
/// A clam that sleeps, wakes up, and opens wider with each solved water cell, until its pearl is visible.
/// </summary>
internal sealed class Clam : Node
{
    private const float Middle = .58f, MaxOpening = .3f;
    private static readonly Color throat = new(0xFF7A3068), pearl = new(0xFFFFFAFF), gloss = new(0xFFD9C4F0);
    private readonly ClamHalf lid = new(isLid: true), bowl = new(isLid: false);

    /// <summary>How far the clam is open, from 0 (shut) to 1.</summary>
    public float Open
    {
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

    public Clam() => Children = [bowl, lid];

    protected override void Draw(Pen pen)
    {
        float wide = ActualSize.X, lift = MaxOpening * Open * wide, foot = Middle * wide;
        if (lift < 1) return;
        pen.Box(new Rect(wide * .12f, foot - lift - wide * .06f, wide * .88f, foot + wide * .1f), wide * .1f, throat);
        if (IsEmpty) return;
        var at = new Vector2(wide / 2, foot - lift * .34f);
        float size = wide * .14f * Math.Min(1, .45f + Open);
        if (HoldsHeart)
        {
            pen.Icon("red-heart", Rect.Create(at.X - size, at.Y - size, 2 * size, 2 * size));
            return;
        }
        pen.Circle(at, size, gloss);
        pen.Circle(at - new Vector2(size * .12f), size * .84f, pearl);
    }

    /// <summary>One half of the clam: ribbed, with a wavy rim.</summary>
    private sealed class ClamHalf : ClayPicture
    {
        private const int RibCount = 5;
        private const float HalfWidth = 44;
        private static readonly Color pink = new(0xFFFF9CBC), berry = new(0xFFC9539A), groove = new(0x70D94F80);
        private readonly bool isLid;
        public readonly ClamFace Face = new();

        public ClamHalf(bool isLid)
        {
            this.isLid = isLid;
            Width = Length.Fill;
            Height = Length.Fill;
            Touchable = false;
            if (isLid) Children = [Face];
        }

        protected override object PaintKey => isLid;

        protected override void Paint(ClayPen c)
        {
            c.DrawAt(ActualSize.X / 2, ActualSize.Y * Middle, ActualSize.X, () =>
            {
                float high = isLid ? -54 : 30, wave = 2 * HalfWidth / RibCount;
                var shape = Build(b =>
                {
                    b.MoveTo(-HalfWidth, 0);
                    b.CubicTo(-HalfWidth - 3, high * .62f, -HalfWidth * .5f, high, 0, high);
                    b.CubicTo(HalfWidth * .5f, high, HalfWidth + 3, high * .62f, HalfWidth, 0);
                    for (float x = HalfWidth; x > -HalfWidth + 1; x -= wave)
                        b.QuadTo(x - wave / 2, isLid ? 15 : -6, x - wave, 0);
                    b.Close();
                });
                c.Shape(shape, isLid ? pink : berry, 9);
                for (int i = 1; i < RibCount; i++)
                {
                    float x = -HalfWidth + i * wave;
                    c.Line(Arc(V(x, high * .04f), V(x * .96f, high * .3f), V(x * .78f, high * .52f)), 2.6f, groove);
                }
            });
        }
    }
}

/// <summary>The eyes of the clam, on its lid.</summary>
internal sealed class ClamFace : Node
{
    public bool IsAwake { get; set { field = value; Redraw(); } }
    public Vector2 Gaze { get; set { field = value; Redraw(); } }

    public ClamFace()
    {
        Width = Length.Fill;
        Height = Length.Fill;
        Touchable = false;
    }

    protected override void Draw(Pen pen)
    {
        float wide = ActualSize.X;
        Eyes.Draw(pen, new(wide / 2, wide * .34f), wide * .12f, wide * .085f, Gaze * wide * .03f, shut: !IsAwake);
    }
}
