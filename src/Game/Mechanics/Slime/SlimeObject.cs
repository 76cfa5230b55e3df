namespace Zimoweave;

/// <summary>
/// A slime that covers a chain of cells. After each move of the player it crawls one cell further, or more if the
/// player would have to guess otherwise. Each cell that is solved beside it shortens its tail.
/// </summary>
public sealed class SlimeObject : BoardObject
{
    /// <summary>
    /// How many cells further the slime crawls at most, to free one of which the player is sure. In a small corner, no
    /// number of steps may help.
    /// </summary>
    private const int MaxExtraSteps = 12;
    private static readonly List<TileType> walkableTypes = [TileType.TileDefault, TileType.TileWorm];

    private readonly TileManager board;
    /// <summary>The cells to which the slime crawls in its tutorial.</summary>
    private readonly Queue<Vector2Int> slimeMovePathTutorial = new([new(2, 0), new(2, 1)]);

    /// <summary>The cells that the slime covers, head first.</summary>
    public List<Vector2Int> slimeTiles { get; }
    /// <summary>Raised when the slime has crawled.</summary>
    public readonly Signal onSlimeMovement = new();
    /// <summary>Raised when the slime has lost the part on this cell.</summary>
    public readonly Signal<Vector2Int> onSlimeDamage = new();
    /// <summary>Raised when the slime has lost its last part, which was on this cell.</summary>
    public readonly Signal<Vector2Int> Defeated = new();

    public SlimeObject(TileManager board, List<Vector2Int> slimeTiles)
    {
        this.board = board;
        this.slimeTiles = slimeTiles;
        Listen(TileStack.OnTileSolved, CheckSolved);
        Listen(TileManager.MoveEnded, CheckMove);
        Listen(TileManager.SlimeMoveDebugSignal, CheckMove);
        Store();
    }

    public override Node MakeView(BoardView view) => new SlimeView(view, this);

    // ---- crawling
    private void CheckMove(List<Vector2Int> solvedCells)
    {
        if (solvedCells.Any(cell => !board[cell].IsAutoSolved)) CheckMove();
    }

    private void CheckMove()
    {
        if (slimeTiles.Count == 0) return;
        if (Game.currentTutorial == TutorialType.Slime && slimeMovePathTutorial.TryDequeue(out var next))
            MoveToPosition(next);
        else
        {
            Crawl();
            for (int i = 0; i < MaxExtraSteps && ForcesGuess(); i++) Crawl();
        }
    }

    /// <summary>
    /// True if ice or hedges cover clues, and all cells of which the player can be sure lie beneath the slime.
    /// </summary>
    private bool ForcesGuess() =>
        board.PairHolders.Any(line => line.Covers.Count > 0) && !new FairnessCheck(board).HasCertainCell(this);

    private void Crawl()
    {
        if (PickNextCell(slimeTiles[0]) is { } ahead) MoveToPosition(ahead);
        else if (PickNextCell(slimeTiles[^1]) is { } behind)
        {
            slimeTiles.Reverse();
            MoveToPosition(behind);
        }
    }

    private Vector2Int? PickNextCell(Vector2Int from)
    {
        var neighbours = Util.GetNearTiles(from, includeCorners: false, includeSolved: false, walkableTypes);
        var freeCells = neighbours.Except(board.jellyTargets).Where(cell => !board.IsReservedByEvent(cell)).ToArray();
        return freeCells.Length == 0 ? null : freeCells[App.Current.Random.Next(freeCells.Length)];
    }

    private void MoveToPosition(Vector2Int position)
    {
        var tail = slimeTiles[^1];
        slimeTiles.RemoveAt(slimeTiles.Count - 1);
        slimeTiles.Insert(0, position);
        board[position].InsertAsCurrentLayer(TileType.TileSlime);
        board[tail].RemoveCreature(TileType.TileSlime);
        AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_Slime);
        Store();
        onSlimeMovement.Raise();
    }

    // ---- shrinking
    /// <summary>
    /// Shortens the tail by one cell for each part of the slime beside the solved cell. The tail gets shorter even if
    /// the solved cell lies beside the head.
    /// </summary>
    private void CheckSolved(Vector2Int solvedCell)
    {
        if (!board.ObstaclesReact(TutorialType.Slime, TutorialType.BoosterPaint)) return;
        foreach (var part in slimeTiles.ToArray())
        {
            var distance = part - solvedCell;
            if (slimeTiles.Count > 0 && Math.Abs(distance.x) + Math.Abs(distance.y) == 1) LoseTail();
        }
    }

    private void LoseTail()
    {
        var tail = slimeTiles[^1];
        slimeTiles.RemoveAt(slimeTiles.Count - 1);
        board[tail].RemoveCreature(TileType.TileSlime);
        if (slimeTiles.Count == 0) Die(tail);
        Store();
        onSlimeDamage.Raise(tail);
    }

    private void Die(Vector2Int cell)
    {
        Game.levelStats.slimeTime = Game.levelStats.timePlayed;
        Game.levelStats.slimesSolvedInLevel++;
        Defeated.Raise(cell);
    }

    /// <summary>Stores where the slime is, for a resumed board.</summary>
    private void Store() => board.RegularSnapshot.slimePositions =
        [.. slimeTiles.Select((cell, i) => new RegularSnapshot.SlimePosition(board[cell].GetMatrixIndex(), i + 1))];
}
