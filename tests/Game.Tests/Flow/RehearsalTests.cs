/// <summary>
/// Starts a rehearsal and compares data folders: the callback of Begin notes the rehearsal's own
/// folder, the player's databases must stay the same byte for byte, and End must delete the copy.
/// </summary>
public sealed class RehearsalTests : GameTest
{
    [Fact]
    public void The_rehearsal_plays_on_a_copy_and_ends_with_the_game()
    {
        Player.AcceptTC();
        Player.SetLevelAndChapter(61, showUpgradeAnimation: false);
        Host.Step();
        string folder = App.DataFolder;
        var before = Contents(folder);
        var rehearsal = App.One<Rehearsal>();
        string copy = "";
        rehearsal.Begin(() => copy = App.Current.DataFolder);
        // Host isn't stepped during this wait, so the rehearsal has to advance without it.
        Assert.True(SpinWait.SpinUntil(() => rehearsal.IsAhead, 60_000));
        Assert.NotEqual(folder, copy);
        Assert.Equal(before, Contents(folder));
        rehearsal.End();
        Assert.False(Directory.Exists(copy));
    }

    private static string[] Contents(string folder) =>
        [.. Directory.GetFiles(folder, "*.db").Order().Select(file => Convert.ToBase64String(File.ReadAllBytes(file)))];
}
