namespace Zimoweave;

/// <summary>
/// Passes level after level without playing them, and compares the coins on the map with those shown after the level.
/// It stops when its owner ends.
/// </summary>
public sealed class AutomationAutoPlayer : Owner
{
    private string coinsAfterLevelText = "default";

    private static PopupManager Popups => PopupManager.Instance;
    private static string CoinText => App.Current.Root.Find<CoinsUiIndicator>()?.Find<Label>()?.Text ?? "";

    // ---- starting and stopping from the debug menu
    /// <summary>Holds the player that was started last.</summary>
    private sealed class Current { public AutomationAutoPlayer? Player; }

    /// <summary>Starts to play automatically. If that is already going on, begins anew.</summary>
    public static void RestartGame()
    {
        Stop();
        var player = DebugTool.Instance.Own(new AutomationAutoPlayer());
        App.Get<Current>().Player = player;
        player.Start(player.PlayLevels());
        if (DebugLogger.IsAutoplayerTouch) player.Start(player.ClickOnLevel());
    }

    public static void Stop() => App.Get<Current>().Player?.End();

    // ---- playing
    private Steps PlayLevels()
    {
        while (true)
        {
            yield return Wait.Seconds(1);
            yield return Start(ChooseNextStep());
        }
    }

    private Steps ChooseNextStep()
    {
        var scenes = ZimoSceneManager.Instance;
        if (App.Current.Root.Find<ScreenCover>()?.Find<BigButton>() is { } answerButton) return TapAnswer(answerButton);
        if (scenes.IsActiveScene(Scenes.GameScene))
            return Popups.IsPopupOpened(PopupType.PlayNextLevel) ? QuitLevel() : SkipPopups();
        if (GameManager.IsOnMap) return PlayMap();
        return Popups.IsPopupOpened(PopupType.AcceptTC) ? PressButton("Accept TC", "accept", 1) : DoNothing();
    }

    private Steps PlayMap()
    {
        if (Popups.IsPopupOpened(PopupType.Chapters)) return WaitSeconds(5);
        if (Popups.IsPopupOpened(PopupType.NoEnergy))
        {
            Player.Currencies.Increase([new(Consumable.Coin, 1000)], "debug_tool", "debug_tool");
            return PressButton("Fake buy Energy", "refill", 2);
        }
        if (Popups.IsPopupOpened(PopupType.TimedLevelPlay)) return PressButton("Skip Timed Level", "skip", 3);
        if (Popups.IsPopupOpened(PopupType.LevelPlay))
        {
            CompareCoins();
            return PressButton("Start Level", "play", 3);
        }
        return Popups.IsAnyPopupOpened() ? ClosePopups(delay: 3) : OpenLevel();
    }

    /// <summary>Opens the next level. Removes a tutorial that waits for a touch.</summary>
    private static Steps OpenLevel()
    {
        App.Current.Root.Find<ScreenTutorial>()?.Remove();
        LogStep("Open Level Play Popup");
        PlayLevelButtonUi.TriggerCurrentFlow.Raise();
        yield return Wait.Seconds(1);
        if (!Popups.IsPopupOpened(PopupType.LevelPlay)) yield return Wait.Seconds(5);
    }

    /// <summary>Waits for ten seconds on the screen of a won level, and then leaves it.</summary>
    private Steps QuitLevel()
    {
        yield return Wait.Seconds(10);
        yield return Start(PressButton("Quit Level", "continue", 2));
        coinsAfterLevelText = CoinText;
        yield return Wait.Seconds(2);
        yield return Start(SkipPopups());
    }

    private Steps SkipPopups()
    {
        if (Popups.IsAnyPopupOpened())
        {
            yield return Start(ClosePopups());
            yield break;
        }
        yield return Wait.Seconds(1);
        if (Game.IsTutorial && Player.Tutorials.GetCurrentTutorial() is { } tutorial)
        {
            LogStep("Skip Tutorial");
            tutorial.DEBUG_FinishTutorial();
        }
        else
        {
            LogStep("Pass Level");
            Game.DebugPassLevel();
        }
        yield return Wait.Seconds(2);
    }

    private void CompareCoins()
    {
        string mapText = CoinText;
        if (mapText == coinsAfterLevelText) LogStep("Coin Count SUCCESS ");
        else LogStep($"Coin Count FAILED  -- Coins on Map: {mapText} -- Coins after Level: {coinsAfterLevelText}");
    }

    private static Steps ClosePopups(float delay = 0)
    {
        yield return Wait.Seconds(delay);
        LogStep("Close Popup");
        try { Popups.CloseAllPopups(); }
        catch (Exception) { LogStep("Close All Popups FAILED"); }
        yield return Wait.Seconds(3);
    }

    private static Steps PressButton(string message, string buttonName, float waitTime)
    {
        LogStep(message);
        if (Popups.popupStack.Peek()?.popupBase?.Find<Button>(buttonName) is { IsVisible: true } button)
            button.OnTap?.Invoke();
        return WaitSeconds(waitTime);
    }

    /// <summary>Taps a button on the card of the simulated ad network, which asks how the ad should end.</summary>
    private static Steps TapAnswer(BigButton button)
    {
        LogStep("Answer " + button.Name);
        button.OnTap?.Invoke();
        return WaitSeconds(1);
    }

    private static void LogStep(string message) => Log.Error("AUTO: " + message);
    private static Steps WaitSeconds(float seconds) { yield return Wait.Seconds(seconds); }
    private static Steps DoNothing() { yield break; }

    /// <summary>Touches three places on the board, each for a second.</summary>
    public Steps ClickOnLevel()
    {
        yield return Wait.Seconds(5);
        for (int i = 0; i < 3; i++)
        {
            var position = new Vector2(600 + 100 * i, 1100);
            LogStep($"Clicking: {position}");
            App.Current.Input.Send(TouchPhase.Press, position);
            yield return Wait.Seconds(1);
            App.Current.Input.Send(TouchPhase.Release, position);
            yield return null;
        }
    }
}

public sealed class AutoPlayerDebugRows : DebugRows
{
    public override void Fill(DebugPages pages)
    {
        pages.Dev.Button(91, "Start Auto-run", AutomationAutoPlayer.RestartGame);
        pages.Dev.Button(92, "Stop Auto-run", AutomationAutoPlayer.Stop);
    }
}
