namespace Zimoweave;

/// <summary>
/// Shows the streaks that would be lost. If the player still wants to give up, it shows everything else that would be
/// lost, and the player is asked once more. In a level with a clock the player is asked only once, and sees everything.
/// </summary>
public sealed class StakesInTurn : Node
{
    /// <summary>
    /// What is shown first, and what follows if the player still wants to give up. In a level with a clock, the first
    /// row holds everything.
    /// </summary>
    private readonly StakesRow firstStakes, laterStakes;
    private bool streakDismissed;

    public bool IsEmpty => firstStakes.IsEmpty && laterStakes.IsEmpty;

    public StakesInTurn()
    {
        var stakes = Stakes.Instance.GetStakes();
        bool isAskedOnce = Game.Mode.RunsAgainstClock;
        firstStakes = new StakesRow(stakes.Where(stake => isAskedOnce || stake.IsStreak));
        laterStakes = new StakesRow(stakes.Where(stake => !stake.IsStreak));
        Layout = Layout.Column(30);
        Active = !IsEmpty;
        Show(firstStakes.IsEmpty ? laterStakes : firstStakes);
    }

    private void Show(StakesRow row)
    {
        if (row.IsEmpty) ReplaceChildren();
        else ReplaceChildren(new PopupText(Text.Misc("you_would_lose")), row);
    }

    /// <summary>
    /// Replaces the streaks by what else would be lost. If only streaks are at stake, nothing takes their place, but
    /// the player is still asked once more.
    /// </summary>
    /// <returns>False if no streaks were on display, so that the player needn't be asked again.</returns>
    public bool ShowNext()
    {
        if (streakDismissed || firstStakes.IsEmpty) return false;
        streakDismissed = true;
        Start(SwitchStreakToBonus());
        return true;
    }

    private Steps SwitchStreakToBonus()
    {
        using var inputBlock = BlockInput("what else there is to lose");
        yield return FadeOut(.2f);
        Active = !laterStakes.IsEmpty;
        Show(laterStakes);
        yield return FadeIn(.2f);
    }
}
