namespace Zimoweave;

/// <summary>Introduces the calendar once. After that its button opens the house directly.</summary>
public sealed class AdventCalendarStartPopup() : EventStartPopup(EventName.AdventCalendar, "advent_calendar_description")
{
    private static AdventCalendarController Advent => EventsManager.Get<AdventCalendarController>();

    public override string Spec => Advent.NameForReports;
    protected override Node Picture => new PictureWindow(700, AdventPicture.Make(Advent.ThemeName, Advent.DoorCount));
    protected override TimeLeft Time => TimeLeft.InDays(Advent);
    protected override bool ContinuesOnClose => true;
    protected override (string Text, Action Lead) MainButton =>
        ("continue", () => { if (Advent.IsInProgress) Advent.Open(); });
    protected override void AfterOnSnow(object? param) => Advent.MarkStartPopupShown();
}

internal static class AdventPicture
{
    /// <summary>Creates a picture of the house in which some windows are already open.</summary>
    public static Node Make(string theme, int days)
    {
        var house = new AdventHouse(AdventLook.Of(theme), days) { LitLamps = 1, Padding = new(0, 14, 0, 30) };
        foreach (var window in house.Windows) window.Open = window.Day is 2 or 7 or 15 or 22 ? 1 : 0;
        return house;
    }
}
