namespace Zimoweave;

/// <summary>The state of a moving part at one moment: its offset, its angle and its opacity.</summary>
public readonly record struct MotionState(Vector2 Shift, float Turn = 0, float Opacity = 1);

/// <summary>Returns the state of a moving part at a time, in seconds.</summary>
public delegate MotionState Motion(float time);

/// <summary>The usual motions of things in pictures, such as boats and clouds.</summary>
public static class Moves
{
    private static float Wave(float time, float seconds, float phase = 0) =>
        MathF.Sin((time / seconds + phase) * MathF.Tau);

    /// <summary>Turns windmills and wheels.</summary>
    public static Motion Spin(float seconds) => t => new(default, t / seconds * MathF.Tau);

    /// <summary>Moves boats, ducks and balloons up and down, and tilts them a little.</summary>
    public static Motion Bob(float height, float seconds) =>
        t => new(V(0, height * Wave(t, seconds)), .035f * Wave(t, seconds * 1.3f));

    /// <summary>Moves cabins, butterflies and bees round in an oval; they stay upright.</summary>
    public static Motion Orbit(float halfWidth, float halfHeight, float seconds, float phase = 0) =>
        t => new(V(halfWidth * Wave(t, seconds, phase + .25f), halfHeight * Wave(t, seconds, phase)));

    /// <summary>Lets crabs, turtles and hens walk a few steps to the side, rest, and walk back.</summary>
    public static Motion Wander(float distance, float seconds) =>
        t => new(V(distance * Math.Clamp(1.6f * Wave(t, seconds), -1, 1), -3 * MathF.Abs(Wave(t, .5f))));

    /// <summary>Moves clouds and far ships across the scene; they come in again on the other side.</summary>
    public static Motion Drift(float distance, float seconds, float phase = 0) =>
        t => new(V(distance * ((t / seconds + phase) % 1 - .5f), 0));

    /// <summary>Lets smoke, bubbles and notes rise and disappear, again and again.</summary>
    public static Motion Rise(float height, float seconds, float phase = 0) => t =>
    {
        float progress = (t / seconds + phase) % 1;
        return new(V(height * .25f * progress * progress, -height * progress), 0, MathF.Sin(progress * MathF.PI));
    };

    /// <summary>Swings washing and signs to and fro around their hook.</summary>
    public static Motion Sway(float angle, float seconds, float phase = 0) =>
        t => new(default, angle * Wave(t, seconds, phase));

    /// <summary>Moves trains and divers out of one hole, along, and into another.</summary>
    public static Motion Shuttle(float distance, float seconds, float phase = 0) => t =>
    {
        float progress = (t / seconds + phase) % 1;
        return new(V(distance * (progress - .5f), 0), 0, Math.Clamp(8 * MathF.Min(progress, 1 - progress), 0, 1));
    };

    /// <summary>Makes fireflies, stars and lamps brighter and dimmer; they also move a little.</summary>
    public static Motion Twinkle(float seconds, float phase = 0) =>
        t => new(V(6 * Wave(t, seconds * 2.3f, phase), 5 * Wave(t, seconds * 1.7f)), 0,
            .55f + .45f * Wave(t, seconds, phase));

    /// <summary>Lets somebody look out and hide again.</summary>
    public static Motion Peek(float height, float seconds, float phase = 0) =>
        t => new(V(0, -height * Math.Clamp(.5f + 1.4f * Wave(t, seconds, phase), 0, 1)));
}
