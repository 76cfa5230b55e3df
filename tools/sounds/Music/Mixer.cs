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
        var mix = Sound.OfSeconds(Band.LeadIn + seconds + Tail);
        var reverbInput = new Sound(mix.Length);
        foreach (var voice in tune.Voices.Where(voice => voice.Notes.Count > 0))
        {
            var sound = PlayVoice(tune, voice, seconds + Tail);
            mix.Add(sound, pan: voice.Pan);
            reverbInput.Add(sound, decibels: Sound.ToDecibels(voice.ReverbVolume), pan: voice.Pan);
        }
        mix.Add(new Reverb(tune.ReverbSeconds).Make(reverbInput));
        if (tune.MaxHertz < 20000)
            Filter.LowPass(tune.MaxHertz).Apply(mix);
        var loop = mix.MakeLoop((int)((Band.LeadIn - Upbeat) * Sound.Rate), (int)Math.Round(seconds * Sound.Rate));
        Loudness.SetLoudness(loop, MusicLoudness, Loudness.MeasureWhole);
        return loop;
    }

    public Sound PlayVoice(Tune tune, Voice voice, double seconds)
    {
        var sound = band.Play(voice.Instrument, Performance.Play(tune, voice), seconds);
        Filter.HighPass(voice.MinHertz).Apply(sound);
        if (voice.MaxHertz < 20000)
            Filter.LowPass(voice.MaxHertz, 0.6).Apply(sound);
        sound.Amplify(voice.Level);
        return sound;
    }
}
