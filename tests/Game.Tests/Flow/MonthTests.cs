using System.Globalization;
using Xunit.Abstractions;

/// <summary>
/// Weeks in the life of a player: a robot plays every evening by touches, then the clock jumps to the next day. Some
/// nights the game is killed, some days the network is missing or slow. Events that begin and end meanwhile must
/// neither stop the player nor stay unfinished.
/// </summary>
public sealed class MonthTests(ITestOutputHelper output) : WorldTestBase
{
    private const int LevelsPerDay = 3;

    private static IEnumerable<LiveEvent> ActiveEvents => EventsManager.Instance.All.Where(one => one.isEventActive);
    private static string Situation => $"{ZimoSceneManager.Instance.GetActiveScene()}, level {Game.currentLevel + 1}, "
        + $"popup {PopupManager.Instance.GetCurrentPopupType()}, "
        + $"blocks: {string.Join(", ", App.Current.Input.BlockReasons)}";

    [Theory]
    [InlineData("2026-03-02", 60, 28)]
    [InlineData("2026-03-05", 0, 14)]
    [InlineData("2026-12-21", 24, 12)]
    [InlineData("2026-07-11", 90, 28, 21)]
    public void Weeks_of_daily_play_leave_no_error_or_unfinished_event(string from, int level, int days,
        int daysAway = 0)
    {
        var firstDay = DateTime.Parse(from, CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal)
            .ToUniversalTime();
        for (int day = 0; day < days; day += day == 3 ? 1 + daysAway : 1)
        {
            Now = firstDay.AddDays(day).AddHours(18);
            if (day % 3 == 2) KillAndRestart();
            else QuitAndRestart();
            var startOfEvening = Now;
            App.Clock = () => startOfEvening.AddSeconds(App.Time);
            Log.RecentLines.Clear();
            World = LocalServer.Open();
            bool isOnline = day % 7 != 4;
            if (!isOnline) Device.Instance.IsOnline = () => false;
            if (day % 5 == 3) World.Line.ReplyDelay = .5f;
            if (day == 0 && level > 0)
            {
                Player.SetLevelAndChapter(level, false);
                Player.AcceptTC();
            }
            int coins = Coins;
            PlayEvening($"day {day}");
            output.WriteLine($"{Now:ddd d MMM}  level {Game.currentLevel}  coins {coins} -> {Coins}  "
                + string.Join(' ', ActiveEvents.Select(one => $"{one.Name}:{one.State}")));
            Assert.DoesNotContain(Log.RecentLines,
                line => isOnline && line.StartsWith("error", StringComparison.Ordinal));
            // An event that ended this very evening may still have to show its result, and a pet waits for a last
            // visit.
            Assert.DoesNotContain(ActiveEvents, one => isOnline && one.State == EventState.Ending
                && one.EndTime < startOfEvening && one.Name != EventName.Ravudade);
        }
    }

    private void PlayEvening(string day)
    {
        ZimoweaveGame.Start(App);
        Wallet.Increase([new(Consumable.Energy, 100)], "test", "test");
        var robot = App.Get<RobotPlayer>();
        robot.Play();
        Assert.True(Host.RunUntil(() => robot.LevelsWon >= LevelsPerDay && !PopupManager.Instance.IsAnyPopupOpened()
            && ZimoSceneManager.Instance.IsActiveScene(Scenes.LevelSelect), 400), $"{day}: {Situation}");
    }
}
