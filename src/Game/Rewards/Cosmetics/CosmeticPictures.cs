namespace Zimoweave;

/// <summary>
/// A part of a theme's scenery. The scenery may be painted later than the rest of the screen; until then only its
/// colour is visible.
/// </summary>
public sealed class ThemePicture : Camera
{
    private const float PictureWidth = 1080, ScreenHeight = 1980, Horizon = 1540;

    public ThemePicture(string id, float top = 900, float bottom = ScreenHeight, bool appearsLate = true)
    {
        Width = Length.Fill;
        Height = Length.Fill;
        Clips = true;
        Touchable = false;
        FitArea = new Rect(0, top, PictureWidth, bottom);
        var scenery = CosmeticLoader.GetThemePreview(id);
        Add(new Box
        {
            Width = PictureWidth, Height = ScreenHeight, Anchor = Place.TopLeft, Fill = scenery.Far[0],
            Children = [new Backdrop(scenery) { Horizon = Horizon, AppearsLate = appearsLate }],
        });
    }

    /// <summary>
    /// Returns the lower end of a theme, as the background of a popup. The height is given as a fraction of the width.
    /// This picture appears together with its popup.
    /// </summary>
    public static ThemePicture OfHeight(float heightFraction, string id) =>
        new(id, ScreenHeight - heightFraction * PictureWidth, appearsLate: false);
}

/// <summary>A few cells of the board in a tile set.</summary>
public sealed class TilePattern : Node
{
    private readonly TileSet tiles;
    private readonly string[] rows;
    private readonly float cellSize;

    public TilePattern(TileSet tiles, string[] rows, float cellSize)
    {
        this.tiles = tiles;
        this.rows = rows;
        this.cellSize = cellSize;
        Touchable = false;
        (Width, Height) = (cellSize * rows[0].Length, cellSize * rows.Length);
    }

    protected override void Paint(Pen pen)
    {
        for (int row = 0; row < rows.Length; row++)
            for (int column = 0; column < rows[row].Length; column++)
            {
                var cell = Rect.Create(column * cellSize + 3, row * cellSize + 3, cellSize - 6, cellSize - 6);
                if (rows[row][column] == '#') tiles.Paint(pen, cell);
                else pen.Box(cell, cellSize * .15f, Palette.OpenCell);
            }
    }
}
