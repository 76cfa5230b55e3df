using System.Globalization;

/// <summary>The options with which the game was started.</summary>
internal sealed class Options
{
    private static readonly (string Name, string Value, string Meaning)[] known =
    [
        ("--data", "FOLDER", "where the game keeps what the player owns"),
        ("--server", "ADDRESS", "the game's server; without it the game brings a world of its own; none: no server"),
        ("--country", "ADDRESS", "a service that tells the player's country; a server of your own has none"),
        ("--country-key", "KEY", "the key to it"),
        ("--collector", "ADDRESS", "a service that collects what happens in the game"),
        ("--link", "LINK", "opens the game with a link, like zimoweave://open?path=spring&Coin=100"),
        ("--debug", "", "tells more, and allows the two that follow"),
        ("--skill", "", "levels are chosen by how well one plays"),
        ("--mode", "nonstop|timed|zimodoku|duel|testers", "goes straight into a late kind of level, or to the testers' menu"),
        ("--window", "SIZE", "how large it opens, like 450x975; without it as you left it"),
        ("--play-for", "SECONDS", "a robot hand plays through touches; it fails if it wins no level"),
        ("--frames", "", "tells at the end which frames took long"),
        ("--first-frame", "game|map|bare", "leaves after the first picture, to measure the start; bare: only a window"),
        ("--remind", "", "says what a closed game has left to say, and leaves: a timer of the desktop's does that"),
        ("--help", "", "shows this"),
    ];

    private readonly Dictionary<string, string> given = [];

    /// <summary>The reason why the game can't start with these options, or null.</summary>
    public string? Fault { get; }

    public Options(string[] args)
    {
        for (int i = 0; i < args.Length; i++)
        {
            string name = args[i] == "-h" ? "--help" : args[i];
            string value = known.FirstOrDefault(option => option.Name == name).Value ?? "?";
            bool isFollowed = i + 1 < args.Length && !args[i + 1].StartsWith("--");
            if (value != "" && value != "?" && isFollowed) given[name] = args[++i];
            else if (value == "") given[name] = "";
            Fault ??= value switch
            {
                "?" => $"There is no option {name}",
                _ when value != "" && this[name] is null or "" => $"{name} lacks its {value}",
                "SIZE" when Size == null => $"{name} wants a width and a height, like 450x975, not {given[name]}",
                "SECONDS" when Seconds == null => $"{name} wants seconds, not {given[name]}",
                _ when value.Contains('|') && !value.Split('|').Contains(given[name]) =>
                    $"{name} is one of {value}, not {given[name]}",
                _ => null,
            };
        }
        foreach (string name in (string[])["--skill", "--mode"])
            if (Has(name) && !Has("--debug")) Fault ??= $"{name} only works with --debug";
    }

    public bool Has(string name) => given.ContainsKey(name);
    public string? this[string name] => given.GetValueOrDefault(name);

    public float? Seconds =>
        float.TryParse(this["--play-for"], CultureInfo.InvariantCulture, out float time) && time > 0 ? time : null;

    public (int Width, int Height)? Size =>
        this["--window"]?.Split('x') is [var width, var height]
        && int.TryParse(width, out int w) && int.TryParse(height, out int h) && w > 0 && h > 0 ? (w, h) : null;

    public static string Help => "zimoweave [options]\n" + string.Concat(known.Select(option =>
        $"  {option.Name + " " + option.Value,-30} {option.Meaning}\n"));
}
