using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>Draws a place of the map in cells. Finished cells show the real picture, all others are pale.</summary>
public sealed class Mosaic : AmbientNode
{
    private const float CellSize = 15, FallSeconds = .34f;
    /// <summary>How many frames to wait for an image that is painted on another thread.</summary>
    private const int MaxFramesToWait = 20;
    private static readonly Color outerRim = new(0xFFA99FE0), innerRim = new(0xFFFDFBFF);

    /// <param name="RelativeHeight">From 0 at the ground to 1. The cell shows the real picture as soon as this share of
    /// the place is done.</param>
    private readonly record struct Cell(Rect Area, Color Colour, float RelativeHeight);

    private readonly Part[] parts;
    private readonly float halfWidth, pictureHeight;
    private Task<Cell[]>? cellsTask;
    private Cell[] Cells => (cellsTask ??= Task.FromResult(CreateCells())).Result;
    private RenderedImage? realImage;
    private Task<RenderedImage>? realImageTask;
    private float realImageScale;
    private Cell[] fallingCells = [];
    private bool open;
    private float doneShare, fallenCount, shine = -1, lastScale;

    public Mosaic(Part[] parts, float halfWidth, float pictureHeight)
    {
        this.parts = parts;
        this.halfWidth = halfWidth;
        this.pictureHeight = pictureHeight;
        Anchor = Place.TopLeft;
        Touchable = false;
    }

    public void Show(bool isOpen, float howMuch)
    {
        if ((open, doneShare) == (isOpen, howMuch)) return;
        open = isOpen;
        doneShare = howMuch;
        Repaint();
    }

    private Rect PictureArea => new(-halfWidth * 1.6f, -pictureHeight - 60, halfWidth * 1.6f, 90);

    /// <summary>
    /// Creates the cells on another thread and, if the place is open, paints the real picture there, too.
    /// </summary>
    /// <param name="scale">Pixels per unit at which the place will be shown.</param>
    public Task PaintAhead(float scale)
    {
        cellsTask ??= App.Current.RunInBackground(CreateCells);
        return open ? Task.WhenAll(cellsTask, PaintRealAhead(scale)) : cellsTask;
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
        var ahead = realImageTask;
        realImageTask = null;
        var image = ahead?.Result;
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
        using var image = new RenderedImage(whole, 8 / CellSize, DrawParts);
        using var smallImage = image.Shrunk(columns, rows);
        var cells = new List<Cell>();
        for (int row = 0; row < rows; row++)
            for (int column = 0; column < columns; column++)
            {
                var area = Rect.Create((column - columns / 2) * CellSize, (row - rows) * CellSize, CellSize, CellSize);
                float relativeHeight = (rows - row - .5f + 1.1f * MathF.Sin(column * 2.4f)) / rows;
                cells.Add(new(area, Saturate(smallImage.GetPixel(column, row)), Math.Clamp(relativeHeight, 0, .999f)));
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

    protected override void Paint(Pen pen)
    {
        lastScale = pen.Scale;
        if (pen.CanWait && !PaintAhead(pen.Scale).IsCompleted)
        {
            pen.PaintAgainLater();
            return;
        }
        if (open)
        {
            var image = GetRealImage(pen.Scale);
            var clay = new ClayPen(pen, Light.Noon);
            // The place glows, because it is the player's next goal.
            clay.Blur(Oval(0, -pictureHeight * .5f, halfWidth, pictureHeight * .55f), 34, new Color(0x58FFFBE0));
            using var finished = new SKPathBuilder();
            // The lowest cells always show the real picture.
            finished.AddRect(new Rect(PictureArea.Left, -CellSize * 1.5f, PictureArea.Right, PictureArea.Bottom));
            foreach (var cell in Cells) if (cell.RelativeHeight < doneShare) finished.AddRect(cell.Area);
            using var outline = finished.Detach();
            clay.Inside(outline, () => image.Show(pen));
        }
        var pale = Cells.Where(cell => IsFilled(cell) && !IsReal(cell) && !IsFalling(cell)).ToArray();
        foreach (var cell in pale) DrawRim(pen, cell.Area, 4.5f, outerRim);
        foreach (var cell in pale) DrawRim(pen, cell.Area, 1.5f, innerRim);
        foreach (var cell in pale) DrawPale(pen, cell);
    }

    public bool HasCellAt(Vector2 position) =>
        Cells.Any(cell => IsFilled(cell) && cell.Area.Contains(position.X, position.Y));

    private static bool IsFilled(Cell cell) => cell.Colour.Alpha > 95;

    /// <summary>
    /// Draws the frame of a cell. White joints and a thin outer rim make a pale figure stand out from pale ground.
    /// </summary>
    private static void DrawRim(Pen pen, Rect cell, float width, Color colour)
    {
        cell.Inflate(width, width);
        pen.Box(cell, 8, colour);
    }

    private bool IsReal(Cell cell) => open && (cell.RelativeHeight < doneShare || cell.Area.Top >= -CellSize * 1.5f);

    private bool IsFalling(Cell cell) =>
        fallingCells.Length > 0 && cell.RelativeHeight <= fallingCells[^1].RelativeHeight;

    private void DrawPale(Pen pen, Cell cell)
    {
        if (!IsFilled(cell)) return;
        var colour = cell.Colour.WithAlpha(255).Mix(SKColors.White, open ? .22f : .4f);
        pen.Box(PaleArea(cell.Area, 2.2f), 5, colour.Darker().Fade(.55f));
        pen.Box(PaleArea(cell.Area, 0), 5, colour);
    }

    private static Rect PaleArea(Rect cell, float offsetY) =>
        new(cell.Left + 1, cell.Top + 1 + offsetY, cell.Right - 1, cell.Bottom - 2 + offsetY);

    /// <summary>
    /// Lets cells turn into the real picture, one after another, until this share of the place is done.
    /// </summary>
    public Routine Grow(float share, Action<int>? onCellLanded) => Start(DropCells(share, onCellLanded));

    private Steps DropCells(float share, Action<int>? onCellLanded)
    {
        fallingCells = [.. Cells.Where(cell => cell.Colour.Alpha > 8 && cell.RelativeHeight >= doneShare
            && cell.RelativeHeight < share && !IsReal(cell)).OrderBy(cell => cell.RelativeHeight)];
        if (fallingCells.Length == 0) yield break;
        float interval = MathF.Min(.03f, 1.4f / fallingCells.Length);
        float duration = interval * fallingCells.Length + FallSeconds;
        int landedCount = 0;
        try
        {
            RepaintSoon();
            yield return Tween(duration, t =>
            {
                fallenCount = t * duration / interval;
                for (int newCount = (int)(fallenCount - FallSeconds / interval); landedCount < newCount; landedCount++)
                    if (landedCount % 4 == 0) onCellLanded?.Invoke(landedCount / 4);
                Redraw();
            }, Ease.Linear);
            doneShare = share;
            RepaintSoon();
            // the fallen cells stay until the new image is ready
            for (int i = 0; i < MaxFramesToWait && ShowsOldImage; i++) yield return null;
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

    /// <summary>Lets a band of light run from the ground to the top, before the place changes its look.</summary>
    public Tween Shine(float seconds)
    {
        if (lastScale > 0) PaintRealAhead(lastScale);
        return Tween(seconds, t => { shine = t < 1 ? t : -1; Redraw(); }, Ease.InOut);
    }

    protected override float StepsPerSecond => 10;
    protected override void Animate() => Redraw();

    protected override void Draw(Pen pen)
    {
        if (cellsTask is not { IsCompleted: true }) return;                 // draws nothing until the cells are ready
        for (int i = 0; i < fallingCells.Length; i++)
            DrawFallingCell(pen, fallingCells[i], Math.Clamp((fallenCount - i) * FallSpeed, 0, 1));
        foreach (var cell in Cells)
        {
            if (!IsFilled(cell)) continue;
            float opacity = GetShine(cell);
            if (opacity > 0) pen.Box(PaleArea(cell.Area, 0), 5, SKColors.White.Fade(opacity));
        }
    }

    private float GetShine(Cell cell)
    {
        if (shine >= 0) return 1 - 4 * MathF.Abs(cell.RelativeHeight - shine * 1.3f + .15f);
        if (IsReal(cell) || fallingCells.Length > 0) return 0;
        return 1.6f * (MathF.Sin(Time * 1.6f - (cell.Area.Left - cell.Area.Top) * .008f) - .6f);
    }

    private float FallSpeed => MathF.Min(.03f, 1.4f / fallingCells.Length) / FallSeconds;

    /// <summary>
    /// Draws a cell that is being replaced: pale at first, then a piece of the real picture falls onto it.
    /// </summary>
    private void DrawFallingCell(Pen pen, Cell cell, float t)
    {
        if (t < 1) DrawPale(pen, cell);
        if (t > 0) realImage?.DrawPiece(pen, cell.Area, V(0, -70 * (1 - t * t)), MathF.Min(1, t * 3));
        if (t is > .8f and < 1 && IsFilled(cell)) pen.Box(cell.Area, 4, SKColors.White.Fade(.6f));
    }

    protected override void OnLeave() => realImage?.Dispose();
}
