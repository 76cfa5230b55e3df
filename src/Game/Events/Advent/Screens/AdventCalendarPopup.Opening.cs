namespace Zimoweave;

// Opens windows and shows what was behind them. The player already has these rewards, so a tap may speed everything up.
public sealed partial class AdventCalendarPopup
{
    /// <summary>
    /// The rewards of a purchase that the player hasn't seen yet. If the calendar closes before that, they are shown
    /// afterwards.
    /// </summary>
    private RewardParam? unseenRewards;

    /// <summary>Hides the title and the buttons while the player looks at a window, or shows them again.</summary>
    private void ShowControls(bool isSeen, float seconds)
    {
        foreach (var part in new[] { title, info, footer })
        {
            part.Touchable = isSeen;
            part.FadeTo(isSeen ? 1 : 0, seconds);
        }
    }

    /// <summary>
    /// Keeps the player from leaving before the reward was shown. Popups over the calendar can still be closed.
    /// </summary>
    private InputBlock BlockLeaving() => BlockInput("advent_calendar_unlock", this);

    private Steps OpenWindow(int number, List<Reward> found)
    {
        using (BlockLeaving())
        {
            using (new FastForward(this))
            {
                ShowControls(false, .2f);
                yield return house.FlyTo(number);
                signs[number].Active = false;
                AudioManager.Instance.PlaySound(AudioType.Advent_WindowOpens);
                yield return house[number].OpenUp();
            }
            yield return Start(ShowRewards(found, house[number]));
            Refresh();
            using (new FastForward(this))
            {
                ShowControls(true, .3f);
                yield return house.FlyBack();
            }
        }
        yield return Start(GiveFinalPrize());
    }

    private Steps ShowRewards(List<Reward> found, Node from)
    {
        var seen = ClaimedRewards.Show(this, found, from);
        unseenRewards = null;
        yield return Wait.Until(() => seen.Ended);
    }

    // ---- doors without a window
    internal void OnDoorTapped() =>
        Claim(() => OpenSimpleDoor(Advent.CurrentDay, () => Advent.OpenDoor(Advent.CurrentDay)));

    /// <summary>Buys a missed door at once, without asking again.</summary>
    internal void OnBuyTapped(int number) => Claim(() => BuyDoor(number));

    private void BuyDoor(int number)
    {
        if (Util.IsInternetEnabled && !AdventCalendarController.CanAffordCoins(Advent.MissedDoorCost))
            ShopDoor.Open();
        else OpenSimpleDoor(number, () => Advent.BuyMissedDoor(number));
    }

    private void OpenSimpleDoor(int number, Func<List<Reward>?> open)
    {
        if (currentShow is { Ended: false }) return;
        if (Util.IsInternetEnabled && open() is { } found) currentShow = Start(ShowFound(found, simpleDoors[number]));
        else Refresh();
    }

    private Steps ShowFound(List<Reward> found, Node from)
    {
        Refresh();
        using (BlockLeaving()) yield return Start(ShowRewards(found, from));
        yield return Start(GiveFinalPrize());
    }

    /// <summary>
    /// Shows doors that were bought. For a single one the camera moves to its window; several open side by side.
    /// </summary>
    internal void Show(IReadOnlyList<int> doors, List<Reward> rewards, bool forMoney)
    {
        unseenRewards = new(rewards) { purchased = forMoney };
        currentShow?.End();
        bool opensOneWindow = doors.Count == 1 && !forMoney;
        currentShow = Start(opensOneWindow ? OpenWindow(doors[0], rewards) : OpenMany(doors));
    }

    private Steps OpenMany(IReadOnlyList<int> doors)
    {
        using (BlockLeaving())
        using (new FastForward(this))
        {
            ShowControls(false, .2f);
            AudioManager.Instance.PlaySound(AudioType.Advent_WindowOpens);
            Tween? last = null;
            foreach (int door in doors.Except(simpleDoors.Keys))
            {
                signs[door].Active = false;
                last = house[door].OpenUp();
                yield return Wait.Seconds(.12f);
            }
            yield return last;
        }
        Refresh();
        ShowControls(true, .3f);
        yield return Start(ShowBought());
        yield return Start(GiveFinalPrize());
    }

    private Steps ShowBought()
    {
        if (unseenRewards is not { } gift) yield break;
        unseenRewards = null;
        yield return Start(ShowOver(PopupType.Reward, gift));
    }

    /// <summary>Shows the rewards without the calendar, because it is closed or about to close.</summary>
    internal static void ShowLater(RewardParam gift) =>
        PopupManager.Instance.ShowPopupLater(PopupType.Reward, gift);

    /// <summary>
    /// If all doors are open: lights the lamps up to the star, shows the final prize and closes the calendar.
    /// </summary>
    private Steps GiveFinalPrize()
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
