/*
 * Checks the live-value client against the test's server: what a watcher hears, what is written
 * when another client leaves, and the exact JSON of a message. Reports arrive only while the host
 * steps, so the tests call Host.Step between an action and the look at its result.
 */
using Newtonsoft.Json;

public sealed class RealtimeDatabaseTests : WorldTestBase
{
    private readonly RealtimeClient client;

    public RealtimeDatabaseTests() => client = new();  // created here, because it needs a server

    [Fact]
    public void A_changed_live_value_is_reported_once_in_the_next_frame()
    {
        var reportedValues = new List<int?>();
        client.Watch("a/turn", value => reportedValues.Add((int?)value));
        Assert.Empty(reportedValues);
        Host.Step(3);
        client.Set("a/turn", 1);
        Assert.Equal([null], reportedValues);
        Host.Step(3);
        // The value is 1 at this point, so the call that expects 5 writes nothing, and the one
        // that expects 1 writes 2. The watcher therefore hears null, 1 and 2, but not 6.
        client.SetIfUnchanged("a/turn", 5, 6);
        client.SetIfUnchanged("a/turn", 1, 2);
        Host.Step(3);
        Assert.Equal([null, 1, 2], reportedValues);
    }

    [Fact]
    public void A_client_that_leaves_writes_the_values_it_registered_for_that_case()
    {
        var other = new RealtimeClient();
        other.Set("match/online", true);
        other.SetOnDisconnect("match/online", false);
        bool? online = null;
        client.Watch("match/online", value => online = (bool?)value);
        Host.Step(3);
        Assert.True(online);
        other.End();
        Host.Step(3);
        Assert.False(online);
    }

    [Fact]
    public void Messages_have_the_same_form_in_all_versions_of_the_game()
    {
        const string Text = """{"Act":1,"Path":"a/turn","Value":6,"Number":3,"If":5}""";
        var message = JsonConvert.DeserializeObject<RealtimeMessage>(Text)!;
        Assert.Equal(RealtimeCommand.SetIfUnchanged, message.Command);
        Assert.Equal(5, message.ExpectedValue);
        Assert.Equal(Text, JsonConvert.SerializeObject(message));
    }
}
