using System.Globalization;

namespace Sounds.Studio;

/// <summary>The settings at the end of a line of text: names and values in turn, such as "level -6 pan 20".</summary>
public sealed class Settings
{
    private readonly Dictionary<string, string> values = [];

    public Settings(IEnumerable<string> words, params string[] known)
    {
        foreach (string[] pair in words.Chunk(2))
        {
            if (pair.Length < 2 || !known.Contains(pair[0]))
                throw new FormatException($"'{string.Join(' ', pair)}' is not one of: {string.Join(", ", known)}");
            values[pair[0]] = pair[1];
        }
    }

    public bool Has(string name) => values.ContainsKey(name);
    public string Word(string name, string otherwise) => values.GetValueOrDefault(name, otherwise);
    public double Number(string name, double otherwise) => Has(name) ? NumberOf(values[name]) : otherwise;

    public static double NumberOf(string text) => double.Parse(text, CultureInfo.InvariantCulture);
    public static string[] Words(string line) => line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
}
