/*
 * Builds the jigsaw screen from the current event's data: a painted table at the back, and over it
 * a column with title, board and tray. Build makes one cardboard from the picture, the board width
 * and the player's seed, and passes it to both board and tray, so that they work with the same
 * pieces. The board comes first because the tray takes it as an argument.
 */
using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>The table with the picture, and the tray with what is still to be put into it.</summary>
public sealed class JigsawPuzzlePopup : PopupBase
{
    private PuzzleBoard board = null!;
    private PuzzleBoardPieceHolder tray = null!;

    private static JigsawEventController Jigsaw => EventsManager.Get<JigsawEventController>();

    protected override Node Build()
    {
        (popuper.faderTransparency, popuper.fillsScreen) = (0, true);
        var config = Jigsaw.EventData!;
        var cardboard = new Cardboard(JigsawPicture.Of(config.jigsawBoardId), config.BoardWidth,
            Jigsaw.PlayerData.seedForRandomization) { Golden = Jigsaw.goldenPieces };
        // Leaves 940 of the height to everything else, within limits: a height of 1800 gives 860,
        // but 1700 gives 800, not 760.
        float side = Math.Clamp(App.Current.Root.Extent.Y - 940, 800, 1000);
        board = new PuzzleBoard(cardboard, side);
        tray = new PuzzleBoardPieceHolder(cardboard, board, side / config.BoardWidth);
        return new Node
        {
            Width = Length.Fill, Height = Length.Fill, Solid = true,
            Children =
            [
                new PuzzleTable(),
                new Node
                {
                    Width = Length.Fill, Height = Length.Fill, Padding = new(0, 40, 0, 60), Layout = Layout.Column(30),
                    Children =
                    [
                        new Ribbon(Text.LiveOps("jigsaw_title")) { Loose = false, Pivot = null, Tone = Jigsaw.Livery.Tone },
                        new Node { Width = Length.Fill, Height = Length.Fill, Children = [board] },
                        tray,
                        new Node { Height = 130 },
                    ],
                },
                new RoundButton("cross-mark", Close) { Name = "close", Anchor = Place.TopRight, Offset = V(-30, 64) },
            ],
        };
    }
}

/// <summary>A cloth of cells under an evening lamp.</summary>
public sealed class PuzzleTable : ClayPicture
{
    private const float Cell = 90;
    private static readonly Color cloth = new(0xFF2BA59B), line = new(0xFF5CC7BA);

    protected override void Paint(Clay clay)
    {
        float w = Extent.X, h = Extent.Y;
        clay.Flat(Slab(0, 0, w, h), cloth);
        // Starts left of the edge so that a stripe begins at the middle: a width of 1000 gives
        // -40, 140, 320, 500.
        for (float x = w / 2 % (2 * Cell) - 2 * Cell; x < w; x += 2 * Cell) clay.Flat(Slab(x, 0, Cell, h), line.Fade(.35f));
        for (float y = 0; y < h; y += 2 * Cell) clay.Flat(Slab(0, y, w, Cell), line.Fade(.35f));
        // The warm light fades out at .55 of the radius, then the dark tone grows; Clamp continues
        // it beyond the rim.
        using var lamp = SKShader.CreateRadialGradient(new(w * .4f, h * .38f), h * .62f,
            [new Color(0xFFFFF3C0).Fade(.34f), new Color(0xFFFFF3C0).Fade(0), new Color(0xFF0E3A5C).Fade(.42f)],
            [0, .55f, 1], SKShaderTileMode.Clamp);
        using var light = new SKPaint { Shader = lamp, IsDither = true };
        clay.Canvas.DrawRect(0, 0, w, h, light);
    }
}
