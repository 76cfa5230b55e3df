using Engine;
using Xunit;

public class SignalTests
{
    private sealed class Listener : Owner;

    [Fact]
    public void A_listener_that_throws_stops_no_other_and_ends_with_its_owner()
    {
        _ = new App(Files.FindAssets());
        var signal = new Signal<int>();
        var (bad, good) = (new Listener(), new Listener());
        int heard = 0;
        void Hear(int value) => heard += value;
        bad.Listen(signal, _ => throw new InvalidOperationException("bad listener"));
        good.Listen(signal, Hear);
        good.Listen(signal, Hear);

        signal.Raise(3);
        Assert.Equal(3, heard);
        good.End();
        signal.Raise(3);
        Assert.Equal(3, heard);
    }
}
