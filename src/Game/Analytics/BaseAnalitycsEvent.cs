namespace Zimoweave;

/// <summary>An event for analytics, with its name and its parameters.</summary>
public abstract class BaseAnalitycsEvent
{
    /// <param name="schemaVersion">The version of the parameters. Raise it whenever they change, because their readers
    /// rely on it.</param>
    /// <param name="priority">If events have to wait, those with 100 are sent before those with 0.</param>
    protected BaseAnalitycsEvent(string name, string schemaVersion, int priority, params NamedValues parameters)
    {
        Name = name;
        SchemaVersion = schemaVersion;
        Priority = priority;
        Parameters = Array.FindAll(parameters, parameter => parameter.Name != null);
    }

    /// <summary>Creates an event with the first schema version and the lowest priority.</summary>
    protected BaseAnalitycsEvent(string name, params NamedValues parameters)
        : this(name, "1-0-0", 0, parameters) { }

    public string Name { get; }
    public string SchemaVersion { get; }
    public int Priority { get; }
    public IReadOnlyList<NamedValue> Parameters { get; }

    /// <summary>How the event joins the group of events that belong to one action of the player.</summary>
    public virtual AnalyticGroupUsageType GroupUsage { get; init; }
    public virtual AnalyticSinks Sinks { get; init; } = AnalyticSinks.Both;

    /// <summary>Sends the event to the receivers named in <see cref="Sinks"/>.</summary>
    public void Send() => AnalyticsController.Instance.SendEvent(this);

    // ---- parameters that are left out if there is no value
    protected static NamedValue ValueIf(bool isKnown, string name, object? value) =>
        isKnown ? (name, value) : default;

    /// <summary>The player's rating, if levels are chosen by skill.</summary>
    protected static NamedValue PlayerElo => PlayerEloValue("player_elo");
    protected static NamedValue PlayerEloValue(string name) =>
        ValueIf(EloAnalyticsFields.PlayerEloOrNull != null, name, EloAnalyticsFields.PlayerEloOrNull);
}

/// <summary>The player's rating and the chosen level, for events that include them even if they are null.</summary>
public static class EloAnalyticsFields
{
    private static EloSystemController Elo => EloSystemController.Instance;

    public static int? PlayerEloOrNull => Elo.PlayerElo is > 0 and var elo ? elo : null;
    public static int? LevelIdOrNull => Elo.ServedLevel is > 0 and var level ? level : null;
}
