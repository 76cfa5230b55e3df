namespace Zimoweave;

/// <summary>One boss at a time stands beside the board; the next comes when it has fallen.</summary>
public sealed partial class TileManager
{
    public BossBase? theBoss { get; private set; }
    public bool HasBoss => theBoss is { isDead: false };
    /// <summary>Another boss is there, or none any more.</summary>
    public readonly Signal BossChanged = new();
    /// <summary>A column was solved before its eyes.</summary>
    public readonly Signal<PairHolder> ColumnSwept = new();

    /// <summary>The boss after those that were killed already, also before the level was left.</summary>
    public void MakeNextBoss()
    {
        bool isFirst = theBoss == null;
        if (theBoss != null) boardObjects.Remove(theBoss);
        theBoss?.End();
        theBoss = loadedLevel.bosses?.ElementAtOrDefault(bossesKilled) is { } model ? Put(MakeBoss(model)) : null;
        if (theBoss != null && IsResumed) theBoss.Restore(RegularSnapshot);
        BossChanged.Raise();
        theBoss?.Begin(isFirst);
    }

    private BossBase MakeBoss(BossModel model) => model.bossType switch
    {
        BossType.SpiderBoss => new SpiderBoss(this, model),
        BossType.IceBoss => new IceBoss(this, model),
        _ => new HedgeBoss(this, model),
    };
}
