namespace Zimoweave;

/// <summary>
/// Some days in which duels are played. Each win is a tower higher and brings a prize into the chest, which opens on
/// the last one.
/// </summary>
public sealed class ZimoClash : ZimoEventConfig
{
    /// <summary>For each duel but the first one of a climb.</summary>
    public Reward costPerLevel;
    /// <summary>Coins for a streak that was lost, by its length. None: it can't be kept.</summary>
    public List<int>? resetStreakCost;
    /// <summary>The first one that fits says whom the player meets.</summary>
    public List<ZimoClashMatchingCategory>? matchingCategories;
    /// <summary>By the tower that was reached: prizes of which one can be chosen.</summary>
    public Dictionary<int, List<List<Reward>>> towerRowardPool = new()
    {
        [1] = Choice(new(Consumable.Energy, 20), new(Consumable.Coin, 20), new(Consumable.BoosterShovel, 1)),
        [2] = Choice(new(Consumable.BoosterRocket, 1), new(Consumable.Energy, 50), new(Consumable.Coin, 50)),
        [3] = Choice(new(Consumable.Coin, 100), new(Consumable.BoosterPaint, 1), new(Consumable.Energy, 100)),
        [4] = Choice(new(Consumable.Energy, 20), new(Consumable.Coin, 20), new(Consumable.BoosterShovel, 1)),
        [5] = Choice(new(Consumable.BoosterRocket, 1), new(Consumable.Energy, 50), new(Consumable.Coin, 50)),
        [6] = Choice(new(Consumable.Coin, 100), new(Consumable.BoosterPaint, 1), new(Consumable.Energy, 100)),
    };

    private static List<List<Reward>> Choice(params Reward[] prizes) =>
        [.. prizes.Select(prize => new List<Reward> { prize })];
}

/// <summary>Players of one category meet each other. -1 is no bound.</summary>
public sealed class ZimoClashMatchingCategory
{
    public int towerPositionMax = -1, mainProgressMax = -1;
    public string categoryOrder = "";

    public bool CheckCategory(int towerPosition, int mainProgress) =>
        (towerPositionMax == -1 || towerPosition < towerPositionMax)
        && (mainProgressMax == -1 || mainProgress < mainProgressMax);
}
