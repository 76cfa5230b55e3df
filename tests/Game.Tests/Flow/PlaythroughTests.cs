/// <summary>Tests of this collection run alone, because memory can only be measured for the whole process.</summary>
[CollectionDefinition("alone", DisableParallelization = true)]
public sealed class AloneCollection;

/// <summary>Goes through the game as a player does: from the start to the board, and back to the map.</summary>
[Collection("alone")]
public class PlaythroughTests : GameTestBase
{
    /// <summary>
    /// Game.currentLevel counts from 0, hence the + 1. Passed as the message of an assertion, this
    /// text is built after RunUntil has given up, so it describes the state in which the game got
    /// stuck.
    /// </summary>
    private string Situation => $"{ZimoSceneManager.Instance.GetActiveScene()}, level {Game.currentLevel + 1}, "
        + $"popup {PopupManager.Instance.GetCurrentPopupType()}, blocks: {string.Join(", ", App.Input.BlockReasons)}";

    [Fact]
    public void A_new_player_wins_the_first_levels_and_sees_the_map_in_between()
    {
        ZimoweaveGame.Start(App);
        var robot = App.Get<RobotPlayer>();
        robot.Play();
        // The bar must be over nine tenths full while its parent is fully opaque. A bar that fills
        // before it has faded in, or fades out too early, lets the wait run out.
        Assert.True(Host.RunUntil(() => App.Root.Find<LoadingBar>() is { FillProgress: > .9f, Parent.Opacity: 1 }, 20));
        Assert.True(Host.RunUntil(() =>
            Game.currentLevel == 1 && ZimoSceneManager.Instance.IsActiveScene(Scenes.LevelSelect), 60), Situation);
        Assert.Equal(3, Coins);
        int energy = Wallet.EnergyLevel;
        // Energy was read after the first win, so the two levels won from here on are the ones
        // whose cost is subtracted below. Coins count from the start: three wins at 3 each make 9.
        Assert.True(Host.RunUntil(() =>
            Game.currentLevel == 3 && ZimoSceneManager.Instance.IsActiveScene(Scenes.LevelSelect), 120), Situation);
        Assert.Equal((9, energy - 2 * Game.GetLevelCost()), (Coins, Wallet.EnergyLevel));
        Assert.Equal(3, robot.LevelsWon);
    }

    [Fact]
    public void Fifty_levels_leak_no_nodes_memory_or_input_blocks()
    {
        ZimoweaveGame.Start(App);
        var robot = App.Get<RobotPlayer>();
        robot.MischiefRate = .12f;
        robot.MoveInterval = .1f;
        robot.Play();
        (int Nodes, long Memory) earlyCounts = default;
        // The rounds end at 1, 8, 15 and so on up to 50 wins. The value 8 must stay among them,
        // because the baseline is taken there; without it, earlyCounts would remain zero and the
        // node check would fail.
        for (int level = 1; level <= 50; level += 7)
        {
            // Refilled in each round, so that up to seven more levels can't fail for lack of
            // energy.
            Wallet.Increase(Consumable.Energy, 500, "test", "test");
            // Both counts are taken on the idle map, since a popup or a scene change would add
            // nodes of its own.
            Assert.True(Host.RunUntil(() => robot.LevelsWon >= level && IsIdleOnMap, 900), Situation);
            // What the first levels load and keep is already part of this baseline, so only later
            // growth counts as a leak.
            if (level == 8) earlyCounts = CountNodesAndMemory();
        }
        var lateCounts = CountNodesAndMemory();
        // A fifth more is tolerated: 1000 nodes may become 1200.
        Assert.True(lateCounts.Nodes <= earlyCounts.Nodes * 1.2f,
            $"{earlyCounts.Nodes} nodes became {lateCounts.Nodes}");
        Assert.True(lateCounts.Memory < earlyCounts.Memory + 30_000_000,
            $"{earlyCounts.Memory:N0} bytes became {lateCounts.Memory:N0}");
        Assert.Empty(App.Input.BlockReasons);
        Assert.False(InputBlockerController.IsInputBlocked(BlockerType.Board));
    }

    [Theory, InlineData(112), InlineData(123), InlineData(172), InlineData(205)]
    public void Levels_with_layers_bees_and_bosses_can_be_won_by_touch(int level)
    {
        // With each tutorial marked as completed, none should get between the robot and the board.
        Player.Tutorials.CompletedTutorialsIds = [.. Enum.GetValues<TutorialType>()];
        Player.SetLevelAndChapter(level, showUpgradeAnimation: false);
        // StartLevel takes an index from 0: 111 for level 112. The test ends once currentLevel has
        // reached 112.
        Game.StartLevel(level - 1);
        ZimoSceneManager.Instance.Load(Scenes.GameScene);
        App.Get<RobotPlayer>().Play();
        Assert.True(Host.RunUntil(() => Game.currentLevel == level, 400), Situation);
    }

    /// <summary>
    /// Level 0 leaves a new player as they are, without AcceptTC, so that random input also meets
    /// the very first start. The seed fixes the sequence of random numbers; one more call of random
    /// inside the loop changes all input after it.
    /// </summary>
    [Theory, InlineData(4, 0), InlineData(9, 85), InlineData(12, 0)]
    public void Random_input_never_leaves_the_game_stuck(int seed, int level)
    {
        if (level > 0) Player.AcceptTC();
        if (level > 0) Player.SetLevelAndChapter(level, showUpgradeAnimation: true);
        Wallet.Increase([new(Consumable.Energy, 5000), new(Consumable.Coin, 9000)], "test", "test");
        ZimoweaveGame.Start(App);
        var (random, input) = (new Random(seed), App.Input);
        for (int i = 0; i < 5000; i++)
        {
            // Searched anew in each round, because the last input may have replaced the buttons.
            ZimoButton[] buttons = [.. App.Root.All<ZimoButton>().Where(button => button.IsVisible)];
            // About one input in three aims at the centre of a visible button. The others, and all
            // of them while no button is visible, land anywhere in the window.
            var position = random.Next(3) == 0 && buttons.Length > 0 ? buttons[random.Next(buttons.Length)].Center
                : App.Root.ActualSize * new Vector2(random.NextSingle(), random.NextSingle());
            if (random.Next(20) == 0) Host.Press(Key.Escape);
            else
            {
                bool secondary = random.Next(20) == 0;
                // Next(2) is 0 half of the time, which makes the drag a tap in place. Otherwise it
                // runs sideways by -200 to 199.
                Host.Drag(secondary, position, position + new Vector2(random.Next(-200, 200) * random.Next(2), 0));
            }
            // With 0 to 11 steps in between, input also arrives in the middle of transitions.
            Host.Step(random.Next(12));
        }
        // The robot takes over from whatever state the random input has left. Winning one level
        // proves that the game can still be played.
        var robot = App.Get<RobotPlayer>();
        robot.Play();
        Assert.True(Host.RunUntil(() => robot.LevelsWon > 0, 400), Situation);
    }

    private static bool IsIdleOnMap =>
        ZimoSceneManager.Instance is { SceneChangeInProgress: false } scenes && scenes.IsActiveScene(Scenes.LevelSelect)
        && !PopupManager.Instance.IsAnyPopupOpened() && Game.mapState == SelectLevelState.Player;

    /// <summary>
    /// Nodes are counted from the root, so one that was removed but is still referenced shows only
    /// in the memory. The forced collection keeps mere garbage out of that number.
    /// </summary>
    private (int Nodes, long Memory) CountNodesAndMemory() =>
        (App.Root.All<Node>().Count(), GC.GetTotalMemory(forceFullCollection: true));

    /// <param name="supportLevel">The level that the support team sets while the question is open; 0 for none.</param>
    [Theory, InlineData("continue"), InlineData("quit"), InlineData("continue", 80)]
    public void An_unfinished_level_can_be_continued_or_quit_after_a_restart(string choice, int supportLevel = 0)
    {
        Player.AcceptTC();
        var hand = RobotHand.StartLevel(Host, 60);
        // The tiles of the first run in the first row strip; the drag from its first to its last
        // tile fills them, so that there is progress to restore.
        var run = hand.Board.PairHolders.First(strip => strip.IsRow).TextPairs[0].TileIndexes;
        hand.Drag(run[0], run[^1]);
        // Both numbers are read before the restart, to be compared with the restarted game.
        int solved = hand.Board.Cells.Count(cell => cell.IsSolved()), energy = Wallet.EnergyLevel;

        QuitAndRestart();
        ZimoweaveGame.Start(App);
        Assert.True(Host.RunUntil(() => PopupManager.Instance.IsPopupOpened(PopupType.ContinueLevel)));
        Host.Run(1);
        SeasonPassTestBase.BeginWithTrialCosmetics();  // the season has a tutorial, which has to wait
        if (supportLevel > 0) Player.SetLevelAndChapter(supportLevel, false);
        Host.Tap(App.Root.Find<Button>(choice)!);
        // A level set by support outdates the unfinished one: with 80, even a tap on "continue"
        // has to lead to the map.
        bool isContinued = choice == "continue" && supportLevel == 0;
        Assert.True(Host.RunUntil(() =>
            ZimoSceneManager.Instance.IsActiveScene(isContinued ? Scenes.GameScene : Scenes.LevelSelect)));
        if (isContinued)  // the board appears just as it was left
        {
            // The pattern also holds if there is no fader at all, so the wait ends whether it has
            // opened or is already gone.
            Assert.True(Host.RunUntil(() => App.Root.Find<ScreenTransitionFader>() is not { CoversScreen: true }));
            // Game.tileManager is the board of the restarted game, whereas hand.Board still
            // belongs to the one before.
            Assert.Equal(solved, Game.tileManager!.Cells.Count(cell => cell.IsSolved()));
        }
        Host.Run(3);
        // The level was paid for when it began, so neither answer may take or return energy.
        Assert.Equal(energy, Wallet.EnergyLevel);
        Assert.Empty(App.Input.BlockReasons);
    }

    [Fact]
    public void The_question_about_an_unfinished_level_stays_in_sight_until_the_transition_covers_it()
    {
        Player.AcceptTC();
        var hand = RobotHand.StartLevel(Host, 60);
        var run = hand.Board.PairHolders.First(strip => strip.IsRow).TextPairs[0].TileIndexes;
        hand.Drag(run[0], run[^1]);
        QuitAndRestart();
        App.Resize(1440, 900);  // there, popups fill the window
        ZimoweaveGame.Start(App);
        Assert.True(Host.RunUntil(() => PopupManager.Instance.IsPopupOpened(PopupType.ContinueLevel)));
        Host.Run(1);
        Host.PaintUntilDone();
        Host.Tap(App.Root.Find<Button>("continue")!);
        Assert.True(Host.RunUntil(() => App.Root.Find<PopupSnapshot>() != null, 1));
        var picture = App.Root.Find<PopupSnapshot>()!;
        // The wait ends at whichever comes first, the cover or a movement of the picture. If the
        // picture moves first, its translation is no longer zero and the next assertion fails.
        Assert.True(Host.RunUntil(() => App.IsCovered || picture.Translation != default, 3));
        Assert.Equal((false, Vector2.Zero), (picture.Ended, picture.Translation));
    }
}
