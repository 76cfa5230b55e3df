using Newtonsoft.Json.Linq;

public class SaveSystemTests
{
    private readonly string folder = Files.PassingFolder();
    private App Start() => new(Files.FindAssets(), dataFolder: folder);

    [Fact]
    public void An_unreadable_record_starts_anew_and_harms_no_other()
    {
        var app = Start();
        SaveSystem.GetData<LevelsSave>().currentLevel = 12;
        SaveSystem.GetData<MyPlayerSave>().playerName = "Zimo";
        SaveSystem.SaveAll(false);
        app.Frame(0);
        Preferences.Current.Set("LevelsSave", "{ \"currentLevel\": 12");
        Preferences.Current.Set("SaveKeys", "LevelsSave|MyPlayerSave|CurrenciesSave|LevelsSave");
        app.Quit();

        Start();
        Assert.True(SaveSystem.WasSaveDropped(typeof(LevelsSave)) && SaveSystem.WasSaveDropped(typeof(CurrenciesSave)));
        Assert.False(SaveSystem.WasSaveDropped(typeof(MyPlayerSave)));
        Assert.Equal((0, "Zimo"),
            (SaveSystem.GetData<LevelsSave>().currentLevel, SaveSystem.GetData<MyPlayerSave>().playerName));
        Assert.Equal("MyPlayerSave|CurrenciesSave", Preferences.Current.GetString("SaveKeys"));
    }

    /// <summary>
    /// The note is a file beside the store. Without it an empty store would be taken for that of a new player.
    /// </summary>
    [Fact]
    public void The_note_that_there_is_a_save_is_written_at_the_next_saving_if_it_failed()
    {
        var app = Start();
        string note = SaveStorageGuard.SentinelPath;
        Directory.CreateDirectory(note);                                    // a folder is in the way of the file
        Save(1);
        Directory.Delete(note);
        Save(2);
        Assert.True(File.Exists(note));

        void Save(int level)
        {
            SaveSystem.GetData<LevelsSave>().currentLevel = level;
            SaveSystem.SaveAll(false);
            app.Frame(0);
            SideFiles.Written.Wait();
        }
    }

    [Theory]
    [InlineData("SaveKeys", "[1]"), InlineData("SaveKeys", "LevelsSave|MyPl")]
    [InlineData("SteadyClock", "{ \"Begun\": \"2026-03-04\", \"Seen\": {} }")]
    public void A_damaged_row_stops_no_start_and_costs_no_other(string row, string text)
    {
        var app = Start();
        SaveSystem.GetData<LevelsSave>().currentLevel = 12;
        SaveSystem.GetData<MyPlayerSave>().playerName = "Zimo";
        SaveSystem.SaveAll(false);
        app.Frame(0);
        Preferences.Current.Set(row, text);
        app.Quit();

        Start().Frame(0);
        Assert.Equal((12, "Zimo"),
            (SaveSystem.GetData<LevelsSave>().currentLevel, SaveSystem.GetData<MyPlayerSave>().playerName));
    }

    /// <summary>
    /// The text has names of a later version, and values of the wrong kind: in tables, in lists, and on their own.
    /// </summary>
    [Fact]
    public void What_cannot_be_read_costs_nothing_else_and_stays_in_the_text()
    {
        var read = (CurrenciesSave)RecordText.Read("""
            {
              "Stash": { "Coin": 100000, "MoonDust": 7, "Energy": "much" },
              "BoosterEffects": [{ "BoosterId": "MoonShovel" }, {}],
              "lastTimeEnergyReceived": 5,
              "energyReduceExpiration": []
            }
            """, typeof(CurrenciesSave))!;
        Assert.Equal((100000, 1, 1, 5L),
            (read.Get(Consumable.Coin), read.Stash.Count, read.BoosterEffects.Count, read.lastTimeEnergyReceived));
        read.Stash[Consumable.Energy] = 3;
        for (int save = 0; save < 2; save++)
        {
            var text = JObject.Parse(RecordText.Write(read));
            var (stash, effects) = (text["Stash"]!, text["BoosterEffects"]!);
            Assert.Equal((100000, 7, 3), ((int)stash["Coin"]!, (int)stash["MoonDust"]!, (int)stash["Energy"]!));
            Assert.Equal((2, "MoonShovel"), (effects.Count(), (string?)effects[1]!["BoosterId"]));
            read = (CurrenciesSave)RecordText.Read($"{text}", typeof(CurrenciesSave))!;
        }
    }

    [Fact]
    public void A_list_that_the_text_has_not_is_empty()
    {
        var read = (CurrenciesSave)RecordText.Read("""{ "BoosterEffects": null }""", typeof(CurrenciesSave))!;
        Assert.Empty(read.BoosterEffects);
    }

    /// <summary>
    /// These names stand in the players' save files. A class that is renamed keeps its old name there with [Stored].
    /// </summary>
    [Fact]
    public void Stored_names_stay() => Assert.Subset(RecordNames.All.ToHashSet(), new HashSet<string>
    {
        "AdsSave", "ChapterComicSave", "ChaptersSave", "SeasonalitySave", "CosmeticsSave", "CurrenciesSave",
        "CustomUserHistorySave", "ForcedUpdateLocalData", "FunnelsSave", "LevelsSave", "MyPlayerSave", "PopupsSave",
        "PurchaseHistorySave", "SnapshotSave", "StatsSave", "TimedLevelsSave", "TutorialSave",
    });

    [Fact]
    public void A_stored_text_can_not_name_a_class_of_its_own_choice()
    {
        const string text = """
            { "playerName": "x", "Stash": { "$type": "System.IO.FileInfo, System.Private.CoreLib", "fileName": "x" } }
            """;
        Assert.Empty(((CurrenciesSave)RecordText.Read(text, typeof(CurrenciesSave))!).Stash);
    }

    [Fact]
    public void What_is_recorded_after_the_last_frame_is_kept_too()
    {
        var app = Start();
        var late = App.One<Late>();                 // created before the save system, and so ended after it
        SaveSystem.Hold(app, "not given back");
        SaveSystem.GetData<MyPlayerSave>().playerName = "Zimo";
        SaveSystem.SaveAll(false);
        app.Quit();
        Assert.True(late.Ended);
        Start();
        Assert.Equal(99, SaveSystem.GetData<LevelsSave>().currentLevel);
        Assert.Equal("Zimo", SaveSystem.GetData<MyPlayerSave>().playerName);
    }

    private sealed class Late : Owner
    {
        protected override void OnEnd()
        {
            SaveSystem.GetData<LevelsSave>().currentLevel = 99;
            SaveSystem.GetData<LevelsSave>().Save();
        }
    }

    [Fact]
    public void A_lost_store_gives_the_account_back_and_without_a_server_saving_goes_on()
    {
        var app = Start();
        IdentityVault.Mirror("account-1");
        SaveSystem.GetData<LevelsSave>().Save();
        app.Quit();
        foreach (string store in Directory.GetFiles(folder, "*.db")) File.Delete(store);

        app = Start();
        var settings = SaveSystem.GetData<MyPlayerSave>();
        IdentityVault.ReconcileAndRestore(settings);
        IdentityVault.Mirror("account-2");          // refused, because the first account would be lost
        Assert.Equal(("account-1", "account-1"), (settings.uniqueID, IdentityVault.Recover()));
        IdentityVault.AdoptIdentity("account-2");
        Assert.Equal("account-2", IdentityVault.Recover());
        Assert.False(SaveSystem.WritesDisabled);
    }

    [Theory]
    [InlineData("id|123", "id"), InlineData("id|", "id"), InlineData("id", "id"), InlineData("|id", "|id"),
        InlineData("", null)]
    public void An_identity_reads_up_to_its_separator(string text, string? id) =>
        Assert.Equal(id, IdentityVault.Decode(text));

    [Fact]
    public void What_is_held_is_written_together_whoever_else_commits()
    {
        var app = Start();
        using (SaveSystem.Hold(app, "a level and its pay"))
        {
            Preferences.Current.Set("lastLevel", 1);
            SaveSystem.GetData<LevelsSave>().Save();
            app.Frame(0);
            Preferences.Current.Commit();
            SaveSystem.ForceFlaggedSaves();
            Assert.Empty(Stored());
        }
        Assert.Equal(["LevelsSave", "SaveKeys", "lastLevel"], Stored());

        IEnumerable<string> Stored()
        {
            _ = new App(Files.FindAssets(), dataFolder: folder);
            var names = new[] { "LevelsSave", "SaveKeys", "lastLevel" }.Where(Preferences.Current.Has).ToArray();
            app.Frame(0);                   // makes this app the current one again
            return names;
        }
    }
}
