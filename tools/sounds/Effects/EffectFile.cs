using Sounds.Studio;

namespace Sounds.Effects;

/// <summary>
/// Reads effects from their texts. A line with a name and a description begins an effect; the indented lines below it
/// are its layers: kind, time in seconds, pitches, then settings. Other indented lines are
/// "each": makes one clip for each pitch in this line; in the layers, "*" stands for that pitch,
/// "like": takes over the layers of another effect,
/// "feel" and "room": loudness and reverb of the whole effect,
/// "fall": the clips get softer one by one, in all by about so many decibels.
/// A line like "who fox throat 1.5 …", without an indent, describes a creature that can "say" things.
/// </summary>
public sealed class EffectFile
{
    private readonly List<Effect> effects = [];
    private readonly List<(string Name, string Description, List<string[]> Lines)> unfinishedEffects = [];

    public IReadOnlyList<Effect> Effects => effects;
    public Dictionary<string, CreatureVoice> Creatures { get; } = [];

    public void Read(string path)
    {
        List<string[]> lines = [];
        foreach (string line in File.ReadLines(path).Where(line => line.Trim() is not "" and not ['#', ..]))
        {
            string[] words = Settings.SplitWords(line);
            if (line[0] == ' ')
                lines.Add(words);
            else if (words[0] == "who")
                Creatures[words[1]] = new(new(words[2..], CreatureVoice.Body));
            else
                lines = Begin(words);
        }
        Finish();
    }

    private List<string[]> Begin(string[] words)
    {
        unfinishedEffects.Add((words[0], string.Join(' ', words[1..]), []));
        return unfinishedEffects[^1].Lines;
    }

    private void Finish()
    {
        foreach (var (name, description, lines) in unfinishedEffects)
        {
            string[] pitches = lines.Find(line => line[0] == "each")?[1..] ?? ["*"];
            for (int i = 0; i < pitches.Length; i++)
            {
                var effect = Build(pitches.Length > 1 ? $"{name}-{i + 1}" : name, description, lines, pitches[i]);
                double loss = ReadNumber(lines, "fall", 0) * i / pitches.Length;
                effects.Add(effect with { ExtraLoudness = effect.ExtraLoudness - loss });
            }
        }
        unfinishedEffects.Clear();
    }

    private Effect Build(string name, string description, List<string[]> lines, string pitch)
    {
        var layers = new List<Layer>();
        foreach (string[] line in lines)
            if (line[0] == "like")
                layers.AddRange(effects.Find(other => other.Name == line[1])!.Layers);
            else if (line[0] is not ("each" or "feel" or "room" or "fall"))
                layers.Add(ReadLayer(line, pitch));
        return new(name, description, ReadNumber(lines, "feel", 6), ReadNumber(lines, "room", 12) / 100, layers);
    }

    private static double ReadNumber(List<string[]> lines, string word, double defaultValue) =>
        lines.Find(line => line[0] == word) is { } found ? Settings.ParseNumber(found[1]) : defaultValue;

    private static Layer ReadLayer(string[] line, string pitch)
    {
        string[] pitches = [.. line[2..].TakeWhile(word => !char.IsLower(word[0]))];
        string[] settings = line[(2 + pitches.Length)..];
        return new(line[0], Settings.ParseNumber(line[1]), [.. pitches.Select(p => p.Replace("*", pitch))], settings);
    }
}
