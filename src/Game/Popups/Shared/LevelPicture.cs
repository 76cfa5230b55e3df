namespace Zimoweave;

/// <summary>A white frame for the picture of a level.</summary>
public sealed class PictureFrame : Box
{
    public PictureFrame(float size, params Node[] pictures)
    {
        Width = size;
        Height = size;
        Radius = 52;
        Fill = Palette.Paper;
        Shadow = 26;
        Padding = 24;
        Children = pictures;
    }
}

/// <summary>
/// The base class of pictures that show a level cell by cell. A cell has a colour at rest, and another one may glow
/// over it.
/// </summary>
public abstract class LevelPicture : Node
{
    private readonly LevelModel level;

    protected LevelPicture(LevelModel level)
    {
        this.level = level;
        Width = Length.Fill;
        Height = Length.Fill;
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
    /// <summary>The space that stays free around a cell, as a part of its size.</summary>
    private const float GapFraction = .05f;
    /// <summary>The width of the light that passes over the picture, as a part of the picture.</summary>
    private const float LightWidth = .42f;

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
        float lightPosition = Time * .9f % 2.9f - LightWidth;  // the light starts before the picture and ends after it
        float distance = MathF.Abs((row + column * .8f) / Rows - lightPosition) / LightWidth;
        if (distance >= 1) return null;
        var colour = Colour((row * 3 + column * 2 + 1) % Rows, (column * 3 + row) % Columns);
        return IsWhite(colour) ? null : colour.Fade(1.6f * (1 - distance));
    }

    protected override void Paint(Pen pen) => DrawCells(pen, (row, column) => RestColour(row, column));
    protected override void Draw(Pen pen) => DrawCells(pen, GlowColour);

    private void DrawCells(Pen pen, Func<int, int, Color?> getColour)
    {
        float step = ActualSize.X / Math.Max(Rows, Columns), gap = step * GapFraction, cellSize = step - gap * 2;
        float left = (ActualSize.X - step * Columns) / 2, top = (ActualSize.Y - step * Rows) / 2;
        for (int row = 0; row < Rows; row++)
            for (int column = 0; column < Columns; column++)
                if (getColour(row, column) is { } colour)
                {
                    var cell = Rect.Create(left + column * step + gap, top + row * step + gap, cellSize, cellSize);
                    pen.Box(cell, step * .2f, colour);
                    if (IsWhite(colour))
                        pen.Edge(cell, step * .2f, step * .04f, Palette.PaleGrey.WithAlpha(colour.Alpha));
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

/// <summary>
/// The picture of a level that isn't finished: only the cells that the player has solved show their colours.
/// </summary>
public sealed class UnfinishedPicture : LevelPicture
{
    private readonly HashSet<(int Row, int Column)> solvedCells = [];
    private readonly int cellsToFill;
    /// <summary>
    /// The board, if it is an endless one; otherwise null. Such a board no longer shows the level's picture, and is
    /// never nearly done.
    /// </summary>
    private readonly TileManager? endlessBoard;

    public UnfinishedPicture(LevelModel level, TileManager? board) : base(level)
    {
        endlessBoard = board?.nonStop != null ? board : null;
        foreach (var cell in board?.Cells ?? [])
        {
            if (cell.State == TileState.Correct) solvedCells.Add((Rows - 1 - cell.TileIndex.x, cell.TileIndex.y));
            if (!cell.ShouldBeFilled) continue;
            cellsToFill++;
            if (cell.State == TileState.Default) CellsLeft++;
        }
    }

    /// <summary>The number of cells that are still to be filled.</summary>
    public int CellsLeft { get; }
    public bool IsNearlyDone => endlessBoard == null && CellsLeft * 3 <= cellsToFill;

    protected override Color RestColour(int row, int column)
    {
        if (!solvedCells.Contains((row, column))) return new(0xFFE3ECFA);
        if (endlessBoard == null) return Colour(row, column);
        return endlessBoard[new(Rows - 1 - row, column)].ShouldBeFilled ? Palette.Sea : Palette.Paper;
    }

    /// <summary>
    /// Lets the open cells pulse in white. In a wide window the picture is as large as a board, and white alone would
    /// look empty, so a coloured light passes over them unless the picture is nearly done.
    /// </summary>
    protected override Color? GlowColour(int row, int column)
    {
        if (solvedCells.Contains((row, column))) return null;
        bool showsColours = App.Current.IsWide() && endlessBoard == null && !IsNearlyDone;
        return showsColours ? PassingLightColour(row, column)
            : Palette.Paper.Fade(.3f + .3f * MathF.Sin(Time * 3 + row + column));
    }
}
