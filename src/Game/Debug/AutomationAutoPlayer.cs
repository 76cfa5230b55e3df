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

    public Steps Running()
    {
        while (true)
        {
            yield return Wait.Seconds(1);
            yield return Start(Step());
        }
    }

    private Steps Step()
    {
        var scenes = ZimoSceneManager.Instance;
        if (App.Current.Root.Find<ScreenCover>()?.Find<BigButton>() is { } answer) return Answer(answer);
        if (scenes.IsActiveScene(Scenes.GameScene))
            return Popups.IsPopupOpened(PopupType.PlayNextLevel) ? QuitLevel() : SkipPopups();
        if (scenes.IsActiveScene(Scenes.LevelSelect)) return PlayMap();
        return Popups.IsPopupOpened(PopupType.AcceptTC) ? Press("Accept TC", "accept", 1) : DoNothing();
    }

    private Steps PlayMap()
    {
        if (Popups.IsPopupOpened(PopupType.Chapters)) return WaitSeconds(5);
        if (Popups.IsPopupOpened(PopupType.NoEnergy))
        {
            Player.Currencies.Increase([new(Consumable.Coin, 1000)], "debug_tool", "debug_tool");
            return Press("Fake buy Energy", "refill", 2);
        }
        if (Popups.IsPopupOpened(PopupType.TimedLevelPlay)) return Press("Skip Timed Level", "skip", 3);
        if (Popups.IsPopupOpened(PopupType.LevelPlay))
        {
            CompareCoins();
            return Press("Start Level", "play", 3);
        }
        return Popups.IsAnyPopupOpened() ? ClosePopups(after: 3) : OpenLevel();
    }

    /// <summary>Opens the next level. Removes a tutorial that waits for a touch.</summary>
    private static Steps OpenLevel()
    {
        App.Current.Root.Find<ScreenTutorial>()?.Remove();
        Say("Open Level Play Popup");
        PlayLevelButtonUi.TriggerCurrentFlow.Raise();
        yield return Wait.Seconds(1);
        if (!Popups.IsPopupOpened(PopupType.LevelPlay)) yield return Wait.Seconds(5);
    }

    /// <summary>Waits for ten seconds on the screen of a won level, and then leaves it.</summary>
    private Steps QuitLevel()
    {
        yield return Wait.Seconds(10);
        yield return Start(Press("Quit Level", "continue", 2));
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
        if (Game.IsTutorial && Player.Tutorials.GetCurrentTutorial() is { } lesson)
        {
            Say("Skip Tutorial");
            lesson.DEBUG_FinishTutorial();
        }
        else
        {
            Say("Pass Level");
            Game.DebugPassLevel();
        }
        yield return Wait.Seconds(2);
    }

    private void CompareCoins()
    {
        string map = CoinText;
        if (map == coinsAfterLevelText) Say("Coin Count SUCCESS ");
        else Say($"Coin Count FAILED  -- Coins on Map: {map} -- Coins after Level: {coinsAfterLevelText}");
    }

    private static Steps ClosePopups(float after = 0)
    {
        yield return Wait.Seconds(after);
        Say("Close Popup");
        try { Popups.CloseAllPopups(); }
        catch (Exception) { Say("Close All Popups FAILED"); }
        yield return Wait.Seconds(3);
    }

    private static Steps Press(string message, string button, float rest)
    {
        Say(message);
        if (Popups.popupStack.Peek()?.popupBase?.Find<Button>(button) is { IsVisible: true } found)
            found.OnTap?.Invoke();
        return WaitSeconds(rest);
    }

    /// <summary>Taps a button on the card of the simulated ad network, which asks how the ad should end.</summary>
    private static Steps Answer(BigButton button)
    {
        Say("Answer " + button.Name);
        button.OnTap?.Invoke();
        return WaitSeconds(1);
    }

    private static void Say(string message) => Log.Error("AUTO: " + message);
    private static Steps WaitSeconds(float seconds) { yield return Wait.Seconds(seconds); }
    private static Steps DoNothing() { yield break; }

    /// <summary>Touches three places on the board, each for a second.</summary>
    public Steps ClickOnLevel()
    {
        yield return Wait.Seconds(5);
        for (int i = 0; i < 3; i++)
        {
            var at = new Vector2(600 + 100 * i, 1100);
            Say($"Clicking: {at}");
            App.Current.Input.Send(Phase.Press, at);
            yield return Wait.Seconds(1);
            App.Current.Input.Send(Phase.Release, at);
            yield return null;
        }
    }

    // ---- starting and stopping from the debug menu
    private sealed class Current { public AutomationAutoPlayer? Player; }

    public static void RestartGame()
    {
        Stop();
        var player = DebugTool.Instance.Own(new AutomationAutoPlayer());
        App.Get<Current>().Player = player;
        player.Start(player.Running());
        if (DebugLogger.IsAutoplayerTouch) player.Start(player.ClickOnLevel());
    }

    public static void Stop() => App.Get<Current>().Player?.End();
}

public sealed class AutoPlayerDebugRows : DebugRows
{
    public override void Fill(DebugPages pages)
    {
        pages.Dev.Button(91, "Start Auto-run", AutomationAutoPlayer.RestartGame);
        pages.Dev.Button(92, "Stop Auto-run", AutomationAutoPlayer.Stop);
    }
}
