/// <summary>Levels that consist of several boards.</summary>
public class LayerTests : GameTestBase
{
    /// <summary>The number of the first level with so many boards.</summary>
    internal static int LevelWith(int layers) =>
        Enumerable.Range(1, Game.maxLevel).First(level => MultilayerComponent.LoadLayers(level).Count == layers);

    /// <summary>
    /// Each read scans the levels from 1 upward again, and First throws if no level has three
    /// boards.
    /// </summary>
    private static int ThreeLayerLevel => LevelWith(3);

    /// <summary>
    /// Counts OnEndGame over all three boards; it must come once, after the last. The drag on an
    /// empty cell costs a life, so each board must start with 2 lives.
    /// </summary>
    [Fact]
    public void Only_the_last_layer_ends_the_level_and_lives_carry_over()
    {
        int levelEnds = 0;
        App.Root.Listen(GameManager.OnEndGame, _ => levelEnds++);
        var hand = RobotHand.StartLevel(Host, ThreeLayerLevel);
        var layers = hand.Board.multilayerComponent!;
        string title = Text.Levels(Game.LevelModel!.levelName);
        Assert.Equal((3, 0, 3), (layers.levelLayers.Count, layers.CurrentLayer, Game.levelStats.layerAmount));
        var empty = hand.Board.Cells.First(cell => !cell.ShouldBeFilled).TileIndex;
        hand.Drag(empty, empty);
        for (int layer = 0; layer < 3; layer++)
        {
            Assert.Equal((layer, 0, 2), (layers.CurrentLayer, levelEnds, Game.livesCount));
            hand.Solve();
            // On the last board CurrentLayer can't rise above 2, so only passed ends the wait.
            // Before that the ready flag alone isn't enough, as it could still belong to the
            // solved board.
            Assert.True(Host.RunUntil(() =>
                Game.levelStats.passed || (layers.CurrentLayer > layer && TileManager.boardReadyToPlay)));
        }
        // Two more seconds would let a second OnEndGame show up in the count.
        Host.Run(2);
        Assert.Equal((1, ThreeLayerLevel), (levelEnds, Game.currentLevel));
        Assert.True(Host.RunUntil(() => App.Root.Find<PlayNextLevelPopup>() != null));
        Assert.False(InputBlockerController.IsInputBlocked(BlockerType.Ui));
        Assert.Contains(Palette.Highlight(title),
            App.Root.Find<PlayNextLevelPopup>()!.All<Label>().Select(label => label.Text));
    }

    [Fact]
    public void Bees_are_caught_in_each_layer()
    {
        var hand = RobotHand.StartLevel(Host, ThreeLayerLevel);
        var layers = hand.Board.multilayerComponent!;
        foreach (var layer in layers.levelLayers.Skip(1))
        {
            // The pattern is read by matrix index, but a bee is stored by tile index. The cells
            // come from the first board, so the layers must have the same size.
            var innerCell = hand.Board.Cells.First(cell => !Util.IsBorderTile(cell.TileIndex)
                && layer.levelPattern[cell.GetMatrixIndex().x, cell.GetMatrixIndex().y] == 0).TileIndex;
            // One bee on each later layer, laid before that layer is reached, makes the running
            // total 0, 1 and 2 after the three boards.
            layer.bees = [[innerCell.x, innerCell.y]];
        }
        for (int layer = 0; layer < 3; layer++)
        {
            TileStack[] filled = [.. hand.Board.Cells.Where(cell => cell.ShouldBeFilled)];
            // All filled cells but one are solved directly, so that a real move finishes the
            // layer.
            foreach (var cell in filled[1..]) hand.Board.SolveTile(cell.TileIndex.x, cell.TileIndex.y);
            hand.Drag(filled[0].TileIndex, filled[0].TileIndex);
            Assert.True(Host.RunUntil(() =>
                Game.levelStats.passed || (layers.CurrentLayer > layer && TileManager.boardReadyToPlay)));
            Host.Step();
            Assert.Equal(layer, Game.levelStats.beeSavedInLevel);
        }
    }

    [Fact]
    public void The_next_layer_waits_for_the_end_of_a_pause_without_blocking_input()
    {
        var hand = RobotHand.StartLevel(Host, ThreeLayerLevel);
        var layers = hand.Board.multilayerComponent!;
        var wormLayer = layers.levelLayers[1] = RobotHand.Level(3, "##.", "...", "...");
        (wormLayer.levelType, wormLayer.worms, wormLayer.wormsPattern) =
            (LevelType.Worm, [2], RobotHand.Pattern("12.", "...", "..."));
        hand.Solve();
        Assert.True(Host.RunUntil(() => layers.CurrentLayer == 1 && TileManager.boardReadyToPlay));
        // This is the only move on the worm layer, so it must cover both filled cells. They are in
        // the first row of the pattern, which has the tile index 2, not 0.
        hand.Drag(new(2, 0), new(2, 1));
        Assert.False(InputBlockerController.IsInputBlocked(BlockerType.Ui));
        // The pause begins right after the finishing move, while the change to the next layer is
        // still due.
        Game.PauseGame(true);
        Host.Run(5);
        Assert.Equal((1, 0), (layers.CurrentLayer, App.Input.BlockReasons.Count()));
        Game.PauseGame(false);
        Assert.True(Host.RunUntil(() => layers.CurrentLayer == 2 && TileManager.boardReadyToPlay));
    }

    [Fact]
    public void A_layered_level_resumes_on_the_layer_where_it_was_left()
    {
        var hand = RobotHand.StartLevel(Host, ThreeLayerLevel);
        hand.Solve();
        var layers = hand.Board.multilayerComponent!;
        Assert.True(Host.RunUntil(() => layers.CurrentLayer == 1 && TileManager.boardReadyToPlay));
        // A first number of 0 means a row without filled cells, which has no run to drag over.
        var row = hand.Board.PairHolders.First(strip => strip.IsRow && strip.TextPairs[0].GetNumber() > 0);
        var run = row.TextPairs[0].TileIndexes;
        hand.Drag(run[0], run[^1]);
        var states = hand.Board.Cells.Select(cell => cell.State).ToArray();
        hand.Board.End();

        hand = RobotHand.ContinueLevel(Host);
        layers = hand.Board.multilayerComponent!;
        // CurrentLayer still counts from the start of the level, but the resumed list holds two
        // layers instead of three.
        Assert.Equal((1, 2), (layers.CurrentLayer, layers.levelLayers.Count));
        Assert.Equal(states, hand.Board.Cells.Select(cell => cell.State));
    }

    /// <summary>In the first half second of such a level the camera still looks at the other boards.</summary>
    [Fact]
    public void A_layered_level_left_during_its_opening_resumes_with_its_board_in_place()
    {
        Open(resumes: false);
        // A negative X shows that the opening slide is under way, so the board is ended in the
        // middle of it.
        Assert.True(Host.RunUntil(() => App.Root.Find<LayerSlides>() is { Translation.X: < 0 }));
        Game.tileManager!.End();
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect);
        Host.Run(4);
        Open(resumes: true);
        Assert.True(Host.RunUntil(() => TileManager.boardReadyToPlay));
        Assert.Equal(0, App.Root.Find<LayerSlides>()!.Translation.X);
        Assert.Null(App.Root.Find<LayerGrid>());
    }

    /// <summary>
    /// Returns without waiting for the board, so that a test can interrupt the opening. Resuming
    /// needs a snapshot from an earlier End, or the null reference throws.
    /// </summary>
    private static void Open(bool resumes)
    {
        int level = ThreeLayerLevel;
        Player.Levels.currentLevel = level - 1;
        if (resumes) SaveSystem.GetData<SnapshotSave>().RegularSnapshot!.snapshotUsed = true;
        Game.StartLevel(level - 1);
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.GameScene);
    }

    /// <summary>
    /// The switch is set before the level starts, and then a single Solve must be enough to win all
    /// of it.
    /// </summary>
    [Fact]
    public void The_server_switch_against_layers_turns_a_level_into_a_single_board()
    {
        Player.MultilayeredKillSwitch = 1;
        var hand = RobotHand.StartLevel(Host, ThreeLayerLevel);
        Assert.Equal((false, LevelType.Regular), (hand.Board.levelIsMultilayer, hand.Board.PlayedLevelType));
        hand.Solve();
        Assert.True(Host.RunUntil(() => Game.currentLevel == ThreeLayerLevel));
    }
}
