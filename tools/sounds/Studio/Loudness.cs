namespace Sounds.Studio;

/// <summary>
/// Measures how loud people find a sound, in LUFS, as ITU-R BS.1770 defines it. So voices can be balanced without
/// listening.
/// </summary>
public static class Loudness
{
    /// <summary>Returns the loudness of a whole piece, without its silences.</summary>
    public static double MeasureWhole(Sound sound)
    {
        double[] blocks = MeasureBlocks(sound, window: 0.4, step: 0.1);
        double first = Mean(blocks.Where(p => Lufs(p) > -70));
        return Lufs(Mean(blocks.Where(p => Lufs(p) > Math.Max(-70, Lufs(first) - 10))));
    }

    /// <summary>Returns the loudness of the loudest fifth of a second: how loud a short effect feels.</summary>
    public static double MeasurePeak(Sound sound) => Lufs(MeasureBlocks(sound, window: 0.2, step: 0.02).Max());

    /// <summary>Returns how loud the stronger moments of music feel, without the loudest five percent.</summary>
    public static double MeasureStrong(Sound sound)
    {
        double[] blocks = [.. MeasureBlocks(sound, window: 0.2, step: 0.05).Order()];
        return Lufs(blocks[blocks.Length * 19 / 20]);
    }

    public static void SetLoudness(Sound sound, double targetLoudness, Func<Sound, double> measure) =>
        sound.Amplify(targetLoudness - measure(sound));

    private static double[] MeasureBlocks(Sound sound, double window, double step)
    {
        double[] sums = SumPower(sound);
        int size = (int)(window * Sound.Rate), stepSize = (int)(step * Sound.Rate);
        int count = Math.Max(1, (sound.Length - size) / stepSize + 1);
        return [.. Enumerable.Range(0, count).Select(i =>
            (sums[Math.Min(i * stepSize + size, sound.Length)] - sums[i * stepSize]) / size)];
    }

    private static double[] SumPower(Sound sound)
    {
        var weighted = new Sound(sound.Length);
        weighted.Add(sound);
        Filter.HighShelf(1682, 0.7072, 4).Apply(weighted);
        Filter.HighPass(38.1, 0.5003).Apply(weighted);
        var sums = new double[sound.Length + 1];
        for (int i = 0; i < sound.Length; i++)
            sums[i + 1] = sums[i] + weighted.Left[i] * weighted.Left[i] + weighted.Right[i] * weighted.Right[i];
        return sums;
    }

    private static double Mean(IEnumerable<double> powers) => powers.DefaultIfEmpty(0).Average();
    private static double Lufs(double power) => -0.691 + 10 * Math.Log10(power + 1e-12);
}
