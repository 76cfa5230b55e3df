using Sounds.Studio;

namespace Sounds.Effects;

/// <summary>
/// Makes the sounds of small objects that are struck, from their overtones. Each overtone has a pitch (as a multiple of
/// the note), a strength, and a duration (as a share of the note's).
/// </summary>
public static class StruckSounds
{
    private static readonly Dictionary<string, (double Multiple, double Strength, double Duration)[]> overtones = new()
    {
        ["wood"] = [(1, 1, 1), (3.98, 0.16, 0.22), (9.8, 0.05, 0.1)],
        ["thumb"] = [(1, 1, 1), (2.01, 0.12, 0.5), (5.9, 0.07, 0.14)],
        ["glass"] = [(1, 1, 1), (2.003, 0.22, 0.7), (3.01, 0.09, 0.45), (4.2, 0.06, 0.25)],
        ["chime"] = [(1, 1, 1), (2.756, 0.2, 0.55), (5.404, 0.06, 0.3)],
        ["felt"] = [(1, 1, 1), (2, 0.4, 0.7), (3, 0.14, 0.45), (4, 0.08, 0.3)],
        ["round"] = [(1, 1, 1), (2, 0.1, 0.6)],
    };

    public static bool Exists(string kind) => overtones.ContainsKey(kind);

    public static Sound Make(string kind, PitchCurve pitch, Settings settings)
    {
        double duration = settings.GetNumber("long", 0.5), attack = settings.GetNumber("soft", 3) / 1000;
        var sound = Sound.OfSeconds(duration);
        foreach (var (multiple, strength, durationShare) in overtones[kind])
        {
            double phase = 0, decay = -6.9 / (duration * durationShare);
            for (int i = 0; i < sound.Length; i++)
            {
                double t = (double)i / Sound.Rate, hertz = pitch.GetHertz(t / duration) * multiple;
                // High overtones tire the ear, so overtones get softer the higher they are.
                double damping = 1 / (1 + Math.Pow(hertz / 3200, 2));
                double attackVolume = t < attack ? PitchCurve.GetVolume(t / attack / 2, 0.5) : 1;
                phase += 2 * Math.PI * hertz / Sound.Rate;
                sound.Left[i] += (float)(Math.Sin(phase) * strength * damping * attackVolume * Math.Exp(decay * t));
            }
        }
        sound.Left.CopyTo(sound.Right, 0);
        return sound;
    }
}
