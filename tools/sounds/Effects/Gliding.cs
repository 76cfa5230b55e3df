using Sounds.Studio;

namespace Sounds.Effects;

/// <summary>Sounds that glide: a whistled tone (drops, bubbles, springs) and air (swishes, waves, leaves).</summary>
public static class Gliding
{
    public static Sound Tone(Curve pitch, Settings set)
    {
        var sound = Sound.OfSeconds(set.Number("long", 0.2));
        double top = set.Number("top", 0.1), edge = set.Number("edge", 0.1);
        double shake = set.Number("shake", 0), rate = set.Number("rate", 7), turn = 0;
        for (int i = 0; i < sound.Length; i++)
        {
            double moment = (double)i / sound.Length, t = (double)i / Sound.Rate;
            double sway = Math.Pow(2, shake / 12 * Math.Sin(2 * Math.PI * rate * t));
            turn += 2 * Math.PI * pitch.At(moment) * sway / Sound.Rate;
            double wave = Math.Sin(turn) + edge * Math.Sin(2 * turn) + edge * edge * Math.Sin(3 * turn);
            sound.Left[i] = sound.Right[i] = (float)(wave * Curve.Bump(moment, top));
        }
        return sound;
    }

    /// <summary>
    /// Makes noise of which only a gliding band of pitches is heard. The setting "wide" is the width of that band in
    /// octaves.
    /// </summary>
    public static Sound Air(Curve pitch, Settings set, Chance chance)
    {
        var sound = Sound.OfSeconds(set.Number("long", 0.3));
        double top = set.Number("top", 0.3), damp = set.Number("wide", 1) * 0.7;
        foreach (float[] side in sound.Sides)
        {
            double low1 = 0, band1 = 0, low2 = 0, band2 = 0;
            for (int i = 0; i < side.Length; i++)
            {
                double moment = (double)i / side.Length, f = 2 * Math.Sin(Math.PI * pitch.At(moment) / Sound.Rate);
                Pass(chance.Next(), f, damp, ref low1, ref band1);
                Pass(band1 * damp, f, damp, ref low2, ref band2);
                side[i] = (float)(band2 * damp * Curve.Bump(moment, top));
            }
        }
        return sound;
    }

    private static void Pass(double input, double f, double damp, ref double low, ref double band)
    {
        low += f * band;
        band += f * (input - low - damp * band);
    }
}
