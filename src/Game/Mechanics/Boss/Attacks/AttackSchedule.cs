namespace Zimoweave;

/// <summary>
/// Decides when a boss attacks: after a number of moves, of cells solved by hand, or of seconds. The number is drawn at
/// random again after each attack.
/// </summary>
internal sealed class AttackSchedule(BossBase boss, TileManager board, Action attack) : Owner
{
    /// <summary>How many cells before the limit the boss begins to fume.</summary>
    private const int WarningTiles = 3;
    /// <summary>
    /// The moves since the last attack, and how many there can be before the next one. The first attack comes one move
    /// earlier, because the counter begins with 1.
    /// </summary>
    private int movesCounter = 1, castEveryMove;
    /// <summary>The cells solved since the last attack, and how many bring the next one.</summary>
    private int tileSolvedCounter, castOnEverySolvedTile;
    private Routine? castAbilityTimer;

    private BossModel Model => boss.model;
    private static bool IsActive(int[]? range) => range is [> 0, ..];

    /// <summary>
    /// True if the next move may bring an attack. A move can fill several cells, so this is true a few cells before the
    /// limit.
    /// </summary>
    public bool IsAttackNear
    {
        get
        {
            if (IsActive(Model.castAbilityOnMove) && movesCounter >= castEveryMove) return true;
            return IsActive(Model.castAbilityOnTileSolved) && tileSolvedCounter + WarningTiles >= castOnEverySolvedTile;
        }
    }

    public void Begin(bool isResumed)
    {
        boss.Own(this);
        if (IsActive(Model.castAbilityOnMove))
        {
            Listen(TileManager.MoveEnded, _ => CountMove());
            Listen(TileManager.BoosterUsed, _ => CountMove());
            RestoreMoves(isResumed);
        }
        if (IsActive(Model.castAbilityOnTileSolved))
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

    private static int PickRandom(int[] range) => App.Current.Random.Next(range[0], Math.Max(range[0], range[^1]) + 1);

    // ---- moves
    private void RestoreMoves(bool isResumed)
    {
        var stored = board.RegularSnapshot;
        if (isResumed && (stored.bossAttackThreshold > 0 || stored.bossAmountOfMoves > 1))
        {
            movesCounter = stored.bossAmountOfMoves;
            castEveryMove = stored.bossAttackThreshold;
            if (castEveryMove <= 0) castEveryMove = PickRandom(Model.castAbilityOnMove);
            return;
        }
        ResetMoves();
    }

    private void ResetMoves()
    {
        if (!IsActive(Model.castAbilityOnMove)) return;
        castEveryMove = PickRandom(Model.castAbilityOnMove);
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
        {
            tileSolvedCounter = stored.bossAmountOfTiles;
            castOnEverySolvedTile = stored.bossTileThreshold;
        }
        else ResetTiles();
    }

    private void ResetTiles()
    {
        if (!IsActive(Model.castAbilityOnTileSolved)) return;
        tileSolvedCounter = 0;
        castOnEverySolvedTile = PickRandom(Model.castAbilityOnTileSolved);
        StoreTiles();
    }

    /// <summary>
    /// Counts a solved cell, unless it was filled automatically or belongs to a resumed level that is being restored.
    /// </summary>
    private void CountTile(Vector2Int cell)
    {
        if (board.IsRestoring || board[cell].IsAutoSolved) return;
        tileSolvedCounter++;
        StoreTiles();
    }

    private void StoreTiles()
    {
        board.RegularSnapshot.bossAmountOfTiles = tileSolvedCounter;
        board.RegularSnapshot.bossTileThreshold = castOnEverySolvedTile;
    }

    /// <summary>
    /// Attacks if enough cells are solved. This waits for the end of the move, because an attack in the middle would
    /// cancel the rest of it.
    /// </summary>
    private void AttackAfterTiles()
    {
        if (tileSolvedCounter >= castOnEverySolvedTile) attack();
    }

    // ---- seconds
    private void ResetTimer()
    {
        if (Model.castAbilityOnTime is not [> 0, ..] range) return;
        castAbilityTimer?.End();
        castAbilityTimer = Start(AttackRegularly(range));
    }

    /// <summary>
    /// Asks for an attack again and again, each time after a random number of seconds, but not amid a move: the attack
    /// would cancel the rest of it. A busy boss ignores the request. Each attack starts the timer from the beginning.
    /// </summary>
    private Steps AttackRegularly(float[] range)
    {
        while (true)
        {
            yield return Wait.Seconds(range[0] + App.Current.Random.NextSingle() * (range[^1] - range[0]));
            yield return Wait.Until(() => !boss.MustWait);
            attack();
        }
    }
}
