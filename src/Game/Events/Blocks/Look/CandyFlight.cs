namespace Zimoweave;

/// <summary>
/// Animates a cleared block: it shrinks, its sign leaps out as a sweet, hangs in the air for a moment and flies to
/// where it is eaten.
/// </summary>
internal static class CandyFlight
{
    private const float LeapSeconds = .26f, FlightSeconds = .52f;

    /// <param name="number">The number of the sweet. Sweets fly apart to the left and to the right in turn.</param>
    /// <param name="onEaten">Called with the number of the sweet when it arrives.</param>
    public static void Start(
        Node layer, Block block, Func<Vector2> getTarget, int number, Action<int> onEaten, float delay)
    {
        int side = number % 2 == 0 ? -1 : 1;
        Vector2 from = layer.ToLocal(block.Center), leap = V(side * 26, -64);
        float spin = side * (2.2f + number % 3);
        block.Tween(.16f, t =>
        {
            block.Scale = 1 + .12f * MathF.Sin(t * MathF.PI) - .5f * t;
            block.Opacity = 1 - t;
        }, Ease.In, delay);
        var candy = layer.Add(new Candy(block.Kind)
        {
            Offset = from - V(Candy.FullWidth, Candy.FullWidth) / 2, Opacity = 0, Order = 5,
        });
        candy.Tween(LeapSeconds, t =>
        {
            if (t <= 0) return;
            candy.Opacity = 1;
            candy.Scale = .45f + .65f * t;
            candy.Translation = leap * t;
        }, Ease.Back(2.4f), delay + .05f);
        candy.Tween(FlightSeconds, t =>
        {
            if (t <= 0) return;
            var bend = V(leap.X * 7, -40) * MathF.Sin(t * MathF.PI);
            candy.Translation = Vector2.Lerp(leap, layer.ToLocal(getTarget()) - from, t) + bend;
            candy.Rotation = spin * t;
            candy.Scale = 1.1f - .62f * t * t;
            if (t < 1) return;
            candy.Remove();
            block.Remove();
            onEaten(number);
        }, Ease.In, delay + .05f + LeapSeconds);
    }
}
