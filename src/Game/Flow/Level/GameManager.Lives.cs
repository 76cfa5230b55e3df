namespace Zimoweave;

/// <summary>The lives of an attempt. Mistakes cost them, and a continue brings one back.</summary>
public sealed partial class GameManager
{
    /// <summary>
    /// Takes a life after a wrong move, the escape of a bee or, on a non-stop board, the end of the time for a line. In
    /// tutorials it costs nothing.
    /// </summary>
    public void LoseLife(Vector2Int errorTile)
    {
        bool costsNothing = IsTutorial || (Mode.RefillsBoard && Player.Tutorials.Showing != null);
        if (costsNothing)
        {
            levelStats.mistakesMade++;
            tileManager?.InvokeInterruptDrag();
            Player.Tutorials.Showing?.ExplainMistake(errorTile);
            return;
        }
        if (Mode.CostsLives && livesCount > 0)
        {
            livesCount--;
            OnLifeLost.Raise(livesCount, errorTile);
        }
        levelStats.mistakesMade++;
        OnMistakeMade.Raise();
        if (livesCount == 0) PauseGame(true);
    }

    /// <summary>Takes away a life that was already lost before the level was left.</summary>
    public void LoseLifeWithoutAnimation()
    {
        livesCount--;
        if (livesCount == 0) PauseGame(true);
        OnLifeLostWithoutAnimation.Raise(livesCount);
    }

    /// <summary>Gives back a life, unless the player has three or more.</summary>
    public void ReviveLife()
    {
        if (livesCount <= 2) livesCount++;
    }

    /// <summary>Continues a failed level.</summary>
    /// <param name="currencyUsed">What paid for it: "coins", "money" or "free". Everything else counts as an
    /// advert.</param>
    public void RewindGame(string currencyUsed, int goldSpent, string placement)
    {
        if (Mode.RefillsBoard) StartNextLine();
        OnGameRewind.Raise(currencyUsed);
        livesCount = 1;
        var (type, offer) = Mode.RewindReport;
        new ExtraLifeEvent(currencyUsed, placement, GetGameMode().ToString(), goldSpent, type, offer).Send();
        AudienceEvents.Instance.OnRevive(currencyUsed, goldSpent);
        CountContinue(currencyUsed);
        tileManager?.TryCreateRegularSnapshot();
    }

    /// <summary>Restarts the time of a non-stop level.</summary>
    public void StartNextLine()
    {
        tileManager?.nonStop?.timer.TimerStart();
        TileManager.endlessMoveEnded.Raise();
    }

    public void CountContinue(string currencyUsed)
    {
        switch (currencyUsed)
        {
            case "coins" or "money": levelStats.extraLivesPaid++; break;
            case "free": levelStats.extraLivesFree++; break;
            default: levelStats.extraLivesAd++; break;
        }
    }

    /// <summary>Returns the number of continues in this attempt that raise the price of the next one.</summary>
    public int GetLevelRewindAmount() => levelStats.extraLivesAd + levelStats.extraLivesPaid;
}
