using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>
/// Draws fireworks: one rocket after the other climbs, opens and sinks in sparks. They have plain colours, so that a
/// frame takes little time.
/// </summary>
public sealed class Fireworks : AmbientNode
{
    private const float ClimbShare = .24f;
    private const int SparkCount = 22;
    private readonly Flock flock;

    public Fireworks(Flock flock)
    {
        this.flock = flock;
        Width = Length.Fill;
        Height = Length.Fill;
        Touchable = false;
    }

    protected override void Animate() => Redraw();

    protected override void Draw(Pen pen)
    {
        for (int i = 0; i < flock.count; i++)
        {
            float progress = Time * flock.speed / 100 + i / (float)flock.count + i * .13f;
            int shot = (int)progress * flock.count + i;
            Rocket(pen, progress % 1, PseudoRandom(shot * 3), PseudoRandom(shot * 3 + 1),
                flock.Colours[shot % flock.Colours.Length]);
        }
    }

    private void Rocket(Pen pen, float t, float x, float y, Color colour)
    {
        var top = V(ActualSize.X * (.1f + .8f * x), ActualSize.Y * (.07f + .26f * y));
        if (t < ClimbShare)
        {
            float climb = t / ClimbShare, rest = 1 - climb;
            var position = V(top.X, top.Y + 520 * rest * rest);
            for (int tail = 0; tail < 4; tail++)
                pen.Circle(position + V(0, tail * 13), 6 - tail, Materials.Lamp.Fade(.9f - .2f * tail));
            return;
        }
        float age = (t - ClimbShare) / (1 - ClimbShare), opacity = 1 - age * age * age;
        float radius = flock.size * (1 - MathF.Pow(1 - age, 4));
        if (age < .12f) pen.Circle(top, 90 * age / .12f, Materials.White.Fade(.5f - age * 4));
        for (int spark = 0; spark < SparkCount; spark++)
        {
            bool isInner = spark % 2 == 0;
            var offset = OvalPoint(spark / (float)SparkCount, radius, radius) * (isInner ? .58f : 1);
            float fall = flock.sway * age * age;
            var head = top + offset + V(0, fall);
            var tail = top + offset * (.62f + .34f * age) + V(0, fall * .6f);
            pen.Line(tail, head, 9 - 5 * age, (isInner ? colour.Lighter() : colour).Fade(opacity * .8f));
            pen.Circle(head, 8 - 4 * age, Materials.White.Fade(opacity));
        }
    }

    private static float PseudoRandom(int seed) => MathF.Abs(MathF.Sin(seed * 12.9898f) * 43758.5453f) % 1;
}
