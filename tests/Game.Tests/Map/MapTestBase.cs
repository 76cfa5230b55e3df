/// <summary>The base of tests that play on the map.</summary>
public abstract class MapTestBase : GameTestBase
{
    protected PlayLevelButtonUi PlayButton => App.Root.Find<PlayLevelButtonUi>()!;

    /// <param name="nextLevel">The number of the next level, as players see it.</param>
    /// <param name="isMissionReady">True if a place has all its pictures, and comes alive at the next tap on
    /// play.</param>
    protected void OpenMap(int nextLevel, bool isMissionReady = false)
    {
        Player.SetLevelAndChapter(nextLevel, isMissionReady);
        Player.Settings.claimedInstagramFollowReward = true;  // so that no popup asks for it
        ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
        Host.Run(1);
    }

    /// <summary>Waits for the popup, and taps "continue" as soon as that button reacts.</summary>
    protected void TapContinue(PopupType popup)
    {
        ZimoButton? Button() => PopupManager.Instance.RetrievePopupBaseByType(popup)?.Find<ZimoButton>("continue");
        bool IsButtonReady() => Button() is { IsVisible: true } && !App.Input.BlockReasons.Any();
        Assert.True(Host.RunUntil(IsButtonReady, 15), $"{popup} never came");
        Host.Run(.5f);
        Host.Tap(Button()!);
        Assert.True(Host.RunUntil(() => !PopupManager.Instance.IsPopupOpened(popup), 5), $"{popup} stays");
    }

    /// <summary>Loads the map as after a level, and waits until it begins to show what has changed.</summary>
    protected void ReturnToMap()
    {
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect);
        Assert.True(Host.RunUntil(() => LevelsController.Instance?.currentChapter is { IsArriving: true }, 3));
    }
}
