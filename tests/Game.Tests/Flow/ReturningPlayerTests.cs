using Xunit.Abstractions;
using static Zimoweave.AttentionIndicatorType;

/// <summary>
/// A player who comes back while many events are on wants to play, not to close one popup after the other.
/// </summary>
public sealed class ReturningPlayerTests(ITestOutputHelper output) : WorldTestBase
{
    private const int Evenings = 8;
    /// <summary>These popups don't count: the player asked for them, or they bring something that was won.</summary>
    private static readonly PopupType[] ignoredPopups =
    [
        PopupType.None, PopupType.LevelPlay, PopupType.MissionCompleted, PopupType.Reward, PopupType.RaceEventRankings,
        PopupType.LavaEventReward, PopupType.ShowLeaderboards,
        PopupType.Ravudade,                                             // the egg's introduction leads to the egg
        PopupType.RavudadeSpeedUpConfirmation,                          // and a tap on the egg leads to a question
    ];

    [Fact]
    public void Only_a_few_popups_open_before_the_first_level_of_a_visit()
    {
        var first = new DateTime(2026, 3, 2, 18, 0, 0, DateTimeKind.Utc);
        for (int day = 0; day < Evenings; day++)
        {
            // Each visit is a little later than the day before, so that pauses of whole days are surely over.
            var visits = PlayEvening(first.AddDays(day).AddMinutes(5 * day), isFirst: day == 0);
            output.WriteLine($"{Now:ddd d MMM}  {string.Join("  |  ", visits.Select(one => string.Join(' ', one)))}");
            if (day > 0) Assert.InRange(visits[0].Count, 0, 6);  // a new event alone brings three
        }
    }

    [Fact]
    public void The_daily_prize_is_announced_if_the_game_was_left_open_overnight()
    {
        StartOnFreeMap(60);
        Player.DailyPrize.Claim();
        Game.CheckForDailyPrize();
        Host.Run(61);
        Now = Now.AddDays(1);
        Host.Click(new Vector2(20, 700));
        Assert.True(Host.RunUntil(() => Game.AttentionIndicatorSpawner.IsIndicatorActive(DailyPrize), 5));
    }

    [Fact]
    public void The_daily_prize_is_announced_at_midnight()
    {
        StartOnFreeMap(60);
        Player.DailyPrize.Claim();
        Game.CheckForDailyPrize();
        Host.Run(61);  // the player touches nothing
        Now += UntilTomorrow;
        Assert.True(Host.RunUntil(() => Game.AttentionIndicatorSpawner.IsIndicatorActive(DailyPrize), 2));
    }

    /// <param name="isPlayerBack">True if the computer has slept at midnight, and its player has woken it up.</param>
    [Theory, InlineData(false), InlineData(true)]
    public void An_open_game_gets_new_hints_and_letters_each_day(bool isPlayerBack)
    {
        StartOnFreeMap(60);
        App.SetFocus(false);
        Now = Now.AddDays(1);
        Host.Run(2);
        Player.SetLevelAndChapter(101, false);
        Player.Levels.OtherLevelHelpersLeft = 0;
        Now = Now.AddDays(1);
        App.SetFocus(isPlayerBack);
        Host.Run(2);
        Assert.Equal(HelperRules.OtherLevelsDailyAmount, Player.Levels.OtherLevelHelpersLeft);
        Assert.Contains(Player.MessagePlayerSave.GetActiveMessages, letter => letter.MessageId == "hundred");
    }

    [Theory, InlineData(1970), InlineData(9999)]
    public void The_game_can_be_played_with_a_completely_wrong_clock(int year)
    {
        Log.RecentLines.Clear();
        Now = new(year, 12, 31, 23, 0, 0, DateTimeKind.Utc);
        QuitAndRestart();
        StartOnMap(60);
        var robot = App.Get<RobotPlayer>();
        robot.Play();
        Assert.True(Host.RunUntil(() => robot.LevelsWon >= 1, 200), $"{PopupManager.Instance.GetCurrentPopupType()}");
        Assert.Equal("",
            string.Join("\n", Log.RecentLines.Where(line => line.StartsWith("error", StringComparison.Ordinal))));
    }

    /// <summary>Plays one evening. Returns the popups that had to be closed, for each visit of the map.</summary>
    private List<HashSet<PopupType>> PlayEvening(DateTime startTime, bool isFirst)
    {
        Now = startTime;
        if (isFirst) StartFromFolder(Files.NewTempFolder());
        else QuitAndRestart();
        App.Clock = () => startTime.AddSeconds(App.Time);
        World = LocalServer.Open();
        if (isFirst) Player.SetLevelAndChapter(60, false);
        if (isFirst) Player.Settings.installTimestamp = startTime.AddDays(-30).Ticks;
        Player.AcceptTC();
        List<HashSet<PopupType>> visits = [];
        App.Listen(SceneBase.onSceneChange, scene => { if (scene == Scenes.LevelSelect) visits.Add([]); });
        App.Listen(PopupManager.OnPopupFocusChanged, (type, isShown, _) =>
        {
            if (isShown && !ignoredPopups.Contains(type) && ZimoSceneManager.Instance.IsActiveScene(Scenes.LevelSelect))
                visits[^1].Add(type);
        });
        ZimoweaveGame.Start(App);
        Wallet.Increase([new(Consumable.Energy, 100)], "test", "test");
        var robot = App.Get<RobotPlayer>();
        robot.Play();
        Assert.True(Host.RunUntil(() => robot.LevelsWon >= 2, 300),
            $"{PopupManager.Instance.GetCurrentPopupType()} stays on {startTime:d MMM}");
        return visits;
    }
}
