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
        if (TransitionsInProgress > 0 || backButtonPause.IsRunning) return "BLOCKED";
        if (App.Current.Input.BlockReasons.Any() || ZimoSceneManager.Instance.SceneChangeInProgress) return "BLOCKED";
        if (CloseLastPopup()) return "close popup";
        if (Game.overideBackButton) return "overideBackButton";
        switch (ZimoSceneManager.Instance.GetActiveScene())
        {
            case Scenes.GameScene or Scenes.GameSceneZimodoku:
                LeaveLevel();
                break;
            case Scenes.GameSceneZimoClash:
                if (Game.isIngameOptionsShowing) CloseOptions();
                else Game.tileManager?.DeselectBooster();
                break;
            case Scenes.LevelSelect:
                if (App.Current.Root.Find<TutorialZimoClub>() is { } tutorial) tutorial.Leave();
                else ShowPopupNow(PopupType.GameQuit, popupInfo: quitInfo);
                break;
        }
        return GameManager.IsOnMap ? "IslandsLevels" : ZimoSceneManager.Instance.GetActiveSceneName();
    }

    private static void CloseOptions() => App.Current.Root.Find<InGameOptionsUi>()?.CloseOptions();

    /// <summary>Closes the options, puts the booster down, skips the tutorial, or opens the pause popup.</summary>
    private void LeaveLevel()
    {
        if (Game.isIngameOptionsShowing)
        {
            CloseOptions();
            return;
        }
        if (!Game.IsTutorial && Game.boosterActive != Consumable.None)
        {
            Game.tileManager?.ActivateBooster(Consumable.None);
            return;
        }
        var skipButton = GameCanvasManager.Current?.skipTutButton;
        if (!Game.IsEndlessMode && skipButton is { IsVisible: true, OnTap: { } skipTutorial })
        {
            skipTutorial();
            return;
        }
        bool isTutorialOver = Game.IsTutorial && Player.Tutorials.Showing == null;  // it continues by itself
        if (!isTutorialOver) ShowPopupLater(Game.Mode.PausePopup);
    }
}
