namespace Zimoweave;

/// <summary>
/// Shows the streaks that would be lost. If the player still wants to give up, it shows everything else that would be
/// lost, and the player is asked once more. In a level with a clock the player is asked only once, and sees everything.
/// </summary>
public sealed class StakesInTurn : Node
{
    /// <summary>What is shown first, and what follows if the player still wants to give up.</summary>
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

    private void Show(StakesRow row)
    {
        if (row.IsEmpty) ReplaceChildren();
        else ReplaceChildren(new PopupText(Text.Misc("you_would_lose")), row);
    }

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
