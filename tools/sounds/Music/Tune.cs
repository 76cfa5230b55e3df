using Sounds.Studio;

namespace Sounds.Music;

/// <summary>A note of a tune. Times are in beats, force goes from 0 to 1.</summary>
public sealed record Note(double At, double Length, int Pitch, double Force);

/// <summary>One voice of a piece: its instrument, its place between left and right, and its notes.</summary>
public sealed class Voice(string name, string instrument, IEnumerable<string> settings)
{
    private readonly Settings set = new(settings, "level", "pan", "room", "dark", "thin", "around", "drum");

    public string Name => name;
    public Instrument Instrument { get; } = Instrument.Named(instrument);
    public List<Note> Notes { get; } = [];

    /// <summary>In decibels. At 0, single notes of all instruments are equally loud.</summary>
    public double Level => set.Number("level", 0);
    public double Pan => set.Number("pan", 0) / 100;
    public double Room => set.Number("room", 25) / 100;
    /// <summary>Dark removes all frequencies above this number of hertz, Thin all below.</summary>
    public double Dark => set.Number("dark", 20000);
    public double Thin => set.Number("thin", 40);
    /// <summary>The middle of the chords that this voice plays; for a bass, its lowest note.</summary>
    public int Around => Pitch.Of(set.Word("around", "G3"));
    public int Drum => (int)set.Number("drum", 0);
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
    public double Room { get; set; } = 2;
    public double Dark { get; set; } = 20000;
    public double Length { get; set; }
    public List<Voice> Voices { get; } = [];
    public List<(double At, Chord Chord)> Chords { get; } = [];

    public double ToSeconds(double beat)
    {
        double whole = Math.Floor(beat + 1e-6), part = Math.Max(0, beat - whole);
        double swung = part < 0.5 ? part * 2 * Swing : Swing + (part - 0.5) * 2 * (1 - Swing);
        return (whole + swung) * 60 / Tempo;
    }
}
