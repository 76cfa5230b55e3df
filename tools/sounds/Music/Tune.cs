using Sounds.Studio;

namespace Sounds.Music;

/// <summary>A note of a tune. Times are in beats, force goes from 0 to 1.</summary>
public sealed record Note(double Start, double Length, int Pitch, double Force);

/// <summary>One voice of a piece: its instrument, its place between left and right, and its notes.</summary>
public sealed class Voice(string name, string instrument, IEnumerable<string> settings)
{
    private readonly Settings voiceSettings = new(settings, "level", "pan", "room", "dark", "thin", "around", "drum");

    public string Name => name;
    public Instrument Instrument { get; } = Instrument.Find(instrument);
    public List<Note> Notes { get; } = [];

    /// <summary>In decibels. At 0, single notes of all instruments are equally loud.</summary>
    public double Level => voiceSettings.GetNumber("level", 0);
    public double Pan => voiceSettings.GetNumber("pan", 0) / 100;
    public double ReverbVolume => voiceSettings.GetNumber("room", 25) / 100;
    /// <summary>All higher frequencies are removed.</summary>
    public double MaxHertz => voiceSettings.GetNumber("dark", 20000);
    /// <summary>All lower frequencies are removed.</summary>
    public double MinHertz => voiceSettings.GetNumber("thin", 40);
    /// <summary>The middle of the chords that this voice plays; for a bass, its lowest note.</summary>
    public int MiddlePitch => Pitch.Parse(voiceSettings.GetWord("around", "G3"));
    public int DrumPitch => (int)voiceSettings.GetNumber("drum", 0);
}

/// <summary>A piece of music, ready to be played.</summary>
public sealed class Tune
{
    public string Key { get; set; } = "C";
    public double Tempo { get; set; } = 90;
    public int Beats { get; set; } = 4;
    /// <summary>Where the second eighth of a beat begins: 0.5 is straight, 0.67 a shuffle.</summary>
    public double Swing { get; set; } = 0.5;
    /// <summary>How long the reverb lasts, in seconds.</summary>
    public double ReverbSeconds { get; set; } = 2;
    public double MaxHertz { get; set; } = 20000;
    public double Length { get; set; }
    public List<Voice> Voices { get; } = [];
    public List<(double Start, Chord Chord)> Chords { get; } = [];

    public double ToSeconds(double beat)
    {
        double wholeBeats = Math.Floor(beat + 1e-6), fraction = Math.Max(0, beat - wholeBeats);
        double swungFraction = fraction < 0.5 ? fraction * 2 * Swing : Swing + (fraction - 0.5) * 2 * (1 - Swing);
        return (wholeBeats + swungFraction) * 60 / Tempo;
    }
}
