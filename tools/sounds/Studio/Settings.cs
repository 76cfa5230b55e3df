/*
 * Turns a list of words into name and value pairs and refuses names that the caller doesn't list,
 * while values stay text until a number is asked for.
 */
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
            // Chunk leaves a name without a value in a chunk of one, so "level -6 pan" is refused
            // because of "pan".
            if (pair.Length < 2 || !known.Contains(pair[0]))
                throw new FormatException($"'{string.Join(' ', pair)}' is not one of: {string.Join(", ", known)}");
            // A name given twice keeps its last value.
            values[pair[0]] = pair[1];
        }
    }

    public bool Has(string name) => values.ContainsKey(name);
    public string GetWord(string name, string defaultValue) => values.GetValueOrDefault(name, defaultValue);
    public double GetNumber(string name, double defaultValue) => Has(name) ? ParseNumber(values[name]) : defaultValue;

    public static double ParseNumber(string text) => double.Parse(text, CultureInfo.InvariantCulture);
    public static string[] SplitWords(string line) => line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
}
