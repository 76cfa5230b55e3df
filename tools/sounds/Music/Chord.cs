namespace Sounds.Music;

/// <summary>A chord, its time in the tune, and the notes that one voice plays of it.</summary>
public sealed record PlacedChord(double Start, Chord Chord, int[] Notes);

/// <summary>A chord symbol such as "Em7", "D7sus" or "D/F#": a bass note and the tones above it.</summary>
public sealed record Chord(int Bass, int[] Tones)
{
    // The richest chords leave out their root, because the bass plays it: four tones sound clearer than five, and a
    // seventh never clashes with the root beside it.
    private static readonly Dictionary<string, int[]> kinds = new()
    {
        [""] = [0, 4, 7], ["m"] = [0, 3, 7], ["5"] = [0, 7], ["6"] = [0, 4, 7, 9], ["m6"] = [0, 3, 7, 9],
        ["7"] = [0, 4, 7, 10], ["m7"] = [0, 3, 7, 10], ["maj7"] = [4, 7, 11],
        ["add9"] = [0, 2, 4, 7], ["madd9"] = [0, 2, 3, 7], ["9"] = [2, 4, 7, 10], ["m9"] = [2, 3, 7, 10],
        ["maj9"] = [2, 4, 7, 11], ["69"] = [2, 4, 7, 9], ["sus2"] = [0, 2, 7], ["sus"] = [0, 5, 7],
        ["7sus"] = [0, 5, 7, 10], ["9sus"] = [2, 5, 7, 10], ["dim7"] = [0, 3, 6, 9], ["m7b5"] = [0, 3, 6, 10],
    };

    public static Chord Parse(string symbol)
    {
        string[] parts = symbol.Split('/');
        int rootLength = parts[0].Length > 1 && parts[0][1] is '#' or 'b' ? 2 : 1;
        int root = Pitch.ParseClass(parts[0][..rootLength]);
        if (!kinds.TryGetValue(parts[0][rootLength..], out int[]? kind))
            throw new FormatException($"No such chord: {symbol}");
        return new(parts.Length > 1 ? Pitch.ParseClass(parts[1]) : root, [.. kind.Select(tone => (root + tone) % 12)]);
    }

    /// <summary>
    /// Chooses the notes that one voice plays for a row of chords. The last chord leads into the first, because tunes
    /// are loops.
    /// </summary>
    public static List<PlacedChord> ChooseNotes(IReadOnlyList<(double Start, Chord Chord)> chords, int middle)
    {
        int[] previousNotes =
            chords[^1].Chord.FindNearestNotes([middle - 5, middle - 1, middle + 3, middle + 7], middle);
        var placedChords = new List<PlacedChord>();
        foreach (var (start, chord) in chords)
        {
            previousNotes = chord.FindNearestNotes(previousNotes, middle);
            placedChords.Add(new(start, chord, previousNotes));
        }
        return placedChords;
    }

    /// <summary>
    /// Returns four notes of this chord, from low to high, that are close to the four notes before, so that no voice
    /// jumps and common notes stay. Notes near the middle of the voice are preferred; otherwise it would drift away.
    /// </summary>
    private int[] FindNearestNotes(int[] previousNotes, int middle) =>
        (from start in Enumerable.Range(middle - 12, 18)
         where Tones.Contains(start % 12)
         let notes = Enumerable.Range(start, 25).Where(note => Tones.Contains(note % 12)).Take(4).ToArray()
         orderby notes.Zip(previousNotes, (a, b) => Math.Abs(a - b)).Sum() + Math.Abs(notes.Average() - middle) * 1.5
         select notes).First();
}
