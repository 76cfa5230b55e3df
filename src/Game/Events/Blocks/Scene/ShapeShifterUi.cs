namespace Zimoweave;

/// <summary>
/// Lays what was dealt into the tray, and tells what the player has laid into the box, or couldn't.
/// </summary>
public sealed class ShapeShifterUi(
    ZimodokuBoard board, BlockTable table, Action<ZimodokuShape, int, int> placed, Action<BlockShape> missed)
{
    private readonly List<(ZimodokuShape Shape, BlockShape Seen)> shown = [];

    /// <summary>How it lies in the tray.</summary>
    public BlockShape? Seen(ZimodokuShape shape) => shown.Find(one => one.Shape == shape).Seen;

    /// <summary>The one that lies there alone.</summary>
    public BlockShape? Single => shown is [var (_, seen)] ? seen : null;

    /// <summary>What the player holds.</summary>
    public BlockShape? Held => shown.Find(one => one.Seen.IsHeld).Seen;

    /// <summary>The next one in the tray that fits somewhere; after the last the first one.</summary>
    public BlockShape? After(BlockShape? seen)
    {
        int next = shown.FindIndex(one => one.Seen == seen) + 1;
        return shown.Skip(next).Concat(shown).Select(one => one.Seen).FirstOrDefault(one => !one.IsUseless);
    }

    /// <summary>The new ones come up one after another. Nobody has to wait for the last.</summary>
    public void IntroduceShapes()
    {
        foreach (var (_, old) in shown) old.Remove();
        shown.Clear();
        int dye = App.Current.Random.Next(BlockDyes.Count), slots = board.Shapes.activeShapes.Count;
        foreach (var (i, shape) in board.Shapes.activeShapes.Index())
        {
            var seen = new BlockShape((BlockDye)((dye + 2 * i) % BlockDyes.Count), shape.Cells);
            shown.Add((shape, seen));
            table.Offer(slots == 1 ? 1 : i, seen, (row, column) => board.CanBePlacedOn(shape, row, column),
                (row, column) =>
                {
                    shown.Remove((shape, seen));
                    placed(shape, row, column);
                }, .09f * i, (row, column) => board.CheckPossibleSolve(shape, row, column));
            seen.Returned += () => missed(seen);
        }
    }

    /// <summary>Something fits nowhere, or nothing does.</summary>
    public bool IsTight => shown.Exists(one => one.Seen.IsUseless);
    public bool IsStuck => shown.Count > 0 && shown.TrueForAll(one => one.Seen.IsUseless);

    /// <summary>What fits nowhere is pale.</summary>
    public void CheckPossibleMoves()
    {
        foreach (var (shape, seen) in shown) seen.IsUseless = !board.CanBePlaced(shape);
    }

    /// <summary>The game is over.</summary>
    public void HideMe()
    {
        foreach (var (_, seen) in shown) seen.FadeOut(.15f);
    }
}
