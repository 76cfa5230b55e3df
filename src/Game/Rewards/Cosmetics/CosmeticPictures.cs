namespace Zimoweave;

/// <summary>A piece of a theme's scenery.</summary>
public sealed class ThemePicture : Camera
{
    private const float Screen = 1980, Horizon = 1540;

    public ThemePicture(string id, float top = 900, float bottom = Screen)
    {
        (Width, Height, Clips, Touchable) = (Length.Fill, Length.Fill, true, false);
        Fit = new Rect(0, top, 1080, bottom);
        Add(new Node
        {
            Width = 1080, Height = Screen, Anchor = Place.TopLeft,
            Children = [new Backdrop(CosmeticLoader.GetThemePreview(id)) { Horizon = Horizon }],
        });
    }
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
