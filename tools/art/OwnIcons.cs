/*
 * Maps icon names to the code that draws them with a ClayPen. IconSet.Draw looks a name up in All,
 * then in Combined, and only then among the package's icons; for Combined it also passes a
 * callback that draws a package icon on the same canvas. The drawing methods paint from back to
 * front, so the order of their calls decides what covers what. Some change the canvas transform
 * without restoring it, which works because IconSet.Draw creates a new canvas for each icon.
 */
using static Zimoweave.Outlines;

namespace Zimoweave.Art;

/// <summary>Draws the icons that the icon set lacks, with the same light. Each icon is 320 × 320 units.</summary>
internal static class OwnIcons
{
    private static readonly Color wood = new(0xFFE9A35B), steel = new(0xFFA9BCDD), red = new(0xFFF4525E);

    /// <summary>
    /// A name here hides a package icon of the same name, and if a key is entered twice, the later
    /// entry silently replaces the earlier one. Program draws up to four icons at once, so the
    /// drawing code must not share mutable state.
    /// </summary>
    public static readonly Dictionary<string, Action<ClayPen>> All = new()
    {
        ["gear"] = DrawGear,
        ["shovel"] = c => DrawTilted(c, 40, DrawShovel),
        ["paint-roller"] = c => DrawTilted(c, 18, DrawPaintRoller),
        ["hedge"] = DrawHedge,
        ["hedge-giant"] = c => DrawGiant(c, DrawHedge, BossType.HedgeBoss, new(0xFF58BF63)),
        ["spider-giant"] = c => DrawGiant(c, DrawSpider, BossType.SpiderBoss, new(0xFF9A6BEA)),
        ["slime"] = DrawSlime,
        ["jelly"] = DrawJelly,
        ["violet-spider"] = DrawSpider,
        ["filled-cell"] = c => c.Shape(RoundRect(40, 40, 240, 240, 62), new(0xFF4A8BF5), 26),
        ["crossed-cell"] = DrawCrossedCell,
        ["ice-cream-cone"] = c => c.DrawAt(160, 312, 310, () => IceCreamPainter.Draw(c, 0, 0, onStick: false)),
        ["ice-lolly"] = c => c.DrawAt(160, 312, 320, () => IceCreamPainter.Draw(c, 0, 0, onStick: true)),
        ["space-rocket"] = c => DrawTilted(c, 20, d => d.DrawAt(160, 296, 290, () => RocketPainter.Draw(d))),
        ["submarine"] = c => c.DrawAt(157, 290, 290, () => SubmarinePainter.Draw(c)),
        ["treasure-chest"] = c =>
        {
            // The shift comes before the scale and so counts in icon units: a chest point (x, y)
            // lands at (1.6x, 1.6y + 8), and 200 chest units fill the width.
            c.Canvas.Translate(0, 8);
            c.Canvas.Scale(1.6f);
            ChestPainter.Draw(c, 0, ChestMood.Open);
        },
        ["closed-curtain"] = DrawClosedCurtain,
        ["zimo"] = c => c.Zimo(160, 306, 306, ZimoPose.Wave),
        ["left-arrow"] = Signs.Arrow(-1),
        ["right-arrow"] = Signs.Arrow(1),
        ["play-button"] = Signs.Play,
        ["fast-forward-button"] = Signs.FastForward,
        ["information"] = Signs.Information,
        ["offline"] = Signs.Offline,
        ["puzzle-pack"] = c => PackPainter.Draw(c, Consumable.jigsaw_pack_common),
        ["puzzle-pack-red"] = c => PackPainter.Draw(c, Consumable.jigsaw_pack_rare),
        ["puzzle-pack-heart"] = c => PackPainter.Draw(c, Consumable.jigsaw_pack_epic),
        ["puzzle-joker"] = PackPainter.DrawJoker,
        ["puzzle-stall"] = PackPainter.DrawStall,
        ["puzzle-twins"] = PackPainter.DrawDuplicates,
        ["pet-ghost"] = c => PetPortrait.DrawHead(c, new(RavudadePetType.Dino, PetAge.Baby, ghost: true), V(320, 320)),
        ["pet-dino-baby"] = DrawPet(RavudadePetType.Dino, PetAge.Baby),
        ["pet-dino-teen"] = DrawPet(RavudadePetType.Dino, PetAge.Teen),
        ["pet-dino-adult"] = DrawPet(RavudadePetType.Dino, PetAge.Adult),
        ["pet-cousin-baby"] = DrawPet(RavudadePetType.AlterDino, PetAge.Baby),
        ["pet-cousin-teen"] = DrawPet(RavudadePetType.AlterDino, PetAge.Teen),
        ["pet-cousin-adult"] = DrawPet(RavudadePetType.AlterDino, PetAge.Adult),
        ["pet-rhino-baby"] = DrawPet(RavudadePetType.RhinoMan, PetAge.Baby),
        ["pet-rhino-adult"] = DrawPet(RavudadePetType.RhinoMan, PetAge.Adult),
        ["pet-red-baby"] = DrawPet(RavudadePetType.RedBro, PetAge.Baby),
        ["pet-red-teen"] = DrawPet(RavudadePetType.RedBro, PetAge.Teen),
        ["pet-red-adult"] = DrawPet(RavudadePetType.RedBro, PetAge.Adult),
        ["beach-coin"] = BeachIcons.DrawCoin,
        ["beach-slime"] = BeachIcons.DrawSlime,
        ["beach-crab"] = BeachIcons.DrawCrab,
        ["beach-octopus"] = BeachIcons.DrawOctopus,
    };

    /// <summary>Icons that contain icons of the set. Their second argument draws an icon of the set by name.</summary>
    public static readonly Dictionary<string, Action<ClayPen, Action<string>>> Combined =
        new([.. CoinIcons.All, .. WholePictures.All])
    {
        ["cold-fire"] = (c, icon) => DrawCold(c, () => icon("fire")),
        ["ice-giant"] = (c, icon) => DrawGiant(c, _ => icon("ice"), BossType.IceBoss, new(0xFF6FB9F2)),
    };

    private static Action<ClayPen> DrawPet(RavudadePetType kind, PetAge age) =>
        c => PetPortrait.DrawHead(c, new(kind, age), V(320, 320));

    private static void DrawCrossedCell(ClayPen c)
    {
        c.Shape(RoundRect(40, 40, 240, 240, 62), new(0xFFF2F7FF), 24);
        // Each value gives one diagonal: 1 runs from (104, 104) to (216, 216), and -1 from (216,
        // 104) to (104, 216).
        foreach (int side in new[] { -1, 1 })
            c.Line(V(160 - side * 56, 104), V(160 + side * 56, 216), 34, new(0xFF8FA6D0));
    }

    /// <summary>Draws something paler and without its colours.</summary>
    private static void DrawCold(ClayPen c, Action draw)
    {
        // Using the same row for red, green and blue gives a grey, from .56 for black to .91 for
        // white (.10 + .20 + .05 + .56). The matrix's last row keeps alpha as it is.
        float[] grey = [.10f, .20f, .05f, 0, .56f];
        using var filter = SKColorFilter.CreateColorMatrix([.. grey, .. grey, .. grey, 0, 0, 0, 1, 0]);
        using var pale = new SKPaint { ColorFilter = filter };
        // The layer collects what the action paints, and the filter acts when Restore puts the
        // layer on the canvas. The action must therefore leave the canvas's save stack balanced.
        c.Canvas.SaveLayer(pale);
        draw();
        c.Canvas.Restore();
    }

    /// <summary>Draws an obstacle of the board as a boss, with an angry face and paws.</summary>
    private static void DrawGiant(ClayPen c, Action<ClayPen> drawObstacle, BossType bossType, Color pawColour)
    {
        // Shrinks the obstacle and its face and moves them up: 0 to 320 becomes 8 to 312 across
        // and -8 to 296 down. That leaves room at the bottom for the paws, which are drawn after
        // the last Restore, in full-size units.
        c.Canvas.Save();
        c.Canvas.Translate(8, -8);
        c.Canvas.Scale(.95f);
        // Undoes any transform that the obstacle's drawing leaves behind, so that the face still
        // lines up with it.
        c.Canvas.Save();
        drawObstacle(c);
        c.Canvas.Restore();
        BossFaces.Draw(c, bossType, BossPose.Of(BossMood.Fuming), V(0, .5f), time: 1, size: 320);
        c.Canvas.Restore();
        // Pad and toes are united first, so that each paw is shaded as one body. The paws are
        // centred on x 94 and 226 and reach down to y 317.
        foreach (int s in new[] { -1, 1 })
            c.Shape(Union([RoundRect(160 + s * 66 - 38, 256, 76, 48, 24), Disc(V(160 + s * 66 - 22, 300), 14),
                Disc(V(160 + s * 66, 303), 14), Disc(V(160 + s * 66 + 22, 300), 14)]), pawColour, 10);
    }

    /// <summary>
    /// Turns the drawing clockwise about the middle of the icon and shrinks it, so it can be
    /// written upright and even exceed the 320 units: at 40 degrees, the shovel's tip at (160, 350)
    /// lands near (46, 295). The transform stays in force, so whatever the caller draws afterwards
    /// is tilted too.
    /// </summary>
    private static void DrawTilted(ClayPen c, float degrees, Action<ClayPen> draw)
    {
        c.Canvas.RotateDegrees(degrees, 160, 160);
        c.Canvas.Scale(.93f, .93f, 160, 160);
        draw(c);
    }

    /// <summary>Draws a closed curtain with a heart of cells on it: the picture for "no adverts".</summary>
    private static void DrawClosedCurtain(ClayPen c)
    {
        Color violet = new(0xFF7E6AF0), honey = new(0xFFFFC65A), cream = new(0xFFFFF3E2);
        foreach (float left in new[] { 34f, 161f })
        {
            c.Shape(RoundRect(left, 52, 125, 242, 18), violet, 16, fall: .3f);
            // Gives three folds per half, 26, 62 and 98 units from its left edge.
            for (float fold = left + 26; fold < left + 110; fold += 36)
                c.Line(V(fold, 74), V(fold, 262), 9, violet.Darker().Fade(.5f));
            c.Shape(RoundRect(left - 2, 264, 129, 34, 14), honey, 9);
        }
        // Each # becomes a cell of 21 units, with 23 from one cell to the next. The heart spans x
        // 79.5 to 238.5, across both halves, so it can only follow once both are drawn.
        string[] heart = [" ## ## ", "#######", "#######", " ##### ", "  ###  ", "   #   "];
        foreach (var (row, cells) in heart.Index())
            foreach (var (column, cell) in cells.Index())
                if (cell == '#') c.Shape(RoundRect(79.5f + 23 * column, 96 + 23 * row, 21, 21, 6), cream, 4);
        // Comes last to cover the upper edges of the curtain, at y 52.
        c.Shape(RoundRect(12, 28, 296, 36, 18), honey, 12);
    }

    private static void DrawGear(ClayPen c)
    {
        Color iron = new(0xFF7C86F2);
        // Each bar crosses the whole wheel and forms two opposite teeth, so four bars in steps of
        // 45 degrees give eight. They reach 148 units from the centre, 40 beyond the disc.
        SKPath[] teeth =
            [.. Enumerable.Range(0, 4).Select(i => RoundRect(126, 12, 68, 296, 22).Turned(i * MathF.PI / 4))];
        var wheel = Union([Disc(V(160, 160), 108), .. teeth]);
        c.Shape(wheel.Without(Disc(V(160, 160), 46)), iron, 24);
        c.Line(Disc(V(160, 160), 76), 8, iron.Darker().Fade(.35f));
    }

    private static void DrawShovel(ClayPen c)
    {
        c.Shape(RoundRect(142, 20, 36, 170, 12), wood, 11);
        var grip = Polygon(30, V(94, -36), V(226, -36), V(198, 48), V(122, 48));
        c.Shape(grip.Without(Polygon(14, V(130, -8), V(190, -8), V(178, 20), V(142, 20))), red, 14);
        c.Shape(RoundRect(132, 142, 56, 50, 14), red, 10);
        c.Shape(Blob("84,176 160,168 236,176 240,250 206,318 160,350 114,318 80,250"), steel, 26);
        c.Line(V(160, 210), V(160, 288), 11, steel.Darker().Fade(.45f));
    }

    private static void DrawPaintRoller(ClayPen c)
    {
        Color paint = new(0xFF52B6FF), grip = new(0xFFFFB52E);
        // The wire is drawn twice: a thin light line, 4 units higher, lies on the thick dark one
        // as its gloss. The grip and the roller follow, to hide its ends.
        c.Line(Curve(V(268, 74), V(296, 76), V(298, 128), V(240, 142), V(164, 146), V(160, 196)), 17, steel.Darker());
        c.Line(Curve(V(267, 70), V(295, 72), V(297, 124), V(239, 138), V(162, 142), V(158, 192)), 7, steel.Lighter());
        c.Shape(RoundRect(139, 186, 42, 122, 19), grip, 13);
        c.Shape(RoundRect(28, 30, 240, 88, 30), paint, 24);
        c.Shape(RoundRect(62, 96, 26, 48, 13), paint, 8);
        c.Shape(RoundRect(206, 96, 26, 62, 13), paint, 8);
        c.Shape(RoundRect(254, 38, 22, 72, 11), steel, 7);
    }

    private static void DrawHedge(ClayPen c)
    {
        Color leaf = new(0xFF58BF63);
        // Discs around these points merge into the crown. The last point lies in the middle;
        // without it, the ring of the others would leave a hole.
        var crown = Points("82,112 152,78 224,98 258,162 250,230 176,250 96,244 62,178 158,170");
        c.Shape(Union([.. crown.Select(center => Disc(center, 56))]), leaf, 30);
        var leaves = Points("96,104 186,80 246,148 140,150 70,186 208,196 128,232 216,256");
        foreach (var (i, center) in leaves.Index())
        {
            var leafShape = Blob(center + V(-34, 12), center + V(-4, -18), center + V(34, -10), center + V(6, 18));
            // Each leaf is turned 1.3 radians, about 74 degrees, further than the one before, so
            // one shape looks irregular yet comes out the same in each run.
            c.Shape(leafShape.Turned(i * 1.3f), leaf.Lighter(), 9);
        }
        foreach (var berry in Points("146,108 60,140 262,206 172,214")) c.Shape(Disc(berry, 15), red, 6);
    }

    private static void DrawSlime(ClayPen c)
    {
        Color slime = new(0xFF8FE04B);
        var drop = Blob("24,262 40,214 74,120 160,58 246,120 280,214 296,262 250,284 206,270 160,288 108,272 62,286");
        c.Shape(drop, slime, 34);
        foreach (int x in new[] { 118, 202 })
        {
            c.Dot(V(x, 178), 22, SKColors.White);
            c.Dot(V(x + 3, 182), 12, new(0xFF2F4A2A));
            c.Dot(V(x + 7, 177), 4, SKColors.White);
        }
        c.Line(Arc(V(142, 216), V(160, 232), V(178, 216)), 8, new(0xFF2F4A2A));
        c.Flat(Oval(120, 106, 22, 12).Turned(-.6f), SKColors.White.Fade(.7f));
    }

    private static void DrawSpider(ClayPen c)
    {
        Color violet = new(0xFF9A6BEA), leg = violet.Darker(), sock = new(0xFFFFB03B);
        foreach (int s in new[] { -1, 1 })
        {
            foreach (var (knee, foot) in new[] { (V(104, 40), V(136, 118)), (V(128, 96), V(146, 190)),
                (V(122, 160), V(128, 254)), (V(92, 214), V(84, 300)) })
            {
                // Higher knees get higher hips: a knee at y 40 gives 134, and one at 214 gives
                // about 195. The body is drawn later and hides the hips.
                var hip = V(160 + s * 50, 120 + knee.Y * .35f);
                var (middle, end) = (V(160 + s * knee.X, knee.Y), V(160 + s * foot.X, foot.Y));
                c.Line(Curve(hip, middle, end), 20, leg);
                c.Shape(Disc(end, 17), sock, 7);
            }
        }
        c.Shape(Oval(160, 178, 98, 104), violet, 34);
        c.Shape(Blob("116,90 128,52 146,80 160,40 176,80 194,52 204,90 160,104"), violet.Lighter(), 10);
        c.Flat(Oval(160, 246, 50, 24), violet.Lighter().Fade(.7f));
        c.Flat(Oval(106, 124, 13, 24).Turned(.6f), SKColors.White.Fade(.55f));
    }

    private static void DrawJelly(ClayPen c)
    {
        Color jelly = new(0xFFFF6FA8);
        c.Shape(Oval(160, 268, 140, 28), new(0xFFE6EEFB), 10);
        c.Shape(Blob("60,250 72,160 92,96 160,66 228,96 248,160 260,250 160,272"), jelly, 34);
        var groove = jelly.Darker().Fade(.35f);
        // The grooves spread downwards: the outer ones start 52 units beside the middle and end 63
        // beside it, while the one for 0 stays vertical.
        foreach (int s in new[] { -1, 0, 1 })
            c.Line(Arc(V(160 + s * 52, 120), V(160 + s * 57, 180), V(160 + s * 63, 244)), 9, groove);
        c.Shape(Disc(V(160, 56), 28), red, 12);
        c.Flat(Oval(112, 122, 15, 26).Turned(.4f), SKColors.White.Fade(.65f));
    }
}
