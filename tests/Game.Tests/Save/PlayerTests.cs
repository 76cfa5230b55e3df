/*
 * Checks the player's records as the game uses them: copies from the server, resets, purchase
 * history, play time and clocks. The tests set Now to move the device's clock and call
 * App.RunFrame to let game time pass, and these two are independent. Several tests put a valid
 * value beside a damaged one to show how far the damage reaches.
 */
using System.Diagnostics;
using Newtonsoft.Json;

public class PlayerTests : GameTestBase
{
    /// <summary>
    /// xUnit creates the class anew for each test, so each begins at this same noon in UTC.
    /// </summary>
    public PlayerTests() => Now = new(2026, 5, 15, 12, 0, 0, DateTimeKind.Utc);

    /// <summary>
    /// The highest listed level counts, so [3,9,4] gives 9, and an empty list gives 0. In the last
    /// row the level 20 is readable, but the bad number of tries rejects the copy as a whole and 12
    /// stays.
    /// </summary>
    [Theory]
    [InlineData("""{"levels":"[3,9,4]"}""", 9)]
    [InlineData("""{"levels":"[]"}""", 0)]
    [InlineData("""{"currentLevelTries":"2"}""", 12)]  // a copy that says nothing about levels
    [InlineData("""{"currentLevel":"20","currentLevelTries":"many"}""", 12)]
    public void The_level_from_the_server_is_taken_unless_the_copy_is_invalid(string copy, int level)
    {
        var levels = new LevelsSave { currentLevel = 12, hotStreakLevelsPassedCount = 3 };
        // The guard lets the test go on to its check if an invalid copy throws.
        Log.Guard(() => levels.FromDatabaseFormat(copy));
        Assert.Equal((level, 3), (levels.currentLevel, levels.hotStreakLevelsPassedCount));
    }

    /// <summary>
    /// Otherwise a damaged booster effect, or a level number that doesn't exist, would keep every further level from
    /// starting.
    /// </summary>
    [Fact]
    public void A_level_starts_even_with_damaged_records()
    {
        // The count of 2 is what the shovel's uses must return to, although LocalUsesLeft starts
        // at 0 and the record before it has broken JSON.
        var effect = new TimeLimitedBoosterEffect { count = 2, duration = 10 };
        Wallet.BoosterEffects =
        [
            new() { BoosterId = Consumable.BoosterRocket, Parameters = "{ \"duration\": " },
            new(BoosterEffectType.TimeLimitedBooster, Consumable.BoosterShovel, effect) { LocalUsesLeft = 0 },
        ];
        Player.Levels.FromDatabaseFormat("""{"currentLevel":"-7"}""");
        Game.StartLevel(Game.currentLevel);
        // The negative level becomes 0, and levelNumber is one higher than the index.
        Assert.Equal((0, 1), (Game.currentLevel, Game.levelStats.levelNumber));
        Assert.Equal(2, BoosterEffect.UsesLeftOf(Consumable.BoosterShovel));  // the free uses are back in each level
    }

    /// <summary>The buttons of quests and achievements on the map are unlocked with the same level.</summary>
    [Fact]
    public void Quests_and_achievements_are_ready_at_the_level_that_unlocks_them()
    {
        // The level is exactly the unlocking one, so a check that is off by one leaves Init
        // without content.
        Player.Levels.currentLevel = GameConstants.unlockLevelDailyQuest;
        Player.DailyQuests.Init();
        Player.Levels.currentLevel = ConfigVariables.OnboardingAchievementsUnlock;
        Player.Achievements.Init();
        Assert.Equal((true, true), (Player.DailyQuests.HasAnyContent, Player.Achievements.HasAnyContent));
    }

    [Fact]
    public void An_invalid_value_from_the_server_does_not_spoil_the_other_settings()
    {
        var settings = Player.Settings;
        settings.segmentationLevel = 2;
        settings.disableHelper = true;
        Player.PurchaseHistorySave.RecordTransaction(new() { storeTitle = "coins", priceUSD = 4.99 });
        var copy = JsonConvert.DeserializeObject<Dictionary<string, string>>(settings.ToDatabaseFormat())!;
        Assert.False(copy.ContainsKey("userAbTestGroup"));
        // Each bad value has its own outcome: the segmentation level stays 2, the install time
        // stays the local one, and the broken group becomes empty. TRUE is valid, as case does not
        // matter.
        copy["segmentationLevel"] = "much";
        copy["hasRated"] = "TRUE";
        copy["installTimestamp"] = "0";
        copy["userAbTestGroup"] = "{";

        long installed = settings.installTimestamp;
        // Local values are cleared so that the helper setting and the purchase of 4.99 can come
        // back only from the copy.
        settings.disableHelper = false;
        Player.PurchaseHistorySave.PurchaseLogModels = null;
        settings.LoadFromDatabase(copy);
        Assert.Equal((2, true, true, installed),
            (settings.segmentationLevel, settings.hasRated, settings.disableHelper, settings.installTimestamp));
        Assert.Equal(4.99, Player.TotalMoneySpent());
        Assert.Empty(settings.userAbTestGroup!);

        // The second pass has complete JSON for the group and must read the entries around it
        // again, now turning hasRated from true to false.
        copy["userAbTestGroup"] = """{"a":"x"}""";
        copy["hasRated"] = "FALSE";
        Player.PurchaseHistorySave.PurchaseLogModels = null;
        settings.LoadFromDatabase(copy);
        Assert.Equal((4.99, false), (Player.TotalMoneySpent(), settings.hasRated));
    }

    [Fact]
    public void Purchases_and_exchanges_are_counted_per_day()
    {
        // With no purchase the highest price is 0, and MaxValue stands for the missing date.
        Assert.Equal((0, DateTime.MaxValue),
            (Player.GetHighestTransactionInLastDays(7), Player.GetLastPurchasedMade()));
        // Seen from the 15th, the 99 of the 8th is already outside the seven days, so 19.99 is the
        // highest left. Now ends on the 15th, which the checks after the loop rely on.
        foreach (var (day, price) in ((int, double)[])[(5, 49.99), (8, 99), (10, 19.99), (15, 4.99)])
        {
            Now = new(2026, 5, day, 12, 0, 0, DateTimeKind.Utc);
            Player.PurchaseHistorySave.RecordTransaction(new() { storeTitle = "coins", priceUSD = price });
            Player.CustomUserHistorySave.RecordExchange("coins_to_energy");
        }
        // The purchase of the 8th is exactly seven days old.
        Assert.Equal(19.99, Player.GetHighestTransactionInLastDays(7));
        Player.CustomUserHistorySave.Init();
        // Init drops one of the four daily logs. The lookup below is case-sensitive, so the
        // capitalised name finds 0.
        Assert.Equal(3, Player.CustomUserHistorySave.CurrencyExchangeDailyLogs!.Count);
        Assert.Equal((1, 0), (Player.CustomUserHistorySave.GetCurrencyExchangeTodayLogCount("coins_to_energy"),
            Player.CustomUserHistorySave.GetCurrencyExchangeTodayLogCount("Coins_to_energy")));
    }

    /// <summary>
    /// The reset lies between 10.05.03 and 10.06.00. A version that is missing or unreadable does
    /// not count as old, so progress stays.
    /// </summary>
    [Theory]
    [InlineData("10.05.03", 0), InlineData("10.06.00", 12), InlineData("10.10.1", 12), InlineData("11.0.00", 12)]
    [InlineData("ten", 12), InlineData(null, 12)]
    public void Progress_from_a_very_old_version_is_reset_but_the_name_is_kept(string? version, int level)
    {
        Player.AcceptTC();
        Player.PlayerName = "Zimo";
        Player.Levels.currentLevel = 12;
        Player.LastPlayedAppVersion = version;
        Wallet.Increase(Consumable.Coin, 500, "test", "map");
        Player.CheckAppVersion();
        Assert.Equal((level, "Zimo", true), (Player.GetCurrentLevel(), Player.PlayerName, Player.TCAccepted));
        // The 500 coins are remembered only if a reset took place; otherwise the field stays 0.
        Assert.Equal((level == 0, level == 0 ? 500 : 0), (Player.justResetProgress, Player.coinsBeforeReset));
        Assert.Equal(Util.GetAppVersion, Player.LastPlayedAppVersion);
    }

    [Fact]
    public void A_progress_reset_clears_all_records_except_the_listed_ones()
    {
        var before = RecordNames.All.ToDictionary(name => name, Held);
        Player.ClearPlayerSaveWithoutTutorial();
        string[] staying = ["ForcedUpdateLocalData", "MyPlayerSave", "PurchasesSave", "SteadyClock", "TutorialSave",
            "ZimoEventConfigs"];
        var films = RecordNames.All.Where(name => RecordNames.TypeOf(name)!.IsSubclassOf(typeof(AdPlacementBase)));
        // Held returns object, so == compares references: a record stays if GetData still returns
        // the same instance, whatever its contents.
        Assert.Equal(staying.Concat(films).Order(),  // the limits of video ads stay, too
            before.Where(record => Held(record.Key) == record.Value).Select(record => record.Key).Order());

        // GetData is generic and the type is known only at run time, so the call is built by
        // reflection.
        static object Held(string name) => typeof(SaveSystem).GetMethod(nameof(SaveSystem.GetData))!
            .MakeGenericMethod(RecordNames.TypeOf(name)!).Invoke(null, null)!;
    }

    [Fact]
    public void Play_time_excludes_ads_and_time_in_the_background()
    {
        Player.Stats.Init();
        var time = App.Get<TotalTimeInGameTracker>();
        // Whole seconds are reported but fractions carry over: 10.7 shows as 10, and 10.7 + 1.4 =
        // 12.1 as 12. Dropping the .7 would end at 11.
        App.RunFrame(10.7f);
        time.SetAdShowing(true);
        App.RunFrame(30);
        time.SetAdShowing(false);
        App.SetFocus(false);
        Assert.Equal(10, Player.Stats.LifetimeStats!.totalTimeInGame);
        App.RunFrame(500);
        App.SetFocus(true);
        App.RunFrame(1.4f);
        App.Quit();
        Assert.Equal(12, Player.Stats.LifetimeStats.totalTimeInGame);
    }

    [Fact]
    public void Losing_the_focus_does_not_wait_for_a_slow_disk()
    {
        Player.Stats.Init();
        _ = App.Get<TotalTimeInGameTracker>();
        App.RunFrame(10);
        using var disk = new StoppedDisk();
        var watch = Stopwatch.StartNew();
        App.SetFocus(false);
        // The wide limit tolerates a slow machine and catches only a real wait for the disk.
        Assert.InRange(watch.Elapsed.TotalSeconds, 0, 10);
    }

    [Fact]
    public void The_server_time_runs_on_independently_of_the_device_clock()
    {
        var server = new DateTime(2026, 1, 1, 0, 0, 0, DateTimeKind.Utc);
        Player.UpdateServerTime(server);
        Now = Now.AddYears(1);
        // Only these 30 seconds of frame time may advance the server time; the year added to the
        // device clock must not show.
        App.RunFrame(30);
        Assert.Equal(server.AddSeconds(30), Player.GetServerTime());
    }
}
