namespace Zimoweave;

/// <summary>
/// The base class of pictures that show a level cell by cell. A cell has a colour at rest, and another one may glow
/// over it.
/// </summary>
public abstract class LevelPicture : Node
{
    /// <summary>The space that stays free around a cell, as a part of its size.</summary>
    private const float GapFraction = .05f;
    /// <summary>The width of the light that passes over the picture, as a part of the picture.</summary>
    private const float LightWidth = .42f;
    /// <summary>How fast the light moves, in pictures per second.</summary>
    private const float LightSpeed = .9f;
    /// <summary>
    /// How far the light moves before it starts again, in pictures. It starts before the picture and ends after it.
    /// </summary>
    private const float LightDistance = 2.9f;

    private readonly LevelModel level;

    protected LevelPicture(LevelModel level)
    {
        this.level = level;
        Size = Length.Fill;
    }

    protected int Rows => level.levelPattern.GetLength(0);
    protected int Columns => level.levelPattern.GetLength(1);
    protected float Time { get; private set; }

    protected Color Colour(int row, int column) => ColourOf(level, row, column);

    /// <summary>Returns the colour of a solved cell.</summary>
    public static Color ColourOf(LevelModel level, int row, int column) => level.levelImage?[row, column]
        ?? (level.levelPattern[row, column] == 1 ? Palette.Sea : Palette.Mist);

    protected abstract Color RestColour(int row, int column);
    protected virtual Color? GlowColour(int row, int column) => null;

    protected override bool IsAmbient => true;
    protected override void Update(float delta)
    {
        Time += delta;
        Redraw();
    }

    /// <summary>
    /// Returns the colour of a cell while a light passes over the empty cells. The light shows the colours of the
    /// picture, but in the wrong places, so that it doesn't tell what the picture is.
    /// </summary>
    protected Color? PassingLightColour(int row, int column)
    {
        float lightPosition = Time * LightSpeed % LightDistance - LightWidth;
        float distance = MathF.Abs((row + column * .8f) / Rows - lightPosition) / LightWidth;
        if (distance >= 1) return null;
        var colour = Colour((row * 3 + column * 2 + 1) % Rows, (column * 3 + row) % Columns);
        return IsWhite(colour) ? null : colour.Fade(1.6f * (1 - distance));
    }

    protected override void Paint(Pen pen) => DrawCells(pen, (row, column) => RestColour(row, column));
    protected override void Draw(Pen pen) => DrawCells(pen, GlowColour);

    private void DrawCells(Pen pen, Func<int, int, Color?> getColour)
    {
        float step = ActualSize.X / Math.Max(Rows, Columns);
        float gap = step * GapFraction;
        float cellSize = step - gap * 2;
        float left = (ActualSize.X - step * Columns) / 2;
        float top = (ActualSize.Y - step * Rows) / 2;
        for (int row = 0; row < Rows; row++)
        {
            for (int column = 0; column < Columns; column++)
            {
                if (getColour(row, column) is not { } colour) continue;
                var cell = Rect.Create(left + column * step + gap, top + row * step + gap, cellSize, cellSize);
                pen.Box(cell, step * .2f, colour);
                if (IsWhite(colour))
                    pen.BoxOutline(cell, step * .2f, step * .04f, Palette.PaleGrey.WithAlpha(colour.Alpha));
            }
        }
    }

    /// <summary>
    /// True for a colour that would look like a hole in the white frame. Such a cell has an outline and doesn't glow.
    /// </summary>
    private static bool IsWhite(Color colour) => colour is { Red: > 0xEF, Green: > 0xEF, Blue: > 0xEF };
}

/// <summary>The picture of a level that hasn't been played yet: no cell shows its colour.</summary>
public sealed class HiddenPicture(LevelModel level) : LevelPicture(level)
{
    protected override Color RestColour(int row, int column) => new(0xFFE3ECFA);
    protected override Color? GlowColour(int row, int column) => PassingLightColour(row, column);
}

/// <summary>The picture of a solved level.</summary>
public sealed class SolvedPicture(LevelModel level) : LevelPicture(level)
{
    protected override Color RestColour(int row, int column) => Colour(row, column);
}
