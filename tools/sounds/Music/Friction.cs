namespace Sounds.Music;

/// <summary>
/// Finds clashes between two voices: notes a half step apart (or an octave and a half step) that sound together for
/// longer than a passing note. Usually a chord and a melody don't fit there.
/// </summary>
public static class Friction
{
    private const double MaxOverlap = 0.6;

    public static IEnumerable<string> In(Tune tune)
    {
        var notes = tune.Voices.Where(voice => !voice.Instrument.Drums)
            .SelectMany(voice => voice.Notes.Select(note => (voice.Name, Note: note)))
            .OrderBy(played => played.Note.At).ToList();
        for (int i = 0; i < notes.Count; i++)
            foreach (var (name, later) in notes.Skip(i + 1).TakeWhile(n => n.Note.At < End(notes[i].Note) - MaxOverlap))
                if (name != notes[i].Name && Clash(notes[i].Note, later))
                    yield return $"bar {(int)(later.At / tune.Beats) + 1}: {notes[i].Name} rubs against {name}";
    }

    private static bool Clash(Note one, Note other) =>
        Math.Abs(one.Pitch - other.Pitch) % 12 == 1 && Math.Min(End(one), End(other)) - other.At > MaxOverlap;

    private static double End(Note note) => note.At + note.Length;
}
