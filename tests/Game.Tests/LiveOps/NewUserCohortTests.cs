/// <summary>
/// Checks what the server's reply about a new user changes: the cohort with its special prices, and
/// the installation dates. ApplyReply always answers for the account "me", so a test decides
/// through Player.UniqueID whether the cohort belongs to the current player. A date left out is
/// sent as empty text.
/// </summary>
public sealed class NewUserCohortTests : GameTestBase
{
    private static NewUserCohortController Cohort => NewUserCohortController.Instance;
    private static MyPlayerSave Settings => Player.Settings;

    private static void ApplyReply(string cohort, string utc = "", string local = "") =>
        Cohort.ApplyServerResponse("me", new Dictionary<string, string>
        {
            ["newUserCohort"] = cohort, ["installTimestampUtc"] = utc, ["installTimestamp"] = local,
        });

    [Fact]
    public void New_user_cohort_prices_apply_only_to_the_assigned_account()
    {
        Player.UniqueID = "me";
        ApplyReply("""{"IsNewUserCohort": true}""");
        Assert.True(Cohort.IsNewUserCohort);
        var config = Player.EventConfigData.NewUserCohortConfig = new()
        {
            ThirdGoldPackageAmount = 8000, RewindCoinPrices = [100, 200], RewindCoinPriceIncrement = 150,
        };
        // The first two prices come from the list, and each later one adds the increment to the
        // one before: 200 + 150 = 350, then 350 + 150 = 500.
        Assert.Equal([100, 200, 350, 500], Enumerable.Range(0, 4).Select(Cohort.GetRewindPrice));
        Cohort.CheckNewUserCohortConfig();
        // Only the third gold pack takes its amount from the config; the first keeps its 1500
        // coins.
        Assert.Equal([1500, 8000], new[] { "ngold_1", "ngold_3" }
            .Select(pack => PurchaseController.Instance.GetProductData(pack)!.rewards.Single().amount));
        Player.UniqueID = "another";
        Assert.False(Cohort.IsNewUserCohort);
        // Returns to the right account first, so that only the switch can turn the cohort off.
        Player.UniqueID = "me";
        config.KillSwitch = 1;
        Assert.False(Cohort.IsNewUserCohort);
    }

    [Fact]
    public void An_invalid_installation_date_from_the_server_is_ignored()
    {
        long dateBefore = Settings.installTimestamp, serverDate = new DateTime(2025, 1, 1).Ticks;
        // Both dates lie outside the range of DateTime ticks, one below zero and one just above
        // the maximum, so neither may be stored.
        ApplyReply("null", "-5", $"{DateTime.MaxValue.Ticks + 1}");
        Assert.Equal((0, dateBefore), (Settings.createdAtUtc, Settings.installTimestamp));
        ApplyReply("null", "0", $"{serverDate}");
        Assert.Equal((0, serverDate), (Settings.createdAtUtc, Settings.installTimestamp));
        // With only the UTC date given, the local one is computed from it and replaces the one
        // stored before.
        ApplyReply("null", $"{serverDate}");
        Assert.Equal((serverDate, new DateTime(serverDate, DateTimeKind.Utc).ToLocalTime().Ticks),
            (Settings.createdAtUtc, Settings.installTimestamp));
        // The date 1 would be valid, but the broken cohort text makes the call fail before the
        // date is stored.
        Assert.ThrowsAny<Exception>(() => ApplyReply("{broken", "1"));
        Assert.Equal(serverDate, Settings.createdAtUtc);
    }
}
