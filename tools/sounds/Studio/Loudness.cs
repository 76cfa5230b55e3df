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
        double[] blocks = Blocks(sound, window: 0.4, step: 0.1);
        double first = Mean(blocks.Where(p => Lufs(p) > -70));
        return Lufs(Mean(blocks.Where(p => Lufs(p) > Math.Max(-70, Lufs(first) - 10))));
    }

    /// <summary>Returns the loudness of the loudest fifth of a second: how loud a short effect feels.</summary>
    public static double MeasurePeak(Sound sound) => Lufs(Blocks(sound, window: 0.2, step: 0.02).Max());

    /// <summary>Returns how loud the stronger moments of music feel, without the loudest five percent.</summary>
    public static double MeasureStrong(Sound sound)
    {
        double[] blocks = [.. Blocks(sound, window: 0.2, step: 0.05).Order()];
        return Lufs(blocks[blocks.Length * 19 / 20]);
    }

    public static void BringTo(Sound sound, double to, Func<Sound, double> measure) =>
        sound.Amplify(to - measure(sound));

    private static double[] Blocks(Sound sound, double window, double step)
    {
        double[] sums = RunningPower(sound);
        int size = (int)(window * Sound.Rate), hop = (int)(step * Sound.Rate);
        int count = Math.Max(1, (sound.Length - size) / hop + 1);
        return [.. Enumerable.Range(0, count).Select(i =>
            (sums[Math.Min(i * hop + size, sound.Length)] - sums[i * hop]) / size)];
    }

    private static double[] RunningPower(Sound sound)
    {
        var heard = new Sound(sound.Length);
        heard.Add(sound);
        Filter.HighShelf(1682, 0.7072, 4).Apply(heard);
        Filter.HighPass(38.1, 0.5003).Apply(heard);
        var sums = new double[sound.Length + 1];
        for (int i = 0; i < sound.Length; i++)
            sums[i + 1] = sums[i] + heard.Left[i] * heard.Left[i] + heard.Right[i] * heard.Right[i];
        return sums;
    }

    private static double Mean(IEnumerable<double> powers) => powers.DefaultIfEmpty(0).Average();
    private static double Lufs(double power) => -0.691 + 10 * Math.Log10(power + 1e-12);
}
