namespace Zimoweave;

/// <summary>Shows how the cells of the non-stop board disappear, slide and appear.</summary>
public sealed partial class BoardView
{
    /// <summary>
    /// Returns the colour of the bits that a cell leaves when it disappears. Rightly filled cells leave green bits or,
    /// if the player has chosen another look for them, bits in its colour.
    /// </summary>
    private Color GetBurstColour(TileStack cell) => (cell.State, cell.ShouldBeFilled) switch
    {
        (TileState.Incorrect, true) => Palette.Paper,
        (TileState.Incorrect, false) => Palette.Coral,
        (_, false) => Palette.Sea,
        _ => Tiles.id == CosmeticsSave.Default ? Palette.Leaf : Tiles.Fill.FirstColour,
    };

    private void ListenToNonStop(NonstopLevelSceneHandler nonStop, SoapBubbleSpawner bubbles)
    {
        Listen(nonStop.Cleared, cleared =>
        {
            // The clue strips are dimmed until they get new numbers.
            foreach (var clue in clues.Where(clue => clue.Opacity > 0)) clue.FadeTo(.3f);
            foreach (var cell in cleared)
            {
                CellViewAt(cell.TileIndex)!.Vanish();
                Burst(cell.TileIndex, 3, GetBurstColour(cell));
            }
        });
        Listen(nonStop.SlideStarted, (moves, seconds) =>
        {
            foreach (var (from, to) in moves) CellViewAt(from)!.SlideBy(TopLeftOf(to) - TopLeftOf(from), seconds);
        });
        Listen(nonStop.Refilled, newCells =>
        {
            var newIndexes = newCells.Select(cell => cell.TileIndex).ToHashSet();
            foreach (var cell in cells) cell.ReturnToPlace(isNew: newIndexes.Contains(cell.Index));
            foreach (var cell in newIndexes) bubbles.Spawn(cell);
        });
    }
}
