/*
 * Paints the landscape behind QuestHill in one of two versions, and decides which points of it
 * catch taps. Paint fills the sky, then draws either a small scene or, on an enlarged picture, the
 * wide one from DrawSurroundings. Both use the coordinates of the hill, 860 wide and 340 high,
 * because the stairs and the gift are placed by the same numbers. SkyHeight links painting and
 * touch: it shifts the canvas in Paint and moves the covered area in Covers.
 */
namespace Zimoweave;

/// <summary>
/// The slope that Zimo climbs. On a wide screen, the landscape around it is visible too, and the map's buttons lie
/// below it.
/// </summary>
public sealed class QuestMeadow : ClayPicture
{
    internal const float MapButtonsHeight = 220;
    private const float HillWidth = QuestHill.FullWidth, HillHeight = QuestHill.FullHeight, CrestHeight = 120;
    private static readonly Color farGrass = new(0xFFA9DD84), nearGrass = new(0xFF7CCB62), treetop = new(0xFF63BE6B);

    protected override bool KeepsImage => true;
    protected override void Paint(ClayPen clay)
    {
        clay.Gradient(RoundRect(0, 0, ActualSize.X, ActualSize.Y), new(0xFF8FD6FA), new(0xFFDDF4FD));
        if (PictureWindow.IsEnlarged(ActualSize.X))
        {
            // Moves the origin to the top left corner of the hill, so negative x lies left of it
            // and negative y in the sky. At a width of 1260, the shift is 200. It stays in force
            // for the plants drawn at the end, which use hill coordinates in both versions.
            clay.Canvas.Translate((ActualSize.X - HillWidth) / 2, SkyHeight);
            DrawSurroundings(clay, SkyHeight);
        }
        else
        {
            clay.Flat(Oval(150, 74, 74, 26), Palette.Paper.Fade(.75f));
            clay.Flat(Oval(196, 56, 48, 30), Palette.Paper.Fade(.75f));
            clay.Flat(Oval(480, 60, 60, 18), Palette.Paper.Fade(.6f));
            clay.Shape(Blob("-80,260 150,190 420,235 640,150 940,190 940,420 -80,420"), farGrass, 18);
            clay.Shape(Blob("-90,300 90,282 320,262 560,196 690,168 800,170 950,214 950,440 -90,440"), nearGrass, 18);
        }
        clay.Icon("tulip", 372, 330, 54, shadow: 0);
        clay.Icon("blossom", 520, 322, 46, shadow: 0);
        clay.Icon("mushroom", 690, 316, 62, shadow: 0);
        clay.Icon("herb", 826, 300, 60, shadow: 0);
    }

    /// <summary>The height of the sky above the slope.</summary>
    private float SkyHeight => ActualSize.Y - HillHeight - MapButtonsHeight;
    /// <summary>
    /// In hill coordinates, where up is negative: with a sky of 500, the balloon is at y = -210.
    /// Painting and Covers both use it, so the balloon and the spot that catches its taps move
    /// together.
    /// </summary>
    private static Vector2 BalloonPosition(float skyHeight) => V(470, -.42f * skyHeight);

    /// <summary>
    /// Only a tap on the sky counts as a tap beside the popup, which closes it. The hills and the balloon catch taps
    /// without any effect.
    /// </summary>
    protected override bool Covers(Vector2 p) => p.Y > SkyHeight + CrestHeight
        || Vector2.Distance(p, BalloonPosition(SkyHeight) + V((ActualSize.X - HillWidth) / 2, SkyHeight + 10)) < 90;
    /// <summary>
    /// At a height of 340, SkyHeight is 340 - 340 - 220 = -220, so Covers holds from y = -100 down
    /// and the small picture catches taps everywhere.
    /// </summary>
    protected override bool OnTouch(Touch touch) => true;

    private static void DrawSurroundings(ClayPen clay, float skyHeight)
    {
        // Each entry holds x, the height as a fraction of the sky, and the size. With fractions,
        // the clouds spread over a sky of any height: .5 of 400 puts one 200 above the slope.
        var clouds = new[] { (-520, .3f, 150), (-160, .5f, 190), (90, .58f, 230), (700, .74f, 180) };
        foreach (var (x, heightFraction, size) in clouds)
            clay.Cloud(size, Palette.Paper.Fade(.85f), V(x, -heightFraction * skyHeight));
        clay.DrawPart(BalloonPosition(skyHeight), 0,
            balloonPen => balloonPen.AirBalloon(150, new(0xFFFF7FA0), Materials.White));
        // From here on, the order runs from back to front, and each hill covers the foot of what
        // was drawn before it.
        clay.Shape(Blob("-1900,190 -1200,70 -560,150 -60,60 420,140 900,50 1500,130 2200,60 2200,700 -1900,700"),
            farGrass.Mix(new(0xFFDDF4FD), .45f), 18);
        clay.Windmill(-330, 150, 190, new(0xFFF2748B));
        clay.Shape(Blob("-1900,250 -900,170 -300,235 150,180 420,225 640,140 940,180 1500,120 2200,200 "
            + "2200,700 -1900,700"), farGrass, 18);
        var trees = new[] { (-560, 240, 190), (-210, 262, 150), (70, 236, 120), (1010, 206, 190) };
        foreach (var (x, y, size) in trees)
            clay.RoundTree(x, y, size, treetop, x < 0 ? new(0xFFFFB13D) : new(0xFFFF7FA5));
        // The points from -90,300 to 950,214 are the same as in the small scene, so the ground
        // under the stairs has the same course in both versions. Change them in both places.
        clay.Shape(Blob("-1900,330 -700,330 -90,300 90,282 320,262 560,196 690,168 800,170 950,214 1300,280 2200,260 "
            + "2200,760 -1900,760"), nearGrass, 18);
        clay.Fence(-420, 372, 5, 70);
        clay.Icon("sunflower", -250, 392, 92, shadow: 0);
        clay.Icon("hedgehog", 24, 384, 84, shadow: 0);
    }
}
