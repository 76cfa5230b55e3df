using System.Globalization;

namespace Zimoweave.Gallery;

/// <summary>
/// The seconds that a film strip shows, and what the player does in them. They count from the end of the state's steps.
/// </summary>
internal sealed class FilmOptions
{
    public float From { get; private set; } = -3;
    public float To { get; private set; } = 2;
    public int PicturesPerSecond { get; private set; } = 15;
    /// <summary>When the player taps, and where. Without a place, it is the middle of the window.</summary>
    public List<(float Second, Vector2? Point)> Taps { get; } = [];
    /// <summary>When a message covers the state, for a second.</summary>
    public List<float> Covers { get; } = [];
    /// <summary>The part of the window to show, or null for all of it.</summary>
    public SKRect? Part { get; private set; }

    /// <summary>Reads one word of the command line. Returns false if it isn't an option of films.</summary>
    public bool TryRead(string word)
    {
        if (word.Split("..") is [var from, var to] && IsNumber(from) && IsNumber(to))
            (From, To) = (ParseNumber(from), ParseNumber(to));
        else if (word.EndsWith("fps") && int.TryParse(word[..^3], out int rate))
            PicturesPerSecond = Math.Clamp(rate, 1, 60);
        else if (word.StartsWith("tap@"))
        {
            string[] parts = word["tap@".Length..].Split(':');
            Taps.Add((ParseNumber(parts[0]), parts.Length > 1 ? ParsePoint(parts[1]) : null));
        }
        else if (word.StartsWith("cover@"))
            Covers.Add(ParseNumber(word["cover@".Length..]));
        else if (word.StartsWith("part@"))
        {
            float[] sides = [.. word["part@".Length..].Split(',').Select(ParseNumber)];
            Part = SKRect.Create(sides[0], sides[1], sides[2], sides[3]);
        }
        else return false;
        return true;
    }

    private static Vector2 ParsePoint(string text)
    {
        string[] sides = text.Split(',');
        return new(ParseNumber(sides[0]), ParseNumber(sides[1]));
    }

    private static bool IsNumber(string text) => float.TryParse(text, CultureInfo.InvariantCulture, out _);
    private static float ParseNumber(string text) => float.Parse(text, CultureInfo.InvariantCulture);
}
