namespace Zimoweave;

/// <summary>Introduces the calendar once. After that its button opens the house directly.</summary>
public sealed class AdventCalendarStartPopup() : EventStartPopup(EventName.AdventCalendar, "advent_calendar_description")
{
    private static AdventCalendarController Advent => EventsManager.Get<AdventCalendarController>();

    public override string Spec => Advent.NameForReports;
    protected override Node Picture => new PictureWindow(700, AdventPicture.Make(Advent.ThemeName));
    protected override TimeLeft Time => TimeLeft.InDays(Advent);
    protected override bool ContinuesOnClose => true;
    protected override (string Text, Action Lead) MainButton =>
        ("continue", () => { if (Advent.IsInProgress) Advent.Open(); });
    protected override void AfterOnSnow(object? param) => Advent.MarkStartPopupShown();
}

internal static class AdventPicture
{
    /// <summary>Creates a picture of the house in which some windows are already open.</summary>
    public static Node Make(string theme)
    {
        var house = new AdventHouse(AdventLook.Of(theme)) { LitLamps = 1, Padding = new(0, 14, 0, 30) };
        foreach (int day in (int[])[7, 2, 15, 22]) house[day].Open = 1;
        return house;
    }
}
