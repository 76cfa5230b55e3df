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
    public Func<MultiplierTiers>? MakeStreak { get; init; }
    /// <summary>Creates the bar for levels won in a row.</summary>
    public Func<HotStreakProgressBar?>? MakeBar { get; init; }
    public bool IsStreak { get => field || MakeStreak != null || MakeBar != null; init; }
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
