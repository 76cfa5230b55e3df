namespace Sounds.Music;

/// <summary>
/// An accompaniment that repeats a pattern over the chords. Each sign is a step, and all steps of a bar are equally
/// long. 1 to 8 are the notes of the chord from below; r is the bass note, f about a fifth above it, o its octave;
/// x and X are a soft and a firm stroke on a drum; signs in brackets, like "(13)", sound together; "." lets the last
/// notes ring on; "=" holds the whole chord, and doesn't strike notes again that the next chord shares.
/// </summary>
public sealed class Figure(string bars, Voice voice, int beats, double force)
{
    private readonly string[][] grid = [.. bars.Split('|').Select(Steps)];
    private readonly List<Note> ringing = [];

    public IEnumerable<Note> Over(IReadOnlyList<PlacedChord> chords, double from, double to)
    {
        PlacedChord? before = null;
        for (int bar = 0; from + bar * beats < to - 0.001; bar++)
        {
            string[] steps = grid[bar % grid.Length];
            for (int i = 0; i < steps.Length; i++)
            {
                double at = from + (bar + (double)i / steps.Length) * beats;
                var chord = chords.Last(c => c.At <= at + 0.001);
                foreach (var ended in Step(steps[i], at, chord, chord != before))
                    yield return ended;
                before = chord;
            }
        }
        foreach (var note in ringing)
            yield return note with { Length = to - note.At };
    }

    /// <summary>Starts the notes of one step, and returns the notes that end with it.</summary>
    private List<Note> Step(string step, double at, PlacedChord chord, bool changed)
    {
        bool hold = step == "=";
        int[] tones = hold ? chord.Notes : [.. step.SelectMany(sign => Tones(sign, chord))];
        bool Ends(Note n) => hold ? !tones.Contains(n.Pitch) : changed || tones.Contains(n.Pitch);
        var ended = ringing.Where(Ends).Select(note => note with { Length = at - note.At }).ToList();
        ringing.RemoveAll(Ends);
        ringing.AddRange(tones.Except(ringing.Select(n => n.Pitch)).Select(pitch =>
            new Note(at, 0, pitch, step == "x" ? force * 0.75 : force)));
        return ended;
    }

    private IEnumerable<int> Tones(char sign, PlacedChord chord) => sign switch
    {
        '.' => [],
        >= '1' and <= '8' => [chord.Notes[(sign - '1') % 4] + 12 * ((sign - '1') / 4)],
        'r' => [Low(chord)],
        'f' => [Low(chord) + Fifth(chord.Chord)],
        'o' => [Low(chord) + 12],
        'x' or 'X' => [voice.Drum],
        _ => throw new FormatException($"No such sign in a figure: {sign}"),
    };

    /// <summary>Returns the bass note of a chord, in the octave above the voice's lowest note.</summary>
    private int Low(PlacedChord chord) => voice.Around + ((chord.Chord.Bass - voice.Around) % 12 + 12) % 12;

    /// <summary>Returns the chord's note nearest to a fifth above the bass: for "G/B" that is G, not F sharp.</summary>
    private static int Fifth(Chord chord) =>
        Enumerable.Range(4, 6)
            .Where(step => chord.Tones.Contains((chord.Bass + step) % 12))
            .MinBy(step => Math.Abs(step - 7));

    private static string[] Steps(string bar)
    {
        var steps = new List<string>();
        foreach (string part in bar.Replace(" ", "").Split('('))
        {
            int close = part.IndexOf(')');
            if (close >= 0)
                steps.Add(part[..close]);
            steps.AddRange(part[(close + 1)..].Select(sign => sign.ToString()));
        }
        return [.. steps];
    }
}
