/// <summary>
/// Checks that Log survives a console that throws: the error stream is replaced by a writer that
/// fails, and the line must still reach Log.RecentLines.
/// </summary>
public class LogTests : EngineTestBase
{
    private sealed class ClosedTerminal(Exception error) : StringWriter
    {
        public override void WriteLine(string? line) => throw error;
    }

    public static readonly TheoryData<Exception> Errors =
    [
        new IOException("Input/output error"),  // the terminal has been closed
        new UnauthorizedAccessException("Bad file descriptor"),  // the game was started without an output
    ];

    /// <summary>
    /// Exceptions can't be serialized for test discovery, so the cases are listed only at run time.
    /// </summary>
    [Theory, MemberData(nameof(Errors), DisableDiscoveryEnumeration = true)]
    public void The_game_goes_on_without_a_terminal(Exception error)
    {
        var terminal = Console.Error;
        try
        {
            Console.SetError(new ClosedTerminal(error));
            Log.IsQuiet = false;
            Log.Info("nobody reads this");
        }
        finally
        {
            // Both settings are shared by the whole process.
            Log.IsQuiet = true;
            Console.SetError(terminal);
        }
        Assert.Contains("nobody reads this", Log.RecentLines[^1]);
    }
}
