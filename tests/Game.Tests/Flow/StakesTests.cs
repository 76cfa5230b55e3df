/*
 * Compares what the game shows as at stake with what really happens to the events.
 * StartAllEventsWithProgress gives them recognisable amounts, and ListProgress reads these back as
 * icon, field and number. The first test lists them before and after a level is left, and each
 * amount that has dropped must have been seen in a visible StakesRow on the way out. The other two
 * ask Stakes directly: which submarine icon is at stake, and which amounts a win has to add to the
 * scores.
 */
using Newtonsoft.Json.Linq;
using System.Text.RegularExpressions;

/// <summary>Before a player leaves a level or gives it up, they see everything that they would lose with it.</summary>
public sealed class StakesTests : EventTestBase
{
    /// <summary>
    /// Begins all events and gives each some progress. No number comes twice, so that the test can recognise each of
    /// them.
    /// </summary>
    private void StartAllEventsWithProgress()
    {
        BeginAllEvents();
        HotStreakController.Instance.CheckActive();
        StreakController.Instance.LevelsPassedCount = 6;
        var dice = Event<VedarudoController>().PlayerData;
        dice.DiceRolls = 9;
        dice.CurrentScore = 45;
        var submarine = Event<DavurezizEzirEventController>().PlayerData;
        submarine.progress = 3;
        // The battery counts as spent, so the next lost level costs height, and the progress of 3
        // is among the losses.
        submarine.failedLevelOnce = true;
        Event<RaceEventController>().PlayerData.currentScore = 4;
        Event<ZoruzaDoduEventController>().PlayerData.Progress = 5;
        var lava = Event<LavaEventController>().PlayerData;
        lava.IsEventActive = true;
        lava.PlayersInitialized = true;
        lava.CurrentStage = 2;
        // An amount of 1 isn't accepted as recognisable by its number, so this loss must be
        // announced by its icon.
        Event<RadizIvadureController>().PlayerData.multiplierTier = 1;
        Event<RadiviRozoEventController>().PlayerData.WinStreak = 7;
        Event<ZodedeDariduriReworkController>().PlayerData.WinStreak = 8;
    }

    /// <summary>
    /// Takes each integer property from the events' records, so a new one joins the test by itself;
    /// the streak is added by hand. The order must be the same at each call, because the lists are
    /// compared index by index.
    /// </summary>
    private static List<(string Icon, string FieldName, long Amount)> ListProgress() =>
    [
        ("fire", "wins", StreakController.Instance.LevelsPassedCount),
        .. from one in EventsManager.Instance.All where one.Record != null
        from field in JObject.FromObject(one.Record!).Properties()
        where field.Value.Type == JTokenType.Integer && field.Name != "CurrentTileIndex"
        select (one.Icon, field.Name, (long)field.Value),
    ];

    /// <summary>
    /// The words in these texts steer the test: "offline" cuts the network, "twice" sets
    /// ShowNewLevelFailed, "pause" opens the pause popup and "back" restarts the game. Without
    /// "pause" or "back", all lives are lost. Offline, fewer losses are expected: 8 or 9 instead of
    /// 10.
    /// </summary>
    [Theory, InlineData("pause"), InlineData("pause offline", 8)]
    [InlineData("lost"), InlineData("lost and asked twice")]
    [InlineData("left and back again"), InlineData("left and back again offline", 9)]
    public void Everything_lost_by_leaving_a_level_is_announced_beforehand(string situation, int expectedLosses = 10)
    {
        StartAllEventsWithProgress();
        Player.AcceptTC();
        bool isOnline = !situation.Contains("offline"), isOver = false;
        Device.Instance.IsOnline = () => isOnline;
        ConfigVariables.ShowNewLevelFailed = situation.Contains("twice");
        Game.Listen(GameManager.OnLevelOver, _ => isOver = true);
        Game.StartLevel(70);
        ZimoSceneManager.Instance.Load(Scenes.GameScene);
        Assert.True(Host.RunUntil(() => TileManager.boardReadyToPlay));
        if (situation.Contains("pause")) PopupManager.Instance.ShowPopupNow(PopupType.GamePause);
        else if (situation.Contains("back"))
        {
            (Game.levelStats.continueLevelTries, Event<ZodedeDariduriReworkController>().CurrentLevelPoints) = (1, 6);
            Player.Settings.firstInstallTriggered = false;
            Player.Settings.ClearFlags();
            QuitAndRestart();
            // The network and the listener for the end of the level are set up once more for the
            // restarted game.
            Device.Instance.IsOnline = () => isOnline;
            ZimoweaveGame.Start(App);
            Assert.True(Host.RunUntil(() => PopupManager.Instance.IsPopupOpened(PopupType.ContinueLevel)));
            string[] tiles = [.. App.Root.All<SmallTile>().Select(tile => tile.Find<Icon>()!.IconName)];
            Assert.Equal(isOnline, tiles.Contains("ice-cream-cone"));
            Game.Listen(GameManager.OnLevelOver, _ => isOver = true);
        }
        else while (Game.livesCount > 0) Game.LoseLife(new(0, 0));
        Host.Run(4);
        // Read after the level has begun or failed but before it is left, so that the comparison
        // shows only what leaving costs.
        var progressBefore = ListProgress();
        HashSet<string> announced = [];
        // Each round reads the visible stakes before it taps, since the tap may close them. Up to
        // four taps are allowed until the level is over; one "Are you sure?" after another fits
        // in.
        for (int steps = 0; !isOver && steps < 4; steps++)
        {
            foreach (var row in App.Root.All<StakesRow>().Where(row => row.IsVisible)) ReadStakes(row);
            Host.Tap(App.Root.All<QuietButton>().Last());
            Host.Run(1);
        }
        var progressAfter = ListProgress();
        // An amount counts as lost if it has shrunk: a streak of 7 that becomes 0, but not one
        // that stays at 7.
        var lost = progressBefore.Where((one, i) => progressAfter[i].Amount < one.Amount).ToArray();
        Assert.Equal(expectedLosses, lost.Length);
        Assert.All(lost,
            one => Assert.True(announced.Contains(one.Icon) || one.Amount > 1 && announced.Contains($"{one.Amount}")));

        void ReadStakes(StakesRow row)
        {
            foreach (var tile in row.All<SmallTile>())
                // the tiles say "3/25", or "5 → 0"
                announced.Add(Regex.Match(tile.Find<Label>()!.Text, @"^\d+").Value);
            // The streak is a bar and not a tile with a number, so it is noted by the icon that
            // ListProgress gives it. The bar must not promise a gain while it shows a loss.
            if (row.Find<HotStreakProgressBar>() is { } streak)
            {
                announced.Add("fire");
                Assert.DoesNotContain(streak.All<Label>(), label => label.IsVisible && label.Text.Contains('+'));
            }
            foreach (var tiers in row.All<MultiplierTiers>()) announced.Add(tiers.Parent!.Find<Icon>()!.IconName);
        }
    }

    [Theory, InlineData(false, "battery"), InlineData(true, "submarine")]
    public void The_first_lost_level_costs_a_submarine_battery_and_the_second_its_height(bool isSecond,
        string expectedIcon)
    {
        StartAllEventsWithProgress();
        Event<DavurezizEzirEventController>().PlayerData.failedLevelOnce = isSecond;
        Game.StartLevel(70);
        string[] icons = [.. Stakes.Instance.GetStakes().Select(stake => stake.icon)];
        // Reduced to these two icons, the list must hold exactly the expected one, so the other
        // may not be shown along with it.
        Assert.Equal([expectedIcon], icons.Intersect(["battery", "submarine"]));
    }

    /// <summary>The win itself makes the streaks longer, and most amounts grow with them.</summary>
    [Fact]
    public void A_win_pays_what_was_shown_as_at_stake()
    {
        LocalServer.Open();
        Now = Now;
        BeginAllEvents();
        // Functions rather than numbers, because each score is read twice, before and after the
        // win.
        var scores = new Dictionary<StakeKind, Func<int>>
        {
            [StakeKind.HoneyJars] = () => Event<RadizIvadureController>().Score,
            [StakeKind.Cones] = () => Event<ZodedeDariduriReworkController>().Score,
            [StakeKind.Flowers] = () => Event<RadiviRozoEventController>().Score,
            [StakeKind.SeasonPass] = () => Event<SeasonPassController>().Points,
            [StakeKind.Leaderboard] = () => Player.WeeklyLeaderboard.WeeklyPlayerStats.Score,
        };
        for (int level = TenByTenLevel; level < TenByTenLevel + 4; level++)
        {
            Game.StartLevel(level);
            ZimoSceneManager.Instance.Load(Scenes.GameScene);
            Assert.True(Host.RunUntil(() => TileManager.boardReadyToPlay));
            var hand = new RobotHand(Host) { Board = Game.tileManager! };
            // Some stakes have no line at first, so cells are solved one by one until each kind
            // has one. If the board were full before that, First would throw.
            while (scores.Keys.Any(kind => Stakes.Instance.GetLines(other => other == kind) is []))
            {
                var cell = hand.Board.Cells.First(cell => !cell.IsSolved()).TileIndex;
                // A drag from a cell to itself marks just this cell, with a cross if it is to stay
                // empty.
                hand.Drag(cell, cell, crosses: !hand.Board[cell].ShouldBeFilled);
            }
            // Read before EndGame, so the promise must already include what the longer streaks
            // bring. Single also fails if a kind has two lines.
            var promised = scores.Keys.ToDictionary(kind => kind,
                kind => Stakes.Instance.GetLines(other => other == kind).Single().amount);
            var scoresBefore = scores.ToDictionary(score => score.Key, score => score.Value());
            Game.EndGame(true);
            Host.Run(1);
            // Amounts are texts, so the gain is made one too: a score that goes from 40 to 52 must
            // have been promised as "12".
            Assert.Equal(promised, scores.ToDictionary(score => score.Key,
                score => $"{score.Value() - scoresBefore[score.Key]}"));
        }
    }
}
