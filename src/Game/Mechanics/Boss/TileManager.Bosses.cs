namespace Zimoweave;

/// <summary>
/// The bosses of the board. One at a time stands beside it; the next one comes when the last one has fallen.
/// </summary>
public sealed partial class TileManager
{
    public BossBase? theBoss { get; private set; }
    public bool HasBoss => theBoss is { isDead: false };
    /// <summary>Raised when another boss is there, or none any more.</summary>
    public readonly Signal BossChanged = new();
    /// <summary>Raised when a column is solved while a boss is there.</summary>
    public readonly Signal<PairHolder> ColumnSwept = new();

    /// <summary>
    /// Creates the next boss of the level. Bosses that were beaten before the player left the level don't come again.
    /// </summary>
    public void MakeNextBoss()
    {
        bool isFirst = theBoss == null;
        if (theBoss != null) boardObjects.Remove(theBoss);
        theBoss?.End();
        var model = loadedLevel.bosses?.ElementAtOrDefault(bossesKilled);
        theBoss = model == null ? null : AddObject(MakeBoss(model));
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
