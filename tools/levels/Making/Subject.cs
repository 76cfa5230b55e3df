namespace LevelMaker;

/// <summary>
/// An icon to make a picture of, the board's size, and the way in which it comes out best: "tulip:5", "rose:10d".
/// "rose:10@653" is ordered as if it were rated 653: a picture that is drawn anew keeps its place.
/// </summary>
readonly record struct Subject(string Icon, int Size, char Way, int? Place)
{
    private static readonly Dictionary<(string, int), Puzzle> drawn =
        Hand.Read().ToDictionary(hand => (hand.Name, hand.Puzzle.N), hand => hand.Puzzle);
    private static readonly Dictionary<string, string> titles = Workshop.Read("titles.txt")
        .Select(line => line.Split('='))
        .ToDictionary(pair => pair[0], pair => pair[1]);

    public static Subject Parse(string text)
    {
        string[] parts = text.Split(':', '@');
        return new(parts[0], int.Parse(parts[1].TrimEnd([.. Artist.Ways])),
            char.IsLetter(parts[1][^1]) ? parts[1][^1] : ' ', parts.Length > 2 ? int.Parse(parts[2]) : null);
    }

    public static Subject[] ParseAll(string list) =>
        [.. list.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(Parse)];

    /// <summary>The key of the picture's name. With dashes it is the icon's name.</summary>
    public string Key => Icon.Replace('-', '_');

    public string Title => titles.GetValueOrDefault(Icon)
        ?? string.Join(' ', Icon.Split('-').Select(word => char.ToUpper(word[0]) + word[1..]));

    public Puzzle Draw() => (Way == ' ' ? drawn.GetValueOrDefault((Icon, Size)) : Artist.Draw(Icon, Size, Way))
        ?? throw new InvalidDataException($"No puzzle comes of {Icon} at {Size} × {Size}, way '{Way}'");

    /// <summary>The names of all pictures, by their keys.</summary>
    public static IEnumerable<(string Key, string Title)> Titles(List<ChapterList> lists) =>
    [
        ("endless", "Endless"), .. Worms.Names.Select(name => (Worms.KeyOf(name), name)),
        .. lists.SelectMany(list => list.AllPictures)
            .Select(subject => (subject.Key, subject.Title)),
        .. lists.SelectMany(list => list.Layered).Select(layers => (layers.Key, layers.Title)),
    ];
}
