/*
 * Starts a complete App and checks two basics, the text lookup and the blocking of input by name.
 */
using Engine;
using Xunit;
using Zimoweave;

public class CoreTests
{
    private readonly App app = new(Files.FindAssets(), seed: 1);

    [Fact]
    public void A_text_is_found_with_its_variables_and_a_missing_one_shows_its_key()
    {
        Assert.Equal("1d 3h", Util.TimeSpanToString(new TimeSpan(1, 3, 5, 0)));
        Assert.Equal("no_such_text", Text.Misc("no_such_text"));
        Assert.Contains(Log.Heard!, l => l.Contains("no_such_text"));
    }

    [Fact]
    public void Input_stays_blocked_while_a_name_is_left()
    {
        InputBlockerController.BlockInput("a");
        // Blocking twice with one name counts once, so a single unblock removes it.
        InputBlockerController.BlockInput("a");
        InputBlockerController.BlockInput("b", BlockerType.Ui);
        InputBlockerController.UnblockInput("a");
        // Only "b" is left, and it blocks the Ui type but not the board.
        Assert.False(InputBlockerController.IsInputBlocked(BlockerType.Board));
        Assert.True(InputBlockerController.IsInputBlocked(BlockerType.Ui));
        Assert.Single(app.Input.Blocks);
        InputBlockerController.UnblockInput("b");
        Assert.Empty(app.Input.Blocks);
    }
}
