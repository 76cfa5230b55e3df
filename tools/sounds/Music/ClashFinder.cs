namespace Sounds.Music;

/// <summary>
/// Finds clashes between two voices: notes a half step apart (or an octave and a half step) that sound together for
/// longer than a passing note. Usually a chord and a melody don't fit there.
/// </summary>
public static class ClashFinder
{
    private const double MaxOverlap = 0.6;

    public static IEnumerable<string> Find(Tune tune)
    {
        var notes = tune.Voices.Where(voice => !voice.Instrument.IsDrumKit)
            .SelectMany(voice => voice.Notes.Select(note => (voice.Name, Note: note)))
            .OrderBy(played => played.Note.Start).ToList();
        for (int i = 0; i < notes.Count; i++)
            foreach (var (name, later) in notes.Skip(i + 1)
                .TakeWhile(n => n.Note.Start < GetEnd(notes[i].Note) - MaxOverlap))
                if (name != notes[i].Name && Clash(notes[i].Note, later))
                    yield return $"bar {(int)(later.Start / tune.Beats) + 1}: {notes[i].Name} rubs against {name}";
    }

    private static bool Clash(Note note, Note later) =>
        Math.Abs(note.Pitch - later.Pitch) % 12 == 1
            && Math.Min(GetEnd(note), GetEnd(later)) - later.Start > MaxOverlap;

    private static double GetEnd(Note note) => note.Start + note.Length;
}
