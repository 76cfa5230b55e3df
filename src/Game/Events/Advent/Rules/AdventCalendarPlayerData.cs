namespace Zimoweave;

/// <summary>What the player has opened in an advent calendar.</summary>
[Stored("AdventCalendar")]
public sealed class AdventCalendarPlayerData : EventBaseDataWithActivation
{
    /// <summary>The opened doors, in the order in which the player has opened them.</summary>
    public List<int> OpenedDoors = [];
    public bool FinalRewardGranted, IsStartPopupShown;
    /// <summary>
    /// The day of the calendar on which the player last saw it, and the one on which they last saw the offer for all
    /// missed doors.
    /// </summary>
    public int LastCalendarShownDay, LastChanceShownDay;

    public bool IsDoorOpened(int day) => OpenedDoors.Contains(day);

    /// <summary>Doors that were opened on either device stay open.</summary>
    internal override void AddGainsFrom(SaveData other)
    {
        var theirs = (AdventCalendarPlayerData)other;
        OpenedDoors = [.. OpenedDoors.Union(theirs.OpenedDoors)];
        FinalRewardGranted |= theirs.FinalRewardGranted;
        IsStartPopupShown |= theirs.IsStartPopupShown;
    }
}
