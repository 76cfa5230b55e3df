public class SignalTests : EngineTest
{
    private sealed class Listener : Owner;

    [Fact]
    public void A_listener_that_throws_stops_no_other_and_ends_with_its_owner()
    {
        var signal = new Signal<int>();
        var (bad, good) = (new Listener(), new Listener());
        int heard = 0;
        void Hear(int value) => heard += value;
        bad.Listen(signal, _ => throw new InvalidOperationException("bad listener"));
        good.Listen(signal, Hear);
        good.Listen(signal, Hear);                                  // a listener that subscribes twice is called once

        signal.Raise(3);
        Assert.Equal(3, heard);
        Assert.Contains(Log.Heard, line => line.Contains("bad listener"));
        good.End();
        signal.Raise(3);
        Assert.Equal(3, heard);
    }

    [Fact]
    public void Listeners_may_come_and_go_while_it_runs()
    {
        var signal = new Signal();
        var (first, second, late) = (new Listener(), new Listener(), new Listener());
        var heard = new List<string>();
        first.Listen(signal, () =>
        {
            heard.Add("first");
            second.End();
            late.Listen(signal, () => heard.Add("late"));
        });
        second.Listen(signal, () => heard.Add("second"));

        signal.Raise();
        Assert.Equal(["first"], heard);
        signal.Raise();
        Assert.Equal(["first", "first", "late"], heard);
    }
}
