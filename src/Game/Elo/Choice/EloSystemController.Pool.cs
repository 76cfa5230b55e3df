namespace Zimoweave;

/// <summary>
/// Loads the level pool once, and recalculates its ratings when the player reaches another pricing tier.
/// </summary>
public sealed partial class EloSystemController
{
    private bool indexLoadAttempted;

    /// <summary>
    /// All levels to choose from. Null if the pool could not be loaded; then levels come in their usual order.
    /// </summary>
    public EloLevelIndex? Index { get; private set; }
    /// <summary>The levels without obstacles, for newcomers.</summary>
    public EloLevelIndex? PlainIndex { get; private set; }
    /// <summary>The tier for which the levels of the pool are rated.</summary>
    public EloTierParams? ActiveTier { get; private set; }

    /// <summary>Loads the level pool at the start of the game.</summary>
    public void LoadLevelIndex()
    {
        if (indexLoadAttempted || !IsEnabled && !(IsSpikeTracking && IsConfigUsable)) return;
        indexLoadAttempted = true;
        Index = LoadIndexAsset(EloLevelIndex.ResourcePath, "level pool asset not found at Resources/" +
            $"{EloLevelIndex.ResourcePath}. Build it via Nonogram > Elo > Build Level Pool.");
        PlainIndex = LoadIndexAsset(EloLevelIndex.PlainResourcePath, null);
        if (Index == null) return;
        string plain = PlainIndex == null ? "no plain pool" : "plain pool " + Extent(PlainIndex);
        DebugLogger.Log(LoggingTopic.Backend, $"EloSystem level pool loaded: {Extent(Index)} | {plain}");
        ApplyTierPricing();

        static string Extent(EloLevelIndex pool) => $"{pool.PoolSize} levels, elo {pool.MinElo}-{pool.MaxElo}";
    }

    /// <param name="errorIfMissing">The error message if the file is missing; null if the game can do without this
    /// pool.</param>
    private static EloLevelIndex? LoadIndexAsset(string path, string? errorIfMissing)
    {
        string file = App.Current.Assets.PathOf(path + ".bytes");
        try
        {
            if (File.Exists(file)) return EloLevelIndex.Load(File.ReadAllBytes(file));
            if (errorIfMissing != null) throw new FileNotFoundException(errorIfMissing);
            Log.Warn($"[Elo] no level pool at Resources/{path}. Newcomers will be served from the full pool.");
        }
        catch (Exception e) { Log.Error($"[Elo] {e.Message} Falling back to sequential level order."); }
        return null;
    }

    /// <summary>Recalculates all level ratings for the player's tier, which sets how much each obstacle adds.</summary>
    private void ApplyTierPricing()
    {
        try
        {
            int passedLevels = PassedLevelsForPick, shippedMaxElo = Index!.MaxElo;
            var tier = EloTierParams.ForLevel(Config?.PricingTiers, passedLevels);
            var repriced = Index.Repriced(tier.Price);
            PlainIndex = PlainIndex?.Repriced(tier.Price);
            Index = repriced;
            ActiveTier = tier;
            DebugLogger.Log(LoggingTopic.Backend, $"EloSystem pool priced for {passedLevels} passed levels with " +
                $"{tier.Describe()} | pool elo now {Index.MinElo}-{Index.MaxElo} (shipped max {shippedMaxElo})" +
                RepriceServedLevel());
        }
        catch (Exception e)
        {
            Log.Error($"[Elo] tier pricing failed, serving the shipped ratings instead. {e}");
        }
    }

    /// <summary>
    /// Stores the new rating of the level that is chosen already. Returns a text about it for the log.
    /// </summary>
    private string RepriceServedLevel()
    {
        var data = PlayerData;
        if (data is not { Version: > 0, ServedLevel: > 0 and var level, ServedLevelElo: var oldElo }) return "";
        if (!Index!.TryGetElo(level, out int elo) || elo == oldElo) return "";
        data.ServedLevelElo = elo;
        data.CommitChanges();
        return $" | pending Level{level} re-priced {oldElo} -> {elo}";
    }

    private void RefreshTierIfChanged()
    {
        if (Index != null && Config?.PricingTiers is { } tiers
            && EloTierParams.ForLevel(tiers, PassedLevelsForPick) != ActiveTier) ApplyTierPricing();
    }
}
