/*
 * Shapes the frequencies of a sound in place. The factory methods turn a frequency and a width
 * into six coefficients, and Apply runs them over the samples. A filter keeps no memory between
 * calls, so one can serve both sides and many sounds.
 */
namespace Sounds.Studio;

/// <summary>One second-order filter, after Robert Bristow-Johnson's well-known formulas.</summary>
public readonly struct Filter(double b0, double b1, double b2, double a0, double a1, double a2)
{
    /// <summary>
    /// At the corner the gain equals q, so 0.707 means -3 dB; a smaller q falls off more gently.
    /// </summary>
    public static Filter LowPass(double hertz, double q = 0.707)
    {
        var (cos, alpha) = Corner(hertz, q);
        return new((1 - cos) / 2, 1 - cos, (1 - cos) / 2, 1 + alpha, -2 * cos, 1 - alpha);
    }

    public static Filter HighPass(double hertz, double q = 0.707)
    {
        var (cos, alpha) = Corner(hertz, q);
        return new((1 + cos) / 2, -1 - cos, (1 + cos) / 2, 1 + alpha, -2 * cos, 1 - alpha);
    }

    /// <summary>Raises or lowers the frequencies around one pitch and leaves all others.</summary>
    public static Filter Bell(double hertz, double q, double decibels)
    {
        var (cos, alpha) = Corner(hertz, q);
        // The gain at the centre is a squared, hence 40 and not 20: 6 dB gives a = 1.41 and
        // doubles the wave.
        double a = Math.Pow(10, decibels / 40);
        return new(1 + alpha * a, -2 * cos, 1 - alpha * a, 1 + alpha / a, -2 * cos, 1 - alpha / a);
    }

    public static Filter HighShelf(double hertz, double q, double decibels)
    {
        var (cos, alpha) = Corner(hertz, q);
        double a = Math.Pow(10, decibels / 40), root = 2 * Math.Sqrt(a) * alpha;
        return new(
            a * (a + 1 + (a - 1) * cos + root), -2 * a * (a - 1 + (a + 1) * cos), a * (a + 1 + (a - 1) * cos - root),
            a + 1 - (a - 1) * cos + root, 2 * (a - 1 - (a + 1) * cos), a + 1 - (a - 1) * cos - root);
    }

    public void Apply(Sound sound)
    {
        foreach (float[] side in sound.Sides)
            Apply(side);
    }

    public void Apply(float[] samples)
    {
        double x1 = 0, x2 = 0, y1 = 0, y2 = 0;
        for (int i = 0; i < samples.Length; i++)
        {
            // Earlier results stay in double precision; only the stored sample is rounded.
            double x = samples[i], y = (b0 * x + b1 * x1 + b2 * x2 - a1 * y1 - a2 * y2) / a0;
            x2 = x1;
            x1 = x;
            y2 = y1;
            y1 = y;
            samples[i] = (float)y;
        }
    }

    private static (double Cos, double Alpha) Corner(double hertz, double q)
    {
        // The angle per sample. It must stay between 0 and pi, so hertz below half the rate;
        // beyond that alpha turns negative and the output grows without end.
        double w = 2 * Math.PI * hertz / Sound.Rate;
        return (Math.Cos(w), Math.Sin(w) / (2 * q));
    }
}
