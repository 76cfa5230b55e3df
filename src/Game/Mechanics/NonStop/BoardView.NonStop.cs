namespace Zimoweave;

/// <summary>The cells of the non-stop board leave, slide and come.</summary>
public sealed partial class BoardView
{
    /// <summary>Filled cells of a look that the player chose leave bits in its colour.</summary>
    private Color BitsOf(TileStack cell) => (cell.State, cell.ShouldBeFilled) switch
    {
        (TileState.Incorrect, true) => Palette.Paper,
        (TileState.Incorrect, false) => Palette.Coral,
        (_, false) => Palette.Sea,
        _ => Tiles.id == CosmeticsSave.Default ? Palette.Leaf : Tiles.Fill.First,
    };

    private void Follow(NonstopLevelSceneHandler nonStop, SoapBubbleSpawner bubbles)
    {
        Listen(nonStop.Cleared, cleared =>
        {
            foreach (var clue in clues.Where(clue => clue.Opacity > 0)) clue.FadeTo(.3f);  // until it has new numbers
            foreach (var cell in cleared)
            {
                At(cell.TileIndex)!.Vanish();
                Burst(cell.TileIndex, 3, BitsOf(cell));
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
            foreach (var cell in appearing) bubbles.Spawn(cell);
        });
    }
}
