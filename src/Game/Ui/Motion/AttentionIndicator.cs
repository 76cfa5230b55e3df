namespace Zimoweave;

public enum AttentionIndicatorType
{
    ShopIndicator = 0, Avatar = 1, VedarudoButton = 2, Cosmetics = 3, Quests = 4, DailyPrize = 5,
}

/// <summary>Remembers which buttons lead to something new.</summary>
public sealed class AttentionIndicatorSpawner
{
    private readonly List<AttentionIndicatorType> activeIndicators = [];
    public readonly Signal<AttentionIndicatorType> onIndicatorAdded = new(), onIndicatorRemoved = new();

    public bool IsIndicatorActive(AttentionIndicatorType type) => activeIndicators.Contains(type);

    public void Set(AttentionIndicatorType type, bool isActive)
    {
        if (isActive) AddIndicator(type);
        else RemoveIndicator(type);
    }

    public void AddIndicator(AttentionIndicatorType type)
    {
        if (IsIndicatorActive(type)) return;
        activeIndicators.Add(type);
        onIndicatorAdded.Raise(type);
    }

    public void RemoveIndicator(AttentionIndicatorType type)
    {
        if (activeIndicators.Remove(type)) onIndicatorRemoved.Raise(type);
    }
}

/// <summary>The "!" on a button that leads to something new.</summary>
public sealed class AttentionIndicator(AttentionIndicatorType indicatorType) : Badge("!")
{
    protected override void OnEnter()
    {
        var spawner = Game.AttentionIndicatorSpawner;
        Active = spawner.IsIndicatorActive(indicatorType);
        Listen(spawner.onIndicatorAdded, type => { if (type == indicatorType) Active = true; });
        Listen(spawner.onIndicatorRemoved, type => { if (type == indicatorType) Active = false; });
    }

    protected override void OnShow() => Tween(.35f, t => Scale = t, Ease.Back(2.4f));
}
