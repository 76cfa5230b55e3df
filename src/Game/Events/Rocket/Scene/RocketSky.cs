/*
 * Paints the whole height of the sky as one picture, in layers: gradient, stars, icons, clouds.
 * RocketScene puts it behind the rest and moves it through ScrollPosition as the rocket climbs.
 */
namespace Zimoweave;

/// <summary>The sky behind the rocket, from a bright morning at the bottom to the stars at the top.</summary>
public sealed class RocketSky() : ClimbBackdrop(heightFactor: 3, new(0xFFA9E0FB), new SkyGradient())
{
    private sealed class SkyGradient : Node
    {
        private static readonly Fill gradient = new(new(0xFF1C1950), new(0xFF2E2A7C), new(0xFF5A4BB4), new(0xFF9C7BDC),
            new(0xFF7DB9F2), new(0xFFA9E0FB), new(0xFFFFF1D0));

        protected override bool CanAppearLate => true;
        protected override object? PaintKey => typeof(SkyGradient);
        protected override void Paint(Pen pen)
        {
            float w = ActualSize.X, h = ActualSize.Y;
            pen.Box(new Rect(0, 0, w, h), 0, gradient);
            // The fixed seed puts the stars in the same places at each painting. One more or one
            // fewer draw in the loop would shift them.
            var random = new Random(7);
            for (int i = 0; i < 190; i++)
            {
                // The product of two random numbers is more often small than large, so the stars
                // crowd towards the top. None lies below .62 of the height, and the lower ones are
                // fainter.
                float down = random.NextSingle() * random.NextSingle() * .62f, size = 2 + 5 * random.NextSingle();
                pen.Circle(V(w * random.NextSingle(), h * down), size, Palette.Paper.Fade(.9f - down));
            }
            var c = new ClayPen(pen, Light.Noon);
            foreach (var (icon, x, y, size) in new[]
            {
                ("crescent-moon", .8f, .12f, 210f), ("ringed-planet", .84f, .3f, 240f),
                ("satellite", .14f, .43f, 150f), ("glowing-star", .88f, .045f, 110f),
            })
                c.Icon(icon, w * x, h * y, size);
            foreach (var (x, y, size) in new[]
            {
                (.86f, .58f, 280f), (.08f, .66f, 340f), (.8f, .75f, 400f), (.12f, .85f, 310f),
            })
                c.Cloud(size, Palette.Paper, V(w * x, h * y));
        }
    }
}
