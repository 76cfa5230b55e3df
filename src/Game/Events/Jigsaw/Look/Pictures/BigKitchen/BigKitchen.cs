/*
 * Puts the kitchen together from a still background and parts that move. DrawStaticParts paints
 * the background in layers, each over the last, while MakeMovingParts and MakeFinalParts return
 * the animated pieces. Each of these draws around its own origin and is placed at a point of the
 * picture, which has to agree with the still scenery there. The static palette is shared by all
 * the drawing methods.
 */
namespace Zimoweave;

/// <summary>
/// A kitchen before the feast: the dough has risen out of its bowl, and the mice carry off the cheese while the cat
/// sleeps.
/// </summary>
public sealed partial class BigKitchen : JigsawPicture
{
    /// <summary>
    /// One entry colours many things: red, for example, is used for the range, the curtains, the
    /// towel and the check of the tablecloth.
    /// </summary>
    private static readonly Color
        mint = new(0xFF9FE3C9), cream = new(0xFFFFF2D6), red = new(0xFFF0524E), copper = new(0xFFE58A4E),
        blue = new(0xFF5DB4F2), navy = new(0xFF3A4E96), yellow = new(0xFFFFCC4A), pink = new(0xFFFF9FBE),
        wood = new(0xFFC98650), dough = new(0xFFFFE3AE), green = new(0xFF58BE77), plum = new(0xFF8D5BB8);

    /// <summary>
    /// The order is the depth of the scene. The walls must come first, and the floor must follow
    /// the range, the fridge and the sink, whose lower ends it covers.
    /// </summary>
    protected override void DrawStaticParts(ClayPen c)
    {
        DrawWalls(c);
        DrawWindow(c);
        DrawPans(c);
        DrawStove(c);
        DrawFridge(c);
        DrawSink(c);
        DrawFloor(c);
        DrawTable(c);
        DrawThieves(c);
    }

    private static void DrawWalls(ClayPen c)
    {
        // The three stretches meet at x 680 and 1340 without a gap, and the furniture is placed to
        // match them.
        c.Bricks(RoundRect(0, 0, 680, 1160), mint, 84, 84, 0, new(0xFFC4F0DC), 5);
        c.Bricks(RoundRect(680, 0, 660, 1160), new(0xFFFFB27C), 110, 56, .5f, new(0xFFFFC795));
        c.Planks(RoundRect(1340, 0, 680, 1160), new(0xFF7FA8EE), 72, upright: true);
    }

    private void DrawWindow(ClayPen c)
    {
        c.Shape(RoundRect(70, 110, 480, 420, 30), wood, 18);
        var pane = RoundRect(100, 140, 420, 360, 16);
        c.Gradient(pane, new(0xFFFF9E7A), new(0xFFFFD98C), new(0xFFFFF2C0));
        // The hill reaches 40 units past the pane on both sides and 60 below it, so it needs the
        // clip to stay behind the glass.
        c.DrawInside(pane, () =>
        {
            c.Shape(Oval(330, 330, 74, 74), yellow, 14);
            c.Shape(Blob("60,430 210,360 380,430 560,380 560,560 60,560"), green, 18);
            c.Icons("house 200,440,120 deciduous-tree 450,450,120 bird 200,250,90", shadow: 0);
        });
        // The bars of the window, the curtains and the sill.
        c.Shape(RoundRect(300, 130, 20, 380, 6), wood, 7);
        c.Shape(RoundRect(90, 310, 440, 18, 6), wood, 7);
        // Both curtains come from one outline, mirrored around the window's centre at x 310: an
        // offset of 290 gives 20 on the left and 600 on the right.
        foreach (int side in new[] { -1, 1 })
            c.Shape(Blob(V(310 + side * 20, 92), V(310 + side * 290, 92), V(310 + side * 276, 300),
                V(310 + side * 230, 520), V(310 + side * 180, 360), V(310 + side * 110, 200)), red, 20);
        // The scallops come after the curtains and hide their straight upper edge at 92.
        for (int i = 0; i < 8; i++) c.Shape(Oval(64 + i * 70, 112, 40, 48), i % 2 == 0 ? cream : red, 10);
        c.Shape(RoundRect(40, 520, 540, 34, 12), cream, 10);
        c.Icons("potted-plant 150,526,130 pie 310,530,140 cactus 470,526,110", shadow: 0);
        c.Steam(310, 420, 90);
    }

    private void DrawPans(ClayPen c)
    {
        c.Shape(RoundRect(690, 60, 640, 20, 8), new(0xFF8A5540), 7);
        // The centre lies one radius below the handle's end at 190, so a pan of any size touches
        // its handle: a radius of 56 puts it at 246.
        foreach (var (x, pan, size) in new[] { (770, red, 56f), (920, copper, 74f), (1085, blue, 62f),
            (1240, green, 70f) })
        {
            c.Line(V(x, 78), V(x, 190), 16, navy);
            c.Shape(Disc(V(x, 190 + size), size), pan, 16);
            c.Shape(Disc(V(x, 190 + size), size * .72f), pan.Darker(), 10);
        }
        c.Icons("egg 920,320,80 garlic 1010,170,90 hot-pepper 1160,180,90", shadow: 0);
    }

    public override IEnumerable<PicturePart> MakeMovingParts() =>
    [
        MakeMovingPart(920, 830, Moves.Bob(6, .9f), c => c.Icon("pot-of-food", 0, 0, 190, shadow: 0)),
        MakeHiddenZimo(770, 540, 130),
        // The pendulum of the clock.
        MakeMovingPart(1600, 196, Moves.Sway(.12f, 2), c =>
        {
            // Measured from the pivot at (1600, 196). The weight ends 170 below it, at 366, just
            // above the fridge's top at 370.
            c.Line(V(0, 0), V(0, 130), 8, yellow);
            c.Shape(Disc(V(0, 140), 30), yellow, 9);
        }),
        MakeMovingPart(470, 1906, Moves.Wander(30, 6), c => c.Icons("""
            cheese-wedge 0,-62,170
            mouse -80,0,100
            mouse 30,0,100
            """, shadow: 0)),
        MakeMovingPart(330, 1010, Moves.Bob(5, 2), c => c.Icons("bubbles -70,0,130 bubbles 60,-20,140", shadow: 0)),
    ];

    /// <summary>
    /// The four puffs use two columns, x 920 and 1150 in turn, and get the offsets 0, .25, .5 and
    /// .75, so that they do not move as one.
    /// </summary>
    public override IEnumerable<PicturePart> MakeFinalParts() =>
    [
        // Steam above the pots, and the glow of the oven.
        .. Enumerable.Range(0, 4).Select(i => MakeMovingPart(920 + i % 2 * 230, 650, Moves.Rise(250, 4, i / 4f),
            c => c.Shape(Disc(default, 30), cream.Fade(.85f), 10))),
        MakeMovingPart(1020, 1030, Moves.Twinkle(1.7f), c => c.Blur(Oval(0, 0, 170, 80), 34, yellow.Fade(.7f))),
    ];
}
