namespace Zimoweave;

/// <summary>
/// Shows the dealt shapes in the tray. Reports each shape that the player has laid into the toy box, or has dropped
/// where it doesn't fit.
/// </summary>
public sealed class ShapeShifterUi(
    ZimodokuBoard board, BlockTable table, Action<ZimodokuShape, int, int> placed, Action<BlockShape> missed)
{
    private readonly List<(ZimodokuShape Shape, BlockShape Seen)> shown = [];

    /// <summary>The node that shows this shape in the tray.</summary>
    public BlockShape? ViewOf(ZimodokuShape shape) => shown.Find(entry => entry.Shape == shape).Seen;

    /// <summary>The only shape in the tray. Null if there are more, or none.</summary>
    public BlockShape? OnlyShape => shown is [var (_, seen)] ? seen : null;

    /// <summary>The shape that the player holds, or null.</summary>
    public BlockShape? HeldShape => shown.Find(entry => entry.Seen.IsHeld).Seen;

    /// <summary>
    /// The next shape in the tray that fits on the board. After the last one comes the first. Null if none fits.
    /// </summary>
    public BlockShape? NextFitting(BlockShape? seen)
    {
        int next = shown.FindIndex(entry => entry.Seen == seen) + 1;
        return shown.Skip(next).Concat(shown).Select(entry => entry.Seen).FirstOrDefault(entry => !entry.IsUseless);
    }

    /// <summary>
    /// Puts newly dealt shapes into the tray. They appear one after another; the player can take the first ones before
    /// the last has come.
    /// </summary>
    public void IntroduceShapes()
    {
        foreach (var (_, old) in shown) old.Remove();
        shown.Clear();
        int dye = App.Current.Random.Next(BlockDyes.Count), slots = board.Shapes.activeShapes.Count;
        foreach (var (i, shape) in board.Shapes.activeShapes.Index())
        {
            var seen = new BlockShape((BlockDye)((dye + 2 * i) % BlockDyes.Count), shape.Cells);
            shown.Add((shape, seen));
            bool Fits(int row, int column) => board.CanBePlacedOn(shape, row, column);
            void OnLaid(int row, int column)
            {
                shown.Remove((shape, seen));
                placed(shape, row, column);
            }
            table.Offer(slots == 1 ? 1 : i, seen, Fits, OnLaid, delay: .09f * i,
                fills: (row, column) => board.CheckPossibleSolve(shape, row, column));
            seen.Returned += () => missed(seen);
        }
    }

    /// <summary>
    /// True if at least one shape in the tray fits nowhere. <see cref="IsStuck"/> is true if none fits.
    /// </summary>
    public bool HasUselessShape => shown.Exists(entry => entry.Seen.IsUseless);
    public bool IsStuck => shown.Count > 0 && shown.TrueForAll(entry => entry.Seen.IsUseless);

    /// <summary>Makes the shapes pale that fit nowhere on the board.</summary>
    public void CheckPossibleMoves()
    {
        foreach (var (shape, seen) in shown) seen.IsUseless = !board.CanBePlaced(shape);
    }

    /// <summary>Fades the shapes out when the game is over.</summary>
    public void HideMe()
    {
        foreach (var (_, seen) in shown) seen.FadeOut(.15f);
    }
}
