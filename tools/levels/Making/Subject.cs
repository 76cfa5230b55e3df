namespace LevelMaker;

/// <summary>
/// An icon to make a picture of, the board's size, and the way in which it comes out best: "tulip:5", "rose:10d".
/// </summary>
readonly record struct Subject(string Icon, int Size, char Way)
{
    private static readonly Dictionary<(string, int), Puzzle> drawn =
        Hand.Read().ToDictionary(hand => (hand.Name, hand.Puzzle.N), hand => hand.Puzzle);
    private static readonly string[] smallWords = ["and", "in", "of", "with"];

    public static Subject Parse(string text)
    {
        string[] parts = text.Split(':');
        return new(parts[0], int.Parse(parts[1].TrimEnd([.. Artist.Ways])),
            char.IsLetter(parts[1][^1]) ? parts[1][^1] : ' ');
    }

    /// <summary>By hand, and not of an icon.</summary>
    public bool IsDrawn => Way == ' ' && !Worms.Are(this);

    /// <summary>The key of the picture's name. With dashes it is the icon's name.</summary>
    public string Key => Icon.Replace('-', '_');

    /// <summary>What a new picture is called: its icon's name in words.</summary>
    public string Title => string.Join(' ', Worms.NameOf(Icon).Split('-')
        .Select(word => smallWords.Contains(word) ? word : char.ToUpper(word[0]) + word[1..]));

    public Puzzle Draw() => (Way == ' ' ? drawn.GetValueOrDefault((Icon, Size)) : Artist.Draw(Icon, Size, Way))
        ?? throw new InvalidDataException($"No puzzle comes of {Icon} at {Size} × {Size}, way '{Way}'");
}
