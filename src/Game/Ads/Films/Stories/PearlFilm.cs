/*
 * Plays a short comic scene on a beach: the constructor builds the stage in layers, and BuildClip
 * lays the action out on one clip at times in seconds. Tease and Snatch run twice as a pair,
 * opening the clam and shutting it on Zimo, before Zimo jumps onto the rock at the left. Reveal
 * fades the crust off the pearl, then RollAway carries Zimo to the right while Climb stacks the
 * clam and the crab above. The helpers share the actors in the fields, and moves name only their
 * targets, so the order of the calls decides where each move begins.
 */
namespace Zimoweave;

/// <summary>
/// Zimo tries to snatch a clam's pearl, and sits down on a rock. The rock is a pearl, too, and a much larger one.
/// </summary>
public sealed class PearlFilm : Film
{
    private const float PearlRadius = 112, PearlStartX = -262, Ground = 120;
    private static readonly Color
        sand = new(0xFFFFEBC2), wet = new(0xFFF3CF98), stone = new(0xFFCBBFDD), pearl = new(0xFFFFF4FA),
        leaf = new(0xFF6FCB62), coral = new(0xFFFF7D6B);
    private static readonly ZimoPose
        lookAwayPose = ZimoPose.Look with
        {
            Lean = -.05f, Tilt = -.13f, Gaze = V(-13, -4), RightArm = 0, Smile = .2f, Mouth = .2f,
        },
        runPose = ZimoPose.Fly with { Hop = 0, Lean = -.12f, Eyes = 1, Worry = .8f, Mouth = .7f, Smile = .3f };

    private readonly Zimo zimo;
    private readonly Clam clam;
    private readonly Node giantPearl;
    private readonly PicturePart star, crust, gleam, musicNotes, clamShadow;
    private readonly Actor crab;
    private readonly Particles bits;

    public PearlFilm()
    {
        AddToStage(new Diorama(TimesOfDay.Noon, sand, wet, 0, DrawScenery, DrawSideScenery), 0, 0);
        // The node has no size and its origin is the point where the pearl touches the ground. The
        // round parts sit one radius higher, so a rotation of the node rocks the pearl on its
        // base.
        giantPearl = AddToStage(new Node { Size = 0 }, PearlStartX, Ground - 40, order: 30);
        giantPearl.Add(new PicturePart(0, 0, Light.Noon, c => c.Shadow(0, 110, .3f)));
        giantPearl.Add(new PicturePart(0, -PearlRadius, Light.Noon, DrawPearl));
        // Added between the pearl and the crust, so the crust hides the star until Reveal fades
        // it.
        star = giantPearl.Add(new PicturePart(0, -PearlRadius, Light.Noon, c => c.Icon("star", 54, 84, 66, shadow: 0)));
        crust = giantPearl.Add(new PicturePart(0, -PearlRadius, Light.Noon, DrawCrust));
        gleam = giantPearl.Add(new PicturePart(-38, -PearlRadius * 1.5f, Light.Noon,
            c => c.Icon("sparkles", 0, 60, 130, shadow: 0)) { Scale = 0 });
        // The shadow is a prop of its own, just below the clam's order, so that it can stay on the
        // ground and fade when the clam jumps.
        clamShadow = AddProp(238, Ground, c => c.Shadow(0, 130, .3f), order: 38);
        clam = AddToStage(new Clam { Size = 320, Pivot = V(.5f, .84f) }, 238, Ground, order: 40);
        zimo = AddZimo(-40, Ground + 30);
        musicNotes = AddIcon("musical-notes", 100, -150, -260, order: 60);
        musicNotes.Opacity = 0;
        crab = AddAnimal("crab", 104, 560, 210, order: 70);
        bits = AddParticles();
    }

    private static void DrawScenery(ClayPen c)
    {
        c.Palm(-352, -62, 620, 12);
        c.Rock(392, -38, 110, stone);
        c.Lighthouse(262, -64, 640, coral);
        c.Rock(180, -56, 96, stone);
        c.Bush(-250, -104, 90, leaf);
        c.Sandcastle(0, -70, 130);
        c.Icon("spiral-shell", 120, 196, 54);
        c.Icon("coral", -366, 150, 74);
    }

    private static void DrawSideScenery(ClayPen c)
    {
        c.Palm(-740, -60, 560, -10);
        c.Rock(-560, -60, 120, stone);
        c.Bush(560, -80, 100, leaf);
        c.Palm(760, -50, 600, 12);
        c.Rock(860, 70, 110, stone);
        c.Icon("spiral-shell", -700, 130, 70);
    }

    private static void DrawPearl(ClayPen c)
    {
        c.Ball(0, 0, PearlRadius, PearlRadius, pearl, 24);
        c.Blur(Oval(-34, -42, 34, 22), 9, SKColors.White);
    }

    private static void DrawCrust(ClayPen c)
    {
        // The corners of this outline lie 118 or more from the centre, outside the pearl's radius
        // of 112, so that no pearl shows early.
        c.Shape(Blob("-116,34 -108,-50 -50,-108 30,-114 96,-70 118,10 104,82 40,116 -56,112"), stone, 22);
        c.Shape(Blob("-96,-58 -44,-112 34,-118 98,-70 58,-58 20,-74 -26,-54 -62,-62"), sand, 8);
        c.Tuft(-66, -78, 54, leaf);
    }

    protected override void BuildClip(Clip clip)
    {
        Tease(clip, .4f);
        clip.Pose(1, zimo, ZimoPose.Look)
            .Sound(1, AudioType.GAMEPLAY_Zimo, ZimoVoice.Wow);
        Snatch(clip, 1.6f);
        clip.Pose(2.2f, zimo, lookAwayPose)
            .MoveTo(2.2f, .3f, zimo, -90, Ground + 30, hop: 20);
        clip.Sound(2.35f, AudioType.GAMEPLAY_ZimoChat)
            .Fade(2.3f, .15f, musicNotes, 1)
            .Fade(2.9f, .2f, musicNotes, 0)
            .MoveTo(2.3f, .8f, musicNotes, -190, -380);
        Tease(clip, 2.6f);
        Snatch(clip, 3.3f);

        clip.Pose(4, zimo, ZimoPose.Sorry)
            .Sound(4, AudioType.GAMEPLAY_Zimo, ZimoVoice.OhNo);
        // The pearl's top is at 120 - 40 - 224 = -144. The extra 14 lets Zimo sink in a little
        // instead of balancing on the edge.
        clip.MoveTo(4.4f, .6f, zimo, PearlStartX, Ground - 40 - 2 * PearlRadius + 14, hop: 130);
        clip.Sound(4.95f, AudioType.GAMEPLAY_Bubble_Tile_Land);
        // Track takes an end time, not a length: the wobble lasts from 4.95 to 5.3, starting just
        // before Zimo's jump ends at 5.
        clip.Track(4.95f, 5.3f, t => giantPearl.Rotation = .05f * t, Ease.Punch(3));
        OpenClam(clip, 5.2f, .45f);
        TurnClamEyes(clip, 5.3f);
        clip.MoveTo(5, .9f, crab, 20, 214, hop: 14, hops: 6);
        Reveal(clip, 6);
        RollAway(clip, 7.2f);
    }

    /// <param name="openness">How far the clam opens. 0 closes it.</param>
    private void OpenClam(Clip clip, float start, float openness, float seconds = .35f)
    {
        clip.Call(start, () => clam.IsAwake = true);
        clip.AnimateValue(start, seconds, () => clam.Opening, value => clam.Opening = value, openness, Ease.OutBack);
    }

    /// <summary>Turns the clam's eyes towards Zimo.</summary>
    private void TurnClamEyes(Clip clip, float start) =>
        clip.AnimateValue(start, .25f, () => clam.Gaze.X, x => clam.Gaze = V(x, 0), -1);

    /// <summary>The clam opens and shows its pearl.</summary>
    private void Tease(Clip clip, float start)
    {
        OpenClam(clip, start, .85f);
        TurnClamEyes(clip, start);
        clip.Sound(start, AudioType.GAMEPLAY_ShellOpen);
    }

    /// <summary>Zimo leaps, and the clam is faster.</summary>
    private void Snatch(Clip clip, float start)
    {
        // The leap takes .32 seconds, but the clam starts to close after .2 and needs only .08. It
        // is shut at .28, just before Zimo arrives, and the Ouch pose follows at .32.
        clip.Pose(start, zimo, ZimoPose.Point, .12f)
            .MoveTo(start, .32f, zimo, 60, Ground + 30, hop: 70, curve: Ease.In);
        OpenClam(clip, start + .2f, 0, .08f);
        clip.Sound(start + .24f, AudioType.GAMEPLAY_ZimodokuShapePlaced)
            .Shake(start + .24f, .4f, clam, .09f);
        clip.Pose(start + .32f, zimo, ZimoPose.Ouch, .1f);
    }

    private void Reveal(Clip clip, float start)
    {
        // The burst starts at the pearl's centre, one radius above its base, and hides the moment
        // when the crust begins to fade.
        clip.Call(start, () => bits.Burst(V(PearlStartX, Ground - 40 - PearlRadius), 40, 420, 26, 1, sand, wet, stone));
        clip.Sound(start, AudioType.GAMEPLAY_FrostLayerSolved)
            .Fade(start, .18f, crust, 0);
        clip.Sound(start + .2f, AudioType.GAMEPLAY_ShellFinished)
            .ScaleTo(start + .1f, .4f, gleam, 1)
            .Fade(start + .9f, .3f, gleam, 0);
        clip.Pose(start + .35f, zimo, ZimoPose.Look with { Nod = 20, Tilt = 0, Gaze = V(0, 12), Worry = .4f }, .2f);
        clip.Pose(start + .85f, zimo, ZimoPose.Cheer with { Hop = 26 }, .2f)
            .Sound(start + .85f, AudioType.GAMEPLAY_Zimo, ZimoVoice.Joy);
    }

    /// <summary>The giant pearl rolls away, with Zimo running on top. The clam and the crab jump onto Zimo.</summary>
    private void RollAway(Clip clip, float start)
    {
        const float EndX = 158, Seconds = 1.7f;
        clip.Pose(start, zimo, runPose, .2f);
        clip.Sound(start + .1f, AudioType.GAMEPLAY_TurboCharger);
        clip.Call(start, () =>
        {
            // Until now the pearl lies behind the clam, at 30 against 40. It has to roll in front,
            // with Zimo one step above it. Climb later puts its climbers at 70, in front of both.
            giantPearl.Order = 60;
            zimo.Order = 61;
        });
        // Rolling without slipping turns by distance / radius: (158 + 262) / 112 = 3.75 radians.
        // Only the star turns, so the highlight and the ground shadow keep their places.
        clip.MoveTo(start, Seconds, giantPearl, EndX, Ground - 10)
            .RotateTo(start, Seconds, star, (EndX - PearlStartX) / PearlRadius);
        // The pearl's base ends at 110 and its top at -114, so -100 keeps the same 14 of overlap
        // as when Zimo sat down. Both moves share start and length, which keeps Zimo on top.
        clip.MoveTo(start, Seconds, zimo, EndX, Ground + 4 - 2 * PearlRadius, hop: 14, hops: 8);
        Climb(clip, start + .8f, .8f, clam, .6f, -262)
            .Fade(start + .8f, .2f, clamShadow, 0)
            .Shake(start + 1.6f, .6f, clam, .12f);
        // This walk ends at start + 1.5, exactly when Climb takes over the crab's position. A
        // longer walk would make two steps write the same position.
        clip.MoveTo(start + .7f, .8f, crab, 300, 214, hop: 12, hops: 6);
        Climb(clip, start + 1.5f, .6f, crab, .9f, -424)
            .Sound(start + 2.1f, AudioType.GAMEPLAY_ZimodokuShapePlaced);
        clip.Pose(start + 2, zimo, ZimoPose.Cheer with { Hop = 0 }, .2f)
            .Sound(start + 2.2f, AudioType.GAMEPLAY_EndLevelSuccess);
        clip.Call(start + 2.2f, () => bits.Burst(V(EndX, -420), 50, 760, 28, 1.2f, Palette.Confetti));
    }

    /// <summary>
    /// Lets a character jump in a high arc to a place above Zimo's feet. It stays there while the pearl rolls on.
    /// </summary>
    private Clip Climb(Clip clip, float start, float seconds, Node climber, float scale, float height)
    {
        Vector2? from = null;
        // The track runs to the end of the film, so t covers far more than the jump. This is the
        // part of t that the jump takes: with 4 seconds left, a jump of .8 gets .2. Duration has
        // to be later than start + seconds, or the climber never arrives.
        float jumpShare = seconds / (Duration - start);
        clip.Call(start, () => climber.Order = 70)
            .Sound(start, AudioType.GAMEPLAY_Hamster_Happy);
        return clip.Track(start, Duration, t =>
        {
            // Read on the first tick rather than while the clip is built, because earlier steps
            // may still move the climber.
            from ??= climber.Translation;
            float progress = MathF.Min(1, t / jumpShare);
            // The target is read from Zimo on each tick, so after landing, with progress held at
            // 1, the climber rides along. The second term is the arc: zero at both ends and 640 *
            // .25 = 160 high halfway.
            climber.Translation = Vector2.Lerp(from.Value, zimo.Translation + V(0, height), progress)
                - V(0, 640 * progress * (1 - progress));
            // Goes from 1 to the given scale, so a climber has to enter at scale 1 to avoid a jump
            // in size.
            climber.Scale = 1 + (scale - 1) * progress;
        }, Ease.Linear);
    }
}
