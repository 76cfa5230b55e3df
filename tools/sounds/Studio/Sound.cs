namespace Sounds.Studio;

/// <summary>A stereo sound in memory.</summary>
public sealed class Sound(int length)
{
    public const int Rate = 44100;

    public float[] Left { get; private set; } = new float[length];
    public float[] Right { get; private set; } = new float[length];

    public int Length => Left.Length;
    public float[][] Sides => [Left, Right];
    /// <summary>The largest sample on either side, whatever its sign.</summary>
    public double Peak => Sides.Max(side => side.Max(Math.Abs));
    public double Seconds => (double)Length / Rate;

    public static Sound OfSeconds(double seconds) => new((int)Math.Round(seconds * Rate));

    /// <summary>Mixes another sound into this one. Pan goes from -1 (left) to 1 (right).</summary>
    public void Add(Sound other, double startTime = 0, double decibels = 0, double pan = 0)
    {
        int start = (int)Math.Round(startTime * Rate), count = Math.Min(other.Length, Length - start);
        double gain = ToGain(decibels);
        float left = (float)(gain * Math.Min(1, 1 - pan)), right = (float)(gain * Math.Min(1, 1 + pan));
        for (int i = 0; i < count; i++)
        {
            Left[start + i] += other.Left[i] * left;
            Right[start + i] += other.Right[i] * right;
        }
    }

    public void Amplify(double decibels) => Shape(_ => ToGain(decibels));

    /// <summary>Multiplies every sample by a factor that may change with the time in seconds.</summary>
    public void Shape(Func<double, double> factor)
    {
        for (int i = 0; i < Length; i++)
        {
            float gain = (float)factor((double)i / Rate);
            Left[i] *= gain;
            Right[i] *= gain;
        }
    }

    /// <summary>
    /// Returns a loop of this length that repeats without an audible seam. What still rings after the end is mixed into
    /// the beginning, and what sounds before the first beat moves to the end.
    /// </summary>
    public Sound MakeLoop(int leadIn, int length)
    {
        var loop = new Sound(length);
        for (int i = 0; i < Length; i++)
        {
            loop.Left[(i - leadIn + length) % length] += Left[i];
            loop.Right[(i - leadIn + length) % length] += Right[i];
        }
        return loop;
    }

    public void Cut(int start, int end)
    {
        Left = Left[start..end];
        Right = Right[start..end];
    }

    /// <summary>Returns the first sample that can be heard, compared with the loudest one.</summary>
    public int FindFirstAudible(double share = 0.01) => FindAudibleSamples(share * Peak).First();
    public int FindLastAudible(double share) => FindAudibleSamples(share * Peak).Last();

    private IEnumerable<int> FindAudibleSamples(double threshold) =>
        Enumerable.Range(0, Length).Where(i => Math.Max(Math.Abs(Left[i]), Math.Abs(Right[i])) > threshold);

    public static double ToGain(double decibels) => Math.Pow(10, decibels / 20);
    public static double ToDecibels(double gain) => 20 * Math.Log10(Math.Max(gain, 1e-9));
}
