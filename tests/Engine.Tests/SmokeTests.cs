/// <summary>
/// Runs the app for half a second without a window and checks that its clock advanced.
/// </summary>
public class SmokeTests : EngineTestBase
{
    [Fact]
    public void The_app_runs_without_a_window()
    {
        Host.Run(0.5f);
        Assert.True(App.Time > 0.4f);
    }
}
