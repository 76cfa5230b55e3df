using Newtonsoft.Json;

public class ForcedUpdateTests : WorldTestBase
{
    /// <summary>This is version 10.10.00: 101000.</summary>
    [Theory]
    [InlineData(101000, 2, true, false)]  // just new enough
    [InlineData(101001, 2, true, true)]
    [InlineData(101001, 1, true, true)]
    [InlineData(101001, 0, true, false)]     // the server doesn't insist
    [InlineData(101001, 2, false, false)]    // the store has nothing newer
    [InlineData(0, 2, true, false)]          // no valid limit
    public void An_old_version_must_update_if_the_store_has_a_newer_one(int minimum, int force,
        bool storeHasUpdate, bool isDue)
    {
        ForcedUpdate.SetLimits(minimum, force);
        ForcedUpdate.Instance.StoreHasUpdate = () => storeHasUpdate;
        Assert.Equal(isDue, ForcedUpdate.Instance.IsDue);
    }

    /// <summary>If the server doesn't answer, the last limit holds.</summary>
    [Fact]
    public void The_last_update_limit_holds_offline_and_the_popup_opens_once_per_start()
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
        QuitAndRestart();
        World = LocalServer.Open();
        ForcedUpdate.Instance.StoreHasUpdate = () => true;
        World.Line.FaultFor = _ => reply == null ? Fault.NoConnection : Fault.None;
        World.Line.ForgeReply = (path, usual) => path == "core/settings" ? JsonConvert.SerializeObject(reply) : usual;
        SendRequest(Web.GetConfig());
        return ForcedUpdate.Instance.IsDue;
    }
}
