namespace Zimoweave;

/// <summary>What may be lost with a level, in the order in which it is shown.</summary>
public enum StakeKind
{
    HotStreak, BonusCoins, TimedReward, Race, HoneyJars, HoneyStreak, Lava, Leaderboard, SeasonPass, Dice,
    Submarine, Rocket,
    IceCream, Cones, ConeStreak, RushHour, Flowers, FlowerStreak,
}

/// <summary>Something that the player loses by giving up.</summary>
public sealed record Stake(string icon, string amount);

/// <summary>What the player would lose by leaving the level now. Each event adds its line once.</summary>
public sealed class Stakes : Lines<StakeKind, Stake>
{
    public static Stakes Instance => App.One<Stakes>();

    public Stakes()
    {
        var game = GameManager.Instance;
        Add(StakeKind.BonusCoins,
            () => game.bonusLevelElements > 0 ? new("coin", Numbers.Written(game.bonusLevelElements)) : null);
        Add(StakeKind.TimedReward, () => game.levelStats.IsMode(GameMode.Timed) ? new("wrapped-gift", "1") : null);
    }
}

/// <summary>The list of what would be lost; nothing when there is nothing to lose.</summary>
public sealed class StakesRow() : TileRows(Stakes.Instance.Now().Select(s => new SmallTile(s.icon, s.amount)))
{
    public bool IsEmpty => Tiles.Count == 0;
}
