namespace Sounds.Studio;

/// <summary>The reverb of a small warm hall: sixteen echoes that feed one another and slowly fade.</summary>
public sealed class Reverb(double seconds, double dampedAbove = 3800)
{
    // Prime numbers, so that echoes never fall together, which would sound like metal.
    private static readonly int[] echoLengths =
        [1151, 1327, 1493, 1657, 1831, 1999, 2179, 2347, 2521, 2693, 2861, 3037, 3209, 3389, 3547, 3719];
    private static readonly int[] smearLengths = [113, 173, 277, 431];

    /// <summary>Returns the reverb of a sound, without the sound itself.</summary>
    public Sound Make(Sound sound)
    {
        float[] input = Smear(sound);
        var reverb = new Sound(sound.Length);
        float[][] delayLines = [.. echoLengths.Select(length => new float[length])];
        var dampedEchoes = new double[16];
        var echoes = new double[16];
        double[] feedback = [.. echoLengths.Select(length => Math.Pow(10, -3.0 * length / Sound.Rate / seconds))];
        double damping = Math.Exp(-2 * Math.PI * dampedAbove / Sound.Rate);
        for (int i = 0; i < input.Length; i++)
        {
            for (int k = 0; k < 16; k++)
            {
                double echo = delayLines[k][i % echoLengths[k]];
                echoes[k] = dampedEchoes[k] = echo * feedback[k] * (1 - damping) + dampedEchoes[k] * damping;
            }
            reverb.Left[i] = (float)(echoes[0] - echoes[2] + echoes[4] - echoes[6] + echoes[8] - echoes[10]
                + echoes[12] - echoes[14]) / 3;
            reverb.Right[i] = (float)(echoes[1] - echoes[3] + echoes[5] - echoes[7] + echoes[9] - echoes[11]
                + echoes[13] - echoes[15]) / 3;
            MixEchoes(echoes);
            for (int k = 0; k < 16; k++)
                delayLines[k][i % echoLengths[k]] = (float)(echoes[k] + input[i]);
        }
        return reverb;
    }

    /// <summary>Sends every echo into all others and keeps their total strength (a Hadamard matrix).</summary>
    private static void MixEchoes(double[] echoes)
    {
        for (int half = 1; half < 16; half *= 2)
            for (int i = 0; i < 16; i++)
            {
                if ((i & half) != 0)
                    continue;
                double first = echoes[i], second = echoes[i + half];
                echoes[i] = (first + second) * 0.70711;
                echoes[i + half] = (first - second) * 0.70711;
            }
    }

    /// <summary>
    /// Returns the sound as one channel, without rumble and with blurred attacks. Otherwise the reverb of a knock would
    /// be a row of clicks.
    /// </summary>
    private static float[] Smear(Sound sound)
    {
        float[] mono = [.. sound.Left.Zip(sound.Right, (l, r) => (l + r) / 2)];
        Filter.HighPass(160).Apply(mono);
        foreach (int length in smearLengths)
        {
            var line = new float[length];
            for (int i = 0; i < mono.Length; i++)
            {
                float delayed = line[i % length], fed = mono[i] + 0.6f * delayed;
                line[i % length] = fed;
                mono[i] = delayed - 0.6f * fed;
            }
        }
        return mono;
    }
}
