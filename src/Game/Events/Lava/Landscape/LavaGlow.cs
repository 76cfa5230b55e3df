namespace Zimoweave;

/// <summary>
/// Everything that moves on the lake: foam along the shore, light that drifts over the lava, bubbles, and rising
/// sparks.
/// </summary>
public sealed class LavaGlow : AmbientNode
{
    private const int FoamCount = 9, WaveCount = 26, BubbleCount = 9, SparkCount = 16;
    private static readonly Color wave = new(0x48FFF0B0), bubble = new(0xFFFFC163), gleam = new(0xC0FFF3C8);
    private static readonly Color foam = new(0xFFFFEBB0), spark = new(0xFFFFE58A);

    public LavaGlow()
    {
        Size = Length.Fill;
        Touchable = false;
    }

    protected override void Draw(Pen pen)
    {
        float shoreY = LavaPath.HorizonOf(ActualSize.Y), lakeHeight = ActualSize.Y - shoreY;
        for (int i = 0; i < FoamCount; i++)
        {
            float width = ActualSize.X / FoamCount, height = 10 + i * 5 % 7 + 2 * MathF.Sin(Time + i);
            using var bank = Oval(width * (i + .5f), shoreY + 2, width * .7f, height);
            pen.Path(bank, foam);
        }
        for (int i = 0; i < WaveCount; i++)
        {
            float nearness = (PseudoRandom(i, 1) + Time * .012f) % 1, size = .12f + nearness;
            float x = PseudoRandom(i, 2) * ActualSize.X + 40 * MathF.Sin(Time * .5f + i),
                y = shoreY + 14 + lakeHeight * nearness * nearness;
            float halfWidth = (60 + 90 * PseudoRandom(i, 3)) * size;
            pen.Box(new Rect(x - halfWidth, y - 7 * size, x + halfWidth, y + 7 * size), 7 * size, wave);
        }
        for (int i = 0; i < BubbleCount; i++) DrawBubble(pen, i, shoreY, lakeHeight);
        for (int i = 0; i < SparkCount; i++)
        {
            float progress = (Time * (.05f + .05f * PseudoRandom(i, 4)) + PseudoRandom(i, 5)) % 1;
            var position = V(PseudoRandom(i, 6) * ActualSize.X + 50 * MathF.Sin(Time + i * 2),
                shoreY + lakeHeight * .8f - progress * ActualSize.Y * .6f);
            pen.Circle(position, 3 + 4 * PseudoRandom(i, 7), spark.Fade(MathF.Sin(progress * MathF.PI)));
        }
    }

    /// <summary>Draws a bubble that swells and then bursts into a ring.</summary>
    private void DrawBubble(Pen pen, int i, float shoreY, float lakeHeight)
    {
        float cycle = Time * .22f + PseudoRandom(i, 8), age = cycle % 1;
        int seed = (int)cycle * 7 + i;  // each new bubble has another place and size
        float nearness = PseudoRandom(seed, 9), size = (14 + 26 * nearness) * MathF.Min(1, age * 1.6f);
        var position = V(PseudoRandom(seed, 10) * ActualSize.X, shoreY + 30 + lakeHeight * .92f * nearness);
        if (age < .8f)
        {
            pen.Circle(position, size, bubble);
            pen.Circle(position - V(size, size) * .32f, size * .26f, gleam);
        }
        else
        {
            float burstProgress = (age - .8f) * 5, width = size * (1 + burstProgress);
            using var ring = Oval(0, 0, width, width * .5f);
            pen.StrokePath(ring, position, 5 * (1 - burstProgress), bubble.Fade(1 - burstProgress));
        }
    }

    /// <summary>
    /// Returns a number between 0 and 1 that looks random, but is always the same for the same arguments.
    /// </summary>
    /// <param name="series">Differs for each use, so that the size of a thing doesn't depend on its place.</param>
    private static float PseudoRandom(int index, int series) => (index * .61803f + series * .37f) % 1;
}
