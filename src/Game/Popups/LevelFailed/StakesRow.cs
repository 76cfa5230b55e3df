namespace Zimoweave;

/// <summary>
/// Shows everything that would be lost, with the streaks at the bottom. Empty if nothing is at stake.
/// </summary>
public sealed class StakesRow : TileRows
{
    public bool IsEmpty => Children.Count == 0;

    public StakesRow() : this(Stakes.Instance.GetStakes()) { }

    public StakesRow(IEnumerable<Stake> stakes)
        : base(stakes.Where(stake => stake is { MakeStreak: null, MakeBar: null })
            .Select(stake => new SmallTile(stake.icon, stake.amount)))
    {
        foreach (var stake in stakes)
        {
            if (stake.MakeStreak is { } makeStreak)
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
