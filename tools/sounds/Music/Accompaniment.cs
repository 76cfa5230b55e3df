namespace Sounds.Music;

/// <summary>
/// An accompaniment that repeats a pattern over the chords. Each sign is a step, and all steps of a bar are equally
/// long. 1 to 8 are the notes of the chord from below; r is the bass note, f about a fifth above it, o its octave;
/// x and X are a soft and a firm stroke on a drum; signs in brackets, like "(13)", sound together; "." lets the last
/// notes ring on; "=" holds the whole chord, and doesn't strike notes again that the next chord shares.
/// </summary>
public sealed class Accompaniment(string bars, Voice voice, int beats, double force)
{
    private readonly string[][] stepsOfBars = [.. bars.Split('|').Select(SplitSteps)];
    private readonly List<Note> ringing = [];

    public IEnumerable<Note> Play(IReadOnlyList<PlacedChord> chords, double from, double to)
    {
        PlacedChord? previousChord = null;
        for (int bar = 0; from + bar * beats < to - 0.001; bar++)
        {
            string[] steps = stepsOfBars[bar % stepsOfBars.Length];
            for (int i = 0; i < steps.Length; i++)
            {
                double start = from + (bar + (double)i / steps.Length) * beats;
                var chord = chords.Last(c => c.Start <= start + 0.001);
                foreach (var endedNote in PlayStep(steps[i], start, chord, chord != previousChord))
                    yield return endedNote;
                previousChord = chord;
            }
        }
        foreach (var note in ringing)
            yield return note with { Length = to - note.Start };
    }

    /// <summary>Starts the notes of one step, and returns the notes that end with it.</summary>
    private List<Note> PlayStep(string step, double start, PlacedChord chord, bool isNewChord)
    {
        bool holdsChord = step == "=";
        int[] tones = holdsChord ? chord.Notes : [.. step.SelectMany(sign => GetPitches(sign, chord))];
        bool Ends(Note note) => holdsChord ? !tones.Contains(note.Pitch) : isNewChord || tones.Contains(note.Pitch);
        var endedNotes = ringing.Where(Ends).Select(note => note with { Length = start - note.Start }).ToList();
        ringing.RemoveAll(Ends);
        ringing.AddRange(tones.Except(ringing.Select(note => note.Pitch)).Select(pitch =>
            new Note(start, 0, pitch, step == "x" ? force * 0.75 : force)));
        return endedNotes;
    }

    private IEnumerable<int> GetPitches(char sign, PlacedChord chord) => sign switch
    {
        '.' => [],
        >= '1' and <= '8' => [chord.Notes[(sign - '1') % 4] + 12 * ((sign - '1') / 4)],
        'r' => [GetBassNote(chord)],
        'f' => [GetBassNote(chord) + FindFifth(chord.Chord)],
        'o' => [GetBassNote(chord) + 12],
        'x' or 'X' => [voice.DrumPitch],
        _ => throw new FormatException($"No such sign in a figure: {sign}"),
    };

    /// <summary>Returns the bass note of a chord, in the octave above the voice's lowest note.</summary>
    private int GetBassNote(PlacedChord chord) =>
        voice.MiddlePitch + ((chord.Chord.Bass - voice.MiddlePitch) % 12 + 12) % 12;

    /// <summary>Returns the chord's note nearest to a fifth above the bass: for "G/B" that is G, not F sharp.</summary>
    private static int FindFifth(Chord chord) =>
        Enumerable.Range(4, 6)
            .Where(step => chord.Tones.Contains((chord.Bass + step) % 12))
            .MinBy(step => Math.Abs(step - 7));

    private static string[] SplitSteps(string bar)
    {
        var steps = new List<string>();
        foreach (string part in bar.Replace(" ", "").Split('('))
        {
            int closingBracket = part.IndexOf(')');
            if (closingBracket >= 0)
                steps.Add(part[..closingBracket]);
            steps.AddRange(part[(closingBracket + 1)..].Select(sign => sign.ToString()));
        }
        return [.. steps];
    }
}
