/*
 * Ties the instrument names that tunes use to the numbers and traits that the rest of the program
 * plays by. A voice looks up its instrument through Find while it is being constructed, so a wrong
 * name stops the reading of a tune before any sound is made.
 */
namespace Sounds.Music;

/// <summary>An instrument of the sound font, by its MIDI program.</summary>
/// <param name="IsSustained">True if it is blown or bowed.</param>
public sealed record Instrument(int Program, bool IsSustained = false, bool IsDrumKit = false)
{
    /// <summary>
    /// Programs count from 0. "piano" and "drums" are both 0, so only IsDrumKit tells them apart.
    /// Voices with the same name share one object.
    /// </summary>
    private static readonly Dictionary<string, Instrument> all = new()
    {
        ["piano"] = new(0), ["rhodes"] = new(4), ["celesta"] = new(8), ["musicbox"] = new(10), ["vibes"] = new(11),
        ["marimba"] = new(12), ["dulcimer"] = new(15), ["nylon"] = new(24), ["guitar"] = new(26), ["bass"] = new(32),
        ["fretless"] = new(35), ["pizzicato"] = new(45), ["harp"] = new(46), ["timpani"] = new(47),
        ["kalimba"] = new(108), ["steeldrum"] = new(114),
        ["cello"] = new(42, IsSustained: true), ["strings"] = new(49, IsSustained: true),
        ["voices"] = new(53, IsSustained: true), ["horn"] = new(60, IsSustained: true),
        ["bassoon"] = new(70, IsSustained: true), ["clarinet"] = new(71, IsSustained: true),
        ["flute"] = new(73, IsSustained: true), ["recorder"] = new(74, IsSustained: true),
        ["panflute"] = new(75, IsSustained: true), ["whistle"] = new(78, IsSustained: true),
        ["ocarina"] = new(79, IsSustained: true), ["pad"] = new(89, IsSustained: true),
        ["glasspad"] = new(92, IsSustained: true),
        ["brushes"] = new(40, IsDrumKit: true), ["drums"] = new(0, IsDrumKit: true),
    };

    /// <summary>
    /// The name must match exactly, including small letters: "Piano" throws.
    /// </summary>
    public static Instrument Find(string name) =>
        all.TryGetValue(name, out var found) ? found : throw new FormatException($"No such instrument: {name}");
}
