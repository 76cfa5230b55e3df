/*
 * Turns the command line into a dictionary of option names and values, guided by one table that
 * also yields the help text. The constructor does all the parsing and keeps the first problem in
 * Error instead of throwing, so a caller should look there before using the values. Has, the
 * indexer and the typed properties only read the dictionary; the typed ones parse the text anew at
 * each call.
 */
using System.Globalization;

/// <summary>The options with which the game was started.</summary>
internal sealed class Options
{
    /// <summary>
    /// The second column steers the parser: "" marks a switch without a value, a text with | lists
    /// the only values allowed, and SIZE and SECONDS have their own checks in FindError.
    /// </summary>
    private static readonly (string Name, string Value, string Meaning)[] allOptions =
    [
        ("--data", "FOLDER", "where the game keeps its saves"),
        ("--server", "ADDRESS", "the game's server, or none; without this option the game uses its built-in world"),
        ("--country", "ADDRESS", "a service that looks up the player's country; your own server can't look it up"),
        ("--country-key", "KEY", "the key for that service"),
        ("--collector", "ADDRESS", "a service that collects gameplay statistics"),
        ("--link", "LINK", "opens the game with a link, like zimoweave://open?path=spring&Coin=100"),
        ("--debug", "", "shows more messages, and allows --skill and --mode"),
        ("--skill", "", "chooses levels to match the player's skill"),
        ("--mode", "nonstop|timed|zimodoku|duel|testers", "starts in a mode that comes late, or in the testers' menu"),
        ("--window", "SIZE", "the window's size, like 450x975; otherwise as you left it"),
        ("--play-for", "SECONDS", "a robot plays by touch for that long; fails if it wins no level"),
        ("--frames", "", "lists the slow frames at the end"),
        ("--first-frame", "game|map|bare", "quits after the first frame, to time the start; bare: only a window"),
        ("--remind", "", "shows the reminders that are due, then quits; the desktop's timer calls this"),
        ("--help", "", "shows this"),
    ];

    private readonly Dictionary<string, string> values = [];

    /// <summary>The reason why the game can't start with these options, or null.</summary>
    public string? Error { get; }

    public Options(string[] args)
    {
        for (int i = 0; i < args.Length; i++)
        {
            string name = args[i] == "-h" ? "--help" : args[i];
            // For an unknown name, FirstOrDefault returns a tuple of nulls, so null here differs
            // from the "" of a switch.
            string? valueKind = allOptions.FirstOrDefault(option => option.Name == name).Value;
            // A word that begins with -- is not taken as a value: in "--data --debug", --data
            // stays without one and --debug is read next.
            bool isFollowed = i + 1 < args.Length && !args[i + 1].StartsWith("--");
            if (valueKind == "") values[name] = "";
            else if (valueKind != null && isFollowed)
            {
                i++;
                values[name] = args[i];
            }
            // Must follow the storing of the value, because FindError reads it back through the
            // indexer.
            Error ??= FindError(name, valueKind);
        }
        // Checked after the loop, so that --debug may also come after these options.
        foreach (string name in (string[])["--skill", "--mode"])
            if (Has(name) && !Has("--debug")) Error ??= $"{name} only works with --debug";
    }

    /// <summary>Returns what is wrong with an option, or null.</summary>
    /// <param name="valueKind">What the option needs as its value: "" for nothing, null for an unknown option.</param>
    private string? FindError(string name, string? valueKind)
    {
        if (valueKind == null) return $"Unknown option {name}";
        if (valueKind == "") return null;
        string given = this[name] ?? "";
        if (given == "") return $"{name} needs its {valueKind}";
        // WindowSize reads --window, whatever name is, so a second option of kind SIZE would need
        // its own check. The same holds for SECONDS and --play-for.
        if (valueKind == "SIZE" && WindowSize == null)
            return $"{name} needs a width and a height, like 450x975, not {given}";
        if (valueKind == "SECONDS" && SecondsToPlay == null) return $"{name} needs a number of seconds, not {given}";
        bool isAllowed = !valueKind.Contains('|') || valueKind.Split('|').Contains(given);
        return isAllowed ? null : $"{name} must be one of {valueKind}, not {given}";
    }

    public bool Has(string name) => values.ContainsKey(name);
    public string? this[string name] => values.GetValueOrDefault(name);

    /// <summary>The value of --play-for, in seconds, or null.</summary>
    public float? SecondsToPlay =>
        float.TryParse(this["--play-for"], CultureInfo.InvariantCulture, out float time) && time > 0 ? time : null;

    /// <summary>The value of --window, or null.</summary>
    public (int Width, int Height)? WindowSize
    {
        get
        {
            // The pattern needs exactly two parts: it fails for 450 and 450x975x2, and also when
            // the option is absent.
            if (this["--window"]?.Split('x') is not [var first, var second]) return null;
            if (!int.TryParse(first, out int width) || !int.TryParse(second, out int height)) return null;
            return width > 0 && height > 0 ? (width, height) : null;
        }
    }

    /// <summary>
    /// Names with longer values than the 30 columns, like --mode, push their meaning to the right.
    /// </summary>
    public static string Help => "zimoweave [options]\n" + string.Concat(allOptions.Select(option =>
        $"  {option.Name + " " + option.Value,-30} {option.Meaning}\n"));
}
