/// <summary>The words of praise that appear above the board.</summary>
public class PraiseTests : LevelSceneTestBase
{
    /// <summary>The only cell to fill in the first column of <see cref="MakeLevel"/>.</summary>
    private static readonly Vector2Int onlyCellOfColumn = new(2, 0);

    /// <summary>
    /// Rows are written from the top but counted from the bottom, so (2, 0) is the top left cell.
    /// Filling it finishes the first column only, because the top row still lacks its second cell.
    /// </summary>
    private static LevelModel MakeLevel() => RobotHand.Level(3, "##.", ".#.", ".##");
    /// <summary>
    /// Gives null while no praise is in the tree, and the tests below compare with that null
    /// directly.
    /// </summary>
    private string? ReadPraise() => App.Root.Find<TextCurveShape>()?.Text;

    [Fact]
    public void Praise_hidden_by_a_mistake_does_not_reappear()
    {
        Open("##.", ".#.", ".#.");
        Drag(new(2, 0), new(2, 1));
        Host.Run(.3f);
        var praise = App.Root.Find<TextCurveShape>()!;
        Assert.Equal(1, praise.Opacity);
        // (0, 2) is the bottom right cell, which is empty in the picture, so filling it is a
        // mistake.
        Drag(new Vector2Int(0, 2));
        Host.Run(.2f);
        // Looks at every frame until the praise leaves the tree, because an animation that still
        // runs could raise the opacity again.
        for (; praise.IsInTree; Host.Step()) Assert.Equal(0, praise.Opacity);
    }

    [Fact]
    public void Praise_that_already_fades_does_not_vanish_suddenly_after_a_mistake()
    {
        Open("##.", ".#.", ".#.");
        Drag(new(2, 0), new(2, 1));
        var praise = App.Root.Find<TextCurveShape>()!;
        Assert.True(Host.RunUntil(() => praise.Opacity < 1));
        // Raised directly instead of through a wrong move, so that the loss comes just as the fade
        // has begun.
        GameManager.OnLifeLost.Raise(2, default);
        float shownOpacity = praise.Opacity;
        for (; praise.IsInTree; Host.Step())
        {
            // From one frame to the next the opacity may fall by at most .3 and must not rise:
            // after .8, a value of .6 passes and .4 fails.
            Assert.InRange(praise.Opacity, shownOpacity - .3f, shownOpacity);
            shownOpacity = praise.Opacity;
        }
        // The last value seen before the removal must be low too, or the praise would still vanish
        // with a jump.
        Assert.InRange(shownOpacity, 0, .3f);
    }

    [Fact]
    public void A_finished_line_is_praised()
    {
        Open(MakeLevel());
        Drag(onlyCellOfColumn);
        Assert.Equal("Awesome!", ReadPraise());
    }

    [Fact]
    public void A_line_finished_by_a_mistake_is_not_praised()
    {
        Open(MakeLevel());
        Host.Run(2);
        Game.ToggleInputMode();
        Drag(onlyCellOfColumn);  // crosses a cell that should be filled
        Assert.Equal((2, null), (Game.livesCount, ReadPraise()));
        Host.Run(1.2f);
        // Zimo is still sad about the mistake: a leap of joy would be over by now
        Assert.False(App.Root.Find<Zimo>()!.IsAtRest);
    }

    [Fact]
    public void A_line_finished_before_a_restart_is_not_praised_again_when_the_level_continues()
    {
        var level = MakeLevel();
        Open(level);
        Drag(onlyCellOfColumn);
        KillAndRestart();
        SaveSystem.GetData<SnapshotSave>().RegularSnapshot!.snapshotUsed = true;
        Game.StartLevel(0);
        Game.LevelModel = level;
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.GameScene);
        Host.Run(3);
        Assert.Equal(".??", Row(1));  // the first column is still finished
        Game.ToggleInputMode();
        // This cross is correct and finishes no line, so only the column finished before the
        // restart could bring up praise here.
        Drag(new Vector2Int(1, 2));
        Assert.Equal((3, null), (Game.livesCount, ReadPraise()));
    }

    /// <summary>There is little room above the board in such a window. Level 121 has worms.</summary>
    [Theory, InlineData(70), InlineData(120)]
    public void Praise_does_not_cover_the_counters_above_the_board(int level)
    {
        App.Resize(720, 1280);
        OpenCampaignLevel(level);
        var stats = Game.levelStats;
        stats.beeSavedInLevel = 2;
        stats.slimesSolvedInLevel = 1;
        stats.rewardedShellSolved = 1;
        BonusElementUi.UpdateStats.Raise();
        Host.Run(.5f);
        // Brings up the praise without a line being solved.
        Game.tileManager!.AutoFilled.Raise();
        Host.Run(.5f);
        var praise = App.Root.Find<TextCurveShape>()!;
        Assert.InRange(praise.Scale, .6f, 1.1f);
        Assert.True(App.Root.Bounds.Contains(praise.Bounds));
        Assert.False(praise.Bounds.IntersectsWith(App.Root.Find<BonusElementUi>()!.Bounds));
    }
}
