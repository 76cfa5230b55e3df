namespace Zimoweave;

/// <summary>What the back key does, wherever the player is.</summary>
public sealed partial class PopupManager
{
    private static readonly PopupInfo quitInfo =
        new(PopupGroup.Basic, PopupPlacement.None, PopupPlacementType.None, "GameQuit");

    /// <summary>
    /// One step back: closes the popup in front, puts a booster down, skips a lesson, or asks whether to leave.
    /// </summary>
    private void BackButtonControl()
    {
        if (App.Current.Root.Find<FilmTheatre>() is { } theatre)
        {
            theatre.StepBack();
            return;
        }
        DebugLogger.Log(LoggingTopic.UI, "BackButtonControl: " + StepBack());
    }

    /// <summary>Says what it has met; where nothing lay over it, the scene. A duel is left by its menu only.</summary>
    private string StepBack()
    {
        if (TransitionsInProgress > 0 || enablingBackButton is { Ended: false }) return "BLOCKED";
        if (App.Current.Input.Blocks.Any() || ZimoSceneManager.Instance.SceneChangeInProgress) return "BLOCKED";
        if (CloseLastPopup()) return "close popup";
        if (Game.overideBackButton) return "overideBackButton";
        switch (ZimoSceneManager.Instance.GetActiveScene())
        {
            case Scenes.GameScene or Scenes.GameSceneZimodoku: LeaveLevel(); break;
            case Scenes.GameSceneZimoClash when Game.isIngameOptionsShowing: CloseOptions(); break;
            case Scenes.GameSceneZimoClash: Game.tileManager?.PutBoosterDown(); break;
            case Scenes.LevelSelect when App.Current.Root.Find<TutorialZimoClub>() is { } lesson: lesson.Leave(); break;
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
        else if (!Game.IsEndlessMode && GameCanvasManager.Current?.skipTutButton is { Shown: true, OnTap: { } skip })
            skip();
        else if (!Game.IsTutorial || Player.Tutorials.Showing != null)      // else it is over, and leads on
            ShowPopupLater(Game.Mode.Pause);
    }
}
