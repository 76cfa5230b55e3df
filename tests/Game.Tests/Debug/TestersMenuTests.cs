/// <summary>The testers' menu opens when a corner of the screen is held, and each row does what it says.</summary>
public sealed class TestersMenuTests : EventTestBase
{
    private static DebugTool Tool => DebugTool.Instance;

    /// <summary>
    /// Both settings are needed. They are set in the saved debug settings, so this must come before
    /// the menu is opened.
    /// </summary>
    private static void Unlock() =>
        (DebugLogger.GetDebugSettings().Unlocked, DebugLogger.GetDebugSettings().IsDebugActive) = (true, true);

    /// <summary>
    /// Unlocks and opens the menu if needed, then taps the button of the page. The toggle would
    /// close a menu that is already open, hence the check. The frames between let the buttons
    /// appear before they are searched.
    /// </summary>
    private void Open(string page)
    {
        Unlock();
        if (!Tool.IsOpen) Tool.ToggleTestingTools();
        Host.Step(2);
        Host.Tap(App.Root.Find<Button>(page)!);
        Host.Step(2);
    }

    /// <summary>
    /// The press lasts while the frames run, so the seconds given are the time the finger stays
    /// down.
    /// </summary>
    private void Hold(Node corner, float seconds)
    {
        App.Input.Send(TouchPhase.Press, corner.Center);
        Host.Run(seconds);
        App.Input.Send(TouchPhase.Release, corner.Center);
        Host.Run(.1f);
    }

    private void Press(Key key)
    {
        App.Input.Press(key);
        App.Input.Release(key);
        Host.Step(2);
    }

    /// <summary>
    /// Fills the box of a row on the visible page. The last key decides what happens to the text:
    /// Enter submits it and Escape gives it up.
    /// </summary>
    private void Type(string row, string text, Key last = Key.Enter)
    {
        App.Root.Find<TextBox>(row)!.Focus();
        App.Input.Type(text);
        Press(last);
    }

    [Fact]
    public void The_testers_menu_does_not_exist_for_normal_players()
    {
        // Only the access matters here. It makes sure that the tool has been asked for before the
        // test looks for its corner.
        _ = Tool;
        Assert.Null(App.Root.Find<Node>("testers"));
    }

    [Fact]
    public void Holding_a_screen_corner_opens_the_menu_and_using_a_row_closes_it()
    {
        Unlock();
        // The row used below changes the score of the race, so that event has to be running.
        Announce(EventName.RaceEvent, Config(1, 50, new { }));
        _ = Tool;
        Host.Step(2);
        var corner = App.Root.Find<Node>("testers")!;
        // Half a second is too short to open the menu, and 1.2 seconds is enough. The pause
        // between the two keeps the holds apart.
        Hold(corner, .5f);
        Assert.False(Tool.IsOpen);
        Host.Run(4);
        Hold(corner, 1.2f);
        Assert.True(Tool.IsOpen);
        Open("LIVEOPS");
        Type("Set Race Streak Points", "7");
        Assert.Equal((7, false), (Event<RaceEventController>().Score, Tool.IsOpen));
        // An open menu may block the game's input, and closing it through a row must leave no
        // block behind.
        Assert.Empty(App.Input.BlockReasons);
    }

    /// <summary>
    /// An input that makes no sense for its row is only noted in the log, and the menu waits for another one.
    /// </summary>
    [Theory]
    [InlineData("CURRENCIES", "Set Coins", "many"), InlineData("CURRENCIES", "Set Coins", "-5")]
    [InlineData("CURRENCIES", "Set Coins", "99999999999"), InlineData("CURRENCIES", "Set Time Limited Shovels", "0")]
    [InlineData("SECTIONS", "Unlock level", "-3")]
    [InlineData("DEV", "Submarine set progress", "-"), InlineData("DEV", "Load custom lottery level", "9999999")]
    [InlineData("DEV", "Load custom timed level", "77777"), InlineData("DEV", "SET AVATAR (id)", "-1")]
    [InlineData("DEV", "THEME", "no such look"), InlineData("DEV", "Grant Purchase (USD)", "NaN")]
    [InlineData("UTILITY", "Set segmentation level", "1.5"), InlineData("LIVEOPS", "FTL Row/Column Points", "3")]
    public void Wrong_input_changes_nothing(string page, string row, string typed)
    {
        // Progress and coins get values other than zero, so that an input wrongly taken as zero
        // would show up in the records.
        SaveSystem.GetData<DavurezizEzirPlayerData>().progress = 4;
        Wallet.Increase(Consumable.Coin, 100, "", "");
        // The row for levels is on the menu's first view, so no page button is tapped.
        if (page != "SECTIONS") Open(page);
        else
        {
            Unlock();
            Tool.ToggleTestingTools();
        }
        // The records are read after a second of frames, so that changes from opening the menu
        // aren't blamed on the input.
        Host.Run(1);
        string before = ReadAllRecords();
        int told = Tool.GetConsoleListByType(LogKind.Log).Count;
        Type(row, typed);
        Assert.Equal(before, ReadAllRecords());
        // Exactly one new log line is expected, and the menu must still be open.
        Assert.Equal((told + 1, true), (Tool.GetConsoleListByType(LogKind.Log).Count, Tool.IsOpen));
    }

    [Fact]
    public void An_empty_text_is_accepted_only_with_the_enter_key()
    {
        Open("LIVEOPS");
        AttributionManager.Instance.AFCampaignId = "summer";
        // Escape with an empty box keeps "summer", while Enter with the same empty box stores the
        // empty text.
        Type("Set AF Campaign Id", "", Key.Escape);
        Assert.Equal("summer", AttributionManager.Instance.AFCampaignId);
        Type("Set AF Campaign Id", "");
        Assert.Equal("", AttributionManager.Instance.AFCampaignId);
    }

    /// <summary>
    /// Writes every known record as text and joins them, so one comparison notices a change in any
    /// saved data.
    /// </summary>
    private static string ReadAllRecords() => string.Join('\n',
        RecordNames.All.Select(name => RecordText.Write(SaveSystem.RecordOf(RecordNames.TypeOf(name)!))));

    [Fact]
    public void An_ad_revenue_that_is_too_large_is_rejected()
    {
        Open("ECPM & AD TESTS");
        // A comma is accepted as decimal sign, giving 2.5. Fifty nines are beyond the range of a
        // float, and the earlier value must remain.
        Type("Set first ECPM override ($)", "2,5");
        Type("Set first ECPM override ($)", new string('9', 50));
        Assert.Equal(2.5f, SaveSystem.GetData<DebugSave>().FirstRewardedEcpmOverride!.ECPM);
    }

    [Fact]
    public void Typing_finds_a_row_of_any_page_and_escape_leaves_the_menu()
    {
        Open("LIVEOPS");
        // The keys are pressed without a focused text box, so the menu itself takes them as a
        // search.
        foreach (var key in (Key[])[Key.J, Key.E, Key.L, Key.L, Key.O]) Press(key);
        Assert.NotNull(App.Root.Find<TextBox>("Set Jello"));
        Type("Set Jello", "30");
        Assert.Equal((30, true), (Wallet.Get(Consumable.ZimodokuJello), Tool.IsOpen));
        // Escape inside the box discards the 40, so the amount stays 30.
        Type("Set Jello", "40", last: Key.Escape);
        Assert.Equal(30, Wallet.Get(Consumable.ZimodokuJello));

        // The first Escape ends the search and brings back the page buttons; only the second
        // closes the menu.
        Press(Key.Escape);
        Assert.NotNull(App.Root.Find<Button>("LIVEOPS"));
        Press(Key.Escape);
        Assert.False(Tool.IsOpen);
    }

    [Fact]
    public void All_tutorials_can_be_reset_and_stay_reset_after_a_restart()
    {
        // At level 60 this tutorial is no longer available. Without that starting point the check
        // after the reset would prove nothing.
        Player.SetLevelAndChapter(60, false);
        Player.Tutorials.Init();
        Assert.False(Player.Tutorials.IsTutorialAvailable(TutorialType.Hedge));
        Open("DEV");
        foreach (var key in (Key[])[Key.C, Key.L, Key.E, Key.A, Key.N]) Press(key);
        Host.Tap(App.Root.Find<Button>("Clean All Tutorials")!);
        Host.Step(2);
        Assert.True(Player.Tutorials.IsTutorialAvailable(TutorialType.Hedge));
        // The restart shows that the reset was saved and not only made in memory.
        QuitAndRestart();
        Player.Tutorials.Init();
        Assert.True(Player.Tutorials.IsTutorialAvailable(TutorialType.Hedge));
    }

    [Fact]
    public void Testers_can_set_any_quest_as_todays_quest()
    {
        Player.Levels.currentLevel = 60;
        Player.DailyQuests.Init();
        Open("QUESTS");
        // "Spend" is followed by the number of its quests. The row that ends in "…" opens their list.
        string[] way = ["Set Quest >", "Spend (", " …", "[H] spend_energy x200"];
        // Each text leads one list deeper. The first button whose name contains it is tapped, and
        // a missing one fails with that text as the message.
        foreach (string text in way)
        {
            var row = App.Root.All<Button>().FirstOrDefault(button => button.Name?.Contains(text) == true);
            Assert.True(row != null, text);
            Host.Tap(row);
            Host.Step(2);
        }
        Host.Tap(App.Root.Find<Button>("Set Selected Quest")!);
        Host.Step(2);
        // The chosen quest is marked [H] and must land in the third place of today's quests.
        var hard = Player.DailyQuests.Quests![2];
        Assert.Equal(("spend_energy", 200), (hard.name, hard.requiredScore));
        Assert.False(Tool.IsOpen);
    }

    [Theory, InlineData(false), InlineData(true)]
    public void The_auto_player_passes_levels_and_counts_the_coins(bool withoutLessons)
    {
        StartOnMap(28);  // after the next two levels a tutorial waits on the map
        Unlock();
        DebugLogger.SkipTutorials = withoutLessons;
        // Unlocks timed levels from level 1 and forces one to load, so the automatic play also has
        // to cope with that.
        ConfigVariables.TimedLevelUnlock = 1;
        Player.TimedLevels.ForceTimedLevelLoad();
        AutomationAutoPlayer.RestartGame();
        // The card reports its outcome here. The auto player has to get past the ad by itself, as
        // the test taps nothing.
        AdOutcome? film = null;
        App.Root.Add(new FakeAdCard(AdKind.interstitial, outcome => film = outcome));
        Assert.True(Host.RunUntil(() => film == AdOutcome.Seen));
        // Level 30 is two levels on from the start at 28, and the tutorial on the map must not
        // hold up the player. The reached level is shown on failure.
        Assert.True(Host.RunUntil(() => Game.currentLevel >= 30, 240), $"{Game.currentLevel}");
        Assert.Contains(Log.RecentLines, line => line.Contains("Coin Count SUCCESS"));
        AutomationAutoPlayer.Stop();
        // After the stop, 20 more seconds may complete at most one further level; a player still
        // running could go beyond 31.
        Host.Run(20);
        Assert.InRange(Game.currentLevel, 30, 31);
    }
}
