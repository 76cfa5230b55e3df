namespace Zimoweave;

/// <summary>
/// The worms that are hidden among the cells. The level is won when all of them are found, even if other cells are
/// still open.
/// </summary>
public sealed class WormBoard : BoardObject
{
    /// <summary>One worm: its cells, from head to tail.</summary>
    public sealed class WormBody(List<Vector2Int> wormCoordinates)
    {
        public IReadOnlyList<Vector2Int> wormCoordinates { get; } = wormCoordinates;
        public int solvedBodyParts { get; internal set; }
        public bool solved { get; internal set; }
        /// <summary>Raised when one more of the worm's cells is found.</summary>
        public readonly Signal CellFound = new();
        /// <summary>
        /// Raised when the whole worm is found. True if the player had found it before leaving the level: then it
        /// appears without an animation.
        /// </summary>
        public readonly Signal<bool> Revealed = new();
    }

    private readonly TileManager board;
    /// <summary>The number of worms that aren't revealed yet.</summary>
    private int instantiatedWorms;

    public IReadOnlyList<WormBody> wormBodyList { get; }

    public WormBoard(TileManager board)
    {
        this.board = board;
        wormBodyList = ReadWorms(board.loadedLevel, board.GridSize.x);
        instantiatedWorms = wormBodyList.Count;
        Listen(TileStack.OnTileSolved, TileSolved);
        Listen(GameManager.OnEndGame, _ => BlockInput(false));
        // A bee may take the last life just after the last worm was found. Then the level ends when a life is back.
        Listen(GameManager.OnLifeLost, (livesLeft, _) => { if (livesLeft < 1) BlockInput(false); });
    }

    public override Node MakeView(BoardView view) => new()
    {
        Size = Length.Fill, Touchable = false,
        Children = [.. wormBodyList.Select((worm, i) => new WormView(view, worm, i))],
    };

    /// <summary>
    /// Reads the worms of a level. The pattern numbers the cells of all worms in one sequence; the lengths divide it
    /// into worms.
    /// </summary>
    private static List<WormBody> ReadWorms(LevelModel level, int rows)
    {
        var cells = new SortedDictionary<int, Vector2Int>();
        if (level.wormsPattern is { } pattern)
            for (int row = 0; row < pattern.GetLength(0); row++)
                for (int column = 0; column < pattern.GetLength(1); column++)
                {
                    int number = pattern[row, column];
                    if (number > 0) cells[number] = new(rows - 1 - row, column);
                }
        var orderedCells = cells.Values.ToList();
        List<WormBody> worms = [];
        foreach (int length in level.worms ?? [])
        {
            worms.Add(new([.. orderedCells.Take(length)]));
            orderedCells.RemoveRange(0, Math.Min(length, orderedCells.Count));
        }
        return worms;
    }

    /// <summary>
    /// True if all worms are found and the player has lives left. Then a wrong press no longer counts.
    /// </summary>
    public bool LastWormCondition => wormBodyList.All(worm => worm.solved) && Game.livesCount > 0;

    private void TileSolved(Vector2Int cell)
    {
        foreach (var worm in wormBodyList)
        {
            if (worm.solved || !worm.wormCoordinates.Contains(cell)) continue;
            worm.solvedBodyParts++;
            worm.CellFound.Raise();
            if (worm.solvedBodyParts == worm.wormCoordinates.Count)
                Start(OnWormSolved(worm, board.RegularSnapshot.snapshotUsed));
        }
    }

    private Steps OnWormSolved(WormBody worm, bool isResumed)
    {
        worm.solved = true;
        if (!isResumed)
        {
            if (LastWormCondition && !board.HasNextLayer) BlockInput(true);
            Game.levelStats.wormsSolvedSnapshot++;
            yield return Wait.Seconds(.23f);
        }
        worm.Revealed.Raise(isResumed);
        if (!isResumed)
        {
            foreach (var cell in worm.wormCoordinates)
            {
                AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_Worm_Tile_Done);
                TileManager.PopWormTile.Raise(TileManager.GetMiddle(cell));
                yield return Wait.Seconds(.06f);
            }
            yield return Wait.Seconds(.05f);
        }
        instantiatedWorms--;
        CheckForWorms();
    }

    /// <summary>Ends the level when every worm is found and seen.</summary>
    public void CheckForWorms()
    {
        if (!LastWormCondition || instantiatedWorms > 0 || board.IsRestoring) return;
        if (Game.IsTutorial)
        {
            BlockInput(false);
            return;
        }
        board.lockController.Reset();  // no cell stays grey when all worms are found
        Game.EndGame(true);
    }

    private static void BlockInput(bool isBlocked) => InputBlockerController.BlockInput(isBlocked, "wormBody");

    protected override void OnEnd()
    {
        BlockInput(false);
        base.OnEnd();
    }
}
