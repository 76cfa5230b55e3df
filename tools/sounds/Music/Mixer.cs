using Sounds.Studio;

namespace Sounds.Music;

/// <summary>Mixes the voices of a tune, adds reverb, and makes a loop of the result.</summary>
public sealed class Mixer(Band band)
{
    /// <summary>
    /// The loudness of music as a whole, in LUFS. It is low, so that players can think and effects can be heard above
    /// it.
    /// </summary>
    public const double MusicLoudness = -24;

    /// <summary>How loud the stronger moments of the music feel, in LUFS. Effects are set relative to this.</summary>
    public const double StrongLoudness = -20;

    // The file begins 0.1 seconds before the first beat, when it is still quiet, so that it starts softly.
    private const double Upbeat = 0.1, Tail = 7;

    public Sound Mix(Tune tune)
    {
        double seconds = tune.ToSeconds(tune.Length);
        var stage = Sound.OfSeconds(Band.LeadIn + seconds + Tail);
        var toRoom = new Sound(stage.Length);
        foreach (var voice in tune.Voices.Where(voice => voice.Notes.Count > 0))
        {
            var sound = Take(tune, voice, seconds + Tail);
            stage.Add(sound, pan: voice.Pan);
            toRoom.Add(sound, decibels: Sound.Decibels(voice.Room), pan: voice.Pan);
        }
        stage.Add(new Room(tune.Room).AddEcho(toRoom));
        if (tune.Dark < 20000)
            Filter.LowPass(tune.Dark).Apply(stage);
        var loop = stage.Loop((int)((Band.LeadIn - Upbeat) * Sound.Rate), (int)Math.Round(seconds * Sound.Rate));
        Loudness.BringTo(loop, MusicLoudness, Loudness.MeasureWhole);
        return loop;
    }

    public Sound Take(Tune tune, Voice voice, double seconds)
    {
        var sound = band.Play(voice.Instrument, Performance.Of(tune, voice), seconds);
        Filter.HighPass(voice.Thin).Apply(sound);
        if (voice.Dark < 20000)
            Filter.LowPass(voice.Dark, 0.6).Apply(sound);
        sound.Amplify(voice.Level);
        return sound;
    }
}
