public class LogTests : EngineTestBase
{
    private sealed class ClosedTerminal : StringWriter
    {
        public override void WriteLine(string? line) => throw new IOException("Input/output error");
    }

    [Fact]
    public void The_game_goes_on_when_its_terminal_has_been_closed()
    {
        var terminal = Console.Error;
        try
        {
            Console.SetError(new ClosedTerminal());
            Log.IsQuiet = false;
            Log.Info("nobody reads this");
        }
        finally
        {
            Log.IsQuiet = true;
            Console.SetError(terminal);
        }
        Assert.Contains("nobody reads this", Log.RecentLines[^1]);
    }
}
