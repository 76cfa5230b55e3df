using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>Draws a place of the map in cells. Finished cells show the real picture, all others are pale.</summary>
public sealed class Mosaic : AmbientNode
{
    private const float Edge = 15, FallSeconds = .34f;
    /// <summary>How many frames to wait for an image that is painted on another thread.</summary>
    private const int MaxFramesToWait = 20;
    private static readonly Color rim = new(0xFFA99FE0), joint = new(0xFFFDFBFF);

    /// <param name="Up">The height of the cell, from 0 at the ground to 1. The cell shows the real picture as soon as
    /// this share of the place is done.</param>
    private readonly record struct Cell(Rect Room, Color Colour, float Up);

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

    public Mosaic(Part[] parts, float half, float tall)
    {
        this.parts = parts;
        this.halfWidth = half;
        this.pictureHeight = tall;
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
        int columns = (int)MathF.Ceiling(halfWidth / Edge) * 2, rows = (int)MathF.Ceiling(pictureHeight / Edge);
        using var print = new RenderedImage(Rect.Create(-columns / 2 * Edge, -rows * Edge, columns * Edge, rows * Edge),
            8 / Edge, DrawParts);
        using var small = print.Shrunk(columns, rows);
        var found = new List<Cell>();
        for (int row = 0; row < rows; row++)
            for (int column = 0; column < columns; column++)
            {
                var room = Rect.Create((column - columns / 2) * Edge, (row - rows) * Edge, Edge, Edge);
                float up = (rows - row - .5f + 1.1f * MathF.Sin(column * 2.4f)) / rows;
                found.Add(new(room, Saturate(small.GetPixel(column, row)), Math.Clamp(up, 0, .999f)));
            }
        return [.. found];
    }

    /// <summary>Makes a colour stronger, because small pictures look paler than large ones.</summary>
    private static Color Saturate(Color colour)
    {
        static byte Far(byte value) => (byte)Math.Clamp((value - 190) * 1.3f + 190, 0, 255);
        return new Color(Far(colour.Red), Far(colour.Green), Far(colour.Blue), colour.Alpha);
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
            var alive = GetRealImage(pen.Scale);
            var clay = new ClayPen(pen, Light.Noon);
            // The place glows, because it is the player's next goal.
            clay.Blur(Oval(0, -pictureHeight * .5f, halfWidth, pictureHeight * .55f), 34, new Color(0x58FFFBE0));
            using var finished = new SKPathBuilder();
            // The lowest cells always show the real picture.
            finished.AddRect(new Rect(PictureArea.Left, -Edge * 1.5f, PictureArea.Right, PictureArea.Bottom));
            foreach (var cell in Cells) if (cell.Up < doneShare) finished.AddRect(cell.Room);
            using var outline = finished.Detach();
            clay.Inside(outline, () => alive.Show(pen));
        }
        var pale = Cells.Where(cell => IsSeen(cell) && !IsReal(cell) && !IsFalling(cell)).ToArray();
        foreach (var cell in pale) DrawJoint(pen, cell.Room, 4.5f, rim);
        foreach (var cell in pale) DrawJoint(pen, cell.Room, 1.5f, joint);
        foreach (var cell in pale) DrawGlass(pen, cell);
    }

    public bool HasCellAt(Vector2 at) => Cells.Any(cell => IsSeen(cell) && cell.Room.Contains(at.X, at.Y));

    private static bool IsSeen(Cell cell) => cell.Colour.Alpha > 95;

    /// <summary>
    /// Draws the frame of a cell. White joints and a thin outer rim make a pale figure stand out from pale ground.
    /// </summary>
    private static void DrawJoint(Pen pen, Rect cell, float wide, Color colour)
    {
        cell.Inflate(wide, wide);
        pen.Box(cell, 8, colour);
    }

    private bool IsReal(Cell cell) => open && (cell.Up < doneShare || cell.Room.Top >= -Edge * 1.5f);

    private bool IsFalling(Cell cell) => fallingCells.Length > 0 && cell.Up <= fallingCells[^1].Up;

    private void DrawGlass(Pen pen, Cell cell)
    {
        if (!IsSeen(cell)) return;
        var glass = cell.Colour.WithAlpha(255).Mix(SKColors.White, open ? .22f : .4f);
        pen.Box(GlassArea(cell.Room, 2.2f), 5, glass.Darker().Fade(.55f));
        pen.Box(GlassArea(cell.Room, 0), 5, glass);
    }

    private static Rect GlassArea(Rect cell, float down) =>
        new(cell.Left + 1, cell.Top + 1 + down, cell.Right - 1, cell.Bottom - 2 + down);

    /// <summary>
    /// Lets cells turn into the real picture, one after another, until this share of the place is done.
    /// </summary>
    public Routine Grow(float to, Action<int>? landed) => Start(Growing(to, landed));

    private Steps Growing(float to, Action<int>? landed)
    {
        fallingCells = [.. Cells.Where(cell =>
            cell.Colour.Alpha > 8 && cell.Up >= doneShare && cell.Up < to && !IsReal(cell)).OrderBy(cell => cell.Up)];
        if (fallingCells.Length == 0) yield break;
        float each = MathF.Min(.03f, 1.4f / fallingCells.Length), all = each * fallingCells.Length + FallSeconds;
        int heard = 0;
        try
        {
            RepaintSoon();
            yield return Tween(all, t =>
            {
                fallenCount = t * all / each;
                for (int now = (int)(fallenCount - FallSeconds / each); heard < now; heard++)
                    if (heard % 4 == 0) landed?.Invoke(heard / 4);
                Redraw();
            }, Ease.Linear);
            doneShare = to;
            RepaintSoon();
            // the fallen cells stay until the new image is ready
            for (int i = 0; i < MaxFramesToWait && ShowsOldImage; i++) yield return null;
        }
        finally
        {
            fallingCells = [];
            if (doneShare != to || ShowsOldImage)
            {
                doneShare = to;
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
            Drop(pen, fallingCells[i], Math.Clamp((fallenCount - i) * FallSpeed, 0, 1));
        foreach (var cell in Cells)
        {
            if (!IsSeen(cell)) continue;
            float light = LightOn(cell);
            if (light > 0) pen.Box(GlassArea(cell.Room, 0), 5, SKColors.White.Fade(light));
        }
    }

    private float LightOn(Cell cell)
    {
        if (shine >= 0) return 1 - 4 * MathF.Abs(cell.Up - shine * 1.3f + .15f);
        if (IsReal(cell) || fallingCells.Length > 0) return 0;
        return 1.6f * (MathF.Sin(Time * 1.6f - (cell.Room.Left - cell.Room.Top) * .008f) - .6f);
    }

    private float FallSpeed => MathF.Min(.03f, 1.4f / fallingCells.Length) / FallSeconds;

    /// <summary>
    /// Draws a cell that is being replaced: pale at first, then a piece of the real picture falls onto it.
    /// </summary>
    private void Drop(Pen pen, Cell cell, float t)
    {
        if (t < 1) DrawGlass(pen, cell);
        if (t > 0) realImage?.DrawPiece(pen, cell.Room, V(0, -70 * (1 - t * t)), MathF.Min(1, t * 3));
        if (t is > .8f and < 1 && IsSeen(cell)) pen.Box(cell.Room, 4, SKColors.White.Fade(.6f));
    }

    protected override void OnLeave() => realImage?.Dispose();
}
