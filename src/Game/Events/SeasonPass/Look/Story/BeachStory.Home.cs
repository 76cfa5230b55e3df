/*
 * Builds three closing pictures, each as a sequence of pieces on a canvas of 900 by 1000. Pieces
 * are yielded from back to front, so moving a yield changes what covers what. StoryPiece.Of draws
 * in the coordinates of the canvas and has no motion. The other pieces have a position, draw
 * relative to it, and may take a function of time that returns a shift and a turn. Things that
 * must move together therefore share one piece.
 */
namespace Zimoweave;

/// <summary>The end of the story: the heart is whole, and everybody goes home. Nearly.</summary>
public static partial class BeachStory
{
    /// <summary>The two halves are one heart, and everybody dances.</summary>
    private static IEnumerable<StoryPiece> BothHalves()
    {
        yield return StoryPiece.Of(c =>
        {
            c.Gradient(RoundRect(0, 0, 900, 1000), new(0xFFFF8FA6), new(0xFFFFB98C), new(0xFFE86A8C));
            c.Beams(V(450, 400), 1000, 17, new Color(0xFFFFF3B8).Fade(.55f));
            c.Blur(Disc(V(450, 400), 250), 70, new Color(0xFFFFF6CC).Fade(.95f));
            c.Shape(Blob("-120,860 200,824 450,812 700,824 1020,860 1020,1140 -120,1140"), new(0xFFD9607F), 26);
        });
        // The shift and the turn run at different speeds, with cycles of about 3.3 and 4.8, so the
        // floating doesn't look mechanical.
        yield return new(450, 400, c => c.HeartOfCells(0, 0, 420, BeachStoryThings.HeartHalf.Both), t =>
            new(V(0, 9 * MathF.Sin(t * 1.9f)), .03f * MathF.Sin(t * 1.3f)));
        // Each spark gets its own twinkle values, from 2.3 and 0 for the first to 4.3 and .95 for
        // the last, so they don't flash together. Even numbers are gold and odd ones white.
        foreach (var (i, position) in Points("170,240 730,210 250,560 690,590 120,430 790,420").Index())
            yield return new(position.X, position.Y,
                c => c.Shape(RoundRect(-13, -13, 26, 26, 7), i % 2 == 0 ? gold : SKColors.White, 5),
                Moves.Twinkle(2.3f + i * .4f, i * .19f));
        yield return new(675, 905, c =>
        {
            // The raised arms come before the body, which hides where they begin.
            c.Tentacle(V(-50, -150), V(-170, -220), V(-96, -330), 38);
            c.Tentacle(V(60, -140), V(180, -220), V(120, -370), 34);
            c.Octopus(0, 0, 290, FaceMood.Laugh);
        }, MoveUpAndDown(7, 2.2f));
        // The absolute value turns the swing into hops: the slime only rises from its ground line
        // at 880 and lands about once every 1.01 units of time.
        yield return new(452, 880, c => c.Slime(0, 0, 160, FaceMood.Laugh),
            t => new(V(0, -26 * MathF.Abs(MathF.Sin(t * 3.1f)))));
        yield return new(455, 990, c => c.Crab(0, 0, 150, FaceMood.Laugh, 1), Moves.Wander(12, 3));
        // Hops more slowly than the slime, and the added 1 shifts the start, so the two don't land
        // in step.
        yield return new(822, 980, c => c.Hedgehog(0, 0, 170, FaceMood.Laugh),
            t => new(V(0, -22 * MathF.Abs(MathF.Sin(t * 2.7f + 1)))));
        yield return StoryPiece.OfZimo(222, 930, 400, ZimoPose.Cheer with { Hop = 20 });
    }

    /// <summary>The whale blows them all out into the evening.</summary>
    private static IEnumerable<StoryPiece> UpAndOut()
    {
        yield return StoryPiece.Of(c =>
        {
            DrawSky(c, 760, new(0xFF2C2C7A), new(0xFF6A55BE), new(0xFFE58FC0), new(0xFFFFC9A0));
            DrawStars(c, 420, 34);
            // The lights of home in the distance.
            c.Flat(Oval(140, 762, 120, 44), new(0xFF5A4796));
            foreach (var position in Points("84,738 120,728 158,730 196,744")) c.Blur(Disc(position, 9), 4, gold);
            // The water must follow the island. The island's oval spans 718 to 806, and the sea
            // from 760 down covers its lower part, so it seems to rise from the horizon.
            DrawWater(c, 760, new(0xFFB98AD8), new(0xFF5B62C4), new(0xFF333C96));
            DrawGlints(c, 780, 990, 9, new Color(0xFFFFD9C0).Fade(.6f));
        });
        // With a y of 0 the heights are those of the canvas, while x is measured from the middle,
        // which makes the mirrored points easy to check.
        yield return new(450, 0, c =>
        {
            // The whale's spout, with drops around it.
            var column = Blob("-52,800 -40,600 -84,480 -250,420 -230,350 -110,330 0,360 110,330 230,350 250,420 84,480 "
                + "40,600 52,800");
            c.Shape(column, new(0xFF9FE4F6), 30, .9f);
            // The streaks follow the shape of the column, narrowing first and then spreading: the
            // one that starts at 30 passes through 24 and ends at 72.
            foreach (int x in new[] { -22, 8, 30 })
                c.Line(Curve(V(x, 780), V(x * .8f, 590), V(x * 2.4f, 440)), 9, SKColors.White.Fade(.7f));
            foreach (var position in Points("-330,400 -300,560 -130,560 320,390 316,580 140,560 -356,500 350,500"))
                c.Shape(Disc(position, 19), new(0xFFC9F2FB), 7);
        }, MoveUpAndDown(7, 1.3f));
        // The four friends share a piece and ride the spout as a group. Their swing is larger than
        // the column's, so they bob on the water and don't seem fixed to it.
        yield return new(450, 0, c =>
        {
            c.Crab(-262, 470, 140, FaceMood.Laugh, 1);
            c.Slime(-212, 322, 156, FaceMood.Laugh);
            c.Hedgehog(262, 480, 156, FaceMood.Laugh);
            c.Octopus(232, 330, 180, FaceMood.Laugh);
        }, MoveUpAndDown(13, 1.9f));
        // The whale comes after the spout to hide its foot: the column ends at 800, and the top of
        // the head is at 764.
        yield return new(450, 860, c =>
        {
            c.Flat(Oval(0, 92, 420, 40), SKColors.White.Fade(.4f));
            var head = Blob("-390,170 -350,20 -200,-74 0,-96 200,-74 350,20 390,170");
            c.Shape(head, whale, 44, .6f);
            // The pale belly reaches down to 300, far below the head's end at 170, so it is
            // clipped to the outline of the head.
            c.DrawInside(head, () => c.Shape(Oval(0, 190, 330, 110), new(0xFFDDEBFF), 20));
            c.Shape(Oval(0, -84, 58, 15), whale.Darker(), 6);
            c.Eye(-210, 10, 34, FaceMood.Laugh);
            c.Eye(210, 10, 34, FaceMood.Laugh);
            c.Line(Arc(V(-150, 52), V(0, 128), V(150, 52)), 13, new(0xFF1D2B6E));
            foreach (int side in new[] { -1, 1 })
                c.Blur(Oval(side * 268, 60, 40, 24), 12, new Color(0xFFFF8FB8).Fade(.7f));
        }, MoveUpAndDown(8, 4));
        // Follows the spout, so Zimo stands in front of its top.
        yield return StoryPiece.OfZimo(450, 380, 320, ZimoPose.Cheer with { Hop = 30, Wings = .5f });
        yield return new(150, 140, c =>
        {
            c.Blur(Disc(default, 110), 40, new Color(0xFFFFB0C0).Fade(.8f));
            c.HeartOfCells(0, 0, 170, BeachStoryThings.HeartHalf.Both);
        }, MoveUpAndDown(8, 2.4f));
    }

    /// <summary>Zimo and the others sit around a fire on the beach, and another bottle comes.</summary>
    private static IEnumerable<StoryPiece> Home()
    {
        yield return StoryPiece.Of(c =>
        {
            DrawSky(c, 420, new(0xFF3A3488), new(0xFF8C62C4), new(0xFFFFA6A0), new(0xFFFFD79C));
            DrawStars(c, 230, 24);
            DrawWater(c, 420, new(0xFFE7A0C4), new(0xFF7C74D0), new(0xFF4D58B4));
            DrawGlints(c, 436, 640, 11, new Color(0xFFFFE0C0).Fade(.65f));
        });
        yield return new(545, 512, c =>
        {
            var back = Blob("-230,14 -180,-96 -20,-140 140,-96 210,14");
            // Mixing in a quarter of the purple from the evening sky makes the whale look farther
            // away.
            c.Shape(back, whale.Mix(new(0xFF8C62C4), .25f), 34);
            c.Eye(-96, -48, 17, FaceMood.Laugh);
            c.Eye(36, -48, 17, FaceMood.Laugh);
            c.Line(Arc(V(-62, -26), V(-30, -4), V(2, -26)), 8, new(0xFF1D2B6E));
            // This pale strip covers the flat lower edge of the back at y = 14 and so becomes the
            // waterline.
            c.Flat(Oval(0, 16, 250, 17), SKColors.White.Fade(.55f));
        }, MoveUpAndDown(7, 4.4f));
        // Glow, ripple and bottle share a piece, so the light stays with the bottle as it bobs.
        yield return new(322, 572, c =>
        {
            // Another bottle, and it glows in another colour.
            c.Blur(Oval(0, 0, 110, 60), 26, new Color(0xFF7BFFD8).Fade(.7f));
            c.Ripple(80);
            c.Bottle(0, -10, 150, -.45f, new(0xFF7BFFD8));
        }, MoveUpAndDown(7, 2.7f));
        // The beach follows the whale and the bottle, so that both lie behind the shore. Palms and
        // garland don't move and can share its piece.
        yield return StoryPiece.Of(c =>
        {
            var beach = Blob("-160,690 90,640 330,660 560,610 800,600 1060,640 1060,1140 -160,1140");
            // The line is 30 wide and centred on the edge. The sand drawn next covers its inner
            // half, which leaves a rim of foam 15 wide.
            c.Line(beach, 30, new Color(0xFFFFE9E0).Fade(.8f));
            c.Shape(beach, new(0xFFF3BE8E), 22, fall: .25f);
            c.Blur(Oval(450, 850, 330, 120), 50, new Color(0xFFFFD98A).Fade(.8f));
            c.Palm(60, 740, 520, 24);
            c.Palm(870, 720, 500, -16);
            Color rose = new(0xFFFF8CC6), sky = new(0xFF7BE0F0), leaf = new(0xFF9BE86A);
            c.Garland(V(170, 372), V(762, 372), 22, 44, rose, sky, leaf, gold, rose, sky, leaf);
        });
        // Logs and flames are one piece, so the quick flicker also rocks the logs. It is a turn of
        // only .03 to either side, small enough not to show on them.
        yield return new(470, 935, c =>
        {
            // The fire, on two crossed logs.
            foreach (int side in new[] { -1, 1 }) c.Line(V(-side * 52, 4), V(side * 52, -16), 22, Materials.Bark);
            c.Icon("fire", 0, 0, 150, shadow: 0);
        }, t => new(V(0, 0), .03f * MathF.Sin(t * 7)));
        yield return new(120, 950, c => c.Hedgehog(0, 0, 200, FaceMood.Laugh),
            t => new(V(0, -9 * MathF.Abs(MathF.Sin(t * 2.2f)))));
        // Heart and arms belong to the octopus's piece so that they bob with it. The arms come
        // last, to lie over the heart.
        yield return new(650, 822, c =>
        {
            c.Octopus(0, 0, 230, FaceMood.Glad, V(-.6f, .2f));
            c.HeartOfCells(0, -34, 96, BeachStoryThings.HeartHalf.Both);
            c.Tentacle(V(-62, -50), V(-70, 12), V(-24, -22), 27);
            c.Tentacle(V(62, -50), V(70, 12), V(24, -22), 27);
        }, MoveUpAndDown(5, 2.8f));
        yield return new(795, 930, c => c.Slime(0, 0, 185, FaceMood.Laugh), MoveUpAndDown(4, 2));
        // The gaze points up and to the left, at the fire at 470, 935. Moving the fire means
        // turning this gaze too.
        yield return new(600, 990, c => c.Crab(0, 0, 132, FaceMood.Glad, 1, V(-1, -1)), Moves.Wander(16, 4));
        yield return StoryPiece.OfZimo(310, 940, 320, ZimoPose.Wave);
    }
}
