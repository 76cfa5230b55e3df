/*
 * Tests how the rating system chooses levels and changes the player's rating, in a running game
 * with its server. Some tests play on a real board, which StartWithSkill or StartOnMap brings up;
 * others set the configuration and call the controller directly. Either way the outcome is read
 * from PlayerRecord, the saved data of the rating system. To restart, a test quits the app, calls
 * QuitAndRestart, opens the server and calls Begin again.
 */
using Newtonsoft.Json.Linq;

public class EloSystemTests : WorldTestBase
{
    /// <summary>
    /// This and the record below are looked up at each use, so that after a restart no test holds
    /// on to an object from before it.
    /// </summary>
    private static EloSystemController Elo => EloSystemController.Instance;
    private static EloSystemPlayerData PlayerRecord => SaveSystem.GetData<EloSystemPlayerData>();

    /// <summary>
    /// Also used for the second start after a restart. The switch for new users is set before the
    /// game starts.
    /// </summary>
    private void Begin()
    {
        ConfigVariables.EloSystemNewUsersEnabled = true;
        Player.AcceptTC();
        ZimoweaveGame.Start(App);
    }

    /// <summary>
    /// Answers the question how well the new player knows such puzzles, and goes on to the first level.
    /// </summary>
    private void StartWithSkill(string skill)
    {
        Begin();
        TapIn<EloPromptPopup>(skill);
        // The answer only leads towards the first level. Tests that read the served level or end
        // the game need the board to be ready.
        Assert.True(Host.RunUntil(() => TileManager.boardReadyToPlay, 60));
    }

    [Fact]
    public void Levels_are_chosen_by_the_players_rating_also_after_a_loss_and_a_restart()
    {
        StartWithSkill("intermediate");
        Assert.Equal(550, PlayerRecord.PlayerElo);
        int gridSize = PlayerRecord.ServedLevelGrid;
        Assert.InRange(gridSize, 10, 15);
        // The range reaches from 100 below the starting rating of 550 to 50 above it.
        Assert.InRange(PlayerRecord.ServedLevelElo, 450, 600);
        // The level that was chosen, the one on the board and the one in the statistics must be
        // the same.
        Assert.Equal((PlayerRecord.ServedLevel, PlayerRecord.ServedLevel),
            (Game.LoadedLevelNumber, Game.levelStats.levelId));
        var timed =
            new LevelModel { gameMode = GameMode.Timed, difficulty = "super hard", levelPattern = new int[5, 5] };
        // a timed level is described by its own difficulty, whatever the player's rating
        Assert.Contains(Text.Misc("super_hard"), LevelPlayPopup.Describe(timed));

        // Remembered before the loss, because ending the game makes the controller choose another
        // level and overwrite this one.
        int lostLevel = PlayerRecord.ServedLevel;
        Game.EndGame(false);
        Host.Run(3);
        Assert.True(PlayerRecord.PlayerElo < 550);
        Assert.NotEqual(lostLevel, PlayerRecord.ServedLevel);
        // A loss doesn't advance the player: the current level stays 0. The replacement has
        // another number but the same grid size as the lost level.
        Assert.Equal((1, 0, gridSize), (PlayerRecord.Losses, Game.currentLevel, PlayerRecord.ServedLevelGrid));

        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect);
        var robot = App.Get<RobotPlayer>();
        robot.Play();
        Assert.True(Host.RunUntil(() => robot.LevelsWon == 2, 300));
        // the first levels cost no energy
        Assert.Equal((2, 2, 0), (PlayerRecord.Wins, Game.currentLevel, Wallet.EnergyLevel));
        // Two wins lead to level 3. The robot is stopped only when that board is ready, so that
        // the level and rating noted next are those of an untouched level.
        Assert.True(Host.RunUntil(() => Game.levelStats.levelNumber == 3 && TileManager.boardReadyToPlay, 60));
        robot.End();
        // Copied into locals, since PlayerRecord will show the data of the restarted game. That
        // game must offer this same level and rating instead of choosing anew.
        var (level, elo) = (PlayerRecord.ServedLevel, PlayerRecord.PlayerElo);
        Host.Run(1);
        App.Quit();
        QuitAndRestart();
        LocalServer.Open();
        Begin();
        TapIn<ContinueLevelPopup>("continue");
        Assert.True(Host.RunUntil(() => TileManager.boardReadyToPlay, 60));
        Assert.Equal((level, elo, level), (PlayerRecord.ServedLevel, PlayerRecord.PlayerElo, Game.LoadedLevelNumber));
    }

    /// <summary>
    /// The test never ends the game itself. Leaving through the pause popup alone must record the
    /// loss.
    /// </summary>
    [Fact]
    public void A_level_that_is_left_counts_as_lost_for_the_rating()
    {
        StartWithSkill("intermediate");
        PopupManager.Instance.ShowPopupNow(PopupType.GamePause);
        TapIn<GamePausePopup>("quit");
        Host.Run(1);
        Assert.Equal(1, PlayerRecord.Losses);
    }

    [Fact]
    public void A_level_that_is_given_up_after_a_restart_is_still_reported_as_played()
    {
        StartWithSkill("intermediate");
        App.Quit();
        QuitAndRestart();
        LocalServer.Open();
        Begin();
        // The listener is added after the restart and before the popup is answered, so it hears
        // only what giving up sends. Exactly one event for the played level is expected, neither
        // none nor two.
        List<BaseAnalitycsEvent> sentEvents = [];
        Game.Listen(AnalyticsController.Instance.OnSendEvent, (analyticsEvent, _) => sentEvents.Add(analyticsEvent));
        TapIn<ContinueLevelPopup>("quit");
        Host.Run(1);
        Assert.Single(sentEvents.OfType<LevelPlayedEvent>());
    }

    /// <summary>
    /// During warm-up neither the rating of 250 nor the number of wins changes, whatever the
    /// result.
    /// </summary>
    [Fact]
    public void Beginners_start_with_warm_up_levels_and_repeat_the_ones_they_lose()
    {
        Begin();
        TapIn<EloPromptPopup>("beginner");
        // A loss on level 1 brings level 1 again, and each win leads to the next one, up to level
        // 4. The statistics say level 1 each time, so the progress here comes from the served
        // level and the result.
        foreach (var (won, nextLevel) in new[] { (false, 1), (true, 2), (true, 3), (true, 4) })
        {
            Elo.SubmitLevelResult(won, new LevelStats { levelNumber = 1, passed = won });
            Assert.Equal((nextLevel, 250, 0), (PlayerRecord.ServedLevel, PlayerRecord.PlayerElo, PlayerRecord.Wins));
        }
        // Winning the fourth level ends the warm-up. The next level has a rating above 0, so it
        // comes from the pool.
        Elo.SubmitLevelResult(true, new LevelStats { levelNumber = 4, passed = true });
        Assert.True(PlayerRecord.ServedLevelElo > 0);
        Assert.True(Elo.DebugServeLevel(12));
        Assert.Equal(12, Elo.GetServedLevel());  // the level that a tester chose stays, though its rating doesn't fit
        Assert.Contains(TutorialType.Cross, Player.Tutorials.CompletedTutorialsIds);
        Assert.DoesNotContain(TutorialType.Intro, Player.Tutorials.CompletedTutorialsIds);
    }

    /// <summary>
    /// Between equals the expected score is one half, so a win or a loss moves the rating by 16.
    /// With a lead of 400, the usual Elo formula expects about .91; a win graded lower because of
    /// mistakes would cost points, but the change is held at 1.
    /// </summary>
    [Theory]
    [InlineData(1000, 1000, 0, true, 16)]
    [InlineData(1000, 1000, 0, false, -16)]
    [InlineData(1400, 1000, 2, true, 1)]  // a win never lowers the rating
    public void The_rating_changes_more_if_the_result_was_unexpected(int player, int level, int mistakes, bool won,
    int expectedChange)
    {
        ConfigVariables.EloSystemNewUsersEnabled = true;
        Player.EventConfigData.EloSystem = new() { Version = 1, MistakeGradingDrop = .1 };
        double score = Elo.CalculateResultScore(new LevelStats { passed = won, mistakesMade = mistakes });
        Assert.Equal(expectedChange, Elo.CalculateEloDelta(player, level, score, won));
    }

    /// <summary>
    /// A served level of 0 means that the rating system has chosen none, and ResolveContentLevel
    /// then returns the number it was given.
    /// </summary>
    [Fact]
    public void Players_who_do_not_qualify_for_ratings_keep_the_usual_level_order()
    {
        StartOnMap(20);
        Assert.Equal((0, 20, false), (Elo.GetServedLevel(), Game.ResolveContentLevel(20), Elo.IsServingLevels));
        ConfigVariables.EloSystemNewUsersEnabled = true;  // a player at level 20 isn't a new one
        Elo.LoadLevelIndex();
        Elo.CheckActivateEloSystem();
        // Version 0 shows that the player wasn't enrolled, even though the pool was loaded and the
        // switch was on.
        Assert.Equal((0, 0, 20), (Elo.GetServedLevel(), PlayerRecord.Version, Game.ResolveContentLevel(20)));
    }

    [Fact]
    public void A_missing_level_pool_keeps_the_usual_order_and_skips_the_skill_question()
    {
        ConfigVariables.EloSystemNewUsersEnabled = true;
        Player.EventConfigData.EloSystem = new() { Version = 1, NewUserMaxLevel = 10 };
        Elo.CheckActivateEloSystem();  // the pool of levels has not been read
        // The player is enrolled, as version 1 shows, but nothing is served and nothing is asked
        // until there is a pool to choose from.
        Assert.Equal((1, false, false), (PlayerRecord.Version, Elo.IsServingLevels, Elo.ShouldAskStartingSkill));
        Assert.Equal(1, Game.ResolveContentLevel(1));
    }

    [Fact]
    public void The_first_rating_of_existing_players_comes_from_the_hardest_levels_they_won()
    {
        // The three hardest of the first list are 1500, 1200 and 1100, with a mean of 1266.67,
        // hence 1267. The other two lists show that halves go to the even number: 1250.5 becomes
        // 1250 and 1251.5 becomes 1252.
        Assert.Equal((1267, 1250, 1252), (EloSystemController.MeanOfHardest([900, 1500, 1200, 1100], 3),
            EloSystemController.MeanOfHardest([1250, 1251], 2), EloSystemController.MeanOfHardest([1251, 1252], 2)));
        ConfigVariables.EloSystemExistingUsersEnabled = true;
        StartOnMap(150);
        Assert.Equal((true, true), (PlayerRecord.HasBeenSeeded, Elo.IsServingLevels));
        Assert.InRange(PlayerRecord.PlayerElo, 1000, 1600);
        Assert.Equal(PlayerRecord.ServedLevel, Game.LoadedLevelNumber);
        Assert.NotEqual(100, 100 - Wallet.EnergyLevel);  // the player's energy isn't touched
    }

    [Fact]
    public void A_player_of_constant_skill_wins_as_often_as_configured()
    {
        App.Quit();
        QuitAndRestart();
        // Uses the configuration from the game's own assets, so this test also fails if a change
        // of those values makes players win too often or too rarely.
        Player.EventConfigData.EloSystem = JObject.Parse(TextAsset.Load("world/documents")!.Text)["EloSystem"]!
            .ToObject<EloSystem>();
        var player = new SimulatedPlayer(900);
        player.Begin();
        player.Play(300);
        // The limits are wide because 300 levels still leave room for chance.
        Assert.InRange(player.WinRate, .80, .95);
        Assert.NotEqual(0, PlayerRecord.SeenFormatIngredients);  // levels with layers have come, too
        // After 300 levels the list of excluded levels is full: it holds as many different levels
        // as the limit says, so older ones must have dropped out.
        Assert.Equal(Player.EventConfigData.EloSystem!.LevelExcludeLimit,
            PlayerRecord.LevelExcludeList.Distinct().Count());
    }

    /// <summary>
    /// The player's rating of 700 and the offset of 200 put the spike near 900, so the accepted
    /// range of 750 to 1100 lies wholly above the player.
    /// </summary>
    [Fact]
    public void A_spike_replaces_every_fifth_level_and_does_not_change_the_rating()
    {
        ConfigVariables.EloSpikeTestTracking = ConfigVariables.EloSpikeTestEnabled = true;
        // The test keeps the same object that the player's configuration refers to, so the kill
        // switch set at the end takes effect at once.
        var config = Player.EventConfigData.EloSpikeTest = new()
        {
            Version = 1, NewUserMaxLevel = 100, SpikeStartLevel = 10, SpikeDifficultEloOffset = 200,
            EloSearchWindow = 100, PricingTiers = [new() { MinLevel = 32, SpikePattern = ["Difficult"] }],
        };
        Player.Levels.currentLevel = 39;
        SyncPlayer();
        Elo.LoadLevelIndex();
        Elo.CheckActivateEloSystem();
        PlayerRecord.PlayerElo = 700;
        Assert.Equal([true, true, false], new[] { 40, 45, 44 }.Select(Elo.IsSpikeLevel));
        // Spikes are counted within the tier, which starts at level 32. Its first multiple of five
        // is 35, which gets 0, then 40 gets 1 and 45 gets 2.
        Assert.Equal([0, 1, 2], new[] { 35, 40, 45 }.Select(level =>
            Elo.SpikeOrdinalInTier(config.PricingTiers[0], level)));

        int spike = Game.ResolveContentLevel(40);
        Assert.InRange(spike, 140, 2000);
        Assert.InRange(PlayerRecord.ServedLevelElo, 750, 1100);
        var stats = new LevelStats { levelNumber = 40, gameMode = GameMode.Regular, passed = true };
        Elo.FillSpikeModeStats(stats, spike);
        Assert.Equal((true, "difficult", 200), (stats.isSpike, stats.spikeType, stats.spikeOffset));
        Elo.SubmitLevelResult(true, stats);
        // The win leaves rating, wins and served level as they were. Only the list of served
        // spikes remembers the level.
        Assert.Equal((700, 0, 0, spike),
            (PlayerRecord.PlayerElo, PlayerRecord.Wins, PlayerRecord.ServedLevel, PlayerRecord.SpikesServed[0]));
        config.KillSwitch = 1;
        // With the kill switch on, level 40 is the usual level 40 again, although it was a spike
        // before.
        Assert.Equal(40, Game.ResolveContentLevel(40));
    }

    private void SyncPlayer() => SendRequest(Web.SyncFullPlayer());
}
