/// <summary>Changes that the support team makes for a player.</summary>
public class SupportToolTests : GameTestBase
{
    private void StartOnMap()
    {
        Player.AcceptTC();
        Player.SetLevelAndChapter(12, false);
        Player.Settings.claimedInstagramFollowReward = true;
        ZimoweaveGame.Start(App);
        CloseMapPopups();
    }

    [Fact]
    public void Progress_set_by_support_restarts_the_game_and_levels_still_count_once()
    {
        StartOnMap();
        Game.SetSupportToolChanges(new Dictionary<string, string> { ["forceSetProgress"] = "30" });
        // The splash screen has to be awaited first. The old map is still active at this moment,
        // so the second wait alone would end at once, before any restart.
        Assert.True(Host.RunUntil(() => ZimoSceneManager.Instance.IsActiveScene(Scenes.SplashScreen)));
        Assert.True(Host.RunUntil(() => ZimoSceneManager.Instance.IsActiveScene(Scenes.LevelSelect)));
        Host.Run(2);
        Assert.Empty(App.Input.BlockReasons);

        PopupQueue.Instance.AddToActivePopup("rush_hour");
        // Raises one level end fewer than the cooldown: with 5, four leave the popup out and the
        // fifth brings it. If a listener from before the restart still counted as well, it would
        // come too early.
        for (int level = 1; level < PopupQueue.Instance.Get("rush_hour")!.levelCooldownDuration; level++)
            GameManager.OnEndGame.Raise(new LevelStats { gameMode = GameMode.Regular });
        Assert.False(Game.ContainsMapInteractionType("rush_hour"));
        GameManager.OnEndGame.Raise(new LevelStats { gameMode = GameMode.Regular });
        Assert.True(Game.ContainsMapInteractionType("rush_hour"));
    }

    /// <summary>
    /// No number, a negative one, one too large for an int, and one that can be read but is no
    /// valid level.
    /// </summary>
    [Theory, InlineData("abc"), InlineData("-3"), InlineData("99999999999"), InlineData("100000")]
    public void An_invalid_level_from_support_changes_nothing(string progress)
    {
        StartOnMap();
        int level = Game.currentLevel;
        // The rewards are broken JSON, so two faulty changes arrive together and neither may stop
        // the game.
        Game.SetSupportToolChanges(new Dictionary<string,
            string> { ["forceSetProgress"] = progress, ["rewards"] = "{" });
        Host.Run(2);
        Assert.Equal((level, Scenes.LevelSelect), (Game.currentLevel, ZimoSceneManager.Instance.GetActiveScene()));
    }

    [Fact]
    public void Rewards_and_deductions_from_support_are_applied_once()
    {
        StartOnMap();
        var wallet = Wallet;
        int energy = wallet.EnergyLevel;
        // Type 10 stands for coins and type 1 for energy, as the last assertion shows; a negative
        // amount is taken away.
        Game.SetSupportToolChanges(new Dictionary<string,
            string> { ["rewards"] = """[{"type":10,"amount":500},{"type":1,"amount":-20}]""" });
        ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
        Host.Run(1);
        // A second visit to the map would apply the changes again if they were still pending,
        // giving 1000 coins and 40 less energy.
        ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
        Host.Run(1);
        Assert.Equal((500, energy - 20), (wallet.Get(Consumable.Coin), wallet.EnergyLevel));
    }
}
