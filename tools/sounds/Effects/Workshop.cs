using Sounds.Music;
using Sounds.Studio;

namespace Sounds.Effects;

/// <summary>
/// Makes the effects. All layers are first brought to the same loudness; then the setting "loud" raises or lowers each.
/// </summary>
public sealed class Workshop(Band band, IReadOnlyDictionary<string, Creature> creatures)
{
    private static readonly string[] Known =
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
        double end = effect.Layers.Zip(layers, (layer, sound) => layer.At + sound.Seconds).Max();
        var whole = Sound.OfSeconds(end + Tail);
        foreach (var (layer, sound) in effect.Layers.Zip(layers))
            whole.Add(sound, layer.At);
        var answer = new Room(0.8).AddEcho(whole);
        whole.Add(answer, decibels: Sound.Decibels(effect.Room));
        Trim(whole);
        Loudness.BringTo(whole, Mixer.StrongLoudness + effect.Feel, Loudness.MeasurePeak);
        whole.Amplify(Math.Min(0, MaxPeak - Sound.Decibels(whole.Peak)));
        return whole;
    }

    private Sound Make(Layer layer, Chance chance)
    {
        var set = new Settings(layer.Settings, Known);
        var notes = PlaceSounds(layer, set, chance).ToList();
        var sound = Sound.OfSeconds(Band.LeadIn + notes.Max(note => note.At) + set.Number("long", 0.5) + 1);
        foreach (var (at, loud, pitch) in notes)
            sound.Add(MakeSound(layer.Kind, pitch, set, chance), at, loud);
        if (set.Has("dark"))
            Filter.LowPass(set.Number("dark", 0)).Apply(sound);
        if (set.Has("thin"))
            Filter.HighPass(set.Number("thin", 0)).Apply(sound);
        Loudness.BringTo(sound, -20 + set.Number("loud", 0), Loudness.MeasurePeak);
        return sound;
    }

    /// <summary>Returns the notes of a layer, one after the other ("." is a pause) or at random times.</summary>
    private static IEnumerable<(double At, double Loud, string Pitch)> PlaceSounds(Layer layer, Settings set,
        Chance chance)
    {
        int count = (int)set.Number("scatter", layer.Pitches.Length);
        double over = set.Number("over", 0.5);
        for (int i = 0; i < count; i++)
        {
            double loud = set.Number("grow", 0) * i / Math.Max(1, count - 1);
            if (set.Has("scatter"))
                yield return ((i + chance.Between(0, 0.9)) / count * over, loud, chance.Pick(layer.Pitches));
            else if (layer.Pitches[i] != ".")
                yield return (i * set.Number("every", 0), loud, layer.Pitches[i]);
        }
    }

    /// <summary>Makes one note. It starts after the short silence that the band needs.</summary>
    private Sound MakeSound(string kind, string pitch, Settings set, Chance chance)
    {
        if (Synthesise(kind, new(pitch), set, chance) is not { } made)
            return PlayInstrument(Instrument.Named(kind), Pitch.Of(pitch), set.Number("long", 0.5));
        var sound = Sound.OfSeconds(Band.LeadIn + made.Seconds);
        sound.Add(made, Band.LeadIn);
        return sound;
    }

    /// <summary>
    /// Plays one note of the sound font. It dies away in the time that "long" sets, like the notes that the tool makes
    /// itself.
    /// </summary>
    private Sound PlayInstrument(Instrument instrument, int pitch, double life)
    {
        var sound = band.Play(instrument, [new(pitch, 0, life, 0.55)], life);
        sound.Shape(t => Curve.Bump(Math.Min(1, (Band.LeadIn + life - t) / life / 0.8) / 2, 0.5));
        return sound;
    }

    private Sound? Synthesise(string kind, Curve pitch, Settings set, Chance chance) => kind switch
    {
        "tone" => Gliding.Tone(pitch, set),
        "air" => Gliding.Air(pitch, set, chance),
        "say" => creatures[set.Word("who", "")].Say(set.Word("says", "a"), pitch, set, chance),
        _ => Struck.Exists(kind) ? Struck.Make(kind, pitch, set) : null,
    };

    /// <summary>Cuts off the silence at both ends, without a click.</summary>
    private static void Trim(Sound sound)
    {
        sound.Cut(Math.Max(0, sound.FirstAudible() - 60), Math.Min(sound.Length, sound.LastAudible(0.005) + 1000));
        double end = sound.Seconds;
        sound.Shape(t => Math.Min(1, t / 0.001) * Curve.Bump(Math.Min(1, (end - t) / 0.05) / 2, 0.5));
    }
}
