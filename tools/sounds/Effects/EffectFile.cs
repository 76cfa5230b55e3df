using Sounds.Studio;

namespace Sounds.Effects;

/// <summary>
/// Reads effects from their text. A name with a description begins one; the indented lines below it are its layers:
/// kind, time in seconds, pitches, then settings. "each" gives a clip to every pitch listed, and "*" stands for it.
/// "like" takes over the layers of another effect. "feel" and "room" set the whole; "fall" makes the last clip softer
/// than the first by so many decibels.
/// "who fox throat 1.5 …" at the margin describes a creature that can "say" things.
/// </summary>
public sealed class EffectFile
{
    private readonly List<Effect> effects = [];

    public IReadOnlyList<Effect> Effects => effects;
    public Dictionary<string, Creature> Creatures { get; } = [];

    public void Read(string path)
    {
        List<string[]> lines = [];
        foreach (string line in File.ReadLines(path).Where(l => l.Trim() is not "" and not ['#', ..]))
        {
            string[] words = Settings.Words(line);
            if (line[0] == ' ')
                lines.Add(words);
            else if (words[0] == "who")
                Creatures[words[1]] = new(new(words[2..], Creature.Body));
            else
                lines = Begin(words);
        }
        Finish();
    }

    private readonly List<(string Name, string About, List<string[]> Lines)> open = [];

    private List<string[]> Begin(string[] words)
    {
        open.Add((words[0], string.Join(' ', words[1..]), []));
        return open[^1].Lines;
    }

    private void Finish()
    {
        foreach (var (name, about, lines) in open)
        {
            string[] each = lines.Find(l => l[0] == "each")?[1..] ?? ["*"];
            for (int i = 0; i < each.Length; i++)
            {
                var effect = Build(each.Length > 1 ? $"{name}-{i + 1}" : name, about, lines, each[i]);
                effects.Add(effect with { Feel = effect.Feel - Number(lines, "fall", 0) * i / each.Length });
            }
        }
        open.Clear();
    }

    private Effect Build(string name, string about, List<string[]> lines, string pitch)
    {
        var layers = new List<Layer>();
        foreach (string[] line in lines)
            if (line[0] == "like")
                layers.AddRange(effects.Find(other => other.Name == line[1])!.Layers);
            else if (line[0] is not ("each" or "feel" or "room" or "fall"))
                layers.Add(ReadLayer(line, pitch));
        return new(name, about, Number(lines, "feel", 6), Number(lines, "room", 12) / 100, layers);
    }

    private static double Number(List<string[]> lines, string word, double otherwise) =>
        lines.Find(line => line[0] == word) is { } found ? Settings.NumberOf(found[1]) : otherwise;

    private static Layer ReadLayer(string[] line, string pitch)
    {
        string[] pitches = [.. line[2..].TakeWhile(word => !char.IsLower(word[0]))];
        string[] settings = line[(2 + pitches.Length)..];
        return new(line[0], Settings.NumberOf(line[1]), [.. pitches.Select(p => p.Replace("*", pitch))], settings);
    }
}
