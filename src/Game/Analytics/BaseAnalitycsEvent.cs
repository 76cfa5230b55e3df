namespace Zimoweave;

/// <summary>Something that happened, as analytics learns of it: its name and its parameters.</summary>
public abstract class BaseAnalitycsEvent
{
    /// <param name="schemaVersion">It grows with the parameters: whoever reads them relies on their form.</param>
    /// <param name="priority">Where events wait, 100 goes before 0.</param>
    protected BaseAnalitycsEvent(string name, string schemaVersion, int priority,
        params (string Name, object? Value)[] parameters) => (Name, SchemaVersion, Priority, Parameters) =
        (name, schemaVersion, priority, Array.FindAll(parameters, one => one.Name != null));

    /// <summary>The first form of an event that may wait.</summary>
    protected BaseAnalitycsEvent(string name, params (string Name, object? Value)[] parameters)
        : this(name, "1-0-0", 0, parameters) { }

    public string Name { get; }
    public string SchemaVersion { get; }
    public int Priority { get; }
    public IReadOnlyList<(string Name, object? Value)> Parameters { get; }

    /// <summary>How it belongs to the events of one action of the player.</summary>
    public virtual AnalyticGroupUsageType GroupUsage { get; init; }
    public virtual AnalyticSinks Sinks { get; init; } = AnalyticSinks.Both;

    /// <summary>Tells whoever collects events; each takes those that name it among their sinks.</summary>
    public void Send() => AnalyticsController.Instance.SendEvent(this);

    // ---- what is left out when there is nothing to tell
    protected static (string Name, object? Value) If(bool isKnown, string name, object? value) =>
        isKnown ? (name, value) : default;

    /// <summary>How strong the player is, where levels follow that.</summary>
    protected static (string Name, object? Value) PlayerElo => EloAs("player_elo");
    protected static (string Name, object? Value) EloAs(string name) =>
        If(EloAnalyticsFields.PlayerEloOrNull != null, name, EloAnalyticsFields.PlayerEloOrNull);
}

/// <summary>For events that name these also when there is nothing to tell.</summary>
public static class EloAnalyticsFields
{
    private static EloSystemController Elo => EloSystemController.Instance;

    public static int? PlayerEloOrNull => Elo.PlayerElo is > 0 and var elo ? elo : null;
    public static int? LevelIdOrNull => Elo.ServedLevel is > 0 and var level ? level : null;
}
