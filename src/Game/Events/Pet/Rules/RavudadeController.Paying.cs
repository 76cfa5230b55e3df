using Care = Zimoweave.RavudadeQuestType;

namespace Zimoweave;

// What coins can do for a pet. The payment and what it buys reach the disk together.
public sealed partial class RavudadeController
{
    private static int Coins => Player.Currencies.Get(Consumable.Coin);

    private void PayCoins(int price, string reason, string place, Action buy)
    {
        using var together = SaveSystem.Hold(this, reason);
        Player.Currencies.Decrease(Consumable.Coin, price, reason, place, eventName: Called,
            eventVersion: PlayerData.version);
        buy();
        PlayerData.Save();
    }

    // ---- a second chance
    /// <summary>A pet that has gone costs twice as much as one that is about to.</summary>
    public int OfferPrice => (EventData?.offerCost ?? 0) * (PlayerData.petDead ? 2 : 1);

    /// <summary>All its hearts are back. False: one coin more than the price is needed.</summary>
    internal bool BuySecondChance()
    {
        if (Coins <= OfferPrice) return false;
        var data = PlayerData;
        PayCoins(OfferPrice, "ravudade_second_chance", Place, () =>
        {
            new RavudadeInteractionEvent(data.petLives == 0 ? "revive" : "refill_lives", data).Send();
            (data.petLives, data.petDead) = (RavudadePlayerData.MostLives, false);
            data.secondChances++;
        });
        return true;
    }

    // ---- another name
    /// <summary>0: the first one is free.</summary>
    public int RenamePrice => PlayerData.petRenamedForFree ? EventData?.renameCost ?? 0 : 0;

    internal bool RenamePet(string name)
    {
        if (!PlayerData.petRenamedForFree) NamePet(name, isGift: true);
        else if (Coins <= RenamePrice) return false;
        else PayCoins(RenamePrice, "ravudade_rename", Place, () => PlayerData.petName = name);
        return true;
    }

    /// <param name="isGift">It was the one that is free.</param>
    internal void NamePet(string name, bool isGift = false)
    {
        PlayerData.petName = name;
        PlayerData.petRenamedForFree |= isGift;
        PlayerData.Save();
    }

    // ---- a task done at once
    /// <summary>Coins for a whole task of a day before the first prize, the second, the third.</summary>
    private static readonly Dictionary<Care, int[]> SPEED_UP_COSTS = new()
    {
        [Care.Feed] = [500, 1000, 1500], [Care.Play] = [500, 1000, 1500], [Care.Clean] = [700, 800, 1100],
    };

    /// <summary>For what is left of it, rounded up.</summary>
    public static int CalculateSpeedUpCost(int fullCost, int remaining, int required) =>
        remaining < 1 ? 0 : (int)(((long)fullCost * remaining + required - 1) / required);

    public int SpeedUpPrice(Care care)
    {
        int[] costs = SPEED_UP_COSTS[care];
        int day = Math.Min(PlayerData.Quest(care)?.Day ?? 0, costs.Length - 1);
        return CalculateSpeedUpCost(costs[day], Missing(care), PlayerData.Required(care));
    }

    private int Missing(Care care) => PlayerData.Required(care) - PlayerData.QuestScore(care);
    public bool CanSpeedUp(Care care) => IsInProgress && Missing(care) > 0;

    /// <summary>False: there are too few coins.</summary>
    internal bool BuySpeedUp(Care care)
    {
        int price = SpeedUpPrice(care);
        if (Coins < price) return false;
        PayCoins(price, $"ravudade_quest_speed_up_{care}", "zimobytespeedupconfirmation_Popup",
            () => CompleteQuest(care));
        return true;
    }

    internal void CompleteQuest(Care care) => IncreaseQuestScore(care, Missing(care));
}
