namespace Zimoweave;

/// <summary>Draws a place of the map in cells. Finished cells show the real picture, all others are pale.</summary>
public sealed class Mosaic : AmbientNode
{
    private const float CellSize = 15, FallSeconds = .34f;
    /// <summary>How many seconds to wait for an image that is painted on another thread.</summary>
    private const float MaxPaintingSeconds = 1;
    private static readonly Color outerRim = new(0xFFA99FE0), innerRim = new(0xFFFDFBFF);

    /// <param name="RelativeHeight">From 0 at the ground to 1. The cell shows the real picture as soon as this share of
    /// the place is done.</param>
    private readonly record struct Cell(Rect Area, Color Colour, float RelativeHeight)
    {
        /// <summary>False if the cell lies beside the place, or only touches its edge.</summary>
        public bool IsFilled => Colour.Alpha > 95;
    }

    private readonly PicturePart[] parts;
    private readonly float halfWidth, pictureHeight;
    private Task<Cell[]>? cellsTask;
    private RenderedImage? realImage;
    private Task<RenderedImage>? realImageTask;
    private float realImageScale, lastScale;

    private bool isOpen;
    private float doneShare;
    /// <summary>The cells that are turning into the real picture, the lowest first.</summary>
    private Cell[] fallingCells = [];
    /// <summary>How many of the falling cells have begun to fall.</summary>
    private float startedCount;
    /// <summary>How far the band of light has run, from 0 to 1; -1 if there is none.</summary>
    private float shine = -1;

    public Mosaic(PicturePart[] parts, float halfWidth, float pictureHeight)
    {
        this.parts = parts;
        this.halfWidth = halfWidth;
        this.pictureHeight = pictureHeight;
        Anchor = Place.TopLeft;
        Touchable = false;
    }

    /// <param name="isOpen">True if the mission can be played. Then its finished cells show the real picture.</param>
    /// <param name="doneShare">How much of the picture is finished, from 0 to 1.</param>
    public void Show(bool isOpen, float doneShare)
    {
        if (this.isOpen == isOpen && this.doneShare == doneShare) return;
        this.isOpen = isOpen;
        this.doneShare = doneShare;
        Repaint();
    }

    public bool HasCellAt(Vector2 position) =>
        Cells.Any(cell => cell.IsFilled && cell.Area.Contains(position.X, position.Y));

    // ---- the cells and the real picture

    private Cell[] Cells
    {
        get
        {
            cellsTask ??= Task.FromResult(CreateCells());
            return cellsTask.Result;
        }
    }

    private Rect PictureArea => new(-halfWidth * 1.6f, -pictureHeight - 60, halfWidth * 1.6f, 90);

    /// <summary>
    /// Creates the cells on another thread and, if the place is open, paints the real picture there, too.
    /// </summary>
    /// <param name="scale">Pixels per unit at which the place will be shown.</param>
    public Task PaintAhead(float scale)
    {
        cellsTask ??= App.Current.RunInBackground(CreateCells);
        return isOpen ? Task.WhenAll(cellsTask, PaintRealAhead(scale)) : cellsTask;
    }

    private Task PaintRealAhead(float scale)
    {
        if (realImage?.HasScale(scale) == true) return Task.CompletedTask;
        if (realImageTask == null || realImageScale != scale)
        {
            realImageTask = App.Current.RunInBackground(() => new RenderedImage(PictureArea, scale, DrawParts));
            realImageScale = scale;
        }
        return realImageTask;
    }

    private RenderedImage GetRealImage(float scale)
    {
        if (realImage?.HasScale(scale) == true) return realImage;
        realImage?.Dispose();
        var preparedTask = realImageTask;
        realImageTask = null;
        var image = preparedTask?.Result;
        if (image?.HasScale(scale) != true) image = new RenderedImage(PictureArea, scale, DrawParts);
        realImage = image;
        return image;
    }

    /// <summary>
    /// Creates the cells. Each takes its colour from one pixel of a small picture. Their heights vary a little, so that
    /// the border between finished and pale cells is ragged, like the edge of woven cloth.
    /// </summary>
    private Cell[] CreateCells()
    {
        int columns = (int)MathF.Ceiling(halfWidth / CellSize) * 2, rows = (int)MathF.Ceiling(pictureHeight / CellSize);
        var whole = Rect.Create(-columns / 2 * CellSize, -rows * CellSize, columns * CellSize, rows * CellSize);
        using var image = new RenderedImage(whole, 8 / CellSize, DrawParts);    // 8 x 8 pixels for each cell
        using var smallImage = image.Shrunk(columns, rows);                     // one pixel for each cell
        var cells = new List<Cell>();
        for (int row = 0; row < rows; row++)
            for (int column = 0; column < columns; column++)
            {
                var area = Rect.Create((column - columns / 2) * CellSize, (row - rows) * CellSize, CellSize, CellSize);
                float height = (rows - row - .5f + 1.1f * MathF.Sin(column * 2.4f)) / rows;
                // always less than 1, so that all cells are finished when the place is
                cells.Add(new(area, Saturate(smallImage.GetPixel(column, row)), Math.Clamp(height, 0, .999f)));
            }
        return [.. cells];
    }

    /// <summary>Makes a colour stronger, because small pictures look paler than large ones.</summary>
    private static Color Saturate(Color colour)
    {
        static byte Stretch(byte value) => (byte)Math.Clamp((value - 190) * 1.3f + 190, 0, 255);
        return new Color(Stretch(colour.Red), Stretch(colour.Green), Stretch(colour.Blue), colour.Alpha);
    }

    private void DrawParts(SKCanvas canvas)
    {
        foreach (var part in parts) part.DrawAtRest(canvas);
    }

    // ---- what stays the same

    protected override void Paint(Pen pen)
    {
        lastScale = pen.Scale;
        if (pen.CanWait)
        {
            var preparing = PaintAhead(pen.Scale);
            if (!preparing.IsCompleted)
            {
                pen.PaintAgainLater();
                return;
            }
        }
        if (isOpen) DrawFinishedCells(pen);
        DrawPaleCells(pen, StayingCells);
    }

    /// <summary>Draws the real picture where it is finished, and a glow, because the place is the next goal.</summary>
    private void DrawFinishedCells(Pen pen)
    {
        var image = GetRealImage(pen.Scale);
        var clay = new ClayPen(pen, Light.Noon);
        clay.Blur(Oval(0, -pictureHeight * .5f, halfWidth, pictureHeight * .55f), 34, new Color(0x58FFFBE0));
        using var finished = new SKPathBuilder();
        // the lowest cells always show the real picture
        finished.AddRect(new Rect(PictureArea.Left, -CellSize * 1.5f, PictureArea.Right, PictureArea.Bottom));
        foreach (var cell in Cells)
            if (cell.RelativeHeight < doneShare) finished.AddRect(cell.Area);
        using var outline = finished.Detach();
        clay.DrawInside(outline, () => image.Show(pen));
    }

    private bool IsReal(Cell cell) => isOpen && (cell.RelativeHeight < doneShare || cell.Area.Top >= -CellSize * 1.5f);

    private bool IsFalling(Cell cell) =>
        fallingCells.Length > 0 && cell.RelativeHeight <= fallingCells[^1].RelativeHeight;

    /// <summary>The pale cells that stay as they are.</summary>
    private IEnumerable<Cell> StayingCells =>
        Cells.Where(cell => cell.IsFilled && !IsReal(cell) && !IsFalling(cell));

    /// <summary>
    /// Draws pale cells with white joints and a thin outer rim, which make the figure stand out from pale ground.
    /// </summary>
    private void DrawPaleCells(Pen pen, IEnumerable<Cell> cells)
    {
        Cell[] paleCells = [.. cells];
        foreach (var cell in paleCells) DrawRim(pen, cell.Area, 4.5f, outerRim);
        foreach (var cell in paleCells) DrawRim(pen, cell.Area, 1.5f, innerRim);
        foreach (var cell in paleCells) DrawPaleCell(pen, cell);
    }

    private static void DrawRim(Pen pen, Rect cell, float width, Color colour)
    {
        cell.Inflate(width, width);
        pen.Box(cell, 8, colour);
    }

    private void DrawPaleCell(Pen pen, Cell cell)
    {
        var colour = cell.Colour.WithAlpha(255).Mix(SKColors.White, isOpen ? .22f : .4f);
        pen.Box(InnerArea(cell.Area, 2.2f), 5, colour.Darker().Fade(.55f));
        pen.Box(InnerArea(cell.Area, 0), 5, colour);
    }

    private static Rect InnerArea(Rect cell, float offsetY) =>
        new(cell.Left + 1, cell.Top + 1 + offsetY, cell.Right - 1, cell.Bottom - 2 + offsetY);

    // ---- what moves

    /// <summary>
    /// Lets cells turn into the real picture, one after another, until this share of the place is done.
    /// </summary>
    /// <param name="onCellLanded">Called for every fourth cell, with 0, 1, 2 and so on, to play a sound.</param>
    public Routine Grow(float share, Action<int>? onCellLanded) => Start(DropCells(share, onCellLanded));

    private Steps DropCells(float share, Action<int>? onCellLanded)
    {
        var changingCells = Cells.Where(cell => cell.Colour.Alpha > 8
            && cell.RelativeHeight >= doneShare && cell.RelativeHeight < share && !IsReal(cell));
        fallingCells = [.. changingCells.OrderBy(cell => cell.RelativeHeight)];
        if (fallingCells.Length == 0) yield break;
        float interval = FallInterval, duration = interval * fallingCells.Length + FallSeconds;
        int landedCount = 0;
        try
        {
            RepaintSoon();
            yield return Tween(duration, t =>
            {
                startedCount = t * duration / interval;
                int nowLanded = (int)(startedCount - FallSeconds / interval);
                for (; landedCount < nowLanded; landedCount++)
                    if (landedCount % 4 == 0) onCellLanded?.Invoke(landedCount / 4);
                Redraw();
            }, Ease.Linear);
            doneShare = share;
            RepaintSoon();
            double deadline = App.Current.RealTime + MaxPaintingSeconds;
            while (ShowsOldImage && App.Current.RealTime < deadline) yield return null;  // the fallen cells stay
        }
        finally
        {
            fallingCells = [];
            if (doneShare != share || ShowsOldImage)
            {
                doneShare = share;
                Repaint();
            }
            Redraw();
        }
    }

    /// <summary>The time in seconds after which the next cell begins to fall.</summary>
    private float FallInterval => MathF.Min(.02f, 1f / fallingCells.Length);

    /// <summary>How far the real picture has fallen onto one of the falling cells, from 0 to 1.</summary>
    private float GetFallProgress(int index) =>
        Math.Clamp((startedCount - index) * (FallInterval / FallSeconds), 0, 1);

    /// <summary>Lets a band of light run from the ground to the top, before the place changes its look.</summary>
    public Tween Shine(float seconds)
    {
        if (lastScale > 0) PaintRealAhead(lastScale);
        return Tween(seconds, t =>
        {
            shine = t < 1 ? t : -1;
            Redraw();
        }, Ease.InOut);
    }

    protected override float StepsPerSecond => 10;
    protected override void Draw(Pen pen)
    {
        if (cellsTask is not { IsCompleted: true }) return;  // draws nothing until the cells are ready
        if (fallingCells.Length > 0) DrawFall(pen);
        foreach (var cell in Cells)
        {
            if (!cell.IsFilled) continue;
            float brightness = GetBrightness(cell);
            if (brightness > 0) pen.Box(InnerArea(cell.Area, 0), 5, SKColors.White.Fade(brightness));
        }
    }

    /// <summary>
    /// Returns how much light lies on a cell: that of the band that runs over the place, or a soft light that wanders
    /// over the pale cells all the time.
    /// </summary>
    private float GetBrightness(Cell cell)
    {
        if (shine >= 0) return 1 - 4 * MathF.Abs(cell.RelativeHeight - shine * 1.3f + .15f);
        if (IsReal(cell) || fallingCells.Length > 0) return 0;
        return 1.6f * (MathF.Sin(Time * 1.6f - (cell.Area.Left - cell.Area.Top) * .008f) - .6f);
    }

    /// <summary>
    /// Draws how the real picture falls onto pale cells. All other pale cells are drawn again, too, so that the figure
    /// keeps a single rim.
    /// </summary>
    private void DrawFall(Pen pen)
    {
        int landedCount = fallingCells.TakeWhile((_, i) => GetFallProgress(i) >= 1).Count();
        for (int i = 0; i < landedCount; i++) DrawFallingPiece(pen, i);
        DrawPaleCells(pen, StayingCells.Concat(fallingCells.Skip(landedCount).Where(cell => cell.IsFilled)));
        for (int i = landedCount; i < fallingCells.Length; i++) DrawFallingPiece(pen, i);
    }

    /// <summary>Draws the piece of the real picture that falls onto one of the falling cells.</summary>
    private void DrawFallingPiece(Pen pen, int index)
    {
        var cell = fallingCells[index];
        float t = GetFallProgress(index);
        if (t > 0) realImage?.DrawPiece(pen, cell.Area, V(0, -70 * (1 - t * t)), MathF.Min(1, t * 3));
        if (t is > .8f and < 1 && cell.IsFilled) pen.Box(cell.Area, 4, SKColors.White.Fade(.6f));
    }

    protected override void OnLeave() => realImage?.Dispose();
}
