namespace Zimoweave;

/// <summary>
/// Shows the dealt shapes in the tray. Reports each shape that the player has laid into the toy box, or has dropped
/// where it doesn't fit.
/// </summary>
public sealed class ShapeShifterUi(
    ZimodokuBoard board, BlockTable table, Action<ZimodokuShape, int, int> onPlaced, Action<BlockShape> onMissed)
{
    private readonly List<(ZimodokuShape Shape, BlockShape View)> shown = [];

    /// <summary>The node that shows this shape in the tray.</summary>
    public BlockShape? ViewOf(ZimodokuShape shape) => shown.Find(entry => entry.Shape == shape).View;

    /// <summary>The only shape in the tray. Null if there are more, or none.</summary>
    public BlockShape? OnlyShape => shown is [var (_, view)] ? view : null;

    /// <summary>The shape that the player holds, or null.</summary>
    public BlockShape? HeldShape => shown.Find(entry => entry.View.IsHeld).View;

    /// <summary>
    /// The next shape in the tray that fits on the board. After the last one comes the first. Null if none fits.
    /// </summary>
    public BlockShape? NextFitting(BlockShape? view)
    {
        int index = shown.FindIndex(entry => entry.View == view);
        for (int i = 1; i <= shown.Count; i++)
        {
            var next = shown[(index + i) % shown.Count].View;
            if (!next.IsUseless) return next;
        }
        return null;
    }

    /// <summary>
    /// Puts newly dealt shapes into the tray. They appear one after another; the player can take the first ones before
    /// the last has come.
    /// </summary>
    public void IntroduceShapes()
    {
        Clear();
        int firstKind = App.Current.Random.Next(BlockKinds.Count), count = board.Shapes.activeShapes.Count;
        foreach (var (i, shape) in board.Shapes.activeShapes.Index())
        {
            var view = new BlockShape((BlockKind)((firstKind + 2 * i) % BlockKinds.Count), shape.Cells);
            shown.Add((shape, view));
            bool Fits(int row, int column) => board.CanBePlacedOn(shape, row, column);
            void Place(int row, int column)
            {
                shown.Remove((shape, view));
                onPlaced(shape, row, column);
            }
            int slot = count == 1 ? 1 : i;  // a single shape lies in the middle
            table.Offer(slot, view, Fits, Place, delay: .09f * i,
                findFullLines: (row, column) => board.CheckPossibleSolve(shape, row, column));
            view.Returned += () => onMissed(view);
        }
    }

    /// <summary>Removes all shapes, even one that the player holds or that is just landing in the toy box.</summary>
    public void Clear()
    {
        foreach (var (_, view) in shown) view.Remove();
        shown.Clear();
        // The player may have held a shape over the box. Without cells, its two lights go out.
        table.Box.Hint(default);
        table.Box.Glow();
    }

    /// <summary>
    /// True if at least one shape in the tray fits nowhere. <see cref="IsStuck"/> is true if none fits.
    /// </summary>
    public bool HasUselessShape => shown.Exists(entry => entry.View.IsUseless);
    public bool IsStuck => shown.Count > 0 && shown.TrueForAll(entry => entry.View.IsUseless);

    /// <summary>Makes the shapes pale that fit nowhere on the board.</summary>
    public void CheckPossibleMoves()
    {
        foreach (var (shape, view) in shown) view.IsUseless = !board.CanBePlaced(shape);
    }

    /// <summary>Fades the shapes out when the game is over.</summary>
    public void HideMe()
    {
        foreach (var (_, view) in shown) view.FadeOut(.15f);
    }
}
