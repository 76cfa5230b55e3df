public class ForcedUpdateTests : GameTest
{
    /// <summary>This is version 10.10.00: 101000.</summary>
    [Theory]
    [InlineData(101000, 2, true, false)]     // just new enough
    [InlineData(101001, 2, true, true)]
    [InlineData(101001, 1, true, true)]
    [InlineData(101001, 0, true, false)]     // nobody insists
    [InlineData(101001, 2, false, false)]    // the store has nothing newer
    [InlineData(0, 2, true, false)]          // no valid limit
    public void An_old_version_is_asked_to_update_when_there_is_something_newer(int minimum, int force,
        bool storeHasUpdate, bool due)
    {
        ForcedUpdate.SetLimits(minimum, force);
        ForcedUpdate.Instance.StoreHasUpdate = () => storeHasUpdate;
        Assert.Equal(due, ForcedUpdate.Instance.IsDue);
    }
}
