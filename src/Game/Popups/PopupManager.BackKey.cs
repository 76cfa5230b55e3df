namespace Zimoweave;

/// <summary>Handles the back key on all screens.</summary>
public sealed partial class PopupManager
{
    private static readonly PopupInfo quitInfo =
        new(PopupGroup.Basic, PopupPlacement.None, PopupPlacementType.None, "GameQuit");

    /// <summary>
    /// Goes one step back: closes the popup in front, puts a booster down, skips a tutorial, or asks whether to leave.
    /// </summary>
    private void BackButtonControl()
    {
        if (App.Current.Root.Find<FilmTheatre>() is { } theatre)
        {
            theatre.HandleBackKey();
            return;
        }
        DebugLogger.Log(LoggingTopic.UI, "BackButtonControl: " + GoBack());
    }

    /// <summary>
    /// Goes one step back, and returns a text for the log: what was closed, or the scene if nothing was open. A duel
    /// can be left only through its menu.
    /// </summary>
    private string GoBack()
    {
        if (TransitionsInProgress > 0 || backButtonPause is { Ended: false }) return "BLOCKED";
        if (App.Current.Input.Blocks.Any() || ZimoSceneManager.Instance.SceneChangeInProgress) return "BLOCKED";
        if (CloseLastPopup()) return "close popup";
        if (Game.overideBackButton) return "overideBackButton";
        switch (ZimoSceneManager.Instance.GetActiveScene())
        {
            case Scenes.GameScene or Scenes.GameSceneZimodoku: LeaveLevel(); break;
            case Scenes.GameSceneZimoClash when Game.isIngameOptionsShowing: CloseOptions(); break;
            case Scenes.GameSceneZimoClash: Game.tileManager?.DeselectBooster(); break;
            case Scenes.LevelSelect when App.Current.Root.Find<TutorialZimoClub>() is { } tutorial: tutorial.Leave(); break;
            case Scenes.LevelSelect: ShowPopupNow(PopupType.GameQuit, popupInfo: quitInfo); break;
        }
        bool isMap = ZimoSceneManager.Instance.IsActiveScene(Scenes.LevelSelect);
        return isMap ? "IslandsLevels" : ZimoSceneManager.Instance.GetActiveSceneName();
    }

    private static void CloseOptions() => App.Current.Root.Find<InGameOptionsUi>()?.CloseOptions();

    private void LeaveLevel()
    {
        if (Game.isIngameOptionsShowing) CloseOptions();
        else if (!Game.IsTutorial && Game.boosterActive != Consumable.None)
            Game.tileManager?.ActivateBooster(Consumable.None);
        else if (!Game.IsEndlessMode
            && GameCanvasManager.Current?.skipTutButton is { IsVisible: true, OnTap: { } onTap })
            onTap();
        // otherwise the tutorial is over, and continues by itself
        else if (!Game.IsTutorial || Player.Tutorials.Showing != null)
            ShowPopupLater(Game.Mode.PausePopup);
    }
}
