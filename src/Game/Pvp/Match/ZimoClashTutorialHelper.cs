namespace Zimoweave;

/// <summary>
/// Runs the first duel, which is a tutorial without a real opponent: this class makes the opponent's moves at fixed
/// steps of the tutorial.
/// </summary>
public sealed class ZimoClashTutorialHelper : Owner
{
    private const int First = 5, Explained = 7, Second = 9, Last = 10;
    /// <summary>A move is over when no more points have come for so many seconds.</summary>
    private const float MoveEnds = .25f;
    private static readonly Vector2Int[] row = [new(3, 0), new(3, 1), new(3, 2), new(3, 3), new(3, 4)];
    private static readonly Vector2Int mistake = new(2, 4);

    private readonly ZimoClashMatch match;
    private readonly TileManager board;
    private int points, moves;
    /// <summary>The last solved cell, from which the points of a move fly.</summary>
    private Vector2Int last;
    private Routine? paying;

    private static int Step => Player.Tutorials.GetCurrentIngameTutorial()?.GetCurrentStep() ?? 0;

    /// <summary>The opponent's avatar, which always differs from the player's.</summary>
    private static int Face => Player.PlayerAvatar == 2 ? 3 : 2;

    /// <summary>Returns a match that isn't stored on the live tree.</summary>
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
                info = new() { uniqueId = "Bot_id", avatar = Face, name = GameConstants.GetRandomBotName() },
                isInMatch = true,
            },
        ],
    };

    public ZimoClashTutorialHelper(ZimoClashMatch match, TileManager board)
    {
        this.match = match;
        this.board = board;
        Listen(TutorialStep.OnTutorialStepDone, (_, _) => StepDone(Step));
        Listen(TileStack.OnTileSolved, OnTileSolved);
        Listen(TileManager.OnLineSolved, _ => Earn(ZimoClashMatch.POINTS_PER_COMPLETED_ROW_COLUMN));
        Listen(TileManager.moveEnded, () => { if (moves > 0) match.MovesLeft.Raise(DuelSide.Mine, --moves); });
        Player.Tutorials.RunCurrentIngameTutorial();
        BeginMyTurn(1);
    }

    private void BeginMyTurn(int moves) => match.OnMyTurnStartTutorial(this.moves = moves);

    private void StepDone(int step)
    {
        if (step == First) Start(PlayRival());
        else if (step == Explained) BeginMyTurn(2);
    }

    private Steps PlayRival()
    {
        match.OnOtherPlayerTurnStartTutorial();
        yield return Wait.RealSeconds(.9f);
        foreach (var cell in row)
        {
            yield return Wait.RealSeconds(.1f);
            match.PlayTutorial(cell, correct: true);
        }
        match.MovesLeft.Raise(DuelSide.Rival, 1);
        yield return Wait.RealSeconds(1);
        match.PlayTutorial(mistake, correct: false);
        match.MovesLeft.Raise(DuelSide.Rival, 0);
    }

    private void OnTileSolved(Vector2Int cell)
    {
        if (board[cell].IsAutoSolved) return;
        last = cell;
        Earn(board[cell].State == TileState.Correct ? ZimoClashMatch.POINTS_PER_CORRECT_TILE
            : ZimoClashMatch.POINTS_PER_MISTAKE);
    }

    private void Earn(int more)
    {
        points += more;
        paying?.End();
        paying = Start(PayLater(Step is First or Second or Last ? DuelSide.Mine : DuelSide.Rival));
    }

    private Steps PayLater(DuelSide side)
    {
        yield return Wait.RealSeconds(MoveEnds);
        match.Earn(side, points, last);
        points = 0;
    }
}
