using System.Text.RegularExpressions;

namespace Sounds.Music;

/// <summary>
/// Reads a melody in the letters of ABC notation, one bar after the other. The unit is an eighth note:
/// "c2" is a quarter, "C" lies an octave lower, "c'" higher, "^" is sharp, "_" flat, "=" natural, "z" a rest,
/// "-" ties to the next note, and "." before a note makes it short.
/// </summary>
public sealed partial class Melody(string key, double force)
{
    [GeneratedRegex(@"(?<dot>\.)?(?<note>[\^_=]?[A-Ga-gz][,']*)(?<long>\d*)(?<tie>-)?|\s+|(?<wrong>.)")]
    private static partial Regex Token { get; }

    private readonly List<Note> notes = [];
    private double time;
    private bool isTied;

    /// <summary>Returns the notes, in beats from the beginning. Throws if a bar is too long or too short.</summary>
    public IReadOnlyList<Note> Read(string text, int beats)
    {
        foreach (string bar in text.Split('|'))
        {
            double end = time + beats;
            foreach (Match token in Token.Matches(bar))
                Read(token, bar);
            if (time != end)
                throw new FormatException($"The bar '{bar.Trim()}' is {time - end:+0.##;-0.##} beats off");
        }
        return notes;
    }

    private void Read(Match token, string bar)
    {
        if (token.Groups["wrong"].Success)
            throw new FormatException($"'{token.Value}' in the bar '{bar.Trim()}'");
        string note = token.Groups["note"].Value, units = token.Groups["long"].Value;
        if (note == "")
            return;
        double length = (units == "" ? 1 : int.Parse(units)) / 2.0;
        if (isTied)
            notes[^1] = notes[^1] with { Length = notes[^1].Length + length };
        else if (note != "z")
            notes.Add(new(time, token.Groups["dot"].Success ? length * 0.45 : length, ReadPitch(note), force));
        isTied = token.Groups["tie"].Success;
        time += length;
    }

    private int ReadPitch(string note)
    {
        char noteLetter = note.First(char.IsLetter), letter = char.ToUpperInvariant(noteLetter);
        int accidental = note[0] switch { '^' => 1, '_' => -1, '=' => 0, _ => Pitch.GetKeyAccidental(key, letter) };
        int octave = (char.IsLower(noteLetter) ? 6 : 5) + note.Count(c => c == '\'') - note.Count(c => c == ',');
        return 12 * octave + Pitch.GetStep(letter) + accidental;
    }
}
