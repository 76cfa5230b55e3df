/// <summary>The base of tests with tutorials, and a robot that does only what a tutorial shows.</summary>
public abstract class TutorialTestBase : GameTestBase
{
    protected static TutorialSave Tutorials => Player.Tutorials;
    protected static Tutorial Running => Tutorials.Showing!;
    protected static TileManager Board => Game.tileManager!;

    /// <summary>
    /// Checks that nothing of the tutorial is left: the player can use the board, the buttons and the back key.
    /// </summary>
    protected void AssertEverythingIsUsable()
    {
        Assert.Null(Tutorials.Showing);
        Assert.All(Board.Cells, cell => Assert.True(cell is { IsShown: true, isLockTile: false }));
        Assert.All(Board.PairHolders, strip => Assert.True(strip is { IsShowing: true, IsInteractable: true }));
        Assert.False(InputBlockerController.IsInputBlocked(BlockerType.Board));
        Assert.False(InputBlockerController.IsInputBlocked(BlockerType.Ui));
        Assert.False(Game.overideBackButton);
        Assert.Empty(App.Input.BlockReasons);
        Assert.DoesNotContain(App.Root.All<SpotlightImage>(), spotlight => spotlight.IsVisible);
        Assert.False(App.Root.Find<SkipTutorialButton>()!.IsVisible);
        foreach (var type in new[] { UiType.SwitchButton, UiType.SettingsButton, UiType.Boosters })
            Assert.True(TutorialObjectIdentifier.Find(type) is { Touchable: true, Opacity: 1 }, type.ToString());
    }

    private RobotPlayer? player;

    /// <summary>Starts a robot that does what the tutorial's hand shows, and nothing else.</summary>
    protected void FollowTheHand(bool cellByCell = false)
    {
        player = new RobotPlayer { MoveInterval = .1f, IsHesitant = cellByCell };
        player.Play();
    }

    protected void StopFollowing() => player!.End();

    protected void FollowTheHandTo(int step)
    {
        FollowTheHand();
        Assert.True(Host.RunUntil(() => Tutorials.Showing?.stepCounter == step, 60),
            $"{Tutorials.Showing?.stepCounter}");
        StopFollowing();
        Host.Run(.4f);
    }
}
