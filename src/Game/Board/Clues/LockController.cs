namespace Zimoweave;

/// <summary>
/// Lets the player think about one line: a tap on its clue strip greys all other cells out. A row and a column together
/// leave the cell where they cross.
/// </summary>
public sealed class LockController(TileManager board)
{
    private PairHolder? lockedPh;

    public bool Active { get; private set; }

    private IEnumerable<PairHolder> Locked => board.PairHolders.Where(strip => strip.isLocked);

    /// <summary>A tap on a strip locks its line, or frees it again.</summary>
    public void LockTiles(PairHolder strip)
    {
        AdvanceLesson();
        if (!strip.isLocked)
            foreach (var other in Locked.Where(other => other.IsRow == strip.IsRow)) Unlock(other);
        strip.isLocked = !strip.isLocked;
        if (strip.isLocked) strip.PlayHighlight(); else strip.StopHightlight();
        lockedPh = strip.isLocked ? strip : Locked.FirstOrDefault();
        if (lockedPh == null || strip.LineTiles.Count == 0)
        {
            Reset();
            return;
        }
        CheckLockedTiles();
    }

    /// <summary>Greys the cells that are out of the player's mind now.</summary>
    public void CheckLockedTiles()
    {
        if (lockedPh == null) return;
        var other = Locked.FirstOrDefault(strip => strip != lockedPh);
        var open = lockedPh.GetMyTileStacks().ToHashSet();
        if (other != null && Crossing(lockedPh, other) is { } crossing) open = [crossing];
        else if (other != null) Unlock(other);

        if (lockedPh.LineTiles.All(cell => board[cell].IsBlockerTileType()))
        {
            Reset();
            return;
        }
        Active = true;
        foreach (var cell in board.Cells) cell.lockFaded = !open.Contains(cell);
    }

    /// <summary>The cell where two lines cross, if it can be played.</summary>
    private TileStack? Crossing(PairHolder a, PairHolder b)
    {
        var (row, column) = a.IsRow ? (a, b) : (b, a);
        var cell = board[new(row.MyIndex, column.MyIndex)];
        return cell.IsBlockerTileType() || cell.IsSolved() ? null : cell;
    }

    /// <summary>A tap beside the cells frees all lines, unless a lesson has just had one held.</summary>
    public void TapBeside()
    {
        if (Locked.Any(strip => strip.IsInteractable)) Reset();
    }

    /// <summary>Who presses a greyed cell sees which strips hold the lock.</summary>
    public void Remind()
    {
        foreach (var strip in Locked) strip.Pulsed.Raise();
    }

    /// <summary>Nothing is left to do on the locked line: the lock goes, and the drag with it.</summary>
    public void LockedLineSolved()
    {
        if (lockedPh == null) return;
        var open = Locked.SelectMany(strip => strip.LineTiles).Select(cell => board[cell]);
        if (open.Any(cell => !cell.lockFaded && !cell.IsSolved() && cell.IsLockBasedType())) return;
        board.InvokeInterruptDrag();
        Reset();
    }

    public void Reset()
    {
        AdvanceLesson();
        (Active, lockedPh) = (false, null);
        foreach (var cell in board.Cells) cell.lockFaded = false;
        foreach (var strip in Locked.ToArray()) Unlock(strip);
        TileManager.resetCrossMode.Raise(Game.inputMode);
    }

    /// <summary>The lesson about the lock waits for it.</summary>
    private static void AdvanceLesson()
    {
        if (Game.currentTutorial == TutorialType.Lock) Player.Tutorials.Showing?.AdvanceHeldStep();
    }

    private static void Unlock(PairHolder strip)
    {
        strip.isLocked = false;
        strip.StopHightlight();
    }
}
