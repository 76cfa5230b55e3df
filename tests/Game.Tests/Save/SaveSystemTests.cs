/*
 * Checks how records are stored, repaired and recovered across restarts. Start opens an App on the
 * test's own folder, so Quit followed by Start acts as a restart with the same files. Damage is
 * written through Preferences after a regular save and frame, so that this save cannot overwrite
 * it. Other tests use RecordText directly or look at the files beside the store.
 */
using Newtonsoft.Json.Linq;

public class SaveSystemTests
{
    private readonly string folder = Files.NewTempFolder();
    private App Start() => new(Files.FindAssets(), dataFolder: folder);

    [Fact]
    public void An_unreadable_record_is_reset_and_the_others_are_kept()
    {
        var app = Start();
        SaveSystem.GetData<LevelsSave>().currentLevel = 12;
        SaveSystem.GetData<MyPlayerSave>().playerName = "Zimo";
        SaveSystem.SaveAll(false);
        app.RunFrame(0);
        Preferences.Current.Set("LevelsSave", "{ \"currentLevel\": 12");
        // The list names LevelsSave twice, and CurrenciesSave, which this test never filled. After
        // the restart both count as dropped, but only LevelsSave leaves the list.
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
    public void A_save_marker_file_that_failed_is_written_with_the_next_save()
    {
        var app = Start();
        string note = SaveStorageGuard.SentinelPath;
        Directory.CreateDirectory(note);  // a folder is in the way of the file
        Save(1);
        Directory.Delete(note);
        Save(2);
        Assert.True(File.Exists(note));

        void Save(int level)
        {
            SaveSystem.GetData<LevelsSave>().currentLevel = level;
            SaveSystem.SaveAll(false);
            app.RunFrame(0);
            // Files are written in the background, so without this wait the check for the note
            // could come too early.
            BackgroundFiles.WhenWritten.Wait();
        }
    }

    /// <summary>
    /// The second row cuts the list inside a name, so MyPlayerSave must be found although the list
    /// no longer names it.
    /// </summary>
    [Theory]
    [InlineData("SaveKeys", "[1]"), InlineData("SaveKeys", "LevelsSave|MyPl")]
    [InlineData("SteadyClock", "{ \"Begun\": \"2026-03-04\", \"Seen\": {} }")]
    public void A_damaged_row_neither_stops_the_start_nor_loses_other_rows(string row, string text)
    {
        var app = Start();
        SaveSystem.GetData<LevelsSave>().currentLevel = 12;
        SaveSystem.GetData<MyPlayerSave>().playerName = "Zimo";
        SaveSystem.SaveAll(false);
        app.RunFrame(0);
        Preferences.Current.Set(row, text);
        app.Quit();

        Start().RunFrame(0);
        Assert.Equal((12, "Zimo"),
            (SaveSystem.GetData<LevelsSave>().currentLevel, SaveSystem.GetData<MyPlayerSave>().playerName));
    }

    /// <summary>
    /// The text has names of a later version, and values of the wrong kind: in tables, in lists, and on their own.
    /// </summary>
    [Fact]
    public void Unreadable_values_of_a_record_are_kept_when_it_is_saved_again()
    {
        // Only Coin is usable in the Stash, hence its count of 1. MoonDust, the text for Energy
        // and the MoonShovel effect are set aside, while the empty effect is read as a normal one.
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
        // A new valid value replaces the unreadable one that was set aside, so 3 is written
        // instead of the old text.
        read.Stash[Consumable.Energy] = 3;
        // The second round reads what the first wrote, so values set aside must survive repeated
        // saving. Kept list items follow the readable ones, which puts MoonShovel at index 1.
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
    public void A_missing_list_is_read_as_an_empty_one()
    {
        var read = (CurrenciesSave)RecordText.Read("""{ "BoosterEffects": null }""", typeof(CurrenciesSave))!;
        Assert.Empty(read.BoosterEffects);
    }

    /// <summary>
    /// These names stand in the players' save files. A class that is renamed keeps its old name there with [Stored].
    /// </summary>
    [Fact]
    public void Names_of_stored_records_never_change() => Assert.Subset(RecordNames.All.ToHashSet(), new HashSet<string>
    {
        "AdsSave", "ChapterComicSave", "ChaptersSave", "SeasonalitySave", "CosmeticsSave", "CurrenciesSave",
        "CustomUserHistorySave", "ForcedUpdateLocalData", "FunnelsSave", "LevelsSave", "MyPlayerSave", "PopupsSave",
        "PurchaseHistorySave", "SnapshotSave", "StatsSave", "TimedLevelsSave", "TutorialSave",
    });

    [Fact]
    public void A_stored_text_cannot_choose_the_class_that_is_created()
    {
        // The class comes from the type argument alone, and the $type entry must leave the Stash
        // empty.
        const string text = """
            { "playerName": "x", "Stash": { "$type": "System.IO.FileInfo, System.Private.CoreLib", "fileName": "x" } }
            """;
        Assert.Empty(((CurrenciesSave)RecordText.Read(text, typeof(CurrenciesSave))!).Stash);
    }

    [Fact]
    public void Changes_made_while_the_game_closes_are_saved()
    {
        var app = Start();
        var late = App.Get<Late>();  // created before the save system, and so ended after it
        // This hold is never disposed, so Quit has to write the changes despite it.
        SaveSystem.DelaySaving(app, "not given back");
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
            // This change comes while the app is ending, after the save system's own end, and must
            // still reach the store.
            SaveSystem.GetData<LevelsSave>().currentLevel = 99;
            SaveSystem.GetData<LevelsSave>().Save();
        }
    }

    [Fact]
    public void The_account_is_recovered_after_the_save_file_was_lost()
    {
        var app = Start();
        IdentityVault.Mirror("account-1");
        SaveSystem.GetData<LevelsSave>().Save();
        app.Quit();
        // Only the store files are deleted, so the mirrored id remains as the source for the
        // recovery.
        foreach (string store in Directory.GetFiles(folder, "*.db")) File.Delete(store);

        app = Start();
        var settings = SaveSystem.GetData<MyPlayerSave>();
        IdentityVault.ReconcileAndRestore(settings);
        IdentityVault.Mirror("account-2");  // refused, because the first account would be lost
        Assert.Equal(("account-1", "account-1"), (settings.uniqueID, IdentityVault.Recover()));
        // Unlike Mirror, AdoptIdentity replaces an id that is already kept.
        IdentityVault.AdoptIdentity("account-2");
        Assert.Equal("account-2", IdentityVault.Recover());
        Assert.False(SaveSystem.WritesDisabled);
    }

    /// <summary>
    /// A separator at the very start does not end the id, so that text is returned whole, and an
    /// empty text gives null.
    /// </summary>
    [Theory]
    [InlineData("id|123", "id"), InlineData("id|", "id"), InlineData("id", "id"), InlineData("|id", "|id"),
        InlineData("", null)]
    public void An_account_id_is_read_up_to_its_separator(string text, string? id) =>
        Assert.Equal(id, IdentityVault.Decode(text));

    [Fact]
    public void Changes_inside_a_hold_are_written_together_at_its_end()
    {
        var app = Start();
        using (SaveSystem.DelaySaving(app, "a level and its pay"))
        {
            // A saved record, a frame, a commit and a forced save all happen inside the hold, and
            // none may reach the disk. Leaving the block writes everything at once, with no
            // further frame.
            Preferences.Current.Set("lastLevel", 1);
            SaveSystem.GetData<LevelsSave>().Save();
            app.RunFrame(0);
            Preferences.Current.Commit();
            SaveSystem.ForceFlaggedSaves();
            Assert.Empty(Stored());
        }
        Assert.Equal(["LevelsSave", "SaveKeys", "lastLevel"], Stored());

        IEnumerable<string> Stored()
        {
            _ = new App(Files.FindAssets(), dataFolder: folder);
            // ToArray runs the query while the second app is current. A lazy query would run after
            // the switch back and ask the first app's preferences instead of the disk.
            var names = new[] { "LevelsSave", "SaveKeys", "lastLevel" }.Where(Preferences.Current.Has).ToArray();
            app.RunFrame(0);  // makes this app the current one again
            return names;
        }
    }
}
