namespace Zimoweave;

/// <summary>The cells of the non-stop board leave, slide and come.</summary>
public sealed partial class BoardView
{
    private void Follow(NonstopLevelSceneHandler nonStop)
    {
        Listen(nonStop.Cleared, cleared =>
        {
            foreach (var cell in cleared)
            {
                At(cell.TileIndex)!.Vanish();
                var right = cell.ShouldBeFilled ? Palette.Sea : Palette.SkyBit;
                Burst(cell.TileIndex, 3, cell.State == TileState.Incorrect ? Palette.Coral : right);
            }
        });
        Listen(nonStop.Slides, (moves, seconds) =>
        {
            foreach (var (from, to) in moves) At(from)!.SlideBy(PlaceOf(to) - PlaceOf(from), seconds);
        });
        Listen(nonStop.Refilled, fresh =>
        {
            var appearing = fresh.Select(cell => cell.TileIndex).ToHashSet();
            foreach (var cell in cells) cell.Rest(isNew: appearing.Contains(cell.Index));
        });
    }
}
