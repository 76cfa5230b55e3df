/*
 * Computes two gliding sounds sample by sample: a sine tone with two overtones, and noise narrowed
 * by a band filter. Both read the pitch curve by progress from 0 to 1, so a glide stretches with
 * "long", and both shape the volume with "top". Oscillator and filter state carries over between
 * samples, so samples must be computed in order.
 */
using Sounds.Studio;

namespace Sounds.Effects;

/// <summary>Sounds that glide: a whistled tone (drops, bubbles, springs) and air (swishes, waves, leaves).</summary>
public static class GlidingSounds
{
    public static Sound MakeTone(PitchCurve pitch, Settings settings)
    {
        var sound = Sound.OfSeconds(settings.GetNumber("long", 0.2));
        double loudestMoment = settings.GetNumber("top", 0.1), edge = settings.GetNumber("edge", 0.1);
        double shake = settings.GetNumber("shake", 0), rate = settings.GetNumber("rate", 7), phase = 0;
        for (int i = 0; i < sound.Length; i++)
        {
            double progress = (double)i / sound.Length, t = (double)i / Sound.Rate;
            // The sway is in half steps: a shake of 1 moves the pitch by a factor of up to
            // 2^(1/12), about 1.06, either way.
            double sway = Math.Pow(2, shake / 12 * Math.Sin(2 * Math.PI * rate * t));
            // Summing the phase keeps the wave continuous while the pitch changes; multiplying the
            // current pitch by t would bend it wrongly.
            phase += 2 * Math.PI * pitch.GetHertz(progress) * sway / Sound.Rate;
            double wave = Math.Sin(phase) + edge * Math.Sin(2 * phase) + edge * edge * Math.Sin(3 * phase);
            sound.Left[i] = sound.Right[i] = (float)(wave * PitchCurve.GetVolume(progress, loudestMoment));
        }
        return sound;
    }

    /// <summary>
    /// Makes noise of which only a gliding band of pitches is heard. The setting "wide" is the width of that band in
    /// octaves.
    /// </summary>
    public static Sound MakeAir(PitchCurve pitch, Settings settings, SeededRandom random)
    {
        var sound = Sound.OfSeconds(settings.GetNumber("long", 0.3));
        double loudestMoment = settings.GetNumber("top", 0.3), damping = settings.GetNumber("wide", 1) * 0.7;
        foreach (float[] side in sound.Sides)
        {
            // Each side starts with a silent filter and draws further random numbers, so left and
            // right differ.
            double low1 = 0, band1 = 0, low2 = 0, band2 = 0;
            for (int i = 0; i < side.Length; i++)
            {
                double progress = (double)i / side.Length,
                    frequency = 2 * Math.Sin(Math.PI * pitch.GetHertz(progress) / Sound.Rate);
                FilterBand(random.Next(), frequency, damping, ref low1, ref band1);
                // A band passes its centre pitch amplified by 1 / damping, so multiplying by
                // damping restores the level. The second pass steepens the band's edges.
                FilterBand(band1 * damping, frequency, damping, ref low2, ref band2);
                side[i] = (float)(band2 * damping * PitchCurve.GetVolume(progress, loudestMoment));
            }
        }
        return sound;
    }

    private static void FilterBand(double input, double frequency, double damping, ref double low, ref double band)
    {
        // The band must use the low value just updated; swapping these lines changes the filter.
        low += frequency * band;
        band += frequency * (input - low - damping * band);
    }
}
