namespace Zimoweave;

/// <summary>The features that get something from a passed level, in the order in which it is shown and flies.</summary>
public enum BonusFeatures
{
    None, Jello, HoneyJar, SeasonPassCoin, VedarudoDice, IceCream, ZodedeDariduriReworkIceCream, RushHourBurger,
    RadiviRozoFlower,
    /// <summary>The number of daily quests that the level has finished.</summary>
    Quests,
}

/// <summary>What a running event got from the level that was just passed.</summary>
/// <param name="multiplier">If above 1, the amount is shown first, and then counts up to this many times as
/// much.</param>
public sealed record LevelBonus(string icon, int amount, int multiplier = 1);

/// <summary>Lists what running events got from the level. Each event adds its own line once.</summary>
public sealed class LevelBonuses : PopupLines<BonusFeatures, LevelBonus>
{
    public static LevelBonuses Instance => App.Get<LevelBonuses>();
}
