namespace Zimoweave;

/// <summary>
/// Something that belongs to the board but not to a single cell: an obstacle over several cells, a creature, a boss, or
/// what a live event has there. It holds the rules, and ends when the board is cleared.
/// </summary>
public abstract class BoardObject : Owner
{
    /// <summary>Returns what draws the object on the board, or null if there is nothing to draw.</summary>
    public virtual Node? MakeView(BoardView view) => null;
}
