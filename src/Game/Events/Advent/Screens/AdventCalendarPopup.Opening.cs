namespace Zimoweave;

// Opens windows and shows what was behind them. The player already has these rewards, so a tap may speed everything up.
public sealed partial class AdventCalendarPopup
{
    /// <summary>
    /// The rewards of a purchase that the player hasn't seen yet. If the calendar closes before that, they are shown
    /// afterwards.
    /// </summary>
    private RewardParam? unseenRewards;
    public override IEnumerable<Reward> UnshownRewards => unseenRewards?.rewards.classicRewards ?? [];

    /// <summary>Hides the title and the buttons while the player looks at a window, or shows them again.</summary>
    private void ShowControls(bool isVisible, float seconds)
    {
        foreach (var control in new[] { title, infoButton, footer })
        {
            control.Touchable = isVisible;
            control.FadeTo(isVisible ? 1 : 0, seconds);
        }
    }

    /// <summary>
    /// Keeps the player from leaving before the reward was shown. Popups over the calendar can still be closed.
    /// </summary>
    private InputBlock BlockLeaving() => BlockInput("advent_calendar_unlock", this);

    private Steps OpenWindow(int day, List<Reward> rewards)
    {
        using (BlockLeaving())
        {
            using (new FastForward(this))
            {
                ShowControls(false, .2f);
                yield return house.ZoomIn(day);
                slots[day].HideSign();
                AudioManager.Instance.PlaySound(AudioType.Advent_WindowOpens);
                yield return house[day].OpenUp();
            }
            yield return Start(ShowRewards(rewards, house[day]));
            Refresh(fillsBar: true);
            using (new FastForward(this))
            {
                ShowControls(true, .3f);
                yield return house.ZoomOut();
            }
        }
        yield return Start(ShowFinalReward());
    }

    private Steps ShowRewards(List<Reward> rewards, Node source)
    {
        var animation = ClaimedRewards.Show(this, rewards, source);
        unseenRewards = null;
        yield return Wait.Until(() => animation.Ended);
    }

    /// <summary>
    /// Shows doors that were bought. If a single one was bought with coins, the camera moves to its window. Otherwise
    /// all windows open without that.
    /// </summary>
    internal void ShowPurchase(IReadOnlyList<int> days, List<Reward> rewards, bool isPaidWithMoney)
    {
        unseenRewards = new(rewards) { purchased = isPaidWithMoney };
        currentAnimation?.End();
        bool opensOneWindow = days.Count == 1 && !isPaidWithMoney;
        currentAnimation = Start(opensOneWindow ? OpenWindow(days[0], rewards) : OpenWindows(days));
    }

    private Steps OpenWindows(IReadOnlyList<int> days)
    {
        using (BlockLeaving())
        using (new FastForward(this))
        {
            ShowControls(false, .2f);
            lastChanceButton.Active = false;  // now, because the house moves, and the offer still covers it
            AudioManager.Instance.PlaySound(AudioType.Advent_WindowOpens);
            Tween? lastOpening = null;
            foreach (int day in days)
            {
                slots[day].HideSign();
                lastOpening = house[day].OpenUp();
                yield return Wait.Seconds(.12f);
            }
            yield return lastOpening;
            Refresh(fillsBar: true);
            ShowControls(true, .3f);
            yield return Wait.Seconds(FillSeconds);
        }
        yield return Start(ShowPurchasedRewards());
        yield return Start(ShowFinalReward());
    }

    private Steps ShowPurchasedRewards()
    {
        if (unseenRewards is not { } rewards) yield break;
        unseenRewards = null;
        yield return Start(ShowOver(PopupType.Reward, rewards));
    }

    /// <summary>Shows the rewards without the calendar, because it is closed or about to close.</summary>
    internal static void ShowLater(RewardParam rewards) =>
        PopupManager.Instance.ShowPopupLater(PopupType.Reward, rewards);

    /// <summary>
    /// If all doors are open: lights the lamps up to the star, shows the final prize and closes the calendar.
    /// </summary>
    private Steps ShowFinalReward()
    {
        if (Advent.CollectPendingFinalReward() is not { } prize) yield break;
        using (BlockLeaving())
        using (new FastForward(this))
        {
            AudioManager.Instance.PlaySound(AudioType.Advent_HouseLightsUp);
            yield return house.LightUp();
        }
        Refresh();
        yield return Start(ShowOver(PopupType.Reward, new RewardParam([prize])));
        Close();
    }
}
