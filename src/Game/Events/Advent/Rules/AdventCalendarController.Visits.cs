namespace Zimoweave;

// When the calendar shows itself, and when it is over.
public sealed partial class AdventCalendarController
{
    /// <summary>Not yet seen today, and there is something to do.</summary>
    private bool ShouldAutoShowToday => IsInProgress && PlayerData.LastCalendarShownDay != CalendarDay
        && (CalendarDay <= DoorCount || HasClaimableDoor || IsLastChanceActive);
    public bool ShouldShowLastChanceToday => IsLastChanceActive && PlayerData.LastChanceShownDay != CalendarDay;

    public override string BadgeText => HasClaimableDoor && PlayerData.LastCalendarShownDay != CalendarDay ? "!" : "";
    public override float? Progress => ReachableDoorCount == 0 ? null
        : Math.Min(1, (float)PlayerData.OpenedDoors.Count / ReachableDoorCount);

    public override void Open() => PopupManager.Instance.ShowPopupNow(
        PlayerData.IsStartPopupShown ? PopupType.AdventCalendar : PopupType.AdventCalendarStart,
        popupInfo: WhyOpen);

    protected override void ShowPopups()
    {
        if (CompleteIfFinished() || !ShouldAutoShowToday) return;
        if (PlayerData.IsStartPopupShown) Show(Popup, () => ShouldAutoShowToday);
        else Show(FirstPopup, () => ShouldAutoShowToday);
    }

    /// <summary>The last prize is the end, and so is the last day.</summary>
    internal bool CompleteIfFinished()
    {
        if (PlayerData.ended || !isEventActive) return false;
        PayFinalReward();
        if (!PlayerData.FinalRewardGranted && !IsPastWindow) return false;
        EndEvent();
        return true;
    }

    public void MarkStartPopupShown() => Mark(ref PlayerData.IsStartPopupShown, true);
    public void MarkLastChanceShownToday() => Mark(ref PlayerData.LastChanceShownDay, CalendarDay);
    public void MarkCalendarShownToday()
    {
        if (Mark(ref PlayerData.LastCalendarShownDay, CalendarDay)) progressChanged.Raise();
    }

    private bool Mark<T>(ref T what, T now) where T : IEquatable<T>
    {
        if (what.Equals(now)) return false;
        what = now;
        PlayerData.Save();
        return true;
    }
}
