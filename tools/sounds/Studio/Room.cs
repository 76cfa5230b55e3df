namespace Sounds.Studio;

/// <summary>The reverb of a small warm hall: sixteen echoes that feed one another and slowly fade.</summary>
public sealed class Room(double seconds, double dullAbove = 3800)
{
    // Prime numbers, so that echoes never fall together, which would sound like metal.
    private static readonly int[] Echoes =
        [1151, 1327, 1493, 1657, 1831, 1999, 2179, 2347, 2521, 2693, 2861, 3037, 3209, 3389, 3547, 3719];
    private static readonly int[] Smears = [113, 173, 277, 431];

    /// <summary>Returns the reverb of a sound, without the sound itself.</summary>
    public Sound AddEcho(Sound sound)
    {
        float[] input = Smear(sound);
        var answer = new Sound(sound.Length);
        float[][] lines = [.. Echoes.Select(length => new float[length])];
        var memory = new double[16];
        var now = new double[16];
        double[] keep = [.. Echoes.Select(length => Math.Pow(10, -3.0 * length / Sound.Rate / seconds))];
        double dull = Math.Exp(-2 * Math.PI * dullAbove / Sound.Rate);
        for (int i = 0; i < input.Length; i++)
        {
            for (int k = 0; k < 16; k++)
            {
                double heard = lines[k][i % Echoes[k]];
                now[k] = memory[k] = heard * keep[k] * (1 - dull) + memory[k] * dull;
            }
            answer.Left[i] = (float)(now[0] - now[2] + now[4] - now[6] + now[8] - now[10] + now[12] - now[14]) / 3;
            answer.Right[i] = (float)(now[1] - now[3] + now[5] - now[7] + now[9] - now[11] + now[13] - now[15]) / 3;
            Scatter(now);
            for (int k = 0; k < 16; k++)
                lines[k][i % Echoes[k]] = (float)(now[k] + input[i]);
        }
        return answer;
    }

    /// <summary>Sends every echo into all others and keeps their total strength (a Hadamard matrix).</summary>
    private static void Scatter(double[] v)
    {
        for (int half = 1; half < 16; half *= 2)
            for (int i = 0; i < 16; i++)
                if ((i & half) == 0)
                    (v[i], v[i + half]) = ((v[i] + v[i + half]) * 0.70711, (v[i] - v[i + half]) * 0.70711);
    }

    /// <summary>
    /// Returns the sound as one channel, without rumble and with blurred attacks. Otherwise the reverb of a knock would
    /// be a row of clicks.
    /// </summary>
    private static float[] Smear(Sound sound)
    {
        float[] mono = [.. sound.Left.Zip(sound.Right, (l, r) => (l + r) / 2)];
        Filter.HighPass(160).Apply(mono);
        foreach (int length in Smears)
        {
            var line = new float[length];
            for (int i = 0; i < mono.Length; i++)
            {
                float old = line[i % length], into = mono[i] + 0.6f * old;
                line[i % length] = into;
                mono[i] = old - 0.6f * into;
            }
        }
        return mono;
    }
}
