using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>The striped awning over the shop, a little wider than the shop's card.</summary>
public sealed class Awning : ClayPicture
{
    private const int Stripes = 11;
    private const float Over = 26, Rise = 34, Fall = 116, Slope = .95f;

    public Awning()
    {
        Loose = true;
        Anchor = Place.Top;
        Offset = new(0, -Rise);
        Width = Length.Fill;
        Height = 170;
    }

    protected override void Paint(ClayPen clay)
    {
        float wide = (ActualSize.X + 2 * Over) / Stripes;
        using var cloth = Union(Enumerable.Range(0, Stripes).Select(i => Stripe(i, wide)));
        clay.Blur(cloth.Moved(0, 12), 10, Palette.Shade);
        for (int i = 0; i < Stripes; i++)
        {
            using var stripe = Stripe(i, wide);
            clay.Shape(stripe, i % 2 == 0 ? Palette.Coral : Palette.Paper, 8, .5f, .3f);
        }
    }

    /// <summary>
    /// Returns the outline of a stripe: straight and a little narrower at the top, round at the bottom.
    /// </summary>
    private SKPath Stripe(int i, float wide) => Build(b =>
    {
        float left = i * wide - Over, right = left + wide, half = wide / 2, middle = ActualSize.X / 2;
        b.MoveTo(middle + (left - middle) * Slope, 0);
        b.LineTo(middle + (right - middle) * Slope, 0);
        b.LineTo(right, Fall);
        b.ArcTo(new Rect(left, Fall - half, right, Fall + half), 0, 180, false);
        b.Close();
    });
}
