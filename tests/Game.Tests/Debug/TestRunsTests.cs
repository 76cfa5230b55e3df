/// <summary>
/// Testers can begin any event with one tap, whatever the server has announced and whatever the player has already had.
/// </summary>
public sealed class TestRunsTests : EventTestBase
{
    /// <summary>
    /// Each event is started through TestRuns and must then be in progress with a fresh record,
    /// whatever state it was in before.
    /// </summary>
    [Fact]
    public void Testers_can_start_each_event_at_once_and_repeatedly()
    {
        Game.playerInfo.LastPassedLevel = 12;  // a level at which some live events are still locked
        // In the second round the events are already running, so this also checks the restart of a
        // running event.
        for (int time = 0; time < 2; time++)
        {
            StartAndCheck<NonStop>();
            StartAndCheck<AfterTheStorm>();
            StartAndCheck<RadizIvadure>();
            StartAndCheck<RaceEvent>();
            StartAndCheck<Zimodoku>();
            StartAndCheck<Ravudade>();
            StartAndCheck<ZimoClash>();
            StartAndCheck<DavurezizEzir>();
            StartAndCheck<Jigsaw>();
            StartAndCheck<BuyOneGetOneFree>();
            StartAndCheck<ChainOffer>();
        }

        void StartAndCheck<T>() where T : ZimoEventConfig
        {
            // The event is found by the name of its config class, so the class and its value in
            // EventName must be spelled alike.
            var one = EventsManager.Instance.Find(Enum.Parse<EventName>(typeof(T).Name))!;
            // The number is read before the start, because a new run shows itself by a higher
            // version.
            int versionBefore = one.Record!.version;
            TestRuns.Start<T>();
            Assert.Equal((one.Name, EventState.InProgress), (one.Name, one.State));
            Assert.True(one.Record!.version > versionBefore && !one.Record.ended && one.EndTime > Now, $"{one.Name}");
        }
    }

    [Fact]
    public void Testers_can_jump_to_any_day_of_the_advent_calendar()
    {
        (DebugLogger.GetDebugSettings().Unlocked, DebugLogger.GetDebugSettings().IsDebugActive) = (true, true);
        Announce(EventName.AdventCalendar, Config(1, 9 * 24, new
        {
            Doors = Enumerable.Range(1, 10).Select(day => new { reward = new { type = Coin, amount = day } }),
            FinalDoorReward = new { type = Coin, amount = 500 },
        }));
        var calendar = Event<AdventCalendarController>();
        // Going to day 5 as "Previous Collected" opens doors 1 to 4 and leaves the fifth to be
        // collected.
        SetDebugValue("Advent: Go To Day - Previous Collected", "5");
        Assert.Equal((5, "1 2 3 4"), (calendar.CurrentDay, string.Join(' ', calendar.PlayerData.OpenedDoors)));
        Assert.Equal(AdventCalendarRewardSlotState.AvailableToday, calendar.GetDoorState(5));
        QuitAndRestart();
        (DebugLogger.GetDebugSettings().Unlocked, DebugLogger.GetDebugSettings().IsDebugActive) = (true, true);
        // The chosen day must survive the restart and this update, and not fall back to the day
        // that the calendar's dates would give.
        Event<AdventCalendarController>().UpdateRun();
        Assert.Equal(5, Event<AdventCalendarController>().CurrentDay);
        // A text that is no number leaves the day as it was.
        SetDebugValue("Advent: Go To Day - Previous Missed", "soon");
        Assert.Equal(5, Event<AdventCalendarController>().CurrentDay);

        // Calls the action of the row directly, without opening the menu. Single fails if the text
        // matches no row or more than one.
        static void SetDebugValue(string row, string input) =>
            ((InputFieldAction)new DebugPages().FindRows(row).Single()).ActionOnValueChange(input);
    }
}
