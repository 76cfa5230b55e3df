namespace Zimoweave;

/// <summary>What may be lost with a level, in the order in which it is shown.</summary>
public enum StakeKind
{
    Lava, LavaTreasure, HotStreak, BonusCoins, TimedReward, Race, HoneyJars, HoneyStreak, Leaderboard, SeasonPass, Dice,
    DicePoints, Submarine, Rocket, IceCream, Cones, ConeStreak, RushHour, Flowers, FlowerStreak,
}

/// <summary>Something that the player loses by giving up.</summary>
public sealed record Stake(string icon, string amount)
{
    /// <summary>A streak that would fall back to its first step.</summary>
    public Func<MultiplierTiers>? Streak { get; init; }
}

/// <summary>What the player would lose by leaving the level now. Each event adds its line once.</summary>
public sealed class Stakes : Lines<StakeKind, Stake>
{
    public static Stakes Instance => App.One<Stakes>();

    public Stakes()
    {
        Add(StakeKind.BonusCoins,
            () => Game.levelStats.ExtraCoins is > 0 and var coins ? new("coin", Numbers.Written(coins)) : null);
        Add(StakeKind.TimedReward, () => Game.levelStats.IsMode(GameMode.Timed) ? new("wrapped-gift", "1") : null);
    }
}

/// <summary>The list of what would be lost, streaks below; nothing when there is nothing to lose.</summary>
public sealed class StakesRow : TileRows
{
    public bool IsEmpty => Children.Count == 0;

    /// <summary>Nothing hangs on a lesson's board, nor on one without an end.</summary>
    public StakesRow() : this(Game.IsTutorial || Game.Mode.RefillsBoard ? [] : Stakes.Instance.Now()) { }

    private StakesRow(Stake[] all)
        : base(all.Where(stake => stake.Streak == null).Select(stake => new SmallTile(stake.icon, stake.amount)))
    {
        foreach (var stake in all)
            if (stake.Streak is { } streak)
                Add(new Node { Layout = Layout.Row(16), Children = [new Icon(stake.icon, 76), streak().AtStake()] });
    }
}
