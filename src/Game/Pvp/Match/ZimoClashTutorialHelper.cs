namespace Zimoweave;

/// <summary>
/// Runs the first duel, which is a tutorial without a real opponent: this class makes the opponent's moves at fixed
/// steps of the tutorial.
/// </summary>
public sealed class ZimoClashTutorialHelper : Owner
{
    /// <summary>
    /// Steps of the tutorial, counted from 1: those in which the player makes a move, and the one after which the
    /// player's second turn begins.
    /// </summary>
    private const int FirstMoveStep = 5, ExplanationStep = 7, SecondMoveStep = 9, LastMoveStep = 10;
    /// <summary>A move is over when no more points have come for so many seconds.</summary>
    private const float MoveEndDelay = .25f;
    private static readonly Vector2Int[] opponentRow = [new(3, 0), new(3, 1), new(3, 2), new(3, 3), new(3, 4)];
    private static readonly Vector2Int opponentMistake = new(2, 4);

    private readonly ZimoClashMatch match;
    private readonly TileManager board;
    private int pendingPoints, movesLeft;
    /// <summary>The last solved cell, from which the points of a move fly.</summary>
    private Vector2Int lastCell;
    private Routine? pointsRoutine;

    private static int Step => Player.Tutorials.GetCurrentIngameTutorial()?.GetCurrentStep() ?? 0;

    /// <summary>The opponent's avatar, which always differs from the player's.</summary>
    private static int OpponentAvatar => Player.PlayerAvatar == 2 ? 3 : 2;

    /// <summary>Returns a match that isn't stored in the realtime database.</summary>
    public static MatchModel MakeMatch() => new()
    {
        levelName = "tutorial", playerTurnIndex = 0,
        players =
        [
            new()
            {
                info = new()
                {
                    uniqueId = RealtimeDatabaseController.MyId, avatar = Player.PlayerAvatar,
                    name = Player.PlayerNameForShowing,
                },
                isInMatch = true,
            },
            new()
            {
                info = new() { uniqueId = "Bot_id", avatar = OpponentAvatar, name = GameConstants.GetRandomBotName() },
                isInMatch = true,
            },
        ],
    };

    public ZimoClashTutorialHelper(ZimoClashMatch match, TileManager board)
    {
        this.match = match;
        this.board = board;
        Listen(TutorialStep.OnTutorialStepDone, (_, _) => OnStepDone(Step));
        Listen(TileStack.OnTileSolved, OnTileSolved);
        Listen(TileManager.OnLineSolved, _ => Earn(ZimoClashMatch.POINTS_PER_COMPLETED_ROW_COLUMN));
        Listen(TileManager.moveEnded, OnMoveEnded);
        Player.Tutorials.RunCurrentIngameTutorial();
        BeginMyTurn(1);
    }

    private void BeginMyTurn(int moves)
    {
        movesLeft = moves;
        match.OnMyTurnStartTutorial(moves);
    }

    private void OnMoveEnded()
    {
        if (movesLeft <= 0) return;
        movesLeft--;
        match.MovesLeft.Raise(DuelSide.Mine, movesLeft);
    }

    private void OnStepDone(int step)
    {
        if (step == FirstMoveStep) Start(PlayOpponentTurn());
        else if (step == ExplanationStep) BeginMyTurn(2);
    }

    private Steps PlayOpponentTurn()
    {
        match.OnOtherPlayerTurnStartTutorial();
        yield return Wait.RealSeconds(.9f);
        foreach (var cell in opponentRow)
        {
            yield return Wait.RealSeconds(.1f);
            match.PlayOpponentCell(cell, correct: true);
        }
        match.MovesLeft.Raise(DuelSide.Rival, 1);
        yield return Wait.RealSeconds(1);
        match.PlayOpponentCell(opponentMistake, correct: false);
        match.MovesLeft.Raise(DuelSide.Rival, 0);
    }

    private void OnTileSolved(Vector2Int cell)
    {
        if (board[cell].IsAutoSolved) return;
        lastCell = cell;
        Earn(board[cell].State == TileState.Correct ? ZimoClashMatch.POINTS_PER_CORRECT_TILE
            : ZimoClashMatch.POINTS_PER_MISTAKE);
    }

    private void Earn(int points)
    {
        pendingPoints += points;
        pointsRoutine?.End();
        bool isMyMove = Step is FirstMoveStep or SecondMoveStep or LastMoveStep;
        pointsRoutine = Start(ShowPointsLater(isMyMove ? DuelSide.Mine : DuelSide.Rival));
    }

    private Steps ShowPointsLater(DuelSide side)
    {
        yield return Wait.RealSeconds(MoveEndDelay);
        match.AddTutorialPoints(side, pendingPoints, lastCell);
        pendingPoints = 0;
    }
}
