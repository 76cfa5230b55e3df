/*
 * Builds the three pictures of the swallowing, the dark and the lamp, each as pieces from back to
 * front. The motion functions return a shift, a turn and, for the eyes, how far they are open.
 * MakeEyes makes the pairs in the dark, and the picture changes the motion of one of them. In the
 * lit picture the lamp and the octopus are separate pieces whose coordinates must meet.
 */
namespace Zimoweave;

/// <summary>The middle of the story: a whale swallows the friends, and they find out who lives inside.</summary>
public static partial class BeachStory
{
    /// <summary>
    /// The first is the whale's skin, also used where it is seen from outside at the end. The
    /// second colours the tongue and tints the ribs.
    /// </summary>
    private static readonly Color whale = new(0xFF3F73D6), gum = new(0xFFE0527E);

    /// <summary>The sea carries the boat into the whale's mouth.</summary>
    private static IEnumerable<StoryPiece> TheMouth()
    {
        yield return StoryPiece.Of(c =>
        {
            // The sky fills the whole canvas here, because the sea is added only at the end, in
            // front.
            DrawSky(c, 1000, new(0xFF2B2A6E), new(0xFF5A4BAE), new(0xFF3B7FB8));
            DrawStars(c, 240, 22);
            c.Shape(Blob("-150,1100 -60,300 140,90 450,30 760,90 960,300 1050,1100"), whale, 60, .5f);
            foreach (int side in new[] { -1, 1 })
            {
                // Pairs are mirrored around x = 450. The pupils sit 12 units nearer to the middle
                // and 14 lower than the eyes, so both look at the boat. The glints are shifted by
                // 6 to the right on both sides, since the light has one direction.
                c.Shape(Disc(V(450 + side * 300, 212), 40), SKColors.White, 10);
                c.Flat(Oval(450 + side * 288, 226, 18, 23), new(0xFF1B2052));
                c.Dot(V(450 + side * 288 + 6, 216), 7, SKColors.White);
            }
            // The open mouth, with its tongue and upper teeth.
            var mouth = Blob("60,720 110,400 280,262 450,236 620,262 790,400 840,720 760,1080 140,1080");
            c.Shape(mouth, new(0xFF8E2A5E), 40, .2f);
            // Clipping to the mouth cuts off the tongue, which reaches 1140, and the roots of the
            // teeth, which begin above the lip.
            c.DrawInside(mouth, () =>
            {
                c.Blur(Oval(450, 600, 250, 210), 60, new Color(0xFF2A0F3A));
                c.Shape(Oval(450, 930, 330, 210), gum, 40);
                for (int i = 0; i < 11; i++)
                {
                    // The height grows with the square of the distance from the middle tooth, to
                    // follow the curved lip: tooth 5 has its line at 236, teeth 0 and 10 at 486.
                    // Each starts 60 above that line and ends 58 below it.
                    float x = 145 + i * 61, top = 236 + MathF.Abs(i - 5) * MathF.Abs(i - 5) * 10;
                    c.Shape(RoundRect(x - 24, top - 60, 48, 118, 22), new(0xFFFFF6E4), 12);
                }
            });
        });
        // The boat's turn stays between -.22 and -.02, so it leans to the same side throughout.
        // The three speeds differ, which makes the rocking look wild.
        yield return new(450, 735, c =>
        {
            c.BucketBoat(0, 0, 350, () =>
            {
                c.Zimo(0, -40, 86, ZimoPose.Sorry with { Feelers = .5f, LeftArm = 2.2f, RightArm = 2.2f, Eyes = 1.15f,
                    Mouth = .9f, Smile = .2f, Gaze = V(0, -8), Wings = .5f, Nod = 0, Tilt = 0 });
                c.Slime(-34, -32, 41, FaceMood.Scared, V(0, -1));
                c.Hedgehog(35, -32, 42, FaceMood.Scared, V(0, -1));
            });
        }, t => new(V(10 * MathF.Sin(t * 2.1f), 12 * MathF.Sin(t * 3.4f)), -.12f + .1f * MathF.Sin(t * 2.6f)));
        // The crab has a piece of its own because it has been thrown out of the boat and tumbles
        // separately. It looks straight down.
        yield return new(668, 560, c => c.Crab(0, 0, 130, FaceMood.Scared, 1, V(0, 1)),
            t => new(V(0, 16 * MathF.Sin(t * 2.6f)), .4f + .2f * MathF.Sin(t * 1.9f)));
        // Comes last so that the water lies in front of the boat and the lower part of the mouth.
        // The sides and the bottom of the wave are outside the canvas.
        yield return StoryPiece.Of(c =>
        {
            // The sea runs into the mouth.
            var wave = Curve(V(-60, 1060), V(-60, 820), V(120, 770), V(300, 800), V(450, 770), V(610, 804), V(780, 768),
                V(960, 826), V(960, 1060));
            c.Shape(wave, new(0xFF3FA9DE), 30, .9f);
            DrawGlints(c, 840, 980, 8, SKColors.White.Fade(.55f));
            foreach (var position in Points("90,772 250,796 420,770 560,792 730,770 850,790"))
                c.Dot(position, 17, SKColors.White.Fade(.9f));
        });
    }

    /// <summary>The picture in which only eyes can be seen. There is one pair too many.</summary>
    private static IEnumerable<StoryPiece> InTheDark()
    {
        yield return StoryPiece.Of(c =>
        {
            c.Gradient(RoundRect(0, 0, 900, 1000), new(0xFF171236), new(0xFF0E0A26));
            c.Blur(Oval(450, 620, 330, 230), 90, new Color(0xFF2D2360).Fade(.8f));
        });
        // A pair is shut during the first .13 of its interval: with 3.1 it is shut at t = 3.15 and
        // open at 3.3. Different intervals keep the pairs from blinking in unison after the start.
        yield return MakeEyes(210, 660, 34, new(0xFFB6F58A), 3.1f, V(1, 0));
        yield return MakeEyes(395, 600, 46, new(0xFFFFFFFF), 4.3f, V(.2f, .2f));
        yield return MakeEyes(590, 690, 32, new(0xFFFFD9A8), 3.7f, V(-1, 0));
        yield return MakeEyes(420, 800, 28, new(0xFFFFA79C), 2.9f, V(.6f, -1));
        // This pair replaces the blink with a slow rise and fall of about 7 per cycle. It opens as
        // it rises: the middle gives .55, a sine of .5 gives 1.15 and is held at 1, and a sine of
        // -.5 falls below zero and is held at 0, which shuts it.
        yield return MakeEyes(690, 330, 40, new(0xFF7FF0E6), 5.3f, V(-.8f, 1)) with
        {
            Move = t => new(V(0, -16 * MathF.Sin(t * .9f)), 0, Math.Clamp(.55f + 1.2f * MathF.Sin(t * .9f), 0, 1)),
        };
    }

    /// <summary>Returns a pair of eyes that blinks in its own rhythm.</summary>
    private static StoryPiece MakeEyes(float x, float y, float size, Color colour, float blinkInterval, Vector2 gaze) =>
        new(x, y, c =>
    {
        // The eyes are 1.4 sizes from the middle and one size in radius, which leaves .8 of a size
        // between them.
        foreach (int side in new[] { -1, 1 })
        {
            c.Blur(Oval(side * size * 1.4f, 0, size * 1.1f, size * 1.3f), size * .5f, colour.Fade(.35f));
            c.Flat(Oval(side * size * 1.4f, 0, size, size * 1.25f), colour);
            // A gaze of 1 moves the pupil by .4 of the size sideways or .45 down. Adding its radii
            // gives .88 and 1.07, less than the eye's 1 and 1.25, so it stays inside when looking
            // straight along either axis.
            c.Flat(Oval(side * size * 1.4f + gaze.X * size * .4f, gaze.Y * size * .45f, size * .48f, size * .62f),
                new(0xFF1A1438));
            c.Dot(V(side * size * 1.4f + gaze.X * size * .4f + size * .16f, gaze.Y * size * .45f - size * .24f),
                size * .17f, SKColors.White);
        }
    }, t => new(default, 0, t % blinkInterval < .13f ? 0 : 1));

    /// <summary>The light is on: in the whale lives an octopus, with the other half of the heart.</summary>
    private static IEnumerable<StoryPiece> TheLamp()
    {
        yield return StoryPiece.Of(c =>
        {
            c.Gradient(RoundRect(0, 0, 900, 1000), new(0xFF8C2E63), new(0xFFC24A74), new(0xFF9C3768));
            // The ribs of the whale.
            for (int i = 0; i < 4; i++)
            {
                // Each rib is narrower and starts lower than the one before: the half width falls
                // from 450 to 228 and the top from 40 to 226. With thinner lines and more gum
                // colour, from .28 to .7, they seem to recede into the whale.
                float halfWidth = 450 - i * 74, top = 40 + i * 62;
                var rib = Curve(V(450 - halfWidth, 1010 - i * 60), V(450 - halfWidth * .93f, 380 + i * 20), V(450, top),
                    V(450 + halfWidth * .93f, 380 + i * 20), V(450 + halfWidth, 1010 - i * 60));
                c.Line(rib, 46 - i * 7, new Color(0xFFFFD9C8).Mix(gum, .28f + .14f * i));
            }
            c.Blur(Oval(450, 330, 330, 300), 90, new Color(0xFFFFD27A).Fade(.85f));
            // The floor hides the feet of the ribs.
            c.Shape(Blob("-120,800 200,760 450,748 700,760 1020,800 1020,1140 -120,1140"), new(0xFFD9607F), 26);
            c.Blur(Oval(450, 850, 330, 70), 26, new Color(0xFFFFC98A).Fade(.6f));
            // Lots of bottles: the octopus must have been writing for a long time.
            foreach (var (row, x, y, size) in new[] { (0, 62, 700, 104), (1, 62, 630, 104), (0, 56, 560, 104),
                (1, 838, 640, 104),
                (0, 842, 705, 104), (1, 842, 570, 104), (0, 838, 500, 104), (1, 74, 490, 104) })
                c.Bottle(x, y, size * 1.25f, row == 0 ? 0 : .08f, gold.Fade(.3f));
        });
        // The piece hangs from the upper edge of the canvas, so the sway swings it from the
        // ceiling, with shade, bulb and cord together.
        yield return new(450, 0, c =>
        {
            // The lamp on its cable, and the cord that switches it on.
            c.Line(V(0, -20), V(0, 150), 7, new(0xFF6A2350));
            c.Blur(Disc(V(0, 218), 110), 40, new Color(0xFFFFF0A8).Fade(.8f));
            c.Shape(Disc(V(0, 216), 40), new(0xFFFFF6C4), 10, 1);
            // The shade follows the bulb and covers it down to 212, so only its lower part, to
            // 256, shines out.
            c.Shape(Polygon(16, V(-34, 140), V(34, 140), V(92, 212), V(-92, 212)), new(0xFF38B9C4), 14);
            c.Line(V(66, 212), V(66, 330), 4, new(0xFFFFF2DC));
            c.Dot(V(66, 338), 11, gold);
        }, Moves.Sway(.035f, 4.2f));
        yield return new(500, 770, c =>
        {
            // The tip of this arm is at 518, 358 on the canvas, right by the end of the lamp's
            // cord at 516, 338. Move the lamp and the octopus together, or the hand misses the
            // cord. The body is drawn next and hides the arm's root.
            c.Tentacle(V(60, -120), V(140, -250), V(18, -412), 36);
            c.Octopus(0, 0, 290, FaceMood.Wonder, V(-.3f, .6f));
            c.Blur(Disc(V(-150, -150), 80), 26, new Color(0xFFFFF0B0).Fade(.8f));
            c.Tentacle(V(-66, -50), V(-190, -20), V(-150, -128), 36);
            // Drawn after the arm, so the heart covers its tip. It is the right half, the one that
            // is empty in the letter.
            c.HeartOfCells(-172, -160, 210, BeachStoryThings.HeartHalf.Right);
        }, MoveUpAndDown(5, 3.3f));
        // Slime and hedgehog have no motion. They look inwards and up from both sides, at the
        // octopus between them.
        yield return new(110, 945, c => c.Slime(0, 0, 190, FaceMood.Wonder, V(1, -.6f)));
        yield return new(765, 945, c => c.Hedgehog(0, 0, 200, FaceMood.Wonder, V(-1, -.6f)));
        yield return new(590, 968, c => c.Crab(0, 0, 160, FaceMood.Wonder, 1, V(-.5f, -1)), Moves.Wander(8, 5));
        yield return StoryPiece.OfZimo(322, 985, 300, ZimoPose.Look with { RightArm = .4f, Gaze = V(8, -8), Mouth = .5f,
            Smile = .3f, Feelers = .3f });
    }
}
