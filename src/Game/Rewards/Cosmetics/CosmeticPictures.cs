namespace Zimoweave;

/// <summary>
/// A part of a theme's scenery. The scenery may be painted later than the rest of the screen; until then only its
/// colour is visible.
/// </summary>
public sealed class ThemePicture : Camera
{
    private const float PictureWidth = 1080, ScreenHeight = 1980, Horizon = 1540;

    public ThemePicture(string id, float top = 900, float bottom = ScreenHeight, bool comesLate = true)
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
            Children = [new Backdrop(scenery) { Horizon = Horizon, AppearsLate = comesLate }],
        });
    }

    /// <summary>
    /// Returns the lower end of a theme, as the background of a popup. The height is given as a fraction of the width.
    /// This picture appears together with its popup.
    /// </summary>
    public static ThemePicture OfHeight(float part, string id) =>
        new(id, ScreenHeight - part * PictureWidth, comesLate: false);
}

/// <summary>A few cells of the board in a tile set.</summary>
public sealed class TilePattern : Node
{
    private readonly TileSet tiles;
    private readonly string[] rows;
    private readonly float step;

    public TilePattern(TileSet tiles, string[] rows, float step)
    {
        this.tiles = tiles;
        this.rows = rows;
        this.step = step;
        Touchable = false;
        (Width, Height) = (step * rows[0].Length, step * rows.Length);
    }

    protected override void Paint(Pen pen)
    {
        for (int row = 0; row < rows.Length; row++)
            for (int column = 0; column < rows[row].Length; column++)
            {
                var cell = Rect.Create(column * step + 3, row * step + 3, step - 6, step - 6);
                if (rows[row][column] == '#') tiles.Paint(pen, cell);
                else pen.Box(cell, step * .15f, Palette.OpenCell);
            }
    }
}
