namespace Zimoweave;

/// <summary>
/// A picture that is printed on cardboard and cut into pieces. Boards and single pieces are made from it. Piece 0 lies
/// at the lower left, as in the player's record.
/// </summary>
public sealed class Cardboard(JigsawPicture picture, int across, int seed)
{
    private readonly JigsawCut cut = new(across, seed);
    private readonly JigsawPrint print = App.Get<JigsawPrint>();

    public JigsawPicture Picture => picture;
    public int Columns => across;
    public int Count => across * across;

    /// <summary>The pieces with a rim of gold.</summary>
    public IReadOnlySet<int> GoldenPieces { get; init; } = new HashSet<int>();

    public (int Column, int Row) CellOf(int piece) => (piece % across, across - 1 - piece / across);

    /// <summary>Returns the outline of a piece. (0, 0) is the upper left corner of the piece's cell.</summary>
    public SKPath Outline(int piece, float cell)
    {
        var (column, row) = CellOf(piece);
        return cut.Outline(column, row, cell);
    }

    /// <summary>Begins to print the picture, because its pieces will soon be seen.</summary>
    public void BeginPrinting() => print.Begin(picture, App.Current.PixelScale);

    /// <summary>
    /// Returns the whole picture, large enough for cells of this size, or null while it is being printed.
    /// </summary>
    internal SKImage? GetPrint(Pen pen, float cell) => print.GetPrint(picture, pen, cell * across);

    /// <summary>Returns the part of the picture that is on a piece.</summary>
    /// <param name="pixels">The number of pixels in one unit.</param>
    internal SKShader MakePieceShader(SKImage image, int piece, float cell, float pixels)
    {
        var (column, row) = CellOf(piece);
        float scale = cell * across / image.Width;
        // Near its own size, the picture stays sharp only with this filter. When it is much smaller, each pixel has to
        // be the mean of many.
        var sampling = cell * across * pixels > image.Width * .8f ? new(SKCubicResampler.CatmullRom)
            : RenderedImage.SmoothSampling;
        return image.ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, sampling,
            SKMatrix.CreateScaleTranslation(scale, scale, -column * cell, -row * cell));
    }
}
