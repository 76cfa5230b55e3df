namespace Zimoweave;

/// <summary>The striped awning over the shop, a little wider than the shop's card.</summary>
public sealed class Awning : ClayPicture
{
    private const int Stripes = 11;
    private const float SideOverhang = 26, HeightAboveCard = 34, StripeLength = 116, TopScale = .95f;

    public Awning()
    {
        IgnoresLayout = true;
        Anchor = Place.Top;
        Offset = new(0, -HeightAboveCard);
        Width = Length.Fill;
        Height = 170;
    }

    protected override void Paint(ClayPen c)
    {
        float stripeWidth = (ActualSize.X + 2 * SideOverhang) / Stripes;
        using var cloth = Union(Enumerable.Range(0, Stripes).Select(i => MakeStripe(i, stripeWidth)));
        c.Blur(cloth.Moved(0, 12), 10, Palette.Shade);
        for (int i = 0; i < Stripes; i++)
        {
            using var stripe = MakeStripe(i, stripeWidth);
            c.Shape(stripe, i % 2 == 0 ? Palette.Coral : Palette.Paper, 8, .5f, .3f);
        }
    }

    /// <summary>
    /// Returns the outline of a stripe: straight and a little narrower at the top, round at the bottom.
    /// </summary>
    private SKPath MakeStripe(int i, float stripeWidth) => Build(b =>
    {
        float left = i * stripeWidth - SideOverhang, right = left + stripeWidth, radius = stripeWidth / 2;
        float middle = ActualSize.X / 2;
        b.MoveTo(middle + (left - middle) * TopScale, 0);
        b.LineTo(middle + (right - middle) * TopScale, 0);
        b.LineTo(right, StripeLength);
        b.ArcTo(new Rect(left, StripeLength - radius, right, StripeLength + radius), 0, 180, false);
        b.Close();
    });
}
