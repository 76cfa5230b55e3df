namespace Zimoweave;

/// <summary>
/// The event in which players fight duels for a few days. Each win takes the player one tower higher and adds a prize
/// to the chest, which opens on the last tower.
/// </summary>
public sealed class ZimoClash : ZimoEventConfig
{
    /// <summary>The fee for a duel. The first duel of a climb is free.</summary>
    public Reward costPerLevel;
    /// <summary>
    /// The price in coins of keeping a lost streak, by the streak's length. Without prices, a streak can't be kept for
    /// coins.
    /// </summary>
    public List<int>? resetStreakCost;
    /// <summary>The categories that decide whom the player is matched with. The first one that fits is used.</summary>
    public List<ZimoClashMatchingCategory>? matchingCategories;
    /// <summary>The prizes of which the player can choose one, by the tower that was reached.</summary>
    public Dictionary<int, List<List<Reward>>> towerRowardPool = new()
    {
        [1] = MakeOptions(new(Consumable.Energy, 20), new(Consumable.Coin, 20), new(Consumable.BoosterShovel, 1)),
        [2] = MakeOptions(new(Consumable.BoosterRocket, 1), new(Consumable.Energy, 50), new(Consumable.Coin, 50)),
        [3] = MakeOptions(new(Consumable.Coin, 100), new(Consumable.BoosterPaint, 1), new(Consumable.Energy, 100)),
        [4] = MakeOptions(new(Consumable.Energy, 20), new(Consumable.Coin, 20), new(Consumable.BoosterShovel, 1)),
        [5] = MakeOptions(new(Consumable.BoosterRocket, 1), new(Consumable.Energy, 50), new(Consumable.Coin, 50)),
        [6] = MakeOptions(new(Consumable.Coin, 100), new(Consumable.BoosterPaint, 1), new(Consumable.Energy, 100)),
    };

    private static List<List<Reward>> MakeOptions(params Reward[] prizes) =>
        [.. prizes.Select(prize => new List<Reward> { prize })];
}

/// <summary>Players of the same category are matched with each other. A limit of -1 means no limit.</summary>
public sealed class ZimoClashMatchingCategory
{
    public int towerPositionMax = -1, mainProgressMax = -1;
    public string categoryOrder = "";

    public bool CheckCategory(int towerPosition, int mainProgress) =>
        (towerPositionMax == -1 || towerPosition < towerPositionMax)
        && (mainProgressMax == -1 || mainProgress < mainProgressMax);
}
