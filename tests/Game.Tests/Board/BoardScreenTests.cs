using System.Numerics;
using Engine;
using Xunit;
using Zimoweave;

/// <summary>The level scene, played with fingers and keys on the screen.</summary>
public class BoardScreenTests
{
    private readonly HeadlessHost host = new(new App(Files.FindAssets(), seed: 1));
    private static GameManager Game => GameManager.Instance;
    private static TileManager Board => Game.tileManager!;
    private BoardView View => host.App.Root.Find<BoardView>()!;

    private void Open(params string[] rows)
    {
        Game.StartLevel(0);
        Game.LevelModel = RobotHand.Level(3, rows);
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.GameScene);
        Assert.True(host.RunUntil(() => TileManager.boardReadyToPlay));
        Assert.False(ZimoSceneManager.Instance.SceneChangeInProgress);
    }

    private void Drag(params Vector2Int[] cells)
    {
        host.Drag([.. cells.Select(View.OnScreen)]);
        host.RunUntil(() => !Board.dragActive, atMost: 1);
    }

    private static string Row(int x) => string.Concat(Enumerable.Range(0, Board.GridSize.y).Select(y => Board[new(x, y)])
        .Select(cell => !cell.IsSolved() ? '?' : cell.State == TileState.Incorrect ? '!' : cell.ShouldBeFilled ? '#' : '.'));

    [Fact]
    public void A_touch_is_played_in_its_frame()
    {
        Open("##", "##");
        host.App.Input.Send(Phase.Press, View.OnScreen(new(1, 0)));
        host.Step();
        Assert.Equal("#?", Row(1));
        Assert.True(host.App.Changed);
    }

    [Fact]
    public void The_board_is_played_on_while_only_the_screen_around_it_is_blocked()
    {
        Open("##", "##");
        InputBlockerController.BlockInput("lesson", BlockerType.Ui);
        Drag(new Vector2Int(1, 0));
        Assert.Equal("#?", Row(1));
        InputBlockerController.BlockInput("lesson", BlockerType.Board);
        Drag(new Vector2Int(1, 1));
        Assert.Equal("#?", Row(1));
    }

    [Fact]
    public void Keys_play_as_a_finger_does()
    {
        Open("###", ".##", "###");
        var input = host.App.Input;
        foreach (var key in new[] { Key.Up, Key.Left }) Tap(key);          // the first only shows where one is: in the middle
        input.Press(Key.X);
        host.Step(2);
        input.Release(Key.X);
        host.Step(2);
        Assert.Equal(".??", Row(1));
        Tap(Key.Right);
        input.Press(Key.Space);
        host.Step();
        Tap(Key.Right);
        input.Release(Key.Space);
        host.Step(3);
        Assert.Equal(".##", Row(1));

        void Tap(Key key) { input.Press(key); host.Step(); input.Release(key); host.Step(); }
    }

    [Fact]
    public void Keys_and_mouse_never_mix_in_one_drag()
    {
        Open("####", "####", "####", "####");
        var input = host.App.Input;
        input.Press(Key.Up);                                // the cell in the middle: (2, 2)
        input.Press(Key.Space);
        host.Step(2);
        input.Send(Phase.Press, View.OnScreen(new(0, 0)));
        host.Step(2);
        input.Release(Key.Space);
        input.Press(Key.Left);
        input.Press(Key.X);
        input.Send(Phase.Drag, View.OnScreen(new(0, 2)));
        host.Step(5);
        Assert.Equal(("###?", "??#?", 3), (Row(0), Row(2), Game.livesCount));
        input.Send(Phase.Release, View.OnScreen(new(0, 2)));
    }

    [Fact]
    public void A_drag_may_end_outside_and_the_right_button_ends_the_left_ones()
    {
        Open("####", "#..#", "####", "####");
        var input = host.App.Input;
        host.Drag(View.OnScreen(new(0, 0)), View.OnScreen(new(0, 1)), new Vector2(-500, 5000));
        host.Step(5);
        Assert.Equal(("##??", false), (Row(0), Board.dragActive));
        input.Send(Phase.Press, View.OnScreen(new(2, 0)));
        input.Send(Phase.Press, View.OnScreen(new(2, 1)), secondary: true);
        input.Send(Phase.Release, View.OnScreen(new(2, 1)));
        input.Send(Phase.Drag, View.OnScreen(new(2, 2)));
        host.Step(5);
        Assert.Equal(("#..?", 3), (Row(2), Game.livesCount));
    }

    [Fact]
    public void A_selection_is_played_when_it_is_let_go_over_the_board()
    {
        Open("###", "###", "###");
        Game.playerInfo.TileSelectionActive = true;
        var (from, to) = (View.OnScreen(new(1, 0)), View.OnScreen(new(1, 2)));
        host.App.Input.Send(Phase.Press, from);
        host.App.Input.Send(Phase.Drag, to);
        host.Step(5);
        Assert.Equal("???", Row(1));
        host.App.Input.Send(Phase.Release, to);
        host.Step(5);
        Assert.Equal("###", Row(1));

        float cell = (to.X - from.X) / 2;
        host.Drag(View.OnScreen(new(2, 0)), View.OnScreen(new(2, 0)) - new Vector2(0, 3 * cell));
        host.Step(5);
        Assert.Equal("???", Row(2));

        host.App.Input.Send(Phase.Press, View.OnScreen(new(2, 0)));
        host.Step();
        host.App.SetFocus(false);                           // another window takes the finger away
        host.Step(5);
        Assert.Equal("???", Row(2));
    }

    [Fact]
    public void The_last_cell_ends_the_level_and_the_picture_is_celebrated()
    {
        Open("##", "..");
        Drag(new(1, 0), new(1, 1));
        Assert.True(host.RunUntil(() => PopupManager.Instance.IsPopupOpened(PopupType.PlayNextLevel)));
        Assert.Equal(1, Game.currentLevel);
    }
}
