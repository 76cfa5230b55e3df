/*
 * Shifts the start date of the running calendar so that a chosen day becomes today, and resets the
 * player's progress to match. The debug rows call SetDebugDay, which stores the shifted start in
 * the preferences and then writes it into the loaded config. Only after that do the rows edit the
 * player data, save it, update the run and refresh the popup if it is open.
 */
using System.Globalization;

namespace Zimoweave;

/// <summary>Lets testers choose which day of the calendar is today.</summary>
public sealed class AdventDebugRows : DebugRows
{
    private static AdventCalendarController Calendar => EventsManager.Get<AdventCalendarController>();

    public override void Fill(DebugPages pages)
    {
        var page = pages.LiveOps;
        page.Button(64, "Advent: Advance One Day", () => SetAdventDay(Calendar.CalendarDay + 1));
        page.Button(65, "Advent: Advance To Last Day", () => SetAdventDay(Calendar.DoorCount));
        page.Button(66, "Advent: Back To Real Dates (restart app)", AdventCalendarController.ClearDebugDay);
        page.Text(67, "Advent: Go To Day - Previous Collected", text => GoToAdventDay(text, previousCollected: true));
        page.Text(68, "Advent: Go To Day - Previous Missed", text => GoToAdventDay(text, previousCollected: false));
    }

    private static bool SetAdventDay(int day)
    {
        if (Calendar.EventData == null)
        {
            Log.Warn("[AdventCalendar] no active config - check the AdventCalendar row and that its DateStart has "
                + "passed");
            return false;
        }
        Calendar.SetDebugDay(day);
        // Forgets which days were already shown, so that nothing from before the jump counts as
        // shown for the new day.
        Calendar.PlayerData.LastCalendarShownDay = 0;
        Calendar.PlayerData.LastChanceShownDay = 0;
        SaveAndRefresh();
        return true;
    }

    private static void GoToAdventDay(string text, bool previousCollected)
    {
        if (!int.TryParse(text, out int day) || !SetAdventDay(day)) return;
        var data = Calendar.PlayerData;
        data.FinalRewardGranted = false;
        data.ended = false;
        // Uses CurrentDay and not the typed number, because SetDebugDay clamps that. If CurrentDay
        // is 5, doors 1 to 4 count as opened; if it is 1, none do.
        data.OpenedDoors = previousCollected ? [.. Enumerable.Range(1, Calendar.CurrentDay - 1)] : [];
        SaveAndRefresh();
    }

    private static void SaveAndRefresh()
    {
        Calendar.PlayerData.Save();
        Calendar.UpdateRun();
        Calendar.progressChanged.Raise();
        App.Current.Root.Find<AdventCalendarPopup>()?.Refresh();
    }
}

// For testers: moves the start of the calendar.
public sealed partial class AdventCalendarController
{
    private const string DebugStartKey = "AdventCalendarDebugStartDate";

    /// <summary>
    /// Moves the run so that the given day is today. This also holds after the next start of the game.
    /// </summary>
    public void SetDebugDay(int day)
    {
        if (!DebugLogger.IsDebugActive || EventData is not { } config) return;
        int dayCount = Math.Max(config.DoorCount, config.ExpectedDayCount);
        // Day 1 starts today and day 5 starts four days ago. Numbers outside 1 to dayCount move to
        // the nearest end.
        var start = Util.DateUtcNow.Date.AddDays(1 - Math.Clamp(day, 1, dayCount));
        Preferences.Current.Set(DebugStartKey, string.Create(CultureInfo.InvariantCulture,
            $"{config.Version}|{start.Ticks}|{dayCount}"));
        ApplyDebugStartDate(config);
    }

    /// <summary>Goes back to the real dates, from the next start of the game on.</summary>
    public static void ClearDebugDay() => Preferences.Current.Delete(DebugStartKey);

    /// <summary>
    /// Changes the dates of the given config in place and returns that same object. Deleting the
    /// stored key therefore doesn't restore dates that were already overwritten.
    /// </summary>
    private static AdventCalendar ApplyDebugStartDate(AdventCalendar config)
    {
        if (!DebugLogger.IsDebugActive) return config;
        string[] stored = Preferences.Current.GetString(DebugStartKey).Split('|');
        // A start stored for another config version is ignored, so it can't shift a different
        // calendar.
        if (stored is not [var version, var start, var days] || version != $"{config.Version}") return config;
        int dayCount = Math.Max(int.Parse(days, CultureInfo.InvariantCulture), config.DoorCount);
        var dates = config.CustomConditions!;
        dates.DateStart = new(long.Parse(start, CultureInfo.InvariantCulture), DateTimeKind.Utc);
        dates.DateEnd = dates.DateStart.AddDays(dayCount);
        return config;
    }
}
