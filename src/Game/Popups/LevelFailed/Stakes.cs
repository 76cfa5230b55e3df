namespace Zimoweave;

/// <summary>What may be lost with a level, in the order in which it is shown.</summary>
public enum StakeKind
{
    Lava, HotStreak, BonusCoins, TimedReward, Race, HoneyJars, HoneyStreak, Leaderboard, SeasonPass, Dice, DicePoints,
    Submarine, Rocket, IceCream, Cones, ConeStreak, RushHour, Flowers, FlowerStreak,
}

/// <summary>Something that the player loses by giving up.</summary>
public sealed record Stake(string icon, string amount)
{
    /// <summary>A streak that would fall back to its first step.</summary>
    public Func<MultiplierTiers>? Streak { get; init; }
    /// <summary>The levels won in a row have a bar of their own.</summary>
    public Func<HotStreakProgressBar?>? Bar { get; init; }
    public bool IsStreak { get => field || Streak != null || Bar != null; init; }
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

    /// <summary>What is worth a word: anything else is only shown beside it.</summary>
    public bool AreHigh(params StakeKind[] also) => Now(kind => kind is StakeKind.Lava or StakeKind.Race
        or StakeKind.HoneyJars or StakeKind.Leaderboard or StakeKind.SeasonPass or StakeKind.Submarine
        or StakeKind.Rocket || also.Contains(kind)).Length > 0;
}

/// <summary>The list of what would be lost, streaks below; nothing when there is nothing to lose.</summary>
public sealed class StakesRow : TileRows
{
    public bool IsEmpty => Children.Count == 0;

    public StakesRow(Func<Stake, bool> which) : this(AtStake(_ => true).Where(which)) { }

    public StakesRow(params StakeKind[] only) : this(AtStake(only.Contains)) { }

    /// <summary>Nothing hangs on a lesson's board, nor on one without an end.</summary>
    private static Stake[] AtStake(Func<StakeKind, bool> which) =>
        Game.IsTutorial || Game.Mode.RefillsBoard ? [] : Stakes.Instance.Now(which);

    private StakesRow(IEnumerable<Stake> all)
        : base(all.Where(stake => stake is { Streak: null, Bar: null })
            .Select(stake => new SmallTile(stake.icon, stake.amount)))
    {
        foreach (var stake in all)
            if (stake.Streak is { } streak)
                Add(new Node { Layout = Layout.Row(16), Children = [new Icon(stake.icon, 76), streak().AtStake()] });
            else if (stake.Bar?.Invoke() is { } bar) Add(bar.AtStake());
    }

    /// <summary>The player goes on: the streaks on this popup stand again. False when none had fallen.</summary>
    public static bool Restore(PopupBase popup) =>
        popup.All<MultiplierTiers>().Count(streak => streak.PlayRestoreToOriginalRank())
        + popup.All<HotStreakProgressBar>().Count(bar => bar.ShiftStreak()) > 0;
}

/// <summary>
/// First the streaks that would break. Who wants to give up all the same sees what else there is to lose, and is asked
/// once more.
/// </summary>
public sealed class StakesInTurn : Node
{
    private readonly StakesRow streaks = new(stake => stake.IsStreak),
        others = new(Stakes.Instance.AreHigh() ? stake => !stake.IsStreak : _ => false);
    private bool streakDismissed;

    public bool IsEmpty => streaks.IsEmpty && others.IsEmpty;

    public StakesInTurn()
    {
        (Layout, Active) = (Layout.Column(30), !IsEmpty);
        Show(streaks.IsEmpty ? others : streaks);
    }

    private void Show(StakesRow row) => Refill(row.IsEmpty ? [] : [new Words(Text.Misc("you_would_lose")), row]);

    /// <summary>False: the player has seen everything.</summary>
    public bool Dismiss()
    {
        if (streakDismissed || streaks.IsEmpty) return false;
        streakDismissed = true;
        Start(SwitchStreakToBonus());
        return true;
    }

    private Steps SwitchStreakToBonus()
    {
        using var quiet = BlockInput("what else there is to lose");
        yield return this.FadeOut(.2f);
        Active = !others.IsEmpty;
        Show(others);
        yield return this.FadeIn(.2f);
    }
}
