/*
 * Checks reports that must survive a restart: the steps of the onboarding funnel and a game start
 * that was cut short. Both tests play, call KillAndRestart, connect the recorder to the new run
 * and read what the tracker got.
 */
using static Zimoweave.AnalyticsService;

public sealed class FirstDaysTests : AnalyticsTestBase
{
    private static FunnelsSave Funnel => Player.FunnelsSave;
    private string[] Steps => [.. ReceivedBy(tracker, "funnel").Select(line => (string)line["parameters"]!["step"]!)];

    [Fact]
    public void Each_onboarding_step_is_reported_once_until_all_are_done()
    {
        StartAnalytics();
        // Comes before StartFunnel and so isn't reported; otherwise enter_level1 would stand
        // before tutorial_cross.
        Funnel.AddEnterLevel(1);
        Funnel.StartFunnel(FunnelGroup.Onboarding);
        Funnel.AddTutorial(TutorialType.Cross);
        Funnel.AddTutorial(TutorialType.Soap);
        foreach (int level in new[] { 1, 1, 2 }) Funnel.AddEnterLevel(level);
        Funnel.AddMissionComplete(1);
        Host.Step();
        Assert.Equal(3, Steps.Length);
        KillAndRestart();
        StartAnalytics();
        Funnel.AddMissionComplete(1);
        // This step completes the funnel, so mission 2 after it is no longer reported. Its
        // step_counter is 93 although only four steps were reported, so the counter isn't the
        // number of reports.
        Funnel.AddFinishLevel(322);
        Funnel.AddMissionComplete(2);
        Assert.Equal(["tutorial_cross", "enter_level1", "mission_complete1", "finish_level322"], Steps);
        Assert.Equal(93, (int)ReceivedBy(tracker, "funnel")[^1]["parameters"]!["step_counter"]!);
    }

    /// <summary>
    /// The player closes the game while the title screen loads. The next start reports the step at which that happened.
    /// </summary>
    [Fact]
    public void An_abandoned_game_start_is_reported_at_the_next_start()
    {
        Player.AcceptTC();
        // Holds the replies back so long that the start is still waiting at get_config when the
        // game is killed.
        World.Line.ReplyDelay = 30;
        ZimoweaveGame.Start(App);
        Host.Run(4);
        KillAndRestart();
        ExternalServices.Instance.Analytics = Recorder;
        StartOnMap(level: 20);
        var loads = ReceivedBy(tracker, "splash_load").Select(line => line["parameters"]!).ToArray();
        Assert.Equal(["abandoned", "success"], loads.Select(load => (string)load["status"]!));
        Assert.Equal("get_config", (string?)loads[0]["failed_step"]);
        Assert.InRange((int)loads[0]["get_config_ms"]!, 2000, 4000);
        Assert.Equal("", Preferences.Current.GetString("SplashLoadInProgress"));
    }
}
