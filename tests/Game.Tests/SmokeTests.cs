/*
 * Runs the app on a headless host for half a second with a fixed seed, and checks that its clock
 * has advanced, with a little slack.
 */
using Engine;
using Xunit;

public class SmokeTests
{
    [Fact]
    public void The_app_runs_without_a_window()
    {
        using var host = new HeadlessHost(new App(Files.FindAssets(), seed: 1));
        host.Run(0.5f);
        Assert.True(host.App.Time > 0.4f);
    }
}
