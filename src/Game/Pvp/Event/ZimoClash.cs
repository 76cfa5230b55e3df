namespace Zimoweave;

/// <summary>
/// The event in which players fight duels for a few days. Each win takes the player one tower higher and adds a prize
/// to the chest, which opens on the last tower.
/// </summary>
public sealed class ZimoClash : ZimoEventConfig
{
    /// <summary>The fee for a duel. Duels are free until the first one has been won.</summary>
    public Reward costPerLevel;
    /// <summary>
    /// The price in coins of keeping a streak after a loss. The first price is for a streak of one win; the last one
    /// also applies to all longer streaks. Without prices, a streak can't be kept for coins.
    /// </summary>
    public List<int>? resetStreakCost;
    /// <summary>The categories that decide whom the player is matched with. The first one that fits is used.</summary>
    public List<ZimoClashMatchingCategory>? matchingCategories;
    /// <summary>
    /// The options of which the player chooses one after a win, by the number of the tower that was reached. Each
    /// option is a list of rewards.
    /// </summary>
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

/// <summary>
/// A group of players of similar strength, who are matched with each other. A player belongs to it if their tower and
/// their next level are below the limits. -1 means no limit.
/// </summary>
public sealed class ZimoClashMatchingCategory
{
    public int towerPositionMax = -1, mainProgressMax = -1;
    /// <summary>
    /// What the server gets with the player's search: the numbers of suitable categories, separated by commas. The
    /// first one is the player's own.
    /// </summary>
    public string categoryOrder = "";

    public bool CheckCategory(int towerPosition, int mainProgress) =>
        (towerPositionMax == -1 || towerPosition < towerPositionMax)
        && (mainProgressMax == -1 || mainProgress < mainProgressMax);
}
