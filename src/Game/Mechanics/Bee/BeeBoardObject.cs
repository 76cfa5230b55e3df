namespace Zimoweave;

/// <summary>
/// A bee on the board. After a move it hops to a neighbouring cell, towards the edge of the board. If that cell lies at
/// the edge, the bee escapes over it, which costs the player a life. If it has no free neighbour, it is caught, which
/// earns a reward.
/// </summary>
public sealed class BeeBoardObject : BoardObject
{
    private const float EscapeTime = .7f;
    private static readonly List<TileType> walkableTypes = [TileType.TileDefault, TileType.TileWorm, TileType.TileSoap];

    private readonly TileManager board;
    /// <summary>The cell from which the bee came. It doesn't hop back if it has a choice.</summary>
    private Vector2Int previousTile;
    /// <summary>The edge cell to which the bee has escaped; null again when it has come back.</summary>
    private Vector2Int? escapeCell;
    /// <summary>The cells to which the bee hops in its tutorial. At the last one it is caught.</summary>
    private readonly Queue<Vector2Int> tutorialMoves = new([new(2, 1), new(3, 1), new(3, 2)]);

    public Vector2Int beePosition { get; private set; }
    /// <summary>True if the bee was caught, or has flown away for good.</summary>
    public bool IsGone { get; private set; }
    /// <summary>True if the bee escaped, and found no cell to land on.</summary>
    public bool beeDeath { get; private set; }

    public BeeBoardObject(TileManager board, Vector2Int position)
    {
        this.board = board;
        beePosition = position;
        // No bee reacts to the mistake that costs the last life, but that mistake may have shut this one in.
        Listen(GameManager.OnLifeGained, CheckTrapped);
        Listen(board.Settled, CheckTrapped);  // the player may have left the level before the bee's last turn
        Listen(App.Current.Quitting, EndEscape);  // or the player could save the life by closing the game
    }

    public override Node MakeView(BoardView view) => new BeeView(view, this);

    /// <summary>Catches the bee if it can't move any more. This may happen without a move of the bee.</summary>
    internal void CheckTrapped()
    {
        if (!IsGone && IsTrapped(GetNearTilesForMovement(beePosition))) BeeIsTrapped();
    }

    /// <summary>
    /// True if the bee can't move any more. Neighbours with soap count as free, unless soap covers all open cells of
    /// the board: then nothing would ever change.
    /// </summary>
    private bool IsTrapped(List<Vector2Int> neighbours)
    {
        if (neighbours.Count == 0) return true;
        if (!neighbours.TrueForAll(cell => board[cell].IsCurrentTileType(TileType.TileSoap))) return false;
        return !board.Cells.Any(cell => cell.State == TileState.Default && cell.IsInteractableType());
    }

    private List<Vector2Int> GetNearTilesForMovement(Vector2Int cell)
    {
        var neighbours = Util.GetNearTiles(cell, includeCorners: false, includeSolved: false, walkableTypes);
        return [.. neighbours.Except(board.jellyTargets).Where(neighbour => !board.IsReservedByEvent(neighbour))];
    }

    /// <summary>Lets the bee act after a move: it hops on, escapes or is caught.</summary>
    public void TakeTurn()
    {
        if (IsGone) return;
        if (Game.currentTutorial == TutorialType.SaveTheBee && tutorialMoves.TryDequeue(out var next))
        {
            MoveToPosition(next);
            return;
        }
        Game.levelStats.movesCaptureBee++;
        var options = GetNearTilesForMovement(beePosition);
        if (IsTrapped(options))
        {
            BeeIsTrapped();
            return;
        }
        if (options.Count > 1) options.Remove(previousTile);
        int edgeIndex = options.FindIndex(Util.IsBorderTile);
        if (edgeIndex >= 0)
        {
            Start(BeeEscape(options[edgeIndex]));
            return;
        }
        var from = beePosition;
        options.RemoveAll(cell =>
            board[cell].IsCurrentTileType(TileType.TileSoap) || GetNearTilesForMovement(cell).Count == 0);
        if (options.Count > 0) MoveToPosition(PickTarget(options));
        previousTile = from;
    }

    private static Vector2Int PickTarget(List<Vector2Int> candidates)
    {
        var random = App.Current.Random;
        var seeingBorder = candidates.Where(Util.CanTileSeeBorder).ToList();
        if (candidates.Count > 1 && seeingBorder.Count > 0) candidates = Util.FindTilesNearestToBorder(seeingBorder);
        return candidates[random.Next(candidates.Count)];
    }

    private void MoveToPosition(Vector2Int target)
    {
        if (Game.livesCount < 1) return;
        AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_Bee_Move);
        MoveTo(target, beePosition);
    }

    /// <summary>
    /// Moves the bee to a new cell, and frees the old one. <paramref name="visibleStart"/> is the cell from which the
    /// player sees the bee come.
    /// </summary>
    private void MoveTo(Vector2Int target, Vector2Int visibleStart)
    {
        var from = beePosition;
        beePosition = target;
        board[target].InsertAsCurrentLayer(TileType.TileBee);
        FreeCell(from);
        TileBee.onBeeMovement.Raise(visibleStart, target);
        TileManager.moveEnded.Raise();
    }

    private void FreeCell(Vector2Int cell) => board[cell].RemoveCreature(TileType.TileBee);

    private void BeeIsTrapped()
    {
        IsGone = true;
        FreeCell(beePosition);
        Game.levelStats.beeSavedInLevel++;
        var shownCell = escapeCell ?? beePosition;
        TileBee.onBeeMovement.Raise(shownCell, shownCell);
        TileManager.moveEnded.Raise();
    }

    // ---- escaping
    /// <summary>Lets the bee fly out over the edge and back to an inner cell. That costs a life.</summary>
    private Steps BeeEscape(Vector2Int escapeTile)
    {
        if (Game.livesCount < 1)
        {
            // There is no life left to lose, so the bee only changes its place.
            if (FindLandingCell() is { } cell) MoveTo(cell, beePosition);
            yield break;
        }
        AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_Bee_Move);
        escapeCell = escapeTile;
        TileBee.onBeeMovement.Raise(beePosition, escapeTile);
        // If the player made a move now, the bee would escape a second time.
        using (InputBlockerController.Block(this, "bee", BlockerType.Board))
            yield return Wait.Seconds(EscapeTime);
        EndEscape();
    }

    /// <summary>
    /// Takes a life, and brings the bee back to an inner cell if one is open. Does nothing if jelly has meanwhile
    /// solved the last open cells: then the bee is caught, or the level is won.
    /// </summary>
    private void EndEscape()
    {
        if (escapeCell is not { } escapeTile || IsGone || !board.IsInPlay) return;
        escapeCell = null;
        if (FindLandingCell() is { } landingCell)
        {
            MoveTo(landingCell, escapeTile);
            DebugLogger.Log(LoggingTopic.Misc, "Bee takes one life away");
        }
        else FlyAway(escapeTile);
        Game.LoseLife(escapeTile);
        TileManager.moveEnded.Raise();
    }

    private void FlyAway(Vector2Int escapeTile)
    {
        DebugLogger.Log(LoggingTopic.Misc, "Bee has nowhere to land");
        IsGone = true;
        beeDeath = true;
        FreeCell(beePosition);
        TileBee.onBeeMovement.Raise(escapeTile, default);
    }

    internal void ComeBack(Vector2Int errorTile, Vector2Int returnTile)
    {
        IsGone = false;
        beeDeath = false;
        beePosition = returnTile;
        board[returnTile].InsertAsCurrentLayer(TileType.TileBee);
        TileBee.onBeeMovement.Raise(errorTile, returnTile);
    }

    /// <summary>
    /// Returns a random open cell that isn't at the edge and has an open neighbour; null if there is none.
    /// </summary>
    private static Vector2Int? FindLandingCell()
    {
        var landingCells = Util.GetUnsolvedTiles().Select(tile => tile.TileIndex)
            .Where(cell => !Util.IsBorderTile(cell) && HasOpenNeighbour(cell)).ToArray();
        return landingCells.Length == 0 ? null : landingCells[App.Current.Random.Next(landingCells.Length)];

        static bool HasOpenNeighbour(Vector2Int cell) => Util.GetNearTiles(
            cell, includeCorners: false, includeSolved: false, includeNonDefaultTypes: false).Count > 0;
    }
}
