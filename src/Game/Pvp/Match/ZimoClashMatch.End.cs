namespace Zimoweave;

// How a match ends: the picture is solved, somebody has left, or the player hasn't played for three turns.
public sealed partial class ZimoClashMatch
{
    private const float SecondsBeforeResult = 1, SecondsToSeeResult = 2;

    private bool isOver, isRecorded;

    public MatchResult MatchResult { get; private set; }
    /// <summary>True if the player has left the match, or has lost it by being idle.</summary>
    public bool levelQuit { get; private set; }
    /// <summary>
    /// True if the others have taken this player out of the match, because the connection was broken for too long.
    /// </summary>
    public bool HasLostConnection => !levelQuit && !MatchData.players[MyIndex].isInMatch;

    /// <summary>Gives the match up for the player.</summary>
    public void QuitMatch()
    {
        levelQuit = true;
        SetMeLeftMatch();
        if (IsTutorial) Player.Tutorials.QuitTutorials();
        Game.EndGame(false);
    }

    /// <summary>Takes a player who has been idle for too many turns out of the match.</summary>
    private void Forfeit()
    {
        levelQuit = true;
        SetMeLeftMatch();
        ExitMatch(false);
        PopupManager.Instance.ShowPopupNow(PopupType.ZimoClashYouForfeited);
    }

    protected override void OnPlayerQuitMatch(int playerIndex) => Start(EndLater());
    protected override void OnMatchGone() => Start(LoseLater());

    /// <summary>
    /// Ends a match that the others have already ended without this player: it is lost, unless the moves that are still
    /// being shown end it first. If nobody has had a turn, the other player has given up waiting for this one during
    /// the search, and the match is a tie.
    /// </summary>
    private Steps LoseLater()
    {
        yield return Wait.Until(() => !IsBusy);
        if (!IsMatchInProgress) yield break;
        bool hasBegun = !IsFirstMove || MatchData.playerTurnIndex != -1;
        if (hasBegun) MatchData.players[MyIndex].isInMatch = false;
        Game.EndGame(true);  // true even for a lost duel: GetResult decides who has won
    }

    private Steps EndLater()
    {
        yield return Wait.RealSeconds(1);
        if (IsMatchInProgress) Game.EndGame(true);
    }

    protected override void ExitMatch(bool matchCompleted)
    {
        if (!IsMatchInProgress) return;
        if (IsTutorial)
        {
            IsMatchInProgress = false;
            IsMatchCompleted = matchCompleted;
        }
        else base.ExitMatch(matchCompleted);
        InputBlockerController.UnblockInput(ConnectionBlocker, BlockerType.Board);
    }

    /// <summary>Ends the match. The result is recorded a second later, when the last points have arrived.</summary>
    public void End(Action recordLevel)
    {
        isOver = true;
        CloseOpenScreens();
        ExitMatch(true);
        Start(ExitMatchFlow(recordLevel));
    }

    /// <summary>
    /// Closes popups and the menu, and puts boosters away, because the other player may end the match at any moment.
    /// </summary>
    private void CloseOpenScreens()
    {
        LockBoard();
        App.Current.Root.Find<InGameOptionsUi>()?.CloseOptions();
        PopupManager.Instance.CloseAllPopups();
    }

    private Steps ExitMatchFlow(Action recordLevel)
    {
        using var inputBlock = BlockInput("the duel is over");
        try
        {
            bool doPointsDecide = MatchData.players.TrueForAll(player => player.isInMatch);
            if (doPointsDecide) yield return Start(WaitForLastPoints());
            yield return Wait.RealSeconds(SecondsBeforeResult);
        }
        finally
        {
            RecordResult(recordLevel);  // also if the player closes the game meanwhile
        }
        using (new FastForward(this)) yield return Wait.Seconds(SecondsToSeeResult);
        PopupManager.Instance.ShowPopupNow(PopupType.ZimoClashEndLevel);
    }

    private void RecordResult(Action recordLevel)
    {
        if (isRecorded) return;
        isRecorded = true;
        opponentMovesRoutine?.End();
        OpponentScore = Opponent.score;
        MessageChanged.Raise(null);
        MatchResult = GetResult();
        Game.levelStats.passed = MatchResult == MatchResult.Win;
        Game.levelStats.score = MyScore;
        using var savingDelay = SaveSystem.DelaySaving(this, "end of a duel");
        recordLevel();
        if (IsTutorial) Controller.FinishTutorial(isDone: !levelQuit);
        else Controller.MatchExit(this);
        var stats = Stats;
        stats.quit = levelQuit;
        stats.score = MyScore;
        stats.result = $"{MatchResult}";
        stats.step_reached = MatchResult switch
        {
            MatchResult.Loose => 1,
            MatchResult.Win => Controller.TowersWon + 1,
            _ => Controller.TowersWon,
        };
        ZimoClashEventController.SendClashLevelPlayedEvent();
    }

    private MatchResult GetResult()
    {
        if (!MatchData.players[MyIndex].isInMatch) return MatchResult.Loose;
        if (!Opponent.isInMatch) return MatchResult.Win;
        return MyScore.CompareTo(OpponentScore) switch
        {
            > 0 => MatchResult.Win,
            0 => MatchResult.Tie,
            _ => MatchResult.Loose,
        };
    }
}
