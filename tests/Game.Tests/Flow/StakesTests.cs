using Newtonsoft.Json.Linq;
using System.Text.RegularExpressions;

/// <summary>Whoever is asked whether to leave a level, or to give it up, sees all that goes with it.</summary>
public sealed class StakesTests : EventTest
{
    /// <summary>All that runs has come some way. Each number is there once, to be known again.</summary>
    private void PlayFarAlong()
    {
        BeginAllEvents();
        HotStreakController.Instance.CheckActive();
        StreakController.Instance.LevelsPassedCount = 6;
        var dice = Event<VedarudoController>().PlayerData;
        (dice.DiceRolls, dice.CurrentScore) = (9, 45);
        var submarine = Event<DavurezizEzirEventController>().PlayerData;
        (submarine.progress, submarine.failedLevelOnce) = (3, true);
        Event<RaceEventController>().PlayerData.currentScore = 4;
        Event<ZoruzaDoduEventController>().PlayerData.Progress = 5;
        var lava = Event<LavaEventController>().PlayerData;
        (lava.IsEventActive, lava.PlayersInitialized, lava.CurrentStage) = (true, true, 2);
        Event<RadizIvadureController>().PlayerData.multiplierTier = 1;
        Event<RadiviRozoEventController>().PlayerData.WinStreak = 7;
        Event<ZodedeDariduriReworkController>().PlayerData.WinStreak = 8;
    }

    private static List<(string Icon, string What, long Much)> Numbers() =>
    [
        ("fire", "wins", StreakController.Instance.LevelsPassedCount),
        .. from one in EventsManager.Instance.All where one.Record != null
        from field in JObject.FromObject(one.Record!).Properties()
        where field.Value.Type == JTokenType.Integer && field.Name != "CurrentTileIndex"
        select (one.Icon, field.Name, (long)field.Value),
    ];

    [Theory, InlineData("pause"), InlineData("pause offline"), InlineData("lost"), InlineData("lost and asked twice")]
    [InlineData("left and back again")]
    public void What_goes_with_a_level_was_named_before(string how)
    {
        PlayFarAlong();
        Player.AcceptTC();
        bool isOnline = !how.Contains("offline"), isOver = false;
        Device.Instance.IsOnline = () => isOnline;
        ConfigVariables.ShowNewLevelFailed = how.Contains("twice");
        Game.Listen(GameManager.OnLevelOver, _ => isOver = true);
        Game.StartLevel(70);
        ZimoSceneManager.Instance.Load(Scenes.GameScene);
        Assert.True(Host.RunUntil(() => TileManager.boardReadyToPlay));
        if (how.Contains("pause")) PopupManager.Instance.ShowPopupNow(PopupType.GamePause);
        else if (how.Contains("back"))
        {
            (Game.levelStats.continueLevelTries, Event<ZodedeDariduriReworkController>().CurrentLevelPoints) = (1, 6);
            Player.Settings.firstInstallTriggered = false;
            Player.Settings.ClearFlags();
            StartAgain();
            ZimoweaveGame.Start(App);
            Assert.True(Host.RunUntil(() => PopupManager.Instance.IsPopupOpened(PopupType.ContinueLevel)));
            Assert.Contains(App.Root.All<SmallTile>(), tile => tile.Find<Icon>()!.Picture == "ice-cream-cone");
            Game.Listen(GameManager.OnLevelOver, _ => isOver = true);
        }
        else while (Game.livesCount > 0) Game.LoseLife(new(0, 0));
        Host.Run(4);
        var before = Numbers();
        HashSet<string> named = [];
        for (int steps = 0; !isOver && steps < 4; steps++)
        {
            foreach (var row in App.Root.All<StakesRow>().Where(row => row.Shown)) Read(row);
            Host.Tap(App.Root.All<QuietButton>().Last());
            Host.Run(1);
        }
        var after = Numbers();
        var lost = before.Where((one, i) => after[i].Much < one.Much).ToArray();
        Assert.Equal(isOnline ? 10 : 8, lost.Length);
        Assert.All(lost, one => Assert.Contains(named, tile => tile == one.Icon || tile == $"{one.Much}"));

        void Read(StakesRow row)
        {
            foreach (var tile in row.All<SmallTile>())
                named.Add(Regex.Match(tile.Find<Label>()!.Text, @"^\d+").Value);        // "3/25", "5 → 0"
            if (row.Find<HotStreakProgressBar>() is { } streak)
            {
                named.Add("fire");
                Assert.DoesNotContain(streak.All<Label>(), label => label.Shown && label.Text.Contains('+'));
            }
            foreach (var tiers in row.All<MultiplierTiers>()) named.Add(tiers.Parent!.Find<Icon>()!.Picture);
        }
    }
}
