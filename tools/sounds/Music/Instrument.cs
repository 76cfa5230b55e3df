namespace Sounds.Music;

/// <summary>An instrument of the sound font, by its MIDI program. Sings is true if it is blown or bowed.</summary>
public sealed record Instrument(int Program, bool Sings = false, bool Drums = false)
{
    private static readonly Dictionary<string, Instrument> All = new()
    {
        ["piano"] = new(0), ["rhodes"] = new(4), ["celesta"] = new(8), ["musicbox"] = new(10), ["vibes"] = new(11),
        ["marimba"] = new(12), ["dulcimer"] = new(15), ["nylon"] = new(24), ["guitar"] = new(26), ["bass"] = new(32),
        ["fretless"] = new(35), ["pizzicato"] = new(45), ["harp"] = new(46), ["timpani"] = new(47),
        ["kalimba"] = new(108), ["steeldrum"] = new(114), ["cello"] = new(42, Sings: true),
        ["strings"] = new(49, Sings: true), ["pad"] = new(89, Sings: true), ["glasspad"] = new(92, Sings: true),
        ["voices"] = new(53, Sings: true), ["horn"] = new(60, Sings: true), ["bassoon"] = new(70, Sings: true),
        ["clarinet"] = new(71, Sings: true), ["flute"] = new(73, Sings: true), ["recorder"] = new(74, Sings: true),
        ["panflute"] = new(75, Sings: true), ["whistle"] = new(78, Sings: true), ["ocarina"] = new(79, Sings: true),
        ["brushes"] = new(40, Drums: true), ["drums"] = new(0, Drums: true),
    };

    public static Instrument Named(string name) =>
        All.TryGetValue(name, out var found) ? found : throw new FormatException($"No such instrument: {name}");
}
