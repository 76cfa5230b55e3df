/// <summary>
/// Plays a tutorial a second time, by touches: from the settings on the map until the player is back there.
/// </summary>
public class TutorialReplayTests : TutorialTestBase
{
    private static PopupManager Popups => PopupManager.Instance;
    private Dictionary<string, string> dataBefore = [];

    /// <summary>
    /// Goes through the data as it is now, so a changed value fails the comparison, and a key that
    /// wasn't there before fails the lookup.
    /// </summary>
    private void AssertNothingWasSaved() =>
        Assert.All(SaveSystem.GetAllData(), record => Assert.Equal(dataBefore[record.Key], record.Value));

    private void OpenMap()
    {
        Player.AcceptTC();
        // With all tutorials completed, one that shows afterwards can only be the replay.
        Tutorials.CompletedTutorialsIds = [.. Enum.GetValues<TutorialType>()];
        Player.SetLevelAndChapter(20, false);
        Tutorials.Init();
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect);
        Assert.True(Host.RunUntil(() => Game.mapState == SelectLevelState.Player, 30));
        Host.Run(2);
    }

    private void StartReplay(string button)
    {
        Popups.ShowPopupNow(PopupType.Settings);
        Host.Run(1);
        // Taken once the map and the settings are open, so that what these save isn't blamed on
        // the replay, but before the first tap that leads to it.
        dataBefore = SaveSystem.GetAllData();
        Host.Tap(App.Root.Find<SettingButton>("lessons")!);
        Host.Run(1);
        Host.Tap(App.Root.Find<ReplayTutorialsPopup>()!.Find<Button>(button)!);
        Assert.True(Host.RunUntil(() => Tutorials.Showing is { stepCounter: 1 }));
    }

    /// <summary>
    /// The scene counts only once its change is over.
    /// </summary>
    private bool IsOnMap => ZimoSceneManager.Instance.IsActiveScene(Scenes.LevelSelect)
        && !ZimoSceneManager.Instance.SceneChangeInProgress;

    [Theory, InlineData("basicGameplay"), InlineData("switchButton"), InlineData("multipleNumbers")]
    public void A_replayed_tutorial_changes_no_saved_data_and_ends_on_the_map(string button)
    {
        OpenMap();
        StartReplay(button);
        FollowTheHand();
        Assert.True(Host.RunUntil(() => IsOnMap, 120), $"{Tutorials.Showing?.stepCounter}");
        StopFollowing();
        AssertNothingWasSaved();
        Assert.False(Game.IsTutorial);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void Leaving_a_replayed_tutorial_returns_to_the_map(bool isSkipped)
    {
        OpenMap();
        StartReplay("multipleNumbers");
        // There are two ways out, skipping and quitting from the pause popup. Both have to end in
        // the same state.
        if (isSkipped) Running.SkipTutorial();
        else
        {
            Popups.ShowPopupNow(PopupType.GamePause);
            Host.Run(1);
            Host.Tap(App.Root.Find<GamePausePopup>()!.Find<Button>("quit")!);
        }
        Assert.True(Host.RunUntil(() => IsOnMap, 10));
        Host.Run(1);
        AssertNothingWasSaved();
        Assert.False(Game.IsTutorial);
        Game.StartLevel(Game.currentLevel);
        // The level's own model must be the current one again. If the replayed tutorial's model
        // had stayed behind, the next level would open with the wrong board.
        Assert.Equal((20, Game.LevelModel), (Game.levelStats.levelNumber, Game.CurrentModel));
    }

    /// <summary>So far the settings don't offer tutorials about boosters.</summary>
    [Fact]
    public void A_replayed_booster_tutorial_gives_no_boosters()
    {
        OpenMap();
        int shovels = Wallet.Get(Consumable.BoosterShovel);
        var tutorial = Tutorial.Load(TutorialType.BoosterShovel)!;
        // The replay starts from the callback, while the scene change covers the screen.
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(
            Scenes.GameScene, covered: () => Game.StartTutorialReplayLevel(tutorial));
        Assert.True(Host.RunUntil(() => tutorial.isShowing));
        tutorial.SkipTutorial();
        // Compared with the number from before, so the test doesn't depend on how many shovels a
        // player starts with.
        Assert.Equal(shovels, Wallet.Get(Consumable.BoosterShovel));
    }
}
