/// <summary>
/// Checks when a LiveClient hears of changes to shared values. What Set, Swap and End do reaches a
/// Watch callback only while Host.Step runs, so each test steps the host before it looks at the
/// result.
/// </summary>
public sealed class LiveTreeTests : WorldTest
{
    private readonly LiveClient liveClient;

    public LiveTreeTests() => liveClient = new();  // created here, because it needs a server

    [Fact]
    public void A_changed_live_value_is_reported_once_in_the_next_frame()
    {
        var reportedValues = new List<int?>();
        liveClient.Watch("a/turn", value => reportedValues.Add((int?)value));
        Assert.Empty(reportedValues);
        Host.Step(3);
        liveClient.Set("a/turn", 1);
        Assert.Equal([null], reportedValues);
        Host.Step(3);
        // The value is 1, so the swap from 5 does nothing, and only the one from 1 to 2 counts.
        liveClient.Swap("a/turn", 5, 6);
        liveClient.Swap("a/turn", 1, 2);
        Host.Step(3);
        Assert.Equal([null, 1, 2], reportedValues);
    }

    [Fact]
    public void A_client_that_leaves_writes_the_values_it_registered_for_that_case()
    {
        var other = new LiveClient();
        other.Set("match/online", true);
        other.SetOnDisconnect("match/online", false);
        bool? online = null;
        liveClient.Watch("match/online", value => online = (bool?)value);
        Host.Step(3);
        Assert.True(online);
        other.End();
        Host.Step(3);
        Assert.False(online);
    }
}
