namespace Zimoweave;

/// <summary>
/// When a boss attacks: after so many moves, hand-solved cells or seconds, each drawn anew after an attack.
/// </summary>
internal sealed class AttackSchedule(BossBase boss, TileManager board, Action attack) : Owner
{
    private const int ShortRun = 3;
    private int movesCounter = 1, castEveryMove, tileSolvedCounter, castOnEverySolvedTile;
    private Routine? castAbilityTimer;

    private BossModel Model => boss.model;
    private static bool IsOn(int[]? range) => range is [> 0, ..];

    /// <summary>The next move may bring an attack; it may also fill a short run.</summary>
    public bool IsDue => IsOn(Model.castAbilityOnMove) && movesCounter >= castEveryMove
        || IsOn(Model.castAbilityOnTileSolved) && tileSolvedCounter + ShortRun >= castOnEverySolvedTile;

    public void Begin(bool isResumed)
    {
        boss.Own(this);
        if (IsOn(Model.castAbilityOnMove))
        {
            Listen(TileManager.MoveEnded, _ => CountMove());
            Listen(TileManager.BoosterUsed, _ => CountMove());
            RestoreMoves(isResumed);
        }
        if (IsOn(Model.castAbilityOnTileSolved))
        {
            Listen(TileStack.OnTileSolved, CountTile);
            Listen(TileManager.MoveEnded, _ => AttackAfterTiles());
            Listen(TileManager.BoosterUsed, _ => AttackAfterTiles());
            RestoreTiles(isResumed);
        }
        ResetTimer();
    }

    public void Reset()
    {
        ResetTiles();
        ResetTimer();
        movesCounter = 0;
        ResetMoves();
    }

    private static int Draw(int[] range) => App.Current.Random.Next(range[0], Math.Max(range[0], range[^1]) + 1);

    // ---- moves
    private void RestoreMoves(bool isResumed)
    {
        var stored = board.RegularSnapshot;
        if (isResumed && (stored.bossAttackThreshold > 0 || stored.bossAmountOfMoves > 1))
        {
            movesCounter = stored.bossAmountOfMoves;
            castEveryMove = stored.bossAttackThreshold > 0 ? stored.bossAttackThreshold : Draw(Model.castAbilityOnMove);
            return;
        }
        ResetMoves();
    }

    private void ResetMoves()
    {
        if (!IsOn(Model.castAbilityOnMove)) return;
        castEveryMove = Draw(Model.castAbilityOnMove);
        StoreMoves();
    }

    private void CountMove()
    {
        movesCounter++;
        StoreMoves();
        if (movesCounter > castEveryMove) attack();
    }

    private void StoreMoves()
    {
        board.RegularSnapshot.bossAmountOfMoves = movesCounter;
        board.RegularSnapshot.bossAttackThreshold = castEveryMove;
    }

    // ---- solved cells
    private void RestoreTiles(bool isResumed)
    {
        var stored = board.RegularSnapshot;
        if (isResumed && stored.bossTileThreshold > 0)
            (tileSolvedCounter, castOnEverySolvedTile) = (stored.bossAmountOfTiles, stored.bossTileThreshold);
        else ResetTiles();
    }

    private void ResetTiles()
    {
        if (!IsOn(Model.castAbilityOnTileSolved)) return;
        (tileSolvedCounter, castOnEverySolvedTile) = (0, Draw(Model.castAbilityOnTileSolved));
        StoreTiles();
    }

    /// <summary>Cells of a board that was left are only put back.</summary>
    private void CountTile(Vector2Int cell)
    {
        if (board.IsPuttingBack || board[cell].IsAutoSolved) return;
        tileSolvedCounter++;
        StoreTiles();
    }

    private void StoreTiles()
    {
        board.RegularSnapshot.bossAmountOfTiles = tileSolvedCounter;
        board.RegularSnapshot.bossTileThreshold = castOnEverySolvedTile;
    }

    /// <summary>Not amid a run: the attack would drop the rest of it.</summary>
    private void AttackAfterTiles()
    {
        if (tileSolvedCounter >= castOnEverySolvedTile) attack();
    }

    // ---- seconds
    private void ResetTimer()
    {
        if (Model.castAbilityOnTime is not [> 0, ..] range) return;
        castAbilityTimer?.End();
        castAbilityTimer = Start(CastLater(range));
    }

    /// <summary>An attack begins the timer anew. A boss that is busy lets the moment pass, and another one comes.</summary>
    private Steps CastLater(float[] range)
    {
        for (;; )
        {
            yield return Wait.Seconds(range[0] + App.Current.Random.NextSingle() * (range[^1] - range[0]));
            yield return Wait.Until(() => !Game.isGamePaused);
            attack();
        }
    }
}
