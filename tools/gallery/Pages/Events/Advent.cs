/*
 * Shows the Advent calendar in two ways: the house alone, and the popup of the event with its
 * saved data. OpenHouse makes a house and sets its windows directly, without the event.
 * OpenCalendar sets the date, coins and opened doors and then shows a popup. OpenCalendarOf and
 * OpenLastChance build on it: they let it start the event behind the info popup, hide that, change
 * the event's data and open the calendar again, so that it is built from the new data.
 */
namespace Zimoweave.Gallery;

/// <summary>The Advent calendar, a house with a window for each day: its evenings, a flight, and each kind of window.</summary>
public sealed class Advent : Page
{
    public Advent()
    {
        Play("advent evening", host => { OpenHouse(host, 12); host.Run(1); });
        Play("advent first evening", host => { OpenHouse(host, 1); host.Run(1); });
        Play("advent last evening", host => { OpenHouse(host, 25).LightUp(); host.Run(3.4f); });
        Play("advent flight", host => { OpenHouse(host, 12).ZoomIn(12); host.Run(.5f); });
        Play("calendar today", host => OpenCalendar(host, 12));
        // This and the next two scenes make the same tap on today's window and differ just in how
        // long they run on. The fourth taps day 9, one of the two that OpenCalendar leaves closed.
        Play("calendar flies", host => TapWindow(host, 12, .7f));
        Play("calendar opens", host => TapWindow(host, 12, 2));
        Play("calendar gives", host => TapWindow(host, 12, 3.9f));
        Play("calendar missed", host => TapWindow(host, 9, 1.5f));
        Play("calendar prize tapped", host =>
        {
            OpenCalendar(host, 12);
            host.Tap(host.App.Root.Find<Button>("final")!);
            host.Run(.8f);
        });
        // Today lies two thirds into the calendar, rounded down: day 3 of 5, 8 of 12, 16 of 25, 40
        // of 60.
        foreach (int days in new[] { 5, 12, 25, 31, 40, 60 })
            Play($"calendar of {days} days", host => OpenCalendarOf(host, days, today: days * 2 / 3));
        Play("calendar of 60 days opens", host =>
        {
            OpenCalendarOf(host, 60, today: 40);
            // The button's number has to match today above, or the tap would land on another kind
            // of day.
            host.Tap(host.App.Root.Find<Button>("day 40")!);
            host.Run(2);
        });
        // The two scenes differ just in the coins: with 500 the player has some to pay with, with
        // 0 none.
        Play("calendar last chance", host => OpenLastChance(host, 500));
        Play("calendar last chance for money", host => OpenLastChance(host, 0));
        Play("calendar last chance declined", host =>
        {
            OpenLastChance(host, 500);
            host.Press(Key.Escape);
            host.Run(1);
        });
        Play("calendar begins", host => OpenCalendar(host, 1, PopupType.AdventCalendarStart));
        Play("calendar explained", host => OpenCalendar(host, 1, PopupType.AdventCalendarInfo));
        Play("calendar offline", host =>
        {
            OpenCalendar(host, 12);
            // The connection is cut when the calendar is already open, so it is the tap on the
            // window that meets it.
            Device.Instance.IsOnline = () => false;
            host.Tap(host.App.Root.Find<Button>("day 12")!);
            host.Run(1);
        });
        // Six windows at four moments make 24 scenes. The day selects the window, while the kind
        // goes only into the scene's name, so both must be changed together if the house gets
        // other windows.
        foreach (var (day, kind) in new[] { (12, "boards"), (5, "shutters"), (14, "blind"), (8, "curtains"),
            (22, "cat"), (10, "ice") })
            foreach (var (name, seconds) in new[] { ("shut", 0f), ("opens", .55f), ("is opening", .95f), ("open", 3) })
                Play($"advent {kind} {name}", host =>
                {
                    var house = OpenHouse(host, day);
                    // The same day is used as today in OpenHouse, so the window that is zoomed in
                    // on is the one that can open.
                    house.ZoomIn(day);
                    host.Run(1.5f);
                    // Zero stands for the closed window, so the scene ends before OpenUp.
                    if (seconds == 0) return;
                    house[day].OpenUp();
                    host.Run(seconds);
                });
    }

    /// <summary>Opens the calendar on a day of December. All windows of the days before are open, except two.</summary>
    private static void OpenCalendar(HeadlessHost host, int today, PopupType popup = PopupType.AdventCalendar,
        object? param = null, float seconds = 2.5f)
    {
        // The day goes straight into a December date, so it must lie between 1 and 31.
        Events.BeginAt(host, new DateTime(2026, 12, today, 12, 0, 0, DateTimeKind.Utc));
        host.App.Root.Add(new Backdrop(CosmeticLoader.SelectedTheme));
        Player.Currencies.Increase([new(Consumable.Coin, 500)], "", "");
        // On the 12th these are 1, 3 to 8, 10 and 11. On the 1st the range is empty, and from the
        // 25th on it stops at 24, the last window.
        EventsManager.Get<AdventCalendarController>().PlayerData.OpenedDoors =
            [.. Enumerable.Range(1, Math.Min(24, today - 1)).Except([2, 9])];
        PopupManager.Instance.ShowPopupNow(popup, param);
        host.Run(seconds);
    }

    /// <summary>Opens a calendar with another number of days, of which two were missed.</summary>
    private static void OpenCalendarOf(HeadlessHost host, int days, int today)
    {
        OpenCalendar(host, 1, PopupType.AdventCalendarInfo);
        PopupManager.Instance.HideAllPopups();
        var calendar = EventsManager.Get<AdventCalendarController>();
        var config = calendar.EventData!;
        // The doors are repeated in order until there are enough. With 24 of them, the 25th window
        // would get the first door again. The new list is complete before it replaces the one it
        // reads from.
        config.Doors = [.. Enumerable.Range(0, days).Select(i => config.Doors[i % config.Doors.Count])];
        // The date stays at December 1 and the start moves back instead. For today = 40 it moves
        // by 39 days.
        config.CustomConditions!.DateStart = config.CustomConditions.DateStart.AddDays(1 - today);
        // Day 2 and yesterday stay closed: for today = 40 the open ones are 1 and 3 to 38. For
        // today = 3 both are the same day, so just day 1 is open.
        calendar.PlayerData.OpenedDoors = [.. Enumerable.Range(1, today - 1).Except([2, today - 1])];
        PopupManager.Instance.ShowPopupNow(PopupType.AdventCalendar);
        host.Run(3);
    }

    /// <summary>Opens the calendar after its last day, while 14 windows are still closed.</summary>
    private static void OpenLastChance(HeadlessHost host, int coins)
    {
        OpenCalendar(host, 25, PopupType.AdventCalendarInfo);
        PopupManager.Instance.HideAllPopups();
        var data = EventsManager.Get<AdventCalendarController>().PlayerData;
        data.startTime = default;
        data.OpenedDoors = [.. Enumerable.Range(1, 10)];
        // Replaces the amount, where Increase would add to the 500 coins from OpenCalendar.
        // Otherwise the scene with 0 coins would still have money.
        Player.Currencies.Set(Consumable.Coin, coins);
        PopupManager.Instance.ShowPopupNow(PopupType.AdventCalendar);
        host.Run(3);
    }

    /// <summary>
    /// The calendar is opened on the 12th whatever day is tapped, so 12 is today's window and 9 a
    /// missed one.
    /// </summary>
    private static void TapWindow(HeadlessHost host, int day, float seconds)
    {
        OpenCalendar(host, 12);
        host.Tap(host.App.Root.Find<Button>($"day {day}")!);
        host.Run(seconds);
    }

    private static AdventHouse OpenHouse(HeadlessHost host, int today)
    {
        var house = new AdventHouse(AdventLook.Of("Christmas"), days: 24) { Padding = new(0, 150, 0, 60) };
        foreach (var window in house.Windows)
        {
            // Day 3 plays the missed window until the 24th. For today = 12 the open ones are 1, 2
            // and 4 to 11, and for 25 all 24 are open and none is left that can open.
            if (window.Day < today && (window.Day != 3 || today > 24)) window.Open = 1;
            window.CanOpen = window.Day == today;
        }
        host.App.Root.Add(house);
        host.Run(.5f);
        return house;
    }
}
