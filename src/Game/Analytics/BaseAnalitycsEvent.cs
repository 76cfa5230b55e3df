namespace Zimoweave;

/// <summary>Something that happened, as analytics learns of it: its name and its parameters.</summary>
public abstract class BaseAnalitycsEvent(string name, params (string Name, object? Value)[] parameters)
{
    public string Name => name;
    public IReadOnlyList<(string Name, object? Value)> Parameters => parameters;

    /// <summary>How strong the player is, where levels follow that.</summary>
    protected static (string Name, object? Value) PlayerElo =>
        ("player_elo", EloSystemController.Instance.PlayerElo is > 0 and var elo ? elo : null);

    /// <summary>How it belongs to the events of one action of the player.</summary>
    public virtual AnalyticGroupUsageType GroupUsage { get; init; }
    public virtual AnalyticSinks Sinks { get; init; } = AnalyticSinks.Both;

    /// <summary>Tells whoever collects events; each takes those that name it among their sinks.</summary>
    public void Send() => AnalyticsController.Instance.SendEvent(this);
}
