using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>
/// Animates a cleared block: it shrinks, its sign leaps out as a sweet, hangs in the air for a moment and flies to
/// where it is eaten.
/// </summary>
internal static class CandyFlight
{
    private const float LeapSeconds = .26f, FlightSeconds = .52f;

    public static void Start(Node over, Block block, Func<Vector2> to, int number, Action<int> eaten, float delay)
    {
        Vector2 from = over.ToLocal(block.Center), up = V(number % 2 * 52 - 26, -64);
        float spin = (number % 2 * 2 - 1) * (2.2f + number % 3);
        block.Tween(.16f, t =>
        {
            block.Scale = 1 + .12f * MathF.Sin(t * MathF.PI) - .5f * t;
            block.Opacity = 1 - t;
        }, Ease.In, delay);
        var candy = over.Add(new Candy(block.Dye)
        {
            Offset = from - V(Candy.Wide, Candy.Wide) / 2, Opacity = 0, Order = 5,
        });
        candy.Tween(LeapSeconds, t =>
        {
            if (t > 0)
            {
                candy.Opacity = 1;
                candy.Scale = .45f + .65f * t;
                candy.Translation = up * t;
            }
        }, Ease.Back(2.4f), delay + .05f);
        candy.Tween(FlightSeconds, t =>
        {
            if (t <= 0) return;
            var bend = V(up.X * 7, -40) * MathF.Sin(t * MathF.PI);
            candy.Translation = Vector2.Lerp(up, over.ToLocal(to()) - from, t) + bend;
            candy.Rotation = spin * t;
            candy.Scale = 1.1f - .62f * t * t;
            if (t < 1) return;
            candy.Remove();
            block.Remove();
            eaten(number);
        }, Ease.In, delay + .05f + LeapSeconds);
    }
}
