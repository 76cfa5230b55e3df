/*
 * Checks how jigsaw pieces look by measuring rendered pixels instead of comparing them with stored
 * images. For a picture, DrawSmall renders it at the size of ten by ten small pieces, Summarize
 * reduces each piece to a share of edge pixels and a grid of average colours, and the test holds
 * these numbers against thresholds. For the shapes, the outlines from JigsawCutter are drawn both
 * alone and together on one board. The last test finishes a real board in the app and looks at
 * what is left on it.
 */
using SkiaSharp;

public class JigsawLookTests : GameTestBase
{
    /// <summary>
    /// The side of one of 100 pieces, in pixels, and the number of colour blocks along it that a player notices at a
    /// glance.
    /// </summary>
    private const int PieceSide = 24, BlocksAcross = 6;

    public static TheoryData<int> Pictures => [.. Enumerable.Range(1, JigsawPicture.Count)];

    [Theory, MemberData(nameof(Pictures))]
    public void All_100_pieces_of_a_picture_have_enough_detail_and_look_different(int board)
    {
        var pixels = DrawSmall(JigsawPicture.Of(board));
        var pieces = Enumerable.Range(0, 100).Select(i => Summarize(pixels, i)).ToArray();

        // Detail is a share of 22 * 22 = 484 compared pixels, so a piece needs at least 88 edge
        // pixels to pass.
        Assert.Empty(from piece in pieces where piece.Detail < .18f select $"{piece.Name} is plain: {piece.Detail:f2}");
        // Comparing the names takes each pair once and keeps a piece from being compared with
        // itself. The distance is the mean over all 36 blocks, so two pieces that differ by 24 in
        // half of their blocks just pass with 12.
        Assert.Empty(
            from first in pieces
            from second in pieces
            where string.CompareOrdinal(first.Name, second.Name) < 0
            let distance = first.Colours.Zip(second.Colours, ColourDistance).Average()
            where distance < 12
            select $"{first.Name} is like {second.Name}: {distance:f0}");
    }

    private static SKBitmap DrawSmall(JigsawPicture picture)
    {
        // Drawing at six times the final size and shrinking afterwards blends fine lines into
        // their surroundings, so they count only as far as they survive at 240 pixels.
        using var surface = SKSurface.Create(new SKImageInfo(1440, 1440, SKColorType.Bgra8888));
        surface.Canvas.Scale(1440 / JigsawPicture.Side);
        picture.Draw(surface.Canvas);
        var small = new SKBitmap(new SKImageInfo(10 * PieceSide, 10 * PieceSide, SKColorType.Bgra8888));
        using var image = surface.Snapshot();
        image.ScalePixels(small.PeekPixels(), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        // A spot that the picture leaves unpainted would be transparent and fails here.
        Assert.All(small.Pixels, pixel => Assert.Equal(255, pixel.Alpha));
        return small;
    }

    private static (string Name, float Detail, SKColor[] Colours) Summarize(SKBitmap pixels, int piece)
    {
        // Piece 37 is in column 7 and row 3, so it starts at (168, 72).
        var (left, top) = (piece % 10 * PieceSide, piece / 10 * PieceSide);
        SKColor PixelAt(int i, int side) => pixels.GetPixel(left + i % side, top + i / side);
        // Each pixel is compared with those two to the right and two below, so the last two
        // columns and rows have no partner inside the piece.
        int inner = PieceSide - 2;
        // Looking two pixels ahead also finds soft edges: grey values of 0, 20, 40 give a distance
        // of 40, although each single step stays below 24.
        float edgePixels = Enumerable.Range(0, inner * inner).Count(i => MathF.Max(
            ColourDistance(PixelAt(i, inner), pixels.GetPixel(left + i % inner + 2, top + i / inner)),
            ColourDistance(PixelAt(i, inner), pixels.GetPixel(left + i % inner, top + i / inner + 2))) > 24);
        return ($"column {piece % 10}, row {piece / 10}", edgePixels / (inner * inner),
            [.. Enumerable.Range(0, BlocksAcross * BlocksAcross)
            .Select(block => AverageColour(pixels, left + block % BlocksAcross * 4, top + block / BlocksAcross * 4))]);
    }

    private static SKColor AverageColour(SKBitmap pixels, int x, int y)
    {
        // Blocks are 4 by 4 pixels, which is PieceSide / BlocksAcross.
        var pixelsOfBlock = Enumerable.Range(0, 16).Select(i => pixels.GetPixel(x + i % 4, y + i / 4)).ToArray();
        return new((byte)pixelsOfBlock.Average(c => c.Red), (byte)pixelsOfBlock.Average(c => c.Green),
            (byte)pixelsOfBlock.Average(c => c.Blue));
    }

    /// <summary>
    /// The mean difference per channel, from 0 to 255: (10, 20, 30) and (40, 20, 0) are 20 apart.
    /// </summary>
    private static float ColourDistance(SKColor a, SKColor b) =>
        (Math.Abs(a.Red - b.Red) + Math.Abs(a.Green - b.Green) + Math.Abs(a.Blue - b.Blue)) / 3f;

    [Theory, InlineData(6, 1), InlineData(8, 7), InlineData(10, 2026)]
    public void Pieces_fill_the_board_without_a_gap_and_no_two_have_one_shape(int columns, int seed)
    {
        // A shape gets twice the side of its cell, which leaves 20 pixels on each side for tabs.
        const int Cell = 40, ShapeSize = 2 * Cell;
        var cut = new JigsawCutter(columns, seed);
        using var board = new SKBitmap(new SKImageInfo(columns * Cell, columns * Cell, SKColorType.Alpha8));
        using var table = new SKCanvas(board);
        // Plus adds up coverage. Where two neighbours each cover half of a pixel, the sum is full,
        // while normal blending would reach only three quarters and look like a gap.
        using var paint = new SKPaint { IsAntialias = true, BlendMode = SKBlendMode.Plus };
        var shapes = new List<byte[]>();
        for (int i = 0; i < columns * columns; i++)
        {
            using var pieceBitmap = new SKBitmap(new SKImageInfo(ShapeSize, ShapeSize, SKColorType.Alpha8));
            using var canvas = new SKCanvas(pieceBitmap);
            var outline = cut.GetOutline(i % columns, i / columns, Cell);
            canvas.Translate(Cell / 2, Cell / 2);
            canvas.DrawPath(outline, paint);
            shapes.Add(pieceBitmap.GetPixelSpan().ToArray());
            // Translate adds to the current matrix, so without the reset the offsets of all
            // earlier pieces would pile up.
            table.ResetMatrix();
            table.Translate(i % columns * Cell, i / columns * Cell);
            table.DrawPath(outline, paint);
        }

        // Plus stops at 255, so this finds gaps but no overlaps. The sum of the separate shapes
        // below counts an overlap twice and so exceeds the area of the board; two pixels per piece
        // are allowed for rounding.
        Assert.All(board.GetPixelSpan().ToArray(), covered => Assert.InRange(covered, 128, 255));
        Assert.Equal(Cell * Cell * shapes.Count, shapes.Sum(shape => shape.Sum(covered => covered / 255f)),
            2f * shapes.Count);
        // Two shapes count as different if their coverage differs by more than 16 full pixels in
        // total, 1% of a cell.
        for (int a = 0; a < shapes.Count; a++)
            for (int b = a + 1; b < shapes.Count; b++)
                Assert.True(shapes[a].Zip(shapes[b], (x, y) => Math.Abs(x - y)).Sum() / 255f > Cell * Cell * .01f,
                $"{a} is {b}");
    }

    [Fact]
    public void The_finished_picture_comes_alive_and_replaces_its_pieces()
    {
        var board = App.Root.Add(new JigsawBoard(new JigsawCardboard(JigsawPicture.Of(2), 6, 7), 900));
        for (int piece = 0; piece < 36; piece++) board.PlacePiece(piece);
        Host.Run(.5f);

        var animation = board.Finish();
        Assert.True(Host.RunUntil(() => animation.Ended, 10));
        Assert.True(board.IsFinished);
        Assert.Empty(board.All<JigsawPiece>());
        Assert.Single(board.All<LivingPicture>());
    }
}
