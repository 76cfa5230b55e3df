/*
 * Builds the opening three pictures: the bottle on the shore, the letter from it, and the boat
 * above the hidden whale. Each method yields pieces from back to front, with the scenery first and
 * the characters later. The gazes are set by hand to meet the thing that matters in the picture,
 * so they depend on the positions of other pieces.
 */
namespace Zimoweave;

/// <summary>The beginning of the story: on the beach, and out to sea.</summary>
public static partial class BeachStory
{
    /// <summary>The friends find a glowing bottle in the sea.</summary>
    private static IEnumerable<StoryPiece> TheBottle()
    {
        yield return StoryPiece.Of(c =>
        {
            DrawSky(c, 330, new(0xFF62BEF5), new(0xFFB9E8FB), new(0xFFFFF3DA));
            c.Blur(Oval(160, 70, 190, 130), 60, SKColors.White.Fade(.8f));
            // The water starts at the height where the sky ends. The two numbers must stay equal,
            // or a gap or an overlap appears at the horizon.
            DrawWater(c, 330, new(0xFF9CEBE6), new(0xFF4FC8E2), new(0xFF37AEDD));
            DrawGlints(c, 350, 560, 12, SKColors.White.Fade(.5f));
            // The outline leaves the canvas at the sides and the bottom, so only its upper edge is
            // seen, as the shoreline.
            var beach = Blob("-160,640 60,600 240,640 430,720 610,735 760,690 1060,600 1060,1140 -160,1140");
            // The sand covers the inner half of this line, so 23 of its 46 units remain as foam.
            c.Line(beach, 46, SKColors.White.Fade(.85f));
            c.Shape(beach, sand, 22, fall: .2f);
            foreach (var position in Points("90,930 330,965 560,940 800,905 690,975"))
                c.Line(Arc(position, position + V(26, -10), position + V(52, 0)), 7, sand.Darker().Fade(.3f));
            c.Icon("spiral-shell", 795, 965, 92);
        });
        yield return new(620, 160, c => c.Cloud(230, SKColors.White), Moves.Drift(90, 24, .2f));
        // Still things share one piece. It follows the cloud, so the palm stands in front of it.
        yield return StoryPiece.Of(c =>
        {
            c.Palm(60, 690, 560, 20);
            c.Sandcastle(150, 800, 250);
            c.Hedgehog(95, 925, 190, FaceMood.Wonder, V(1, -.2f));
        });
        // The glow lies under the ripple and the bottle, and the three move as one.
        yield return new(668, 600, c =>
        {
            c.Blur(Oval(0, 0, 210, 120), 50, gold.Fade(.75f));
            c.Ripple(190);
            c.Bottle(0, -24, 310, -.42f, gold);
        }, MoveUpAndDown(10, 3.1f));
        // The twinkle values run from 1.9 and 0 to 3.1 and .92, which keeps the five sparks out of
        // step.
        foreach (var (i, position) in Points("560,470 660,420 770,450 824,560 520,570").Index())
            yield return new(position.X, position.Y, c => c.Shape(RoundRect(-9, -9, 18, 18, 5), gold.Lighter(), 4),
                Moves.Twinkle(1.9f + i * .3f, i * .23f));
        // Looks up and to the right, at the bottle at 668, 600. The crab and the hedgehog look
        // there as well, so a new place for the bottle needs new gazes for the three of them.
        yield return new(500, 950, c => c.Slime(0, 0, 180, FaceMood.Wonder, V(.6f, -1)), MoveUpAndDown(4, 2.6f));
        yield return new(720, 880, c => c.Crab(0, 0, 190, FaceMood.Wonder, 1, V(-.2f, -1)), Moves.Wander(14, 5));
        yield return StoryPiece.OfZimo(305, 845, 370, ZimoPose.Look);
    }

    /// <summary>The letter in the bottle shows half a heart, and the way over the sea.</summary>
    private static IEnumerable<StoryPiece> HalfAHeart()
    {
        yield return StoryPiece.Of(c =>
        {
            c.Gradient(RoundRect(0, 0, 900, 1000), new(0xFFFFE9BE), new(0xFFF9CF8E));
            for (int i = 0; i < 9; i++)
                c.Line(Arc(V(-20, 60 + i * 118), V(450, 10 + i * 118), V(920, 70 + i * 118)), 12,
                    sand.Darker().Fade(.14f));
            // The shadow is wider than the letter and blurred, so it shows as a soft rim around
            // the paper that the next piece lays over it.
            var shadow = Blob("40,330 260,250 640,250 870,330 900,640 830,960 450,1010 90,960 20,640");
            c.Blur(shadow, 30, new Color(0xFFB06A2E).Fade(.35f));
        });
        // The torn edge jumps between x = 537, 592 and 647, in steps of 55, which is an eighth of
        // the heart's size of 440. If the heart is moved or resized, these points have to change
        // with it.
        yield return StoryPiece.Of(c =>
        {
            // The unrolled letter, with a torn right edge.
            var paper = Polygon(5,
                [V(92, 372), V(620, 350), .. Points("592,430 592,486 647,490 647,541 537,545 537,596 592,600 "
                + "592,651 647,655 647,706 592,710 592,770 626,830 598,900"), V(112, 922), V(84, 650)]);
            c.Shape(paper, new(0xFFFFF4D6), 16, fall: .3f);
            // The rolled-up margin spans x = 70 to 132 and hides the paper's straight left edge.
            c.Shape(RoundRect(70, 346, 62, 592, 30), new(0xFFF6D9A0), 16);
            // The dashed way runs on to x = 660, past the tear, and clipping cuts it off there, so
            // that it seems to continue on the missing half.
            c.DrawInside(paper, () =>
            {
                c.Dashes(Curve(V(206, 840), V(330, 860), V(400, 800), V(520, 830), V(660, 850)), 13,
                    new(0xFF55B5E8), 3, 30);
                // The island covers the first dashes, so the way starts at its shore.
                c.Shape(Disc(V(200, 836), 24), new(0xFF5BC77A), 8);
                c.Palm(200, 836, 74);
            });
            c.HeartOfCells(580, 596, 440, BeachStoryThings.HeartHalf.Left);
            // The empty half sits 22 units further right than the full one, which leaves a visible
            // gap between them.
            c.EmptyHeart(602, 596, 440, BeachStoryThings.HeartHalf.Right);
        });
        // A positive y in a gaze means down, so the friends above the letter read it, while the
        // crab below looks up with -.8.
        yield return new(160, 330, c => c.Slime(0, 0, 250, FaceMood.Wonder, V(.7f, 1)), MoveUpAndDown(5, 2.9f));
        yield return new(690, 335, c => c.Hedgehog(0, 0, 262, FaceMood.Wonder, V(-.5f, 1)), MoveUpAndDown(5, 3.6f));
        yield return new(770, 975, c => c.Crab(0, 0, 240, FaceMood.Wonder, 1, V(-.8f, -.8f)), Moves.Wander(10, 6));
        // Zimo's gaze takes larger numbers than those of the animals, which stay within 1.
        yield return StoryPiece.OfZimo(420, 352, 400,
            ZimoPose.Look with { RightArm = 2, Gaze = V(5, 9), Nod = 16, Tilt = .05f });
    }

    /// <summary>The friends set out in their bucket, and don't see what swims below it.</summary>
    private static IEnumerable<StoryPiece> OutToSea()
    {
        yield return StoryPiece.Of(c =>
        {
            DrawSky(c, 400, new(0xFF5DB9F6), new(0xFFA9E2FB), new(0xFFFFF0D0));
            c.Blur(Oval(760, 90, 130, 120), 50, new Color(0xFFFFF3B0).Fade(.9f));
            c.Flat(Oval(110, 402, 130, 46), new(0xFF9BDDC8));
            c.Palm(90, 372, 100);
            // Covers the island below 400, though its oval reaches to 448. The darker colours
            // further down make the depth in which the whale hides.
            DrawWater(c, 400, new(0xFF66DCE8), new(0xFF2E9CDC), new(0xFF274FA8), new(0xFF1B2467));
        });
        yield return new(250, 160, c => c.Cloud(210, SKColors.White), Moves.Drift(70, 26, .6f));
        // Lies between the water and the boat, so nothing of the boat is hidden by it.
        yield return new(450, 800, DrawHiddenWhale, MoveUpAndDown(14, 6));
        yield return new(450, 424, c =>
        {
            c.Ripple(166);
            // The crew is measured in the boat's own scale: a slime of about 40 fits boats of 140,
            // 256 and 350 alike. The crab is outside the callback and uses the units of the piece.
            c.BucketBoat(0, 0, 256, () =>
            {
                c.Zimo(0, -38, 84, ZimoPose.Point);
                c.Slime(-33, -32, 40, FaceMood.Glad, V(1, 0));
                c.Hedgehog(34, -32, 41, FaceMood.Laugh);
            });
            c.Crab(8, -322, 88, FaceMood.Wonder, 1, V(1, 0));
        }, MoveUpAndDown(9, 3.4f));
        yield return StoryPiece.Of(c =>
        {
            // This haze comes after the boat, so the hull looks sunk into the water. Both ends
            // have the same colour and only the opacity falls, from 0x99 to zero, so the strip has
            // no lower edge.
            c.Gradient(RoundRect(0, 428, 900, 90), new Color(0x9966DCE8), new Color(0x0066DCE8));
            DrawGlints(c, 432, 560, 9, SKColors.White.Fade(.55f));
            foreach (var (x, y, r) in new[] { (120, 640, 13), (150, 600, 8), (770, 700, 15), (802, 650, 9),
                (690, 560, 7) })
                c.Line(Disc(V(x, y), r), 3.5f, SKColors.White.Fade(.5f));
        });
    }

    /// <summary>Draws something very large below the boat, with one eye open.</summary>
    private static void DrawHiddenWhale(ClayPen c)
    {
        Color dark = new(0xFF16235F);
        var body = Blob("-400,60 -330,-90 -140,-170 110,-170 320,-80 420,60 330,190 60,240 -230,200");
        // The blurred copy under the body softens its outline, as if seen through deep water.
        c.Blur(body, 26, dark.Fade(.55f));
        c.Shape(body, new(0xFF22408F), 46, .35f);
        c.DrawInside(body, () =>
        {
            // The oval reaches down to 392, well below the body, and only the part inside the body
            // shows, as a paler belly.
            c.Flat(Oval(40, 262, 400, 130), new Color(0xFF6F9BE0).Fade(.35f));
            for (int i = 0; i < 6; i++)
                c.Line(Curve(V(-260 + i * 90, 150), V(-250 + i * 90, 190), V(-230 + i * 90, 240)), 8, dark.Fade(.5f));
        });
        c.Line(Curve(V(-370, 90), V(-160, 130), V(120, 124), V(250, 96)), 11, dark);
        c.Blur(Disc(V(190, 6), 62), 18, new Color(0xFFFFE58A).Fade(.6f));
        c.Shape(Disc(V(190, 6), 45), new(0xFFFFF0B8), 12);
        // The pupil is 20 units above the middle of the eye, so the whale looks up at the boat.
        // Glow, eye, pupil and glint have to stay in this order.
        c.Flat(Oval(184, -14, 20, 25), dark);
        c.Dot(V(192, -24), 8, SKColors.White);
        c.Line(Arc(V(140, -40), V(190, -76), V(244, -34)), 14, dark);
    }
}
