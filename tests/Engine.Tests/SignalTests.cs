/// <summary>
/// Checks who hears a signal when a handler throws, an owner ends, or listeners change in the
/// middle of a raise. The tests tie handlers to Listener owners, raise the signal and read the sum
/// or list that the handlers filled.
/// </summary>
public class SignalTests : EngineTestBase
{
    private sealed class Listener : Owner;

    [Fact]
    public void Listeners_are_called_despite_an_exception_and_end_with_their_owner()
    {
        var signal = new Signal<int>();
        var (bad, good) = (new Listener(), new Listener());
        int sum = 0;
        void Hear(int value) => sum += value;
        bad.Listen(signal, _ => throw new InvalidOperationException("bad listener"));
        good.Listen(signal, Hear);
        good.Listen(signal, Hear);  // a listener that subscribes twice is called once

        signal.Raise(3);
        // A sum of 3, not 0 or 6, shows that the exception stopped nobody and that the double
        // subscription counted once.
        Assert.Equal(3, sum);
        Assert.Contains(Log.RecentLines, line => line.Contains("bad listener"));
        good.End();
        signal.Raise(3);
        Assert.Equal(3, sum);
    }

    [Fact]
    public void Listeners_can_be_added_and_removed_while_a_signal_is_raised()
    {
        var signal = new Signal();
        var (first, second, late) = (new Listener(), new Listener(), new Listener());
        var calls = new List<string>();
        first.Listen(signal, () =>
        {
            calls.Add("first");
            // The second listener ends before its turn, so it is skipped in this very raise, while
            // the late one is first heard in the next.
            second.End();
            late.Listen(signal, () => calls.Add("late"));
        });
        second.Listen(signal, () => calls.Add("second"));

        signal.Raise();
        Assert.Equal(["first"], calls);
        signal.Raise();
        Assert.Equal(["first", "first", "late"], calls);
    }
}
