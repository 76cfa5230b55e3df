/// <summary>
/// Checks that input blocks are kept by name and type, and that ForceUnblock clears whatever is
/// left.
/// </summary>
public class InputBlockerTests : GameTestBase
{
    [Fact]
    public void Input_stays_blocked_until_every_named_block_is_removed()
    {
        InputBlockerController.BlockInput("a");
        InputBlockerController.BlockInput("a");
        InputBlockerController.BlockInput("b", BlockerType.Ui);
        InputBlockerController.UnblockInput("a");
        // "b" still blocks, but only the user interface, so the board is free again.
        Assert.False(InputBlockerController.IsInputBlocked(BlockerType.Board));
        Assert.True(InputBlockerController.IsInputBlocked(BlockerType.Ui));
        Assert.Single(App.Input.BlockReasons);
        InputBlockerController.ForceUnblock();
        Assert.Empty(App.Input.BlockReasons);
    }
}
