/*
 * Sets up and times a ten-second game of hide and seek. The constructor puts the characters and
 * props in their first places, some of them off the stage or at scale 0, and keeps those that the
 * story changes in fields. PlayStory in the base class then calls BuildClip, which only enters
 * movements, poses and sounds at fixed times. A movement reads its starting value when it begins,
 * so movements of one node continue each other and must not overlap on the same property. Giggle,
 * Sneeze and Seek count their times from the start they are given.
 */
namespace Zimoweave;

/// <summary>Hide and seek: the large animals are well hidden, as long as Zimo is the seeker.</summary>
public sealed class HideFilm : Film
{
    private static readonly Color
        savanna = new(0xFFF6CF7C), rust = new(0xFFE79E78), leaf = new(0xFF8CC46A), blade = new(0xFFD9A94E),
        bark = new(0xFFC98F62);
    private static readonly ZimoPose
        countingPose = ZimoPose.Sleep with { Wrap = .8f, Tilt = 0, Nod = 14 },
        lookLeftPose =
            ZimoPose.Look with { Lean = -.06f, Tilt = -.14f, Gaze = V(-14, -8), RightArm = 0, LeftArm = 2.3f };

    private readonly Zimo zimo;
    private readonly Actor giraffe, elephant, ladybird;
    private readonly LivingHedge leftHedge, rightHedge;
    /// <summary>The hedge that falls on the giraffe's head and hides it. Later it hides Zimo.</summary>
    private readonly LivingHedge hatHedge;
    private readonly Box[] numberCells;
    private readonly PicturePart[] questionMarks;

    public HideFilm()
    {
        AddToStage(new Diorama(TimesOfDay.Honey, savanna, rust, 0, DrawScenery, DrawSideScenery), 0, 0);
        // The animals wait beyond the stage edges at -450 and 450, and AddToStage moves them
        // further out in a wide window. The orders decide who hides whom: animals (20) stand
        // behind the hedges (30), and the hat hedge (60) covers both the giraffe and Zimo (50).
        giraffe = AddAnimal("giraffe", 470, -720, 8, order: 20, isMirrored: true);
        elephant = AddAnimal("elephant", 380, 700, 20, order: 20);
        leftHedge = AddToStage(new LivingHedge(230), -276, 66, order: 30);
        rightHedge = AddToStage(new LivingHedge(190), 290, 74, order: 30);
        zimo = AddZimo(0, 150);
        // Waits above the top of the backdrop, which is at -1330, until it falls at 1.3 seconds.
        hatHedge = AddToStage(new LivingHedge(200), -146, -1500, order: 60);
        ladybird = AddAnimal("lady-beetle", 66, 118, 206, order: 70);
        // Counts down from left to right: i = 0 shows 3 at x -130, i = 1 shows 2 at 0, and i = 2
        // shows 1 at 130.
        numberCells = [.. Enumerable.Range(0, 3)
            .Select(i => AddToStage(MakeNumberCell(3 - i), -130 + 130 * i, -400, order: 80))];
        // The signs are children of the animals, so they go along when the animals run in Seek.
        questionMarks = [.. new[] { giraffe, elephant }.Select(animal => animal.Add(
            new PicturePart(0, -400, Light.Noon, c => c.Icon("red-question-mark", 0, 0, 100, shadow: 0))
            {
                Scale = 0,
            }))];
    }

    /// <summary>Returns a cell with a number, for counting down.</summary>
    private static Box MakeNumberCell(int number) => new()
    {
        Size = 108, Pivot = Place.Center, Radius = 28, Fill = Palette.Cell, Shadow = 12, Scale = 0,
        Children = [new Label($"{number}") { FontSize = 84, Weight = 800, Colour = Palette.Paper }],
    };

    private static void DrawScenery(ClayPen c)
    {
        DrawAcacia(c, -30, -120, 1.5f);
        c.Rock(390, -40, 120, rust);
        DrawAcacia(c, 372, -66, .9f);
        c.Bush(-392, -44, 110, leaf);
        foreach (var p in Points("-180,-110 150,-96 -380,120 396,96 -70,210 240,196")) c.Tuft(p.X, p.Y, 50, blade);
        // The ladybird sits on this flower at (118, 206), so the two places must change together.
        c.Flower(118, 214, 66, new(0xFFFFF1D6));
    }

    /// <summary>
    /// Diorama calls this for a wide window, and again shifted by 430 to each side if the scenery
    /// is stretched beyond 1.2. The bush at 560 then also stands at 990.
    /// </summary>
    private static void DrawSideScenery(ClayPen c)
    {
        DrawAcacia(c, -680, -70, 1.2f);
        DrawAcacia(c, 720, -80, 1.3f);
        c.Rock(-860, 20, 130, rust);
        c.Bush(560, -60, 120, leaf);
        c.Bush(-560, 90, 110, leaf);
        c.Rock(820, 60, 100, rust);
    }

    /// <summary>Draws an acacia: a flat crown on a crooked trunk.</summary>
    private static void DrawAcacia(ClayPen c, float x, float y, float size) => c.DrawAt(x, y, size * 100, () =>
    {
        c.Shadow(0, 70);
        c.Line(Curve(V(0, 0), V(16, -120), V(-14, -240)), 34, bark);
        c.Line(Curve(V(10, -130), V(60, -190), V(110, -250)), 20, bark);
        c.Shape(Union([Oval(-70, -262, 130, 38), Oval(70, -280, 150, 42), Oval(0, -312, 110, 40)]), leaf, 20);
    });

    protected override void BuildClip(Clip clip)
    {
        clip.Call(0, () => zimo.TakePose(countingPose, 0));
        // The numbers pop up at .35, .85 and 1.35 seconds and fade together at 1.9, just before
        // Zimo looks up at 2.
        for (int i = 0; i < 3; i++)
            clip.ScaleTo(.35f + .5f * i, .25f, numberCells[i], 1)
                .Fade(1.9f, .2f, numberCells[i], 0)
                .Sound(.35f + .5f * i, AudioType.GAMEPLAY_TileFilledCorrect, index: i * 2);
        // Both arrive by 1.4 seconds, while Zimo is still counting. A whole number of hops ends
        // with no height left, so they land exactly on their targets.
        clip.MoveTo(.2f, 1.1f, giraffe, -322, 8, hop: 26, hops: 4)
            .MoveTo(.3f, 1.1f, elephant, 306, 20, hop: 20, hops: 5);
        // Starts when the giraffe has just arrived. Sound and shake come at 1.62, a moment before
        // the fall ends at 1.65, to mark the impact.
        clip.MoveTo(1.3f, .35f, hatHedge, -150, -322, curve: Ease.In)
            .Sound(1.62f, AudioType.GAMEPLAY_Hedge_Tile);
        clip.Shake(1.62f, .3f, giraffe, .03f);

        clip.Pose(2, zimo, ZimoPose.Stand)
            .Sound(2, AudioType.GAMEPLAY_Zimo, ZimoVoice.Hello);
        clip.Pose(2.5f, zimo, lookLeftPose);
        Giggle(clip, 2.9f, leftHedge);
        clip.Pose(3.3f, zimo, ZimoPose.Look with { Gaze = V(14, -2) });
        Giggle(clip, 3.7f, rightHedge);
        clip.Pose(4.1f, zimo, ZimoPose.Stand with { Tilt = .16f, LeftArm = 1, RightArm = 1, Smile = -.3f, Worry = .6f })
            .Sound(4.1f, AudioType.GAMEPLAY_Zimo, ZimoVoice.Hm);

        clip.Pose(4.8f, zimo, ZimoPose.Point with { Gaze = V(12, 10), RightArm = .8f }, .2f);
        clip.Sound(4.8f, AudioType.GAMEPLAY_LineSolved)
            .Pose(5.2f, zimo, ZimoPose.Cheer, .2f)
            .Sound(5.2f, AudioType.GAMEPLAY_Zimo, ZimoVoice.Joy)
            .Shake(4.9f, .4f, ladybird.Body, .3f);
        // Ends at 6.4 seconds beside the hat hedge, just before the sneeze begins at 6.5.
        clip.MoveTo(5.5f, .9f, ladybird, -92, -280, hop: 60)
            .Sound(5.5f, AudioType.GAMEPLAY_Bee_Move)
            .Pose(5.9f, zimo, ZimoPose.Stand);
        Sneeze(clip, 6.5f);
        Seek(clip, 7.4f);
    }

    /// <summary>
    /// The eyes are open from .3 before the start to .6 after it, so the shaking lies within that
    /// time. A start of 2.9 opens them at 2.6 and closes them at 3.5. The start must be at least
    /// .3.
    /// </summary>
    private static void Giggle(Clip clip, float start, LivingHedge hedge) =>
        clip.Call(start - .3f, () => hedge.SetEyes(1))
            .Shake(start, .45f, hedge, .05f, swings: 6)
            .Sound(start, AudioType.GAMEPLAY_Hamster_Blink)
            .Call(start + .6f, () => hedge.SetEyes(0));

    /// <summary>The giraffe sneezes, and the hedge on its head flies onto Zimo.</summary>
    private void Sneeze(Clip clip, float start)
    {
        clip.RotateTo(start, .3f, giraffe, -.12f)
            .RotateTo(start + .3f, .1f, giraffe, .12f)
            .RotateTo(start + .5f, .3f, giraffe, 0);
        clip.Sound(start + .3f, AudioType.Ravudade_Pet_RhinoMan, index: 0);
        // Takes off during the jerk of the head and lands at 7.4 seconds, when Seek begins. Tau is
        // a full turn, so the hedge looks upright again although its Rotation is not 0.
        clip.MoveTo(start + .35f, .55f, hatHedge, 0, -14, hop: 260, curve: Ease.Linear)
            .RotateTo(start + .35f, .55f, hatHedge, MathF.Tau);
        clip.MoveTo(start + .35f, .7f, ladybird, 560, -500, hop: 40);
        clip.Sound(start + .88f, AudioType.GAMEPLAY_Bubble_Tile_Land);
    }

    /// <summary>Now the others seek, and Zimo hides as a hedge.</summary>
    private void Seek(Clip clip, float start)
    {
        clip.Pose(start, zimo, ZimoPose.Stand with { Wrap = .8f }, .2f);
        foreach (var (i, sign) in questionMarks.Index())
            clip.ScaleTo(start + .2f + i * .15f, .3f, sign, 1)
                .Sound(start + .2f + i * .2f, AudioType.GAMEPLAY_ZimoChat);
        // The animals change sides, giraffe to the right and elephant to the left, and arrive at
        // 9.3 seconds, just before the hedge moves.
        clip.MoveTo(start + .3f, 1.6f, giraffe, 270, -20, hop: 22, hops: 5)
            .MoveTo(start + .3f, 1.6f, elephant, -270, -10, hop: 16, hops: 6);
        clip.Call(start + .9f, () => hatHedge.SetEyes(1))
            .Call(start + 1.5f, () => hatHedge.SetEyes(1, 1));
        clip.MoveTo(start + 2, .2f, hatHedge, 0, -62)
            .Sound(start + 2, AudioType.GAMEPLAY_Hamster_Happy);
        // Runs together with the move above, because one sets Rotation and the other Translation.
        // It ends at 9.9 seconds, just within the length of the film.
        clip.Shake(start + 2, .5f, hatHedge, .06f, swings: 6);
    }
}
