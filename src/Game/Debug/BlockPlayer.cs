namespace Zimoweave;

/// <summary>
/// Plays the block puzzle automatically. It thinks about one shape at a time, and prefers places that fill lines and
/// leave few edges between filled and empty cells.
/// </summary>
public static class BlockPlayer
{
    private const int Size = ZimodokuBoard.GridSize;

    /// <summary>Returns the best place for one of the shapes, or null if none fits.</summary>
    /// <param name="isCareful">If false, returns the first place at which a shape fits.</param>
    public static (ZimodokuShape Shape, int Row, int Column)? FindBestPlace(ZimodokuBoard board, bool isCareful = true)
    {
        var places =
            from shape in board.Shapes.activeShapes
            from row in Enumerable.Range(0, Size)
            from column in Enumerable.Range(0, Size)
            where board.CanBePlacedOn(shape, row, column)
            select (shape, row, column);
        var best = isCareful ? places.OrderByDescending(place => RatePlace(board, place)) : places;
        return best.Select(place => ((ZimodokuShape, int, int)?)place).FirstOrDefault();
    }

    private static int RatePlace(ZimodokuBoard board, (ZimodokuShape Shape, int Row, int Column) place)
    {
        (int, int)[] shapeCells = [.. place.Shape.CellsAt(place.Row, place.Column)];
        var solved = board.CheckPossibleSolve(place.Shape, place.Row, place.Column);
        int edges = 0;
        for (int row = 0; row < Size; row++)
            for (int column = 0; column < Size; column++)
            {
                if (IsFull(row, column) != IsFull(row, column + 1)) edges++;
                if (IsFull(row, column) != IsFull(row + 1, column)) edges++;
            }
        return solved.Length * 3 - edges;

        bool IsFull(int row, int column)
        {
            if (row == Size || column == Size) return true;
            if (solved.Contains((row, column))) return false;
            return board.IsFilled((row, column)) || shapeCells.Contains((row, column));
        }
    }

    /// <summary>Drags a shape to its place by simulated touches.</summary>
    public static Steps DragToPlace(SceneGameZimodoku game, ZimodokuShape shape, int row, int column)
    {
        if (game.Find<BlockTable>() is not { } table || game.Shapes.ViewOf(shape) is not { } shapeView) yield break;
        var input = App.Current.Input;
        var start = shapeView.Center;
        input.Send(TouchPhase.Press, start);
        yield return null;
        var target = table.Box.CenterOf(row, column) - shapeView.CornerOffset + shapeView.Grip;
        const int steps = 12;
        for (int i = 1; i <= steps; i++)
        {
            yield return null;
            input.Send(TouchPhase.Drag, Vector2.Lerp(start, target, i / (float)steps));
        }
        yield return null;
        input.Send(TouchPhase.Release, target);
    }
}
