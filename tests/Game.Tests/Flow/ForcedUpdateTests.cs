using Newtonsoft.Json;
using Zimoweave.LocalServices;

public class ForcedUpdateTests : WorldTest
{
    /// <summary>This is version 10.10.00: 101000.</summary>
    [Theory]
    [InlineData(101000, 2, true, false)]     // just new enough
    [InlineData(101001, 2, true, true)]
    [InlineData(101001, 1, true, true)]
    [InlineData(101001, 0, true, false)]     // the server doesn't insist
    [InlineData(101001, 2, false, false)]    // the store has nothing newer
    [InlineData(0, 2, true, false)]          // no valid limit
    public void An_old_version_is_asked_to_update_when_there_is_something_newer(int minimum, int force,
        bool storeHasUpdate, bool due)
    {
        ForcedUpdate.SetLimits(minimum, force);
        ForcedUpdate.Instance.StoreHasUpdate = () => storeHasUpdate;
        Assert.Equal(due, ForcedUpdate.Instance.IsDue);
    }

    /// <summary>If the server doesn't answer, the last limit holds.</summary>
    [Fact]
    public void A_limit_counts_as_long_as_the_server_names_it_and_asks_once_in_a_run_of_the_game()
    {
        Assert.True(IsDue(new { minimumVersionAndroid = "101001", forceAndroidUpdate = "1" }));
        Assert.True(IsDue(reply: null));
        Assert.False(IsDue(new { survey = "" }));
        Assert.True(IsDue(reply: null));
        PopupManager.Instance.ShowPopupNow(PopupType.ForcedUpdate);
        Host.Run(1);
        Assert.False(ForcedUpdate.Instance.IsDue);
    }

    private bool IsDue(object? reply)
    {
        StartAgain();
        World = World.Open();
        ForcedUpdate.Instance.StoreHasUpdate = () => true;
        World.Line.Trouble = _ => reply == null ? Fault.NoConnection : Fault.None;
        World.Line.Forge = (path, usual) => path == "core/settings" ? JsonConvert.SerializeObject(reply) : usual;
        Ask(Web.GetConfig());
        return ForcedUpdate.Instance.IsDue;
    }
}
