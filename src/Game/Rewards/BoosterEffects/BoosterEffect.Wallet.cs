namespace Zimoweave;

/// <summary>The booster effects that the player has.</summary>
public partial struct BoosterEffect
{
    private static readonly Consumable[] boosters =
        [Consumable.BoosterShovel, Consumable.BoosterRocket, Consumable.BoosterPaint];

    private static CurrenciesSave Wallet => Player.Currencies;

    /// <summary>Removes effects whose time is over, and merges the effects for the same booster.</summary>
    public static void RefreshBoosterEffects()
    {
        var remaining = Merge(Wallet.BoosterEffects);
        if (FindMissing(Wallet.BoosterEffects, remaining).Any()) Lapsed.KeepCopy(Wallet);
        Wallet.BoosterEffects = remaining;
    }

    /// <summary>Returns the effects for boosters that the other list has no effect for.</summary>
    internal static IEnumerable<BoosterEffect> FindMissing(List<BoosterEffect> effects, List<BoosterEffect> others) =>
        effects.Where(effect => !others.Exists(other => other.BoosterId == effect.BoosterId));

    /// <summary>
    /// Merges the effects for each booster: their minutes are added up, and the largest number of free uses counts.
    /// </summary>
    public static List<BoosterEffect> Merge(List<BoosterEffect> effects)
    {
        var merged = new Dictionary<Consumable, BoosterEffect>();
        foreach (var effect in effects) Log.Guard(() => Add(effect, merged), "booster effect " + effect.Parameters);
        return [.. boosters.Where(merged.ContainsKey).Select(booster => merged[booster])];
    }

    private static void Add(BoosterEffect effect, Dictionary<Consumable, BoosterEffect> merged)
    {
        var parameters = effect.GetTimeLimitedBoosterEffect();
        if (!parameters.IsValid() || !boosters.Contains(effect.BoosterId)) return;
        bool isFirst = !merged.TryGetValue(effect.BoosterId, out var sum);
        if (isFirst)
        {
            sum = effect;
            if (!parameters.IsActivated()) parameters.Activate();
        }
        else
        {
            var added = parameters;
            parameters = sum.GetTimeLimitedBoosterEffect();
            parameters.duration += added.GetDurationLeft();
            parameters.count = Math.Max(parameters.count, added.count);
        }
        sum.SetTimeLimitedBoosterEffect(parameters);
        merged[effect.BoosterId] = sum;
    }

    public static bool AnyBoosterEffects()
    {
        RefreshBoosterEffects();
        return Wallet.BoosterEffects.Count > 0;
    }

    /// <summary>Returns how often a booster can still be used for free in this level.</summary>
    public static int UsesLeftOf(Consumable booster) =>
        Wallet.BoosterEffects.Where(e => e.BoosterId == booster).Sum(e => Math.Max(0, e.LocalUsesLeft));
    public static bool HasBoosterEffectLocalUses(Consumable booster) => UsesLeftOf(booster) > 0;

    /// <summary>Uses up one free use. The caller has to check that there is one.</summary>
    public static void UseBoosterEffect(Consumable booster)
    {
        var effects = Wallet.BoosterEffects;
        int index = effects.FindLastIndex(e => e.BoosterId == booster);
        if (index >= 0)
        {
            var effect = effects[index];
            effect.LocalUsesLeft--;
            effects[index] = effect;
            var stats = Game.levelStats;
            if (booster == Consumable.BoosterShovel) stats.limitedTimeShovelUsed++;
            else if (booster == Consumable.BoosterRocket) stats.limitedTimeRocketUsed++;
            else if (booster == Consumable.BoosterPaint) stats.limitedTimePaintUsed++;
            TileManager.TimeLimitedBoosterUsed.Raise(booster);
            GameManager.OnConsumableSpent.Raise(booster, 1);
        }
        UpdateDB();
    }

    /// <summary>
    /// Gives every running effect all its free uses again. Called when a level begins or ends, and by the popup before
    /// a level.
    /// </summary>
    public static void ResetBoosterEffectLocalUses()
    {
        RefreshBoosterEffects();
        var effects = Wallet.BoosterEffects;
        for (int i = 0; i < effects.Count; i++)
        {
            var effect = effects[i];
            effect.ResetLocalUsesLeft();
            effects[i] = effect;
        }
        UpdateDB();
    }

    /// <summary>Saves the effects, here and on the server.</summary>
    public static void UpdateDB()
    {
        Wallet.Save();
        WebServiceController.Instance.Request(WebServiceController.Instance.SavePlayerStash());
    }
}
