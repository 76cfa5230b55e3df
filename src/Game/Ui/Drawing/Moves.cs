using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>The state of a moving part at one moment: its offset, its angle and its opacity.</summary>
public readonly record struct MotionState(Vector2 Shift, float Turn = 0, float Opacity = 1);
public delegate MotionState Motion(float time);

/// <summary>The motions of things on the map. Every moving thing uses one of these, with numbers of its own.</summary>
public static class Moves
{
    private static float Wave(float time, float seconds, float phase = 0) =>
        MathF.Sin((time / seconds + phase) * MathF.Tau);

    /// <summary>Windmills, wheels.</summary>
    public static Motion Spin(float seconds) => t => new(default, t / seconds * MathF.Tau);

    /// <summary>Boats, ducks, balloons: up and down, and a little aslant.</summary>
    public static Motion Bob(float height, float seconds) =>
        t => new(V(0, height * Wave(t, seconds)), .035f * Wave(t, seconds * 1.3f));

    /// <summary>Cabins, butterflies, bees: round and round, always upright.</summary>
    public static Motion Orbit(float halfWidth, float halfHeight, float seconds, float phase = 0) =>
        t => new(V(halfWidth * Wave(t, seconds, phase + .25f), halfHeight * Wave(t, seconds, phase)));

    /// <summary>Crabs, turtles, hens: a few steps aside, a rest, and back.</summary>
    public static Motion Wander(float distance, float seconds) =>
        t => new(V(distance * Math.Clamp(1.6f * Wave(t, seconds), -1, 1), -3 * MathF.Abs(Wave(t, .5f))));

    /// <summary>Clouds and far ships: across the sky, and in again on the other side.</summary>
    public static Motion Drift(float distance, float seconds, float phase = 0) =>
        t => new(V(distance * ((t / seconds + phase) % 1 - .5f), 0));

    /// <summary>Smoke, bubbles, notes: up, and gone.</summary>
    public static Motion Rise(float height, float seconds, float phase = 0) => t =>
    {
        float progress = (t / seconds + phase) % 1;
        return new(V(height * .25f * progress * progress, -height * progress), 0, MathF.Sin(progress * MathF.PI));
    };

    /// <summary>Washing, signs, swings: to and fro round the hook.</summary>
    public static Motion Sway(float angle, float seconds, float phase = 0) =>
        t => new(default, angle * Wave(t, seconds, phase));

    /// <summary>Trains, divers: out of one hole, along, and into the other.</summary>
    public static Motion Shuttle(float distance, float seconds, float phase = 0) => t =>
    {
        float progress = (t / seconds + phase) % 1;
        return new(V(distance * (progress - .5f), 0), 0, Math.Clamp(8 * MathF.Min(progress, 1 - progress), 0, 1));
    };

    /// <summary>Fireflies, stars, lamps: brighter and dimmer.</summary>
    public static Motion Twinkle(float seconds, float phase = 0) =>
        t => new(V(6 * Wave(t, seconds * 2.3f, phase), 5 * Wave(t, seconds * 1.7f)), 0,
            .55f + .45f * Wave(t, seconds, phase));

    /// <summary>Someone who looks out, and hides again.</summary>
    public static Motion Peek(float height, float seconds, float phase = 0) =>
        t => new(V(0, -height * Math.Clamp(.5f + 1.4f * Wave(t, seconds, phase), 0, 1)));
}
