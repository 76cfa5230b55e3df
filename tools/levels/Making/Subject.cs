namespace LevelMaker;

/// <summary>
/// The picture of a level, as the lists name it: icon, size of the board, and the letter of the way to draw it (see
/// <see cref="PuzzleDrawer"/>), such as "rose:10d". Without a letter the picture is drawn by hand: "tulip:5".
/// </summary>
readonly record struct Subject(string Icon, int Size, char Method)
{
    private static readonly Dictionary<(string, int), Puzzle> drawn =
        HandDrawnPictures.Read().ToDictionary(hand => (hand.Name, hand.Puzzle.N), hand => hand.Puzzle);
    private static readonly string[] smallWords = ["and", "in", "of", "with"];

    public static Subject Parse(string text)
    {
        string[] parts = text.Split(':');
        return new(parts[0], int.Parse(parts[1].TrimEnd([.. PuzzleDrawer.Methods])),
            char.IsLetter(parts[1][^1]) ? parts[1][^1] : ' ');
    }

    /// <summary>True if the picture is drawn by hand and not made of an icon.</summary>
    public bool IsDrawn => Method == ' ' && !Worms.IsWormSubject(this);

    /// <summary>The key of the picture's name in the text tables: the icon's name, with underscores.</summary>
    public string Key => Icon.Replace('-', '_');

    /// <summary>The name that a new picture gets: the words of its icon's name.</summary>
    public string Title => string.Join(' ', Worms.WithoutPrefix(Icon).Split('-')
        .Select(word => smallWords.Contains(word) ? word : char.ToUpper(word[0]) + word[1..]));

    public Puzzle Draw() =>
        (Method == ' ' ? drawn.GetValueOrDefault((Icon, Size)) : PuzzleDrawer.Draw(Icon, Size, Method))
        ?? throw new InvalidDataException($"No puzzle comes of {Icon} at {Size} × {Size}, way '{Method}'");
}
