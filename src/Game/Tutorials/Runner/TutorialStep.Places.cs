namespace Zimoweave;

/// <summary>The places on the board at which a step points.</summary>
public sealed partial class TutorialStep
{
    /// <summary>
    /// The first and the last cell of each frame. The file names the frames; without any, there is one round the step's
    /// cells.
    /// </summary>
    internal IEnumerable<(Vector2Int From, Vector2Int To)> Frames
    {
        get
        {
            if (customTileFrames.Count > 0) return customTileFrames.Select(frame => (frame.start, frame.end));
            return showTileFrames && tilesToProgress is [var first, ..] ? [(first, tilesToProgress[^1])] : [];
        }
    }

    /// <summary>The numbers of the clues that stand for cells of this step.</summary>
    internal IEnumerable<(PairHolder Strip, PairText Number)> ArrowNumbers =>
        from strip in Board.PairHolders
        where strip.IsRow == (FRAME_AND_ARROWS_DIRECTION == TutorialStepDirection.Row)
        from number in strip.TextPairs
        where number.TileIndexes.Any(tilesToProgress.Contains)
        select (strip, number);

    /// <summary>Returns the start and the end of the hand's movement. The same place twice is a tap.</summary>
    internal (Vector2, Vector2)? GetHandMovement(TutorialLayer layer)
    {
        if (Find(handStart) is { } start && Find(handEnd) is { } end)
            return (layer.PositionOf(start), layer.PositionOf(end));
        if (stepType != TutorialStepType.TileSolved && Find(buttonId) is { } button)
            return TapAt(layer.PositionOf(button));
        if (ISOLATE_PAIR_HOLDER_BUTTONS && isolateCustomPairHolderButtons is [var strip, ..])
            return TapAt(layer.PositionOf(Board.PairHolders[strip]));
        var openCells = tilesToProgress.FindAll(cell => !Board[cell].IsSolved() && CanBePlayed(Board[cell]));
        return openCells.Count > 0 ? (layer.PositionOf(openCells[0]), layer.PositionOf(openCells[^1])) : null;

        bool CanBePlayed(TileStack cell) => stepType != TutorialStepType.TileSolved || cell.IsInteractableType();
        static (Vector2, Vector2) TapAt(Vector2 position) => (position, position);
    }

    private TutorialObject? SpotlightObject => Find(spotlightObject) ?? Find(buttonId);

    internal Rect? GetSpotlightArea(TutorialLayer layer)
    {
        if (!SHOW_SPOTLIGHT) return null;
        if (SpotlightObject is { } target) return layer.AreaOf(target);
        if (tilesToProgress is not [var first, ..]) return null;
        var litStrips = Board.PairHolders.Where(strip =>
            (strip.IsRow ? showRowNumbers : showColumnNumbers) && ContainsStepCells(strip));
        var cellsArea = layer.AreaOf(first, tilesToProgress[^1]);
        return litStrips.Aggregate(cellsArea, (area, strip) => Rect.Union(area, layer.AreaOf(strip)));
    }
}
