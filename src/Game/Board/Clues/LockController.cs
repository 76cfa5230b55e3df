namespace Zimoweave;

/// <summary>
/// Lets the player concentrate on one line: a tap on its clue strip greys out all other cells. If a row and a column
/// are locked, only the cell where they cross stays open.
/// </summary>
public sealed class LockController(TileManager board)
{
    /// <summary>The clue strip whose line was locked last.</summary>
    private PairHolder? lockedPh;

    public bool Active { get; private set; }

    private IEnumerable<PairHolder> LockedStrips => board.PairHolders.Where(strip => strip.isLocked);

    /// <summary>Locks the line of a clue strip, or unlocks it if it is locked.</summary>
    public void LockTiles(PairHolder strip)
    {
        AdvanceTutorial();
        if (strip.isLocked)
        {
            Unlock(strip);
        }
        else
        {
            foreach (var other in LockedStrips.Where(other => other.IsRow == strip.IsRow)) Unlock(other);
            strip.PlayHighlight(StripHighlight.Locked);
        }
        lockedPh = strip.isLocked ? strip : LockedStrips.FirstOrDefault();
        if (lockedPh == null || strip.OpenTiles.Count == 0)
        {
            Reset();
            return;
        }
        CheckLockedTiles();
    }

    /// <summary>Greys out all cells outside the locked lines.</summary>
    public void CheckLockedTiles()
    {
        if (lockedPh == null) return;
        var other = LockedStrips.FirstOrDefault(strip => strip != lockedPh);
        var openCells = lockedPh.GetMyTileStacks().ToHashSet();
        if (other != null)
        {
            if (FindCrossing(lockedPh, other) is { } crossing) openCells = [crossing];
            else Unlock(other);
        }
        if (lockedPh.OpenTiles.All(cell => board[cell].IsBlockerTileType()))
        {
            Reset();
            return;
        }
        Active = true;
        foreach (var cell in board.Cells) cell.lockFaded = !openCells.Contains(cell);
    }

    /// <summary>Returns the cell where two lines cross, or null if it can't be played.</summary>
    private TileStack? FindCrossing(PairHolder a, PairHolder b)
    {
        int row = a.IsRow ? a.MyIndex : b.MyIndex;
        int column = a.IsRow ? b.MyIndex : a.MyIndex;
        var cell = board[new(row, column)];
        return cell.IsBlockerTileType() || cell.IsSolved() ? null : cell;
    }

    /// <summary>Unlocks all lines after a tap beside the cells, unless a tutorial needs the locked line.</summary>
    public void OnTapBeside()
    {
        if (LockedStrips.Any(strip => strip.IsInteractable)) Reset();
    }

    /// <summary>Lets the locked clue strips pulse, to show why a greyed cell can't be pressed.</summary>
    public void PulseLockedStrips()
    {
        foreach (var strip in LockedStrips) strip.Pulsed.Raise();
    }

    /// <summary>Unlocks the lines and ends the drag when no cell is left to play in them.</summary>
    public void LockedLineSolved()
    {
        if (lockedPh == null) return;
        var cells = LockedStrips.SelectMany(strip => strip.OpenTiles).Select(cell => board[cell]);
        bool canPlayOn = cells.Any(cell => !cell.lockFaded && !cell.IsSolved() && cell.IsLockBasedType());
        if (canPlayOn) return;
        board.InvokeInterruptDrag();
        Reset();
    }

    public void Reset()
    {
        AdvanceTutorial();
        Active = false;
        lockedPh = null;
        foreach (var cell in board.Cells) cell.lockFaded = false;
        foreach (var strip in LockedStrips.ToArray()) Unlock(strip);
        TileManager.resetCrossMode.Raise(Game.inputMode);
    }

    /// <summary>Tells the tutorial about the line lock that the player has used the lock.</summary>
    private static void AdvanceTutorial()
    {
        if (Game.currentTutorial == TutorialType.Lock) Player.Tutorials.Showing?.AdvanceHeldStep();
    }

    private static void Unlock(PairHolder strip) => strip.StopHightlight(StripHighlight.Locked);
}
