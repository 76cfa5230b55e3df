namespace Engine;

/// <summary>Turns the elapsed time of an animation, from 0 to 1, into its progress.</summary>
public delegate float Curve(float t);

/// <summary>Curves for animations: each turns the elapsed time (0 to 1) into progress.</summary>
public static class Ease
{
    public static readonly Curve Linear = t => t;
    public static readonly Curve In = t => t * t;
    public static readonly Curve Out = t => 1 - (1 - t) * (1 - t);
    public static readonly Curve InOut = t => t * t * (3 - 2 * t);
    public static readonly Curve OutCubic = t => 1 - MathF.Pow(1 - t, 3);
    internal const float StandardOvershoot = 1.4f;
    /// <summary>Overshoots a little and settles: for everything that appears.</summary>
    public static readonly Curve OutBack = Back(StandardOvershoot);

    /// <summary>Goes beyond the end and returns. The larger the overshoot, the further.</summary>
    public static Curve Back(float overshoot) =>
        t => 1 + (overshoot + 1) * MathF.Pow(t - 1, 3) + overshoot * (t - 1) * (t - 1);

    /// <summary>Swings around 0 and dies out, for nodes that shake or jump for a moment.</summary>
    public static Curve Punch(int swings = 3) => t => MathF.Sin(t * MathF.PI * swings) * (1 - t);

    /// <summary>A smooth curve through keyframes, each with a time, a value and a slope.</summary>
    public static Curve Keys(params (float Time, float Value, float Slope)[] keys) => t =>
    {
        if (t <= keys[0].Time) return keys[0].Value;
        for (int i = 1; i < keys.Length; i++)
            if (t <= keys[i].Time) return Interpolate(keys[i - 1], keys[i], t);
        return keys[^1].Value;
    };

    /// <summary>Returns a point of the cubic Hermite curve between two keyframes.</summary>
    private static float Interpolate(
        (float Time, float Value, float Slope) a, (float Time, float Value, float Slope) b, float t)
    {
        float span = b.Time - a.Time;
        float s = (t - a.Time) / span, s2 = s * s, s3 = s2 * s;
        return (2 * s3 - 3 * s2 + 1) * a.Value + (s3 - 2 * s2 + s) * span * a.Slope
            + (3 * s2 - 2 * s3) * b.Value + (s3 - s2) * span * b.Slope;
    }
}
