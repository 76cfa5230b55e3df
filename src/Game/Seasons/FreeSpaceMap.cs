namespace Zimoweave;

/// <summary>
/// A small map of an island, on which every occupied spot is dark: the sea, walls, the path, places, and all scenery.
/// The map shows where a season's ornaments have room, on any island.
/// </summary>
public sealed class FreeSpaceMap : IDisposable
{
    private const int CellSize = 10, IslandWidth = 1080, IslandHeight = 1560;
    private readonly SKBitmap occupied;

    public FreeSpaceMap(IEnumerable<Terrace> ground, SKPath path, IEnumerable<Rect> places, Action<ClayPen> scenery)
    {
        using var image = new RenderedImage(new Rect(0, 0, IslandWidth, IslandHeight), 1f / CellSize, canvas =>
        {
            using SKPaint dark = new() { Color = SKColors.Black }, free = new() { BlendMode = SKBlendMode.Clear };
            canvas.Clear(SKColors.Black);
            foreach (var terrace in ground)
            {
                canvas.DrawPath(terrace.Outline.Moved(0, terrace.Height), dark);
                canvas.DrawPath(terrace.Outline.Scaled(.97f), free);
            }
            canvas.DrawPath(path.Thickened(76, line: true), dark);
            foreach (var place in places) canvas.DrawRect(place, dark);
            scenery(new ClayPen(canvas, Light.Noon));
        });
        occupied = image.Shrunk(IslandWidth / CellSize, IslandHeight / CellSize);
    }

    /// <summary>True if something of this size can stand here. A few blades of grass don't matter.</summary>
    public bool HasSpace(Vector2 foot, float size)
    {
        int left = (int)(foot.X - size / 2) / CellSize, top = (int)(foot.Y - size * .9f) / CellSize;
        int cells = (int)size / CellSize, occupiedSum = 0;
        for (int y = top; y <= top + cells; y++)
            for (int x = left; x <= left + cells; x++)
            {
                bool isOutside = x < 0 || y < 0 || x >= occupied.Width || y >= occupied.Height;
                occupiedSum += isOutside ? 255 : occupied.GetPixel(x, y).Alpha;
            }
        return occupiedSum < 255 * (cells + 1) * (cells + 1) * .13f;
    }

    public void Dispose() => occupied.Dispose();
}
