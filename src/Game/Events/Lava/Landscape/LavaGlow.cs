using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>
/// Everything that moves on the lake: foam along the shore, light that drifts over the lava, bubbles, and rising
/// sparks.
/// </summary>
public sealed class LavaGlow : Node
{
    private const int FoamCount = 9, WaveCount = 26, BubbleCount = 9, SparkCount = 16;
    private static readonly Color wave = new(0x48FFF0B0), skin = new(0xFFFFC163), gleam = new(0xC0FFF3C8);
    private static readonly Color foam = new(0xFFFFEBB0), spark = new(0xFFFFE58A);
    private float time;

    public LavaGlow()
    {
        Width = Length.Fill;
        Height = Length.Fill;
        Touchable = false;
    }

    protected override bool IsAmbient => true;
    protected override void Update(float delta)
    {
        time += delta;
        Redraw();
    }

    /// <summary>
    /// Returns a number between 0 and 1 that looks random, but is always the same for the same arguments.
    /// </summary>
    private static float PseudoRandom(int i, int of) => (i * .61803f + of * .37f) % 1;

    protected override void Draw(Pen pen)
    {
        float shore = LavaPath.HorizonOf(ActualSize.Y), deep = ActualSize.Y - shore;
        for (int i = 0; i < FoamCount; i++)
        {
            float wide = ActualSize.X / FoamCount, high = 10 + i * 5 % 7 + 2 * MathF.Sin(time + i);
            using var bank = Oval(wide * (i + .5f), shore + 2, wide * .7f, high);
            pen.Path(bank, foam);
        }
        for (int i = 0; i < WaveCount; i++)
        {
            float near = (PseudoRandom(i, 1) + time * .012f) % 1, size = .12f + near;
            float x = PseudoRandom(i, 2) * ActualSize.X + 40 * MathF.Sin(time * .5f + i),
                y = shore + 14 + deep * near * near;
            float half = (60 + 90 * PseudoRandom(i, 3)) * size;
            pen.Box(new Rect(x - half, y - 7 * size, x + half, y + 7 * size), 7 * size, wave);
        }
        for (int i = 0; i < BubbleCount; i++) Bubble(pen, i, shore, deep);
        for (int i = 0; i < SparkCount; i++)
        {
            float up = (time * (.05f + .05f * PseudoRandom(i, 4)) + PseudoRandom(i, 5)) % 1;
            var at = V(PseudoRandom(i, 6) * ActualSize.X + 50 * MathF.Sin(time + i * 2),
                shore + deep * .8f - up * ActualSize.Y * .6f);
            pen.Circle(at, 3 + 4 * PseudoRandom(i, 7), spark.Fade(MathF.Sin(up * MathF.PI)));
        }
    }

    /// <summary>Draws a bubble that swells and then bursts into a ring.</summary>
    private void Bubble(Pen pen, int i, float shore, float deep)
    {
        float turn = time * .22f + PseudoRandom(i, 8), age = turn % 1;
        int born = (int)turn * 7 + i;
        float near = PseudoRandom(born, 9), size = (14 + 26 * near) * MathF.Min(1, age * 1.6f);
        var at = V(PseudoRandom(born, 10) * ActualSize.X, shore + 30 + deep * .92f * near);
        if (age < .8f)
        {
            pen.Circle(at, size, skin);
            pen.Circle(at - V(size, size) * .32f, size * .26f, gleam);
        }
        else
        {
            float gone = (age - .8f) * 5, wide = size * (1 + gone);
            using var ring = Oval(0, 0, wide, wide * .5f);
            pen.Curve(ring, at, 5 * (1 - gone), skin.Fade(1 - gone));
        }
    }
}
