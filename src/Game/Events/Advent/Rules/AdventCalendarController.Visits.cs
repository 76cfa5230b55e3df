namespace Zimoweave;

// When the calendar opens by itself, and when it ends.
public sealed partial class AdventCalendarController
{
    /// <summary>True if the player hasn't seen the calendar today, and there is something to do in it.</summary>
    private bool ShouldAutoShowToday => IsInProgress && PlayerData.LastCalendarShownDay != CalendarDay
        && (CalendarDay <= DoorCount || HasClaimableDoor || IsLastChanceActive);
    public bool ShouldShowLastChanceToday => IsLastChanceActive && PlayerData.LastChanceShownDay != CalendarDay;

    public override string BadgeText => HasClaimableDoor && PlayerData.LastCalendarShownDay != CalendarDay ? "!" : "";
    public override float? Progress => ReachableDoorCount == 0 ? null
        : Math.Min(1, (float)PlayerData.OpenedDoors.Count / ReachableDoorCount);

    public override void Open() => PopupManager.Instance.ShowPopupNow(
        PlayerData.IsStartPopupShown ? PopupType.AdventCalendar : PopupType.AdventCalendarStart,
        popupInfo: OpenReason);

    protected override void ShowPopups()
    {
        if (CompleteIfFinished() || !ShouldAutoShowToday) return;
        if (PlayerData.IsStartPopupShown) Show(PopupName, () => ShouldAutoShowToday);
        else Show(IntroPopupName, () => ShouldAutoShowToday);
    }

    /// <summary>
    /// Pays the final prize if it is due. Then ends the event if the final prize is paid or the last day is over, and
    /// returns true if it has ended now.
    /// </summary>
    internal bool CompleteIfFinished()
    {
        if (PlayerData.ended || !isEventActive) return false;
        PayFinalReward();
        if (!PlayerData.FinalRewardGranted && !IsPastWindow) return false;
        EndEvent();
        return true;
    }

    public void MarkStartPopupShown() => SetAndSave(ref PlayerData.IsStartPopupShown, true);
    public void MarkLastChanceShownToday() => SetAndSave(ref PlayerData.LastChanceShownDay, CalendarDay);
    public void MarkCalendarShownToday()
    {
        if (SetAndSave(ref PlayerData.LastCalendarShownDay, CalendarDay)) progressChanged.Raise();
    }

    private bool SetAndSave<T>(ref T stored, T value) where T : IEquatable<T>
    {
        if (stored.Equals(value)) return false;
        stored = value;
        PlayerData.Save();
        return true;
    }
}
