using Sounds.Studio;

namespace Sounds.Music;

/// <summary>
/// Reads a tune from its text: first key, tempo, form and voices, then the sections. "[A2 like A]" begins a section
/// that copies section A and changes only the lines below it. The lines of a section are:
/// <list type="bullet">
/// <item>"chords" and the chords of each bar; "." lets the chord before it go on;</item>
/// <item>the name of a voice and its melody, or a figure after "~". Its loudness may come first, such as "!p!". "-"
/// alone lets the voice rest, even if it plays in the copied section;</item>
/// <item>"|" and more bars, which continue the line above.</item>
/// </list>
/// Lines that begin with "#" are comments, and so is everything after two spaces and "#".
/// </summary>
public sealed class TuneFile
{
    /// <summary>How hard notes are played, from 0 to 1, for each sign of loudness.</summary>
    private static readonly Dictionary<string, double> forceBySign = new()
        { ["!pp!"] = 0.36, ["!p!"] = 0.44, ["!mp!"] = 0.52, ["!mf!"] = 0.6, ["!f!"] = 0.7 };

    private readonly Tune tune = new();
    private readonly Dictionary<string, Dictionary<string, string>> sections = [];
    private string[] form = [];

    public static Tune Read(string path)
    {
        var file = new TuneFile();
        Dictionary<string, string>? section = null;
        string lastKey = "";
        foreach (string line in File.ReadLines(path).Select(line => line.Split("  #")[0].Trim()))
        {
            string[] words = Settings.SplitWords(line);
            if (words.Length == 0 || line[0] == '#')
                continue;
            if (line[0] == '[')
                section = file.OpenSection(Settings.SplitWords(line.Trim('[', ']')));
            else if (section == null)
                file.ReadHeader(words);
            else if (line[0] == '|')
                section[lastKey] += line;
            else
                section[lastKey = words[0]] = line[words[0].Length..].Trim();
        }
        file.Compose();
        return file.tune;
    }

    private Dictionary<string, string> OpenSection(string[] name) =>
        sections[name[0]] = name.Length > 1 ? new(sections[name[2]]) : [];

    private void ReadHeader(string[] words)
    {
        switch (words[0])
        {
            case "key": tune.Key = words[1]; break;
            case "tempo": tune.Tempo = Settings.ParseNumber(words[1]); break;
            case "beats": tune.Beats = (int)Settings.ParseNumber(words[1]); break;
            case "swing": tune.Swing = Settings.ParseNumber(words[1]); break;
            case "room": tune.ReverbSeconds = Settings.ParseNumber(words[1]); break;
            case "dark": tune.MaxHertz = Settings.ParseNumber(words[1]); break;
            case "form": form = words[1..]; break;
            case "voice": tune.Voices.Add(new(words[1], words[2], words[3..])); break;
            default: throw new FormatException($"What is '{words[0]}'?");
        }
    }

    private void Compose()
    {
        var starts = new List<double>();
        foreach (string name in form)
        {
            starts.Add(tune.Length);
            ReadChords(sections[name]["chords"]);
        }
        starts.Add(tune.Length);
        foreach (var voice in tune.Voices)
        {
            var placedChords = Chord.ChooseNotes(tune.Chords, voice.MiddlePitch);
            for (int i = 0; i < form.Length; i++)
                if (sections[form[i]].TryGetValue(voice.Name, out string? line) && line != "-")
                    voice.Notes.AddRange(ReadVoiceLine(line, voice, placedChords, starts[i], starts[i + 1]));
        }
    }

    private void ReadChords(string line)
    {
        foreach (string[] bar in line.Split('|').Select(Settings.SplitWords))
        {
            for (int i = 0; i < bar.Length; i++)
                if (bar[i] != ".")
                    tune.Chords.Add((tune.Length + (double)i / bar.Length * tune.Beats, Chord.Parse(bar[i])));
            tune.Length += tune.Beats;
        }
    }

    private IEnumerable<Note> ReadVoiceLine(string line, Voice voice, List<PlacedChord> chords, double from, double to)
    {
        double force = forceBySign["!mp!"];
        if (line[0] == '!')
        {
            force = forceBySign[Settings.SplitWords(line)[0]];
            line = line[(line.IndexOf('!', 1) + 1)..].Trim();
        }
        if (line[0] == '~')
            return new Accompaniment(line[1..], voice, tune.Beats, force).Play(chords, from, to);
        int bars = line.Split('|').Length;
        if (bars * tune.Beats != to - from)
            throw new FormatException($"{voice.Name} has {bars} bars in a section of {(to - from) / tune.Beats}");
        return new Melody(tune.Key, force).Read(line, tune.Beats)
            .Select(note => note with { Start = note.Start + from });
    }
}
