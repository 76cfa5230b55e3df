namespace Zimoweave;

/// <summary>The lives of an attempt: lost by mistakes, bought back by a continue.</summary>
public sealed partial class GameManager
{
    /// <summary>A wrong move. In a tutorial it costs nothing.</summary>
    public void LoseLife(Vector2Int errorTile)
    {
        bool isLesson = IsTutorial || (Mode.RefillsBoard && playerInfo.Tutorials.Showing != null);
        if (isLesson)
        {
            levelStats.mistakesMade++;
            tileManager?.InvokeInterruptDrag();
            playerInfo.Tutorials.Showing?.ExplainMistake(errorTile);
            return;
        }
        if (Mode.CostsLives && livesCount > 0) OnLifeLost.Raise(--livesCount, errorTile);
        levelStats.mistakesMade++;
        OnMistakeMade.Raise();
        if (livesCount == 0) PauseGame(true);
    }

    /// <summary>Takes a life that was lost before the level was left.</summary>
    public void LoseLifeWithoutAnimation()
    {
        if (--livesCount == 0) PauseGame(true);
        OnLifeLostWithoutAnimation.Raise(livesCount);
    }

    public void ReviveLife()
    {
        if (livesCount <= 2) livesCount++;
    }

    /// <summary>Goes on with a failed level. What paid: "coins", "money", "free", or else an ad.</summary>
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

    /// <summary>On the board without an end the time begins anew.</summary>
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

    /// <summary>Continues of this attempt that make the next one dearer.</summary>
    public int GetLevelRewindAmount() => levelStats.extraLivesAd + levelStats.extraLivesPaid;
}
