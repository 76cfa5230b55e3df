using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>A number of free uses of one thing, such as "FreeRocketBoosterPerk".</summary>
public sealed class PerkData
{
    private static readonly Dictionary<string, Consumable> consumablesByType = new()
    {
        ["FreeRocketBoosterPerk"] = Consumable.BoosterRocket, ["FreeShovelBoosterPerk"] = Consumable.BoosterShovel,
        ["FreeRollerBoosterPerk"] = Consumable.BoosterPaint, ["FreeAdSkipPerk"] = Consumable.SkipAd,
    };
    internal static IEnumerable<Consumable> Consumables => consumablesByType.Values;

    public string type = "";
    public int amount;

    /// <summary>
    /// The thing that is free. <see cref="Consumable.None"/> if this version of the game doesn't know the type: it
    /// gives nothing then.
    /// </summary>
    [JsonIgnore] public Consumable Consumable => consumablesByType.GetValueOrDefault(type ?? "");
}

/// <summary>The free uses that are left on a ticket.</summary>
public sealed class ZimoClubPerkSet
{
    public int FreeAdSkipPerkAmount, FreeRocketBoosterPerkAmount, FreeRollerBoosterPerkAmount,
        FreeShovelBoosterPerkAmount;

    public ZimoClubPerkSet() { }

    public ZimoClubPerkSet(IEnumerable<PerkData> perks)
    {
        foreach (var perk in perks) this[perk.Consumable] += perk.amount;
    }

    /// <summary>
    /// Takes the lower numbers of both devices: what was used up on the other one is used up here, too.
    /// </summary>
    public void Spend(ZimoClubPerkSet theirs)
    {
        foreach (var perk in PerkData.Consumables) this[perk] = Math.Min(this[perk], theirs[perk]);
    }

    /// <summary>The number of free uses of a thing. It is 0 for everything that tickets don't give.</summary>
    public int this[Consumable consumable]
    {
        get => consumable switch
        {
            Consumable.SkipAd => FreeAdSkipPerkAmount,
            Consumable.BoosterRocket => FreeRocketBoosterPerkAmount,
            Consumable.BoosterPaint => FreeRollerBoosterPerkAmount,
            Consumable.BoosterShovel => FreeShovelBoosterPerkAmount,
            _ => 0,
        };
        set
        {
            switch (consumable)
            {
                case Consumable.SkipAd: FreeAdSkipPerkAmount = value; break;
                case Consumable.BoosterRocket: FreeRocketBoosterPerkAmount = value; break;
                case Consumable.BoosterPaint: FreeRollerBoosterPerkAmount = value; break;
                case Consumable.BoosterShovel: FreeShovelBoosterPerkAmount = value; break;
            }
        }
    }
}
