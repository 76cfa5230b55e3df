namespace Zimoweave;

/// <summary>What may be lost with a level, in the order in which it is shown.</summary>
public enum StakeKind
{
    HotStreak, BonusCoins, TimedReward, Race, HoneyJars, HoneyStreak, Lava, Leaderboard, SeasonPass, Dice, Submarine, Rocket,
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
        Add(StakeKind.BonusCoins, () => GameManager.Instance.bonusLevelElements is > 0 and var coins ? new("coin", Numbers.Written(coins)) : null);
        Add(StakeKind.TimedReward, () => GameManager.Instance.levelStats.IsMode(GameMode.Timed) ? new("wrapped-gift", "1") : null);
    }
}

/// <summary>The list of what would be lost, as small tiles; nothing when there is nothing to lose.</summary>
public sealed class StakesRow : Node
{
    public bool IsEmpty => Children.Count == 0;

    public StakesRow()
    {
        Layout = Layout.Column(20);
        Children = [.. Stakes.Instance.Now().Chunk(4).Select(row => new Node { Layout = Layout.Row(20), Children = [.. row.Select(Tile)] })];
    }

    private static Box Tile(Stake stake) => new()
    {
        Width = 170, Height = 180, Radius = 36, Fill = Palette.Mist, Layout = Layout.Column(0),
        Children = [new Icon(stake.icon, 96), new Label(stake.amount) { FontSize = 46, Weight = 800 }],
    };
}
