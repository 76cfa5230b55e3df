/// <summary>
/// Checks the raffle that brings old levels back once the map has no more, along with its
/// leaderboard and what the server knows of it. Tests start past the last level with StartOnMap,
/// change the player's lottery record or a setting, and call RefreshState or load a level to make
/// it count. The record holds the current draw and must survive restarts and lost levels. A won
/// level moves on to the next difficulty, while the player's own level stays where it is.
/// </summary>
public class LotteryTests : WorldTestBase
{
    /// <summary>
    /// The number of the next level, so Game.currentLevel is then 406.
    /// </summary>
    private const int PastTheEnd = 407;

    private static ChampionsLotteryPlayerData Record => Player.ChampionsLotteryPlayerData;
    /// <summary>
    /// Level, difficulty and rotation together make up a draw. They are read on each use, so a copy
    /// must be kept for a comparison with an earlier state.
    /// </summary>
    private static (int, int, int) CurrentDraw =>
        (Record.CurrentLevel, Record.CurrentDifficultyIndex, Record.CurrentRotation);

    [Fact]
    public void Old_levels_return_one_by_one_after_the_last_level()
    {
        StartOnMap(PastTheEnd);
        Assert.Equal((GameMode.ChampionsLottery, GameConstants.lotteryDifficulties[0]),
            (Game.GetGameMode(), Game.LevelModel!.difficulty));
        // A rotation other than 0 makes the pattern depend on it, so the comparisons below would
        // also notice a restart that brought back the right level but lost its rotation. The model
        // must be loaded again for the change to take effect.
        Record.CurrentRotation = 1;
        Record.Save();
        Game.LoadNextLevelModel();
        var (firstDraw, pattern) = (CurrentDraw, Game.LevelModel!.levelPattern);

        var robot = App.Get<RobotPlayer>();
        robot.Play();
        // The robot stops as soon as the board can be played, so the level is begun but neither
        // won nor lost.
        Assert.True(Host.RunUntil(() => TileManager.boardReadyToPlay, 100));
        robot.End();
        Host.Run(1);
        QuitAndRestart();  // a level that was left goes on
        LocalServer.Open();
        ZimoweaveGame.Start(App);
        TapIn<ContinueLevelPopup>("continue");
        Assert.True(Host.RunUntil(() => TileManager.boardReadyToPlay));
        Assert.Equal(pattern, Game.LevelModel!.levelPattern);
        // Now the level is lost for good, unlike before, when it was only left. Here too the draw
        // must stay the same after a restart, or losing would be a way to get another picture.
        Game.EndGame(false);
        Host.Run(3);
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect);
        Host.Run(3);
        Restart();  // a lost level comes again unchanged
        Assert.Equal(firstDraw, CurrentDraw);
        Assert.Equal(pattern, Game.LevelModel!.levelPattern);

        robot = App.Get<RobotPlayer>();
        robot.Play();
        Assert.True(Host.RunUntil(() => robot.LevelsWon == 2, 900));
        // Two wins move the index on by two, one for each win. The lost level must not have moved
        // it.
        Assert.Equal(firstDraw.Item2 + 2, Record.CurrentDifficultyIndex);
        Assert.Equal(PastTheEnd - 1, Game.currentLevel);
    }

    /// <summary>Otherwise the same few pictures would come again and again.</summary>
    [Fact]
    public void The_lottery_only_draws_difficulties_with_enough_levels_for_many_rounds()
    {
        var levels = LevelDifficultyList.Load("Levels/LevelDifficultyList")!;
        var difficulties = GameConstants.lotteryDifficulties;
        // Each win moves on by one difficulty, so a round has as many wins as there are entries. A
        // list longer than that could not run out within a round even if all its pictures came
        // from it.
        Assert.All(difficulties, difficulty => Assert.True(levels[difficulty]!.Count > difficulties.Count));
    }

    /// <summary>There is nothing easier than an easy picture, so the new one comes from the same list.</summary>
    [Fact]
    public void Another_picture_for_a_video_is_never_the_same_one()
    {
        Record.CurrentDifficultyIndex = GameConstants.lotteryDifficulties.ToList().IndexOf("easy");
        Game.LoadLotteryLevelModel();
        // A single draw could differ by luck, so many are made, each compared with the level that
        // it has just replaced.
        for (int i = 0; i < 1000; i++)
        {
            int replacedLevel = Record.CurrentLevel;
            Game.LoadLotteryLevelModel(switchLevel: true);
            Assert.NotEqual(replacedLevel, Record.CurrentLevel);
        }
    }

    [Fact]
    public void The_lottery_rotates_every_layer_of_a_multilayer_level()
    {
        int layered = LayerTests.LevelWith(3);
        // Loaded before the raffle runs, so these layers are not rotated. The same call further
        // down gives rotated ones, as the record then has a rotation.
        var originalLayers = MultilayerComponent.LoadLayers(layered);
        StartOnMap(PastTheEnd);
        Record.CurrentRotation = 2;
        var rotatedLayers = MultilayerComponent.LoadLayers(layered);
        // A rotation of 2 is half a turn, which is the same as reading the cells backwards: rows 1
        // 2 and 3 4 become 4 3 and 2 1. This must hold for each layer, or they would no longer fit
        // on each other.
        Assert.Equal(originalLayers.Select(layer => layer.levelPattern.Cast<int>().Reverse()),
            rotatedLayers.Select(layer => layer.levelPattern.Cast<int>()));
        Record.CurrentLevel = layered;
        // StartLevel is given one less than the number of the level, in the same way as
        // Game.currentLevel counts.
        Game.StartLevel(layered - 1);
        Assert.Equal((GameMode.ChampionsLottery, 3), (Game.levelStats.gameMode, Game.levelStats.layerAmount));
    }

    [Fact]
    public void The_lottery_ends_when_the_map_has_new_levels_or_by_killswitch()
    {
        StartOnMap(PastTheEnd);
        // Changing the setting does nothing by itself; RefreshState applies it. Setting it back to
        // 0 must start the raffle again, so an ended raffle is not ended for good.
        ConfigVariables.LotteryKillswitch = 2;
        ChampionsLotteryController.Instance.RefreshState();
        Assert.Equal((GameMode.Regular, true), (Game.GetGameMode(), Record.Ended));

        ConfigVariables.LotteryKillswitch = 0;
        ChampionsLotteryController.Instance.RefreshState();
        Assert.Equal((GameMode.ChampionsLottery, false), (Game.GetGameMode(), Record.Ended));

        Player.SetLevelAndChapter(PastTheEnd - 20, false);
        ChampionsLotteryController.Instance.RefreshState();
        Assert.Equal((GameMode.Regular, true), (Game.GetGameMode(), Record.Ended));
        // The model drawn for the raffle must have been replaced by that of level 387, or the
        // player would get an old level on the map.
        Assert.Equal(PastTheEnd - 20, Game.LoadedLevelNumber);
    }

    [Fact]
    public void The_prize_of_the_old_lottery_leaderboard_is_paid_once()
    {
        StartOnMap(PastTheEnd);
        int coins = Wallet.Get(Consumable.Coin);
        Player.ChampionsLotteryLeaderboard.prizeToClaim =
            new() { RequiredRank = 1, Rewards = [new(Consumable.Coin, 70)] };
        Player.ChampionsLotteryLeaderboard.Save();
        PopupManager.Instance.CloseAllPopups();
        Host.Run(1);
        PopupManager.Instance.ShowPopupNow(PopupType.ChampionsLotteryLeaderboard);
        Host.Run(3);
        var continueButton = App.Root.Find<ChampionsLotteryLeaderboardPopup>()!.Find<BigButton>("way on")!;
        // Two taps with no time between them must pay only once. The restart then shows that the
        // paid coins and the cleared prize were both saved, so the prize can't be claimed again.
        Host.Tap(continueButton);
        Host.Tap(continueButton);
        Host.Run(3);
        Restart();
        Assert.Equal((coins + 70, null), (Wallet.Get(Consumable.Coin),
            Player.ChampionsLotteryLeaderboard.prizeToClaim));
    }

    [Fact]
    public void A_new_installation_learns_from_the_server_that_the_lottery_runs()
    {
        Record.Ended = false;
        Record.SaveOnline();
        Host.Run(1);
        // After the running raffle was stored online, an empty record and a last update of 0 stand
        // for a device that has never loaded anything.
        new ChampionsLotteryPlayerData().Save();
        Player.LastLotteryUpdate = 0;
        SendRequest(Web.LoadLotteryData());
        Assert.Equal((false, 0), (Record.Ended, Record.CurrentDifficultyIndex));

        // This is no index into the list of difficulties, so starting the raffle has to cope with
        // it before a level is drawn.
        Record.CurrentDifficultyIndex = -1;  // as another device leaves it that has had the raffle before
        StartOnMap(PastTheEnd);
        Assert.Equal(GameMode.ChampionsLottery, Game.GetGameMode());
    }

    /// <summary>
    /// Answers any request with the same text, whatever its address, and nothing goes over the
    /// network. The status is OK, the default of a new response.
    /// </summary>
    private sealed class FixedReplyHandler(string text) : HttpMessageHandler
    {
        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request,
            CancellationToken cancellation) =>
            Task.FromResult(new HttpResponseMessage { Content = new StringContent(text) });
    }

    [Theory]
    [InlineData("\"score\": \"900\"", 900)]
    [InlineData("\"other\": \"1\"", 70)]  // without a score in the reply, the points that were won since stay
    public void The_old_lottery_score_moves_to_the_weekly_leaderboard(string replyField, int score)
    {
        QuitAndRestart();
        LocalServer.Open();
        // With two dollar signs, single braces are part of the JSON and only double ones insert a
        // value. The score arrives as text in quotes and must still be read as a number.
        ExternalServices.Instance.Line =
            new FixedReplyHandler($$"""{ "status": "success", "lastUpdate": "5", {{replyField}} }""");
        Player.WeeklyLeaderboard.WeeklyPlayerStats.Score = 70;
        SendRequest(Web.LoadOldLotteryData());
        Assert.Equal(score, Player.WeeklyLeaderboard.WeeklyPlayerStats.Score);
    }
}
