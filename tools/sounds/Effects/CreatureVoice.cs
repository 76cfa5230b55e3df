/*
 * Synthesizes a creature's call sample by sample, as a sum of sine overtones whose strengths
 * follow the letters of a text. Say runs the loop: GetMouth blends the resonances of neighbouring
 * letters, ShapeOvertones moves the strengths towards them, and AddBreath finally mixes in noise
 * and filters the whole. The constructor's settings describe the creature and stay fixed, while
 * those given to Say describe one call. Both the wavering pitch and the breath draw from the same
 * random source, so the order of the draws affects the result.
 */
using Sounds.Studio;

namespace Sounds.Effects;

/// <summary>
/// The voice of a small creature that speaks without words. The throat makes a buzz, and the mouth turns it into
/// vowels: it strengthens the overtones near its resonances.
/// </summary>
public sealed class CreatureVoice(Settings bodySettings)
{
    /// <summary>
    /// The names of the settings that describe a creature; EffectFile passes them along with the
    /// words of a "who" line. A new body setting belongs here too.
    /// </summary>
    public static readonly string[] Body = ["throat", "rough", "breath", "sway", "rate", "edge"];

    // For each sound: the three resonances of the mouth in hertz, and how much of the voice comes out (0 to 1).
    private static readonly Dictionary<char, double[]> mouths = new()
    {
        ['a'] = [800, 1200, 2700, 1], ['e'] = [450, 1900, 2500, 0.9], ['i'] = [300, 2200, 2900, 0.8],
        ['o'] = [480, 850, 2600, 1], ['u'] = [330, 700, 2500, 0.9], ['m'] = [250, 900, 2100, 0.35],
        ['w'] = [280, 620, 2200, 0.5], ['y'] = [280, 2000, 2700, 0.5], ['n'] = [260, 1400, 2300, 0.35],
        ['h'] = [500, 1400, 2500, 0.25], ['l'] = [350, 1300, 2600, 0.5],
    };

    /// <summary>
    /// The throat multiplies all three resonances: at 1.4, the first one of 'a' moves from 800 to
    /// 1120 hertz.
    /// </summary>
    private readonly double throat = bodySettings.GetNumber("throat", 1.4), rough = bodySettings.GetNumber("rough", 0);
    private readonly double sway = bodySettings.GetNumber("sway", 0.25);
    private readonly double rate = bodySettings.GetNumber("rate", 6), edge = bodySettings.GetNumber("edge", 0.9);

    /// <summary>
    /// The text needs at least one letter, and each must be a key of mouths, or the lookup throws.
    /// </summary>
    public Sound Say(string sounds, PitchCurve pitch, Settings settings, SeededRandom random)
    {
        var sound = Sound.OfSeconds(settings.GetNumber("long", 0.4));
        double loudestMoment = settings.GetNumber("top", 0.2), phase = 0, growlPhase = 0, drift = 0;
        // Index 0 stays unused, so that k is the multiple of the basic pitch, from 1 to 39.
        var strengths = new double[40];
        for (int i = 0; i < sound.Length; i++)
        {
            double progress = (double)i / sound.Length, t = (double)i / Sound.Rate;
            // Sway and drift count in semitones, hence the division by 12.
            double hertz =
                pitch.GetHertz(progress) * Math.Pow(2, (sway * Math.Sin(2 * Math.PI * rate * t) + drift) / 12);
            // The phase is summed up step by step, because computing it from t would make the wave
            // jump whenever the pitch changes.
            phase += 2 * Math.PI * hertz / Sound.Rate;
            // The growl runs at half the pitch, but at most 70 hertz: a voice of 100 hertz growls
            // at 50, one of 300 at 70.
            growlPhase += 2 * Math.PI * Math.Min(hertz / 2, 70) / Sound.Rate;
            if (i % 64 == 0)
            {
                ShapeOvertones(strengths, hertz, GetMouth(sounds, progress));
                drift += (random.Next() * 1.2 - drift) * 0.06; // no throat holds a pitch exactly
            }
            double wave = 0;
            for (int k = 1; k < strengths.Length; k++)
                wave += strengths[k] * Math.Sin(k * phase);
            wave *= 1 + rough * Math.Sin(growlPhase);
            sound.Left[i] = sound.Right[i] = (float)(wave * PitchCurve.GetVolume(progress, loudestMoment));
        }
        return AddBreath(sound, sounds, settings, random);
    }

    /// <summary>
    /// Moves the strength of each overtone towards what this mouth lets through. The steps are small, so that nothing
    /// clicks.
    /// </summary>
    private void ShapeOvertones(double[] strengths, double hertz, double[] mouth)
    {
        // Each resonance adds a peak, weighted 1, 0.7 and 0.49, which falls to half at one width
        // from its middle. The base of 0.12 keeps overtones between the peaks audible. A higher
        // edge weakens the high overtones more.
        for (int k = 1; k < strengths.Length; k++)
        {
            double frequency = k * hertz, strength = 0.12;
            for (int r = 0; r < 3; r++)
            {
                double middle = mouth[r] * throat, width = 130 + 0.12 * middle;
                strength += Math.Pow(0.7, r) / (1 + Math.Pow((frequency - middle) / width, 2));
            }
            double target = frequency > 7000 ? 0 : strength * mouth[3] / Math.Pow(k, edge);
            // Covers a quarter of the remaining way. From silence, a steady target is reached to
            // 25% after one call and to 44% after two.
            strengths[k] += (target - strengths[k]) * 0.25;
        }
    }

    private static double[] GetMouth(string sounds, double progress)
    {
        // For "wow" at progress 0.6 the position is 1.2, so the mouth is on its way from 'o' to
        // the last 'w'. A single letter blends with itself.
        double position = progress * (sounds.Length - 1);
        int index = Math.Clamp((int)position, 0, Math.Max(0, sounds.Length - 2));
        double[] from = mouths[sounds[index]], to = mouths[sounds[Math.Min(index + 1, sounds.Length - 1)]];
        // Halving keeps the argument at or below 0.5, the loudest moment, so only the rising side
        // of the curve is used.
        double fraction = PitchCurve.GetVolume((position - index) / 2, 0.5);
        return [.. from.Zip(to, (a, b) => a + (b - a) * fraction)];
    }

    private Sound AddBreath(Sound sound, string sounds, Settings settings, SeededRandom random)
    {
        // Runs after the voice is complete, because the breath is set relative to its peak. The
        // default length must match the one in Say.
        double breath = bodySettings.GetNumber("breath", 0.05);
        if (breath > 0)
        {
            double middle = GetMouth(sounds, 0.5)[1] * throat;
            var air = GlidingSounds.MakeAir(new($"{middle:0}"), new(["long", settings.GetWord("long", "0.4")], "long"),
                random);
            Loudness.SetLoudness(air, Loudness.MeasurePeak(sound) + Sound.ToDecibels(breath), Loudness.MeasurePeak);
            sound.Add(air);
        }
        // Applies to voice and breath together, and also when there is no breath.
        Filter.LowPass(4500).Apply(sound);
        return sound;
    }
}
