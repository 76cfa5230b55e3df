using Sounds.Music;
using Sounds.Studio;

namespace Sounds.Effects;

/// <summary>
/// Makes the effects. All layers are first brought to the same loudness; then the setting "loud" raises or lowers each.
/// </summary>
public sealed class EffectMaker(Band band, IReadOnlyDictionary<string, CreatureVoice> creatures)
{
    private static readonly string[] knownSettings =
    [
        "loud", "long", "soft", "every", "scatter", "over", "grow", "dark", "thin", "top", "edge", "shake", "rate",
        "wide", "says", "who",
    ];

    // Several effects may play at once. Four decibels of headroom keep their sum from clipping.
    private const double MaxPeak = -4;
    private const double Tail = 1.5;

    public Sound Make(Effect effect)
    {
        Sound[] layers = [.. effect.Layers.Select((layer, i) => Make(layer, new($"{effect.Name}{i}")))];
        double end = effect.Layers.Zip(layers, (layer, sound) => layer.Start + sound.Seconds).Max();
        var mix = Sound.OfSeconds(end + Tail);
        foreach (var (layer, sound) in effect.Layers.Zip(layers))
            mix.Add(sound, layer.Start);
        var reverb = new Reverb(0.8).Make(mix);
        mix.Add(reverb, decibels: Sound.ToDecibels(effect.ReverbVolume));
        Trim(mix);
        Loudness.SetLoudness(mix, Mixer.StrongLoudness + effect.ExtraLoudness, Loudness.MeasurePeak);
        mix.Amplify(Math.Min(0, MaxPeak - Sound.ToDecibels(mix.Peak)));
        return mix;
    }

    private Sound Make(Layer layer, SeededRandom random)
    {
        var settings = new Settings(layer.Settings, knownSettings);
        var notes = ListNotes(layer, settings, random).ToList();
        var sound = Sound.OfSeconds(Band.LeadIn + notes.Max(note => note.Start) + settings.GetNumber("long", 0.5) + 1);
        foreach (var (start, decibels, pitch) in notes)
            sound.Add(MakeNote(layer.Kind, pitch, settings, random), start, decibels);
        if (settings.Has("dark"))
            Filter.LowPass(settings.GetNumber("dark", 0)).Apply(sound);
        if (settings.Has("thin"))
            Filter.HighPass(settings.GetNumber("thin", 0)).Apply(sound);
        Loudness.SetLoudness(sound, -20 + settings.GetNumber("loud", 0), Loudness.MeasurePeak);
        return sound;
    }

    /// <summary>Returns the notes of a layer, one after the other ("." is a pause) or at random times.</summary>
    private static IEnumerable<(double Start, double Decibels, string Pitch)> ListNotes(Layer layer, Settings settings,
        SeededRandom random)
    {
        int count = (int)settings.GetNumber("scatter", layer.Pitches.Length);
        double duration = settings.GetNumber("over", 0.5);
        for (int i = 0; i < count; i++)
        {
            double decibels = settings.GetNumber("grow", 0) * i / Math.Max(1, count - 1);
            if (settings.Has("scatter"))
                yield return ((i + random.Between(0, 0.9)) / count * duration, decibels, random.Pick(layer.Pitches));
            else if (layer.Pitches[i] != ".")
                yield return (i * settings.GetNumber("every", 0), decibels, layer.Pitches[i]);
        }
    }

    /// <summary>Makes one note. It starts after the short silence that the band needs.</summary>
    private Sound MakeNote(string kind, string pitch, Settings settings, SeededRandom random)
    {
        if (Synthesise(kind, new(pitch), settings, random) is not { } synthesised)
            return PlayInstrument(Instrument.Find(kind), Pitch.Parse(pitch), settings.GetNumber("long", 0.5));
        var sound = Sound.OfSeconds(Band.LeadIn + synthesised.Seconds);
        sound.Add(synthesised, Band.LeadIn);
        return sound;
    }

    /// <summary>
    /// Plays one note of the sound font. It dies away in the time that "long" sets, like the notes that the tool makes
    /// itself.
    /// </summary>
    private Sound PlayInstrument(Instrument instrument, int pitch, double duration)
    {
        var sound = band.Play(instrument, [new(pitch, 0, duration, 0.55)], duration);
        sound.Shape(t => PitchCurve.GetVolume(Math.Min(1, (Band.LeadIn + duration - t) / duration / 0.8) / 2, 0.5));
        return sound;
    }

    private Sound? Synthesise(string kind, PitchCurve pitch, Settings settings, SeededRandom random) => kind switch
    {
        "tone" => GlidingSounds.MakeTone(pitch, settings),
        "air" => GlidingSounds.MakeAir(pitch, settings, random),
        "say" => creatures[settings.GetWord("who", "")].Say(settings.GetWord("says", "a"), pitch, settings, random),
        _ => StruckSounds.Exists(kind) ? StruckSounds.Make(kind, pitch, settings) : null,
    };

    /// <summary>Cuts off the silence at both ends, without a click.</summary>
    private static void Trim(Sound sound)
    {
        sound.Cut(Math.Max(0, sound.FindFirstAudible() - 60),
            Math.Min(sound.Length, sound.FindLastAudible(0.005) + 1000));
        double end = sound.Seconds;
        sound.Shape(t => Math.Min(1, t / 0.001) * PitchCurve.GetVolume(Math.Min(1, (end - t) / 0.05) / 2, 0.5));
    }
}
