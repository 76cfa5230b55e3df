namespace Zimoweave;

/// <summary>Whose points a passed level gives, in the order in which they are shown, and fly.</summary>
public enum BonusFeatures
{
    None, Jello, HoneyJar, SeasonPassCoin, VedarudoDice, IceCream, ZodedeDariduriReworkIceCream, RushHourBurger,
    RadiviRozoFlower,
    /// <summary>How many quests of the day it finished.</summary>
    Quests,
}

/// <summary>What a running event got from the level that was just passed.</summary>
/// <param name="multiplier">Above 1: the amount is counted up to so many times itself.</param>
public sealed record LevelBonus(string icon, int amount, int multiplier = 1);

/// <summary>What running events got from the level. Each event adds its line once.</summary>
public sealed class LevelBonuses : Lines<BonusFeatures, LevelBonus>
{
    public static LevelBonuses Instance => App.One<LevelBonuses>();
}
