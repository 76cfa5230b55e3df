namespace Zimoweave;

/// <summary>The things that the player may lose with a level, in the order in which they are shown.</summary>
public enum StakeKind
{
    Lava, HotStreak, BonusCoins, TimedReward, Race, HoneyJars, HoneyStreak, Leaderboard, SeasonPass, Dice, DicePoints,
    Submarine, Rocket, IceCream, Cones, ConeStreak, RushHour, Flowers, FlowerStreak,
}

/// <summary>Something that the player loses by giving up.</summary>
public sealed record Stake(string icon, string amount)
{
    /// <summary>Returns null if the amount is 0.</summary>
    public static Stake? Of(string icon, int amount) => amount > 0 ? new(icon, Numbers.Format(amount)) : null;

    /// <summary>Creates the display of a streak that would fall back to its first step.</summary>
    public Func<MultiplierTiers>? Streak { get; init; }
    /// <summary>Creates the bar for levels won in a row.</summary>
    public Func<HotStreakProgressBar?>? MakeBar { get; init; }
    public bool IsStreak { get => field || Streak != null || MakeBar != null; init; }
}

/// <summary>Lists what the player would lose by leaving the level now. Each event adds its own line once.</summary>
public sealed class Stakes : PopupLines<StakeKind, Stake>
{
    public static Stakes Instance => App.Get<Stakes>();

    public Stakes()
    {
        Add(StakeKind.BonusCoins, () => Stake.Of("coin", Game.levelStats.ExtraCoins));
        Add(StakeKind.TimedReward, () => Game.levelStats.IsMode(GameMode.Timed) ? new("wrapped-gift", "1") : null);
    }

    /// <summary>
    /// Returns everything that is at stake. All popups show the same. Prizes that only this level would have given are
    /// no reason to stay, so they are shown only beside other things. Nothing is at stake in a tutorial or on an
    /// endless board.
    /// </summary>
    public Stake[] GetStakes()
    {
        if (Game.IsTutorial || Game.Mode.RefillsBoard) return [];
        var stakes = GetLines();
        bool hasReasonToStay = GetLines(kind => kind is not (StakeKind.RushHour or StakeKind.Flowers))
            .Any(stake => !stake.IsStreak);
        return hasReasonToStay ? stakes : [.. stakes.Where(stake => stake.IsStreak)];
    }
}

/// <summary>
/// Shows everything that would be lost, with the streaks at the bottom. Empty if nothing is at stake.
/// </summary>
public sealed class StakesRow : TileRows
{
    public bool IsEmpty => Children.Count == 0;

    public StakesRow() : this(Stakes.Instance.GetStakes()) { }

    public StakesRow(IEnumerable<Stake> stakes)
        : base(stakes.Where(stake => stake is { Streak: null, MakeBar: null })
            .Select(stake => new SmallTile(stake.icon, stake.amount)))
    {
        foreach (var stake in stakes)
        {
            if (stake.Streak is { } makeStreak)
            {
                Node[] parts = [new Icon(stake.icon, 76), makeStreak().WithLossWarning()];
                Add(new Node { Layout = Layout.Row(16), Children = parts });
            }
            else if (stake.MakeBar?.Invoke() is { } bar) Add(bar.WithLossWarning());
        }
    }

    /// <summary>
    /// Shows the streaks on this popup as safe again, because the player continues. False if none had been shown as
    /// lost.
    /// </summary>
    public static bool RestoreStreaks(PopupBase popup)
    {
        bool anyRestored = false;
        foreach (var streak in popup.All<MultiplierTiers>()) anyRestored |= streak.PlayRestoreToOriginalRank();
        foreach (var bar in popup.All<HotStreakProgressBar>()) anyRestored |= bar.ShiftStreak();
        return anyRestored;
    }
}

/// <summary>
/// Shows the streaks that would be lost. If the player still wants to give up, it shows everything else that would be
/// lost, and the player is asked once more. In a level with a clock the player is asked only once, and sees everything.
/// </summary>
public sealed class StakesInTurn : Node
{
    private readonly StakesRow streaks, otherStakes;
    private bool streakDismissed;

    public bool IsEmpty => streaks.IsEmpty && otherStakes.IsEmpty;

    public StakesInTurn()
    {
        var stakes = Stakes.Instance.GetStakes();
        bool isAskedOnce = Game.Mode.RunsAgainstClock;
        streaks = new StakesRow(stakes.Where(stake => isAskedOnce || stake.IsStreak));
        otherStakes = new StakesRow(stakes.Where(stake => !stake.IsStreak));
        Layout = Layout.Column(30);
        Active = !IsEmpty;
        Show(streaks.IsEmpty ? otherStakes : streaks);
    }

    private void Show(StakesRow row) => Refill(row.IsEmpty ? [] : [new PopupText(Text.Misc("you_would_lose")), row]);

    /// <summary>Shows what else would be lost. False if the player has seen everything already.</summary>
    public bool ShowNext()
    {
        if (streakDismissed || streaks.IsEmpty) return false;
        streakDismissed = true;
        Start(SwitchStreakToBonus());
        return true;
    }

    private Steps SwitchStreakToBonus()
    {
        using var inputBlock = BlockInput("what else there is to lose");
        yield return this.FadeOut(.2f);
        Active = !otherStakes.IsEmpty;
        Show(otherStakes);
        yield return this.FadeIn(.2f);
    }
}
