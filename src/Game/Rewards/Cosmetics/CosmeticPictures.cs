namespace Zimoweave;

/// <summary>
/// A piece of a theme's scenery. Nothing waits for one of many: at first one sees only its colour.
/// </summary>
public sealed class ThemePicture : Camera
{
    private const float Wide = 1080, Screen = 1980, Horizon = 1540;

    public ThemePicture(string id, float top = 900, float bottom = Screen, bool comesLate = true)
    {
        (Width, Height, Clips, Touchable) = (Length.Fill, Length.Fill, true, false);
        Fit = new Rect(0, top, Wide, bottom);
        var scenery = CosmeticLoader.GetThemePreview(id);
        Add(new Box
        {
            Width = Wide, Height = Screen, Anchor = Place.TopLeft, Fill = scenery.Far[0],
            Children = [new Backdrop(scenery) { Horizon = Horizon, ComesLate = comesLate }],
        });
    }

    /// <summary>Its lower end, so high as a part of its width: the ground of a popup, which comes with it.</summary>
    public static ThemePicture OfHeight(float part, string id) => new(id, Screen - part * Wide, comesLate: false);
}

/// <summary>A few cells of the board in a tile set.</summary>
public sealed class TilePattern : Node
{
    private readonly TileSet tiles;
    private readonly string[] rows;
    private readonly float step;

    public TilePattern(TileSet tiles, string[] rows, float step)
    {
        (this.tiles, this.rows, this.step, Touchable) = (tiles, rows, step, false);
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
