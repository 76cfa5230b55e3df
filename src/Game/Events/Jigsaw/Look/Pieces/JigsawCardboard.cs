namespace Zimoweave;

/// <summary>
/// A picture that is printed on cardboard and cut into pieces. Boards and single pieces are made from it. Piece 0 lies
/// at the lower left, as in the player's record.
/// </summary>
public sealed class JigsawCardboard(JigsawPicture picture, int columns, int seed)
{
    private readonly JigsawCutter cut = new(columns, seed);
    private readonly JigsawPrintCache print = App.Get<JigsawPrintCache>();

    public JigsawPicture Picture => picture;
    public int Columns => columns;
    public int Count => columns * columns;

    /// <summary>The pieces with a rim of gold.</summary>
    public IReadOnlySet<int> GoldenPieces { get; init; } = new HashSet<int>();

    public (int Column, int Row) GetCell(int piece) => (piece % columns, columns - 1 - piece / columns);

    /// <summary>Returns the outline of a piece. (0, 0) is the upper left corner of the piece's cell.</summary>
    public SKPath GetOutline(int piece, float cellSize)
    {
        var (column, row) = GetCell(piece);
        return cut.GetOutline(column, row, cellSize);
    }

    /// <summary>Begins to print the picture, because its pieces will soon be seen.</summary>
    public void BeginPrinting() => print.Begin(picture, App.Current.PixelScale);

    /// <summary>
    /// Returns the whole picture, large enough for cells of this size, or null while it is being printed.
    /// </summary>
    internal SKImage? GetPrint(Pen pen, float cellSize) => print.GetPrint(picture, pen, cellSize * columns);

    /// <summary>Returns the part of the picture that is on a piece.</summary>
    /// <param name="pixelScale">The number of pixels in one unit.</param>
    internal SKShader MakePieceShader(SKImage image, int piece, float cellSize, float pixelScale)
    {
        var (column, row) = GetCell(piece);
        float scale = cellSize * columns / image.Width;
        // Near its own size, the picture stays sharp only with this filter. When it is much smaller, each pixel has to
        // be the mean of many.
        var sampling = cellSize * columns * pixelScale > image.Width * .8f ? new(SKCubicResampler.CatmullRom)
            : RenderedImage.SmoothSampling;
        return image.ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, sampling,
            SKMatrix.CreateScaleTranslation(scale, scale, -column * cellSize, -row * cellSize));
    }
}
