namespace Zimoweave;

/// <summary>
/// Draws fireworks: one rocket after the other climbs, opens and sinks in sparks. They have plain colours, so that a
/// frame takes little time.
/// </summary>
public sealed class Fireworks : AmbientNode
{
    /// <summary>The part of a rocket's time that it takes to climb.</summary>
    private const float ClimbShare = .24f;
    private const int SparkCount = 22;
    private readonly WeatherEffect effect;

    public Fireworks(WeatherEffect effect)
    {
        this.effect = effect;
        Size = Length.Fill;
        Touchable = false;
    }

    protected override void Draw(Pen pen)
    {
        for (int i = 0; i < effect.count; i++)
        {
            float progress = Time * effect.speed / 100 + i / (float)effect.count + i * .13f;
            int shot = (int)progress * effect.count + i;
            DrawRocket(pen, progress % 1, PseudoRandom(shot * 3), PseudoRandom(shot * 3 + 1),
                effect.Colours[shot % effect.Colours.Length]);
        }
    }

    private void DrawRocket(Pen pen, float t, float x, float y, Color colour)
    {
        var top = V(ActualSize.X * (.1f + .8f * x), ActualSize.Y * (.07f + .26f * y));
        if (t < ClimbShare) DrawClimb(pen, top, t / ClimbShare);
        else DrawSparks(pen, top, (t - ClimbShare) / (1 - ClimbShare), colour);
    }

    private static void DrawClimb(Pen pen, Vector2 top, float t)
    {
        float rest = 1 - t;
        var position = V(top.X, top.Y + 520 * rest * rest);
        for (int tail = 0; tail < 4; tail++)
            pen.Circle(position + V(0, tail * 13), 6 - tail, Materials.Lamp.Fade(.9f - .2f * tail));
    }

    /// <param name="age">From 0 when the rocket opens to 1 when the sparks are gone.</param>
    private void DrawSparks(Pen pen, Vector2 top, float age, Color colour)
    {
        float opacity = 1 - age * age * age;
        float radius = effect.size * (1 - MathF.Pow(1 - age, 4)), fall = effect.sway * age * age;
        if (age < .12f) pen.Circle(top, 90 * age / .12f, Materials.White.Fade(.5f - age * 4));
        for (int spark = 0; spark < SparkCount; spark++)
        {
            bool isInner = spark % 2 == 0;
            var offset = OvalPoint(spark / (float)SparkCount, radius, radius) * (isInner ? .58f : 1);
            var head = top + offset + V(0, fall);
            var tail = top + offset * (.62f + .34f * age) + V(0, fall * .6f);
            pen.Line(tail, head, 9 - 5 * age, (isInner ? colour.Lighter() : colour).Fade(opacity * .8f));
            pen.Circle(head, 8 - 4 * age, Materials.White.Fade(opacity));
        }
    }

    private static float PseudoRandom(int seed) => MathF.Abs(MathF.Sin(seed * 12.9898f) * 43758.5453f) % 1;
}
