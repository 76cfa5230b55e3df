using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>So many free uses of a thing, such as "FreeRocketBoosterPerk".</summary>
public sealed class PerkData
{
    private static readonly Dictionary<string, Consumable> kinds = new()
    {
        ["FreeRocketBoosterPerk"] = Consumable.BoosterRocket, ["FreeShovelBoosterPerk"] = Consumable.BoosterShovel,
        ["FreeRollerBoosterPerk"] = Consumable.BoosterPaint, ["FreeAdSkipPerk"] = Consumable.SkipAd,
    };
    internal static IEnumerable<Consumable> Kinds => kinds.Values;

    public string type = "";
    public int amount;

    /// <summary>None: this version doesn't know it, and it gives nothing.</summary>
    [JsonIgnore] public Consumable Consumable => kinds.GetValueOrDefault(type ?? "");
}

/// <summary>The free uses that are left.</summary>
public sealed class ZimoClubPerkSet
{
    public int FreeAdSkipPerkAmount, FreeRocketBoosterPerkAmount, FreeRollerBoosterPerkAmount,
        FreeShovelBoosterPerkAmount;

    public ZimoClubPerkSet() { }

    public ZimoClubPerkSet(IEnumerable<PerkData> perks)
    {
        foreach (var perk in perks) this[perk.Consumable] += perk.amount;
    }

    /// <summary>What another device has spent of the same uses is spent.</summary>
    public void Spend(ZimoClubPerkSet theirs)
    {
        foreach (var what in PerkData.Kinds) this[what] = Math.Min(this[what], theirs[what]);
    }

    /// <summary>Of anything else there are none.</summary>
    public int this[Consumable of]
    {
        get => of switch
        {
            Consumable.SkipAd => FreeAdSkipPerkAmount,
            Consumable.BoosterRocket => FreeRocketBoosterPerkAmount,
            Consumable.BoosterPaint => FreeRollerBoosterPerkAmount,
            Consumable.BoosterShovel => FreeShovelBoosterPerkAmount,
            _ => 0,
        };
        set => _ = of switch
        {
            Consumable.SkipAd => FreeAdSkipPerkAmount = value,
            Consumable.BoosterRocket => FreeRocketBoosterPerkAmount = value,
            Consumable.BoosterPaint => FreeRollerBoosterPerkAmount = value,
            Consumable.BoosterShovel => FreeShovelBoosterPerkAmount = value,
            _ => 0,
        };
    }
}
