namespace Zimoweave;

// What the player can buy for the pet. The payment and its effect are saved together.
public sealed partial class RavudadeController
{
    /// <summary>
    /// The coins for a whole task: on a day before the first prize, before the second, and before the third.
    /// </summary>
    private static readonly Dictionary<Care, int[]> SPEED_UP_COSTS = new()
    {
        [Care.Feed] = [500, 1000, 1500], [Care.Play] = [500, 1000, 1500], [Care.Clean] = [700, 800, 1100],
    };

    private static int Coins => Player.Currencies.Get(Consumable.Coin);

    private void PayCoins(int price, string reason, string place, Action buy)
    {
        using var savingDelay = SaveSystem.DelaySaving(this, reason);
        Player.Currencies.Decrease(Consumable.Coin, price, reason, place, eventName: EventId,
            eventVersion: PlayerData.version);
        buy();
        PlayerData.Save();
    }

    // ---- a second chance
    /// <summary>The price for saving the pet. It is twice as high if the pet has already died.</summary>
    public int OfferPrice => (EventData?.offerCost ?? 0) * (PlayerData.petDead ? 2 : 1);

    /// <summary>
    /// Gives the pet all its hearts back. Returns false if the player doesn't have at least one coin more than the
    /// price.
    /// </summary>
    internal bool BuySecondChance()
    {
        if (Coins <= OfferPrice) return false;
        var data = PlayerData;
        PayCoins(OfferPrice, "ravudade_second_chance", PopupPlace, () =>
        {
            new RavudadeInteractionEvent(data.petLives == 0 ? "revive" : "refill_lives", data).Send();
            data.petLives = RavudadePlayerData.MaxLives;
            data.petDead = false;
            data.secondChances++;
        });
        return true;
    }

    // ---- another name
    /// <summary>The price of a new name; 0 for the first one, which is free.</summary>
    public int RenamePrice => PlayerData.petRenamedForFree ? EventData?.renameCost ?? 0 : 0;

    /// <summary>Gives the pet a new name. Returns false if the player doesn't have more coins than it costs.</summary>
    internal bool RenamePet(string name)
    {
        if (!PlayerData.petRenamedForFree)
        {
            NamePet(name, isGift: true);
            return true;
        }
        if (Coins <= RenamePrice) return false;
        PayCoins(RenamePrice, "ravudade_rename", PopupPlace, () => PlayerData.petName = name);
        return true;
    }

    /// <param name="isGift">True if this was the free name.</param>
    internal void NamePet(string name, bool isGift = false)
    {
        PlayerData.petName = name;
        if (isGift) PlayerData.petRenamedForFree = true;
        PlayerData.Save();
    }

    // ---- completing a task at once
    /// <summary>Returns the price for the missing part of a task, rounded up.</summary>
    public static int CalculateSpeedUpCost(int fullCost, int remaining, int required) =>
        remaining < 1 ? 0 : (int)(((long)fullCost * remaining + required - 1) / required);

    public int GetSpeedUpPrice(Care care)
    {
        int[] costs = SPEED_UP_COSTS[care];
        int day = Math.Min(PlayerData.Quest(care)?.Day ?? 0, costs.Length - 1);
        return CalculateSpeedUpCost(costs[day], GetMissingPoints(care), PlayerData.RequiredScore(care));
    }

    private int GetMissingPoints(Care care) => PlayerData.RequiredScore(care) - PlayerData.QuestScore(care);
    public bool CanSpeedUp(Care care) => IsInProgress && GetMissingPoints(care) > 0;

    /// <summary>Completes a task for coins. Returns false if the player has too few.</summary>
    internal bool BuySpeedUp(Care care)
    {
        int price = GetSpeedUpPrice(care);
        if (Coins < price) return false;
        PayCoins(price, $"ravudade_quest_speed_up_{care}", "zimobytespeedupconfirmation_Popup",
            () => CompleteQuest(care));
        return true;
    }

    internal void CompleteQuest(Care care) => IncreaseQuestScore(care, GetMissingPoints(care));
}
