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
    internal (Vector2, Vector2)? HandMovement(TutorialLayer on)
    {
        if (Find(handStart) is { } start && Find(handEnd) is { } end) return (on.PositionOf(start), on.PositionOf(end));
        if (stepType != TutorialStepType.TileSolved && Find(buttonId) is { } button) return Tap(on.PositionOf(button));
        if (ISOLATE_PAIR_HOLDER_BUTTONS && isolateCustomPairHolderButtons is [var strip, ..])
            return Tap(on.PositionOf(Board.PairHolders[strip]));
        var open = tilesToProgress.FindAll(cell => !Board[cell].IsSolved() && CanBePlayed(Board[cell]));
        return open.Count > 0 ? (on.PositionOf(open[0]), on.PositionOf(open[^1])) : null;

        bool CanBePlayed(TileStack cell) => stepType != TutorialStepType.TileSolved || cell.IsInteractableType();
        static (Vector2, Vector2) Tap(Vector2 place) => (place, place);
    }

    private TutorialObject? SpotlightObject => Find(spotlightObject) ?? Find(buttonId);

    internal Rect? SpotlightArea(TutorialLayer on)
    {
        if (!SHOW_SPOTLIGHT) return null;
        if (SpotlightObject is { } thing) return on.AreaOf(thing);
        if (tilesToProgress is not [var first, ..]) return null;
        var numbers = Board.PairHolders.Where(strip =>
            (strip.IsRow ? showRowNumbers : showColumnNumbers) && ContainsStepCells(strip));
        var cells = on.AreaOf(first, tilesToProgress[^1]);
        return numbers.Aggregate(cells, (area, strip) => Rect.Union(area, on.AreaOf(strip)));
    }
}
