/*
 * Builds a small still picture of a layer from its level data. The card holds a camera, which fits
 * the drawn grid into the card, and a row of obstacle icons. The nested Grid works out the clues
 * from the solution once, in its constructor, and takes its own size from them. Its Paint then
 * draws the frame, the cells and a clue strip for each row and column.
 */
namespace Zimoweave;

/// <summary>
/// A preview of a layer that is still to come: its open cells, its clues, and icons for its obstacles.
/// </summary>
public sealed class LayerGrid : Card
{
    public LayerGrid(LevelModel layer)
    {
        Padding = 20;
        Radius = 60;
        IgnoresLayout = true;
        Anchor = Place.TopLeft;
        Touchable = false;
        // Bomb stands for levels with a single life and not for something on the board, so it gets
        // no icon.
        var features = layer.GetLevelFeatures().Where(feature => feature != LevelFeatures.Bomb);
        // OfType drops features without an image, and Distinct keeps a single icon where features
        // share one.
        var featureIcons = features.Select(GameConstants.GetFeatureImage).OfType<string>().Distinct();
        var grid = new Grid(layer);
        Children =
        [
            new Camera
            {
                // FullArea can be read here because the grid's constructor has already set its
                // width and height.
                Size = Length.Fill, GridSpacing = BoardView.CellSize, FitArea = grid.FullArea,
                Children = [grid],
            },
            new Node { Layout = Layout.Row(24), Children = [.. featureIcons.Select(icon => new Icon(icon, 190))] },
        ];
    }

    private sealed class Grid : Node
    {
        private readonly int[][] rows, columns;
        /// <summary>The solution of the layer; -1 marks cells outside the puzzle.</summary>
        private readonly int[,] pattern;
        private readonly Vector2 gridCorner;

        public Rect FullArea => new(0, 0, Width.Value, Height.Value);
        private int LongerSide => Math.Max(rows.Length, columns.Length);

        public Grid(LevelModel layer)
        {
            pattern = layer.levelPattern;
            int[] rowIndexes = [.. Enumerable.Range(0, pattern.GetLength(0))];
            int[] columnIndexes = [.. Enumerable.Range(0, pattern.GetLength(1))];
            // The pattern's first index is the row, from the top as painted, and the second is the
            // column.
            rows = [.. rowIndexes.Select(row => FindRuns(columnIndexes.Select(column => pattern[row, column])))];
            columns = [.. columnIndexes.Select(column => FindRuns(rowIndexes.Select(row => pattern[row, column])))];
            float rowStripLength = ClueView.LengthOf(rows, isRow: true, LongerSide);
            float columnStripLength = ClueView.LengthOf(columns, isRow: false, LongerSide);
            // The top left corner of the cells: the row clues take up the space to the left of it,
            // the column clues the space above. LongerSide, used for both lengths, reads rows and
            // columns, so they must be filled first.
            gridCorner = new(rowStripLength, columnStripLength);
            Anchor = Place.TopLeft;
            Width = BoardView.BoardLength(gridCorner.X, columns.Length);
            Height = BoardView.BoardLength(gridCorner.Y, rows.Length);
        }

        /// <summary>Returns the lengths of the runs of filled cells in a line.</summary>
        private static int[] FindRuns(IEnumerable<int> line)
        {
            List<int> runs = [];
            bool isInRun = false;
            foreach (int value in line)
            {
                if (value == 1 && isInRun) runs[^1]++;
                else if (value == 1) runs.Add(1);
                isInRun = value == 1;
            }
            return [.. runs];
        }

        protected override void Paint(Pen pen)
        {
            pen.Box(BoardView.FrameOf(gridCorner, ActualSize), 22, Palette.Grid);
            for (int row = 0; row < rows.Length; row++)
                for (int column = 0; column < columns.Length; column++)
                {
                    var cell = CellView.CellArea(row, column);
                    cell.Offset(gridCorner.X, gridCorner.Y);
                    // Filled and empty cells get the same colour, so the preview doesn't give away
                    // the solution.
                    pen.Box(cell, 12, pattern[row, column] == -1 ? Palette.Blush : Palette.OpenCell);
                }
            for (int row = 0; row < rows.Length; row++)
            {
                var position = new Vector2(0, gridCorner.Y + row * BoardView.CellSize);
                // Row strips are numbered from the bottom: of five rows, the top one gets index 4.
                // Columns are numbered from the left.
                DrawStrip(pen, position, isRow: true, rows.Length - 1 - row, rows[row]);
            }
            for (int column = 0; column < columns.Length; column++)
            {
                var position = new Vector2(gridCorner.X + column * BoardView.CellSize, 0);
                DrawStrip(pen, position, isRow: false, column, columns[column]);
            }
        }

        private void DrawStrip(Pen pen, Vector2 position, bool isRow, int index, int[] numbers)
        {
            // The strip is painted from its own corner at 0, 0. Restore must undo the shift, or
            // the following strips would be moved as well.
            pen.Canvas.Save();
            pen.Canvas.Translate(position.X, position.Y);
            // Leaves a gap of 14 between the strip and the cells.
            float length = (isRow ? gridCorner.X : gridCorner.Y) - 14;
            var size = isRow ? new Vector2(length, BoardView.CellSize) : new(BoardView.CellSize, length);
            ClueView.PaintStrip(pen, size, isRow, index, isHighlighted: false);
            // A line without runs shows a single 0 as its clue.
            int[] shownNumbers = numbers.Length == 0 ? [0] : numbers;
            ClueView.PaintNumbers(pen, size, isRow, [.. shownNumbers.Select(number => (number, false))], LongerSide);
            pen.Canvas.Restore();
        }
    }
}
