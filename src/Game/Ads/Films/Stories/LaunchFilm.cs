/*
 * Sets up and times a rocket launch in which an island takes off, stays away for a while and
 * returns on a parachute. The island, the parachute and an alien are children of one group, so
 * moving that group carries them together, while Zimo, the control desk, the smoke and the whale
 * stay on the stage. The constructor places the nodes, OnShow strips the island down to its land,
 * and BuildClip passes start times to LiftOff, ShowWhale, Land and TakePhoto. These scenes depend
 * on each other, as Land starts from where LiftOff left the group.
 */
namespace Zimoweave;

/// <summary>A rocket launch: three, two, one, and the whole island flies away with the rocket.</summary>
public sealed class LaunchFilm : Film
{
    /// <summary>
    /// The group starts and lands at LandedY. OffScreenY lies above the top of the backdrop at
    /// -1330.
    /// </summary>
    private const float OffScreenY = -1700, LandedY = 130;
    private static readonly Color
        moon = new(0xFFDCD5F8), rock = new(0xFF9F95E4), gold = new(0xFFFFC95E), coral = new(0xFFFF8585),
        violet = new(0xFF8E7BF5), cream = new(0xFFFFF6EA), night = new(0xFF4A4596);
    private static readonly ZimoPose
        lookUpPose = ZimoPose.Up with { Hop = 0, LeftArm = 0, RightArm = 0, Gaze = V(8, -12) },
        puzzledPose = ZimoPose.Stand with
        {
            Tilt = .16f, LeftArm = 1, RightArm = 1, Gaze = V(10, 0), Smile = -.2f, Worry = .7f,
        };

    private readonly Island island = new SkyAndSpace();
    private readonly Node flyingGroup;
    private readonly Zimo zimo;
    private readonly PicturePart button, parachute, ripple, questionMark, alien, cameraSparkle, cameraFlash;
    private readonly PicturePart[] lamps, smoke;
    private readonly PicturePart whale;
    private readonly Particles bits;

    /// <summary>The parachute opens high above the ground.</summary>
    protected override float RequiredHeight => 1130;

    public LaunchFilm()
    {
        var backdrop = Diorama.BackdropArea;
        // This film has no Diorama and adds its own sea. Horizon counts from the top of the
        // backdrop, so 1000 puts it at -1330 + 1000 = -330, the same height as in a Diorama.
        AddToStage(new Sea(TimesOfDay.Night)
        {
            Width = backdrop.Width, Height = backdrop.Height, Offset = V(backdrop.Left, backdrop.Top), Horizon = 1000,
        }, 0, 0);
        AddIcon("crescent-moon", 170, -290, -900, order: 1);
        for (int i = 0; i < 22; i++) AddStar(i);
        ripple = AddProp(60, 10, DrawRipple, order: 4);
        ripple.Opacity = 0;
        whale = AddIcon("spouting-whale", 250, 80, 190, order: 5);
        whale.Opacity = 0;
        // The places of the children count from this point, which is where the island stands on
        // the stage.
        flyingGroup = AddToStage(new Node { Size = 0 }, 60, LandedY, order: 10);
        parachute = flyingGroup.Add(new PicturePart(0, -520, Light.Noon, DrawParachute) { Opacity = 0 });
        flyingGroup.Add(new Camera
        {
            Width = 620, Height = 812, Anchor = Place.TopLeft, Pivot = Place.Bottom, FitArea = Island.Frame,
            Children = [island],
        });
        // The puffs stand in a row from x -204 to 324, at heights that look irregular but are the
        // same each time. Their order of 12 puts them in front of the island.
        smoke = [.. Enumerable.Range(0, 9)
            .Select(i => AddProp(60 + (i - 4) * 66, 40 - i * 37 % 70, DrawPuff, order: 12))];
        foreach (var puff in smoke) puff.Scale = 0;
        alien = flyingGroup.Add(new PicturePart(-10, -112, Light.Noon, DrawAlien) { Scale = 0, Order = 5 });
        AddProp(-246, 214, DrawPlatform, order: 40);
        // Lies behind the desk (41 against 42), so it sinks behind the desk's upper edge when it
        // is pressed.
        button = AddProp(-104, 142, c => c.Ball(0, 0, 44, 26, coral, 10), order: 41);
        AddProp(-104, 214, DrawDesk, order: 42);
        lamps = [.. Enumerable.Range(0, 3).Select(i => AddProp(-136 + i * 32, 178, DrawLamp, order: 43))];
        foreach (var lamp in lamps) lamp.Opacity = 0;
        zimo = AddZimo(-300, 200, 360, order: 45);
        questionMark = AddIcon("red-question-mark", 110, -190, -110, order: 60);
        questionMark.Scale = 0;
        // Belongs to the stage and not to the flying group. It matches the alien's camera only
        // while the island is at LandedY: 60 - 10 - 34 = 16.
        cameraSparkle = AddProp(16, 0, c => c.Icon("sparkle", 0, 60, 120, shadow: 0), order: 61);
        cameraSparkle.Scale = 0;
        // Covers the whole backdrop in front of everything else, and stays invisible until the
        // photo is taken.
        cameraFlash = AddProp(0, 0, c =>
            c.Flat(RoundRect(backdrop.Left, backdrop.Top, backdrop.Width, backdrop.Height), SKColors.White), order: 99);
        cameraFlash.Opacity = 0;
        bits = AddParticles(30);
    }

    private void AddStar(int i)
    {
        // Scatters the stars by remainders instead of chance, so the sky is the same each time.
        // For i = 3, 993 % 960 = 33 gives x -447, and 591 gives y -669. The heights stay between
        // -1260 and -381, above the horizon at -330. The factor spreads the stars over a wider
        // backdrop and is 1 on a phone.
        float x = (-480 + i * 331 % 960) * Diorama.BackdropArea.Right / 520, y = -1260 + i * 197 % 880;
        AddMovingProp(x, y, Moves.Twinkle(2.4f + i % 3, i * .37f),
            c => c.Dot(default, 4 + i % 3, SKColors.White), order: 1);
    }

    /// <summary>
    /// Leaves only the land of the island, with all levels solved. The sea and the clouds around it do not fly along.
    /// </summary>
    protected override void OnShow()
    {
        // The list is a copy, because removing parts changes the children that are being gone
        // through.
        foreach (var part in island.Children.OfType<PicturePart>().ToList()) part.Remove();
        island.Find<Shore>()?.Remove();
        island.Stones.DoneCount = island.Levels;
        foreach (var spot in island.Spots) spot.Show(MissionSpotLook.Solved);
    }

    /// <summary>Draws where the island has left the water.</summary>
    private static void DrawRipple(ClayPen c)
    {
        c.Ripple(330);
        c.Line(Oval(0, 0, 230, 52), 4, SKColors.White.Fade(.5f));
    }

    private static void DrawLamp(ClayPen c)
    {
        c.Blur(Disc(default, 16), 8, gold);
        c.Ball(0, 0, 11, 11, gold.Lighter(), 4);
    }

    private static void DrawPuff(ClayPen c) => c.Shape(
        Union([Disc(V(-44, -14), 44), Disc(V(4, -46), 58), Disc(V(56, -10), 42), Disc(V(6, 8), 46)]), cream, 18);

    private static void DrawPlatform(ClayPen c)
    {
        c.Ripple(250);
        c.Ball(0, 16, 224, 60, rock, 14);
        c.Ball(0, 0, 224, 56, moon, 14);
    }

    private static void DrawDesk(ClayPen c)
    {
        c.Shadow(0, 62, .3f);
        c.Block(-58, -66, 116, 66, 18, gold, 12);
        c.Block(-50, -50, 100, 30, 12, night, 5);
    }

    private static void DrawAlien(ClayPen c)
    {
        c.Icon("alien", 0, 0, 150);
        c.Icon("luggage", 92, 8, 96);
        c.Icon("camera", -34, -6, 78, shadow: 0);
    }

    private static void DrawParachute(ClayPen c)
    {
        // The cords run together towards the island, from x 380 at the cloth to 236 at the lower
        // end. They are drawn first so that the cloth covers their upper ends.
        foreach (int x in new[] { -380, -190, 0, 190, 380 }) c.Line(V(x, -190), V(x * .62f, 330), 5, cream.Fade(.9f));
        var cloth = Blob("0,-430 230,-390 390,-270 420,-170 290,-204 190,-170 96,-204 0,-170 -96,-204 -190,-170 " +
            "-290,-204 -420,-170 -390,-270 -230,-390");
        c.Shape(cloth, violet, 34);
        // The stripes reach a little beyond the cloth, up to -440 where it ends at -430, and are
        // cut off at its outline.
        c.DrawInside(cloth, () =>  // stripes
        {
            c.Shape(Blob("0,-440 70,-330 96,-180 0,-160 -96,-180 -70,-330"), cream, 16);
            c.Shape(Blob("0,-440 220,-350 290,-180 420,-160 400,-290 240,-400"), gold, 16);
            c.Shape(Blob("0,-440 -240,-400 -400,-290 -420,-160 -290,-180 -220,-350"), gold, 16);
        });
    }

    protected override void BuildClip(Clip clip)
    {
        clip.Pose(0, zimo, ZimoPose.Wave, 0);
        for (int i = 0; i < 3; i++)
            clip.Fade(.5f + .5f * i, .1f, lamps[i], 1)
                .Sound(.5f + .5f * i, AudioType.NonStopZimo_TileFilledCorrect, index: 4);
        // Zimo jumps onto the button: it goes down at 2.05 seconds, just before he lands at 2.1.
        // He hops back at 2.3, when LiftOff begins. The button stays down.
        clip.Pose(1.5f, zimo, ZimoPose.Crouch)
            .MoveTo(1.8f, .3f, zimo, -196, 176, hop: 110)
            .MoveTo(2.05f, .08f, button, -104, 162);
        clip.Sound(2.05f, AudioType.Play_button)
            .MoveTo(2.3f, .3f, zimo, -300, 200, hop: 40)
            .Pose(2.2f, zimo, ZimoPose.Look);
        LiftOff(clip, 2.3f);
        ShowWhale(clip, 4.6f);
        Land(clip, 6.3f);
        TakePhoto(clip, 8.7f);
    }

    private void LiftOff(Clip clip, float start)
    {
        foreach (var (i, puff) in smoke.Index())
        {
            // The remainders vary delay and size from puff to puff: i = 3 waits .12 and grows to
            // 1.18. The last puff is full-grown at .96, just before they all drift apart at 1.
            clip.ScaleTo(start + i * 3 % 7 * .06f, .6f, puff, .7f + i * 5 % 4 * .16f);
            clip.MoveTo(start + 1, 1.4f, puff, 60 + (i - 4) * 99, 10 - i * 37 % 90, curve: Ease.Out)
                .Fade(start + 1.3f, .9f, puff, 0);
        }
        clip.Sound(start, AudioType.GAMEPLAY_Booster_Rockets)
            .Sound(start + .6f, AudioType.GAMEPLAY_TurboCharger);
        // Makes the island tremble by up to 5 to each side, about eleven times, while it rises by
        // 18. It sets the Translation directly, so no other movement of the group may run
        // meanwhile. The next one picks up from wherever the trembling ends, without a jerk.
        clip.Track(start, start + .9f, t => flyingGroup.Translation = V(60 + 5 * MathF.Sin(t * 70), LandedY - 18 * t),
            Ease.Linear);
        // The cubic curve starts slowly and speeds up: after half the time only an eighth of the
        // way is done. The ripple appears as the island leaves the water.
        clip.MoveTo(start + .9f, 1.2f, flyingGroup, 60, OffScreenY, curve: t => t * t * t)
            .Fade(start + .9f, .3f, ripple, 1);
        clip.Call(start + 1.1f, () =>
            bits.Burst(V(60, -20), 40, 560, 22, 1.2f, Materials.Water, Materials.White, Materials.Glass));
        clip.Pose(start + 1, zimo, lookUpPose with { Mouth = .9f, Smile = .3f })
            .Sound(start + 1.2f, AudioType.GAMEPLAY_Zimo, ZimoVoice.Wow);
    }

    /// <summary>It is quiet. A whale comes up and can't explain it, either.</summary>
    private void ShowWhale(Clip clip, float start)
    {
        // Begins at 4.6 seconds, after the island has gone at 4.4. The whale fades in while it
        // rises from 190 to 40.
        clip.Fade(start, .3f, whale, 1)
            .MoveTo(start, .5f, whale, 80, 40)
            .Sound(start, AudioType.GAMEPLAY_ShellWaterTile);
        clip.Pose(start + .3f, zimo, puzzledPose);
        clip.Sound(start + .4f, AudioType.GAMEPLAY_Zimo, ZimoVoice.Hm)
            .ScaleTo(start + .5f, .3f, questionMark, 1)
            .ScaleTo(start + 1.3f, .2f, questionMark, 0, Ease.In);
        clip.Shake(start + .7f, .5f, whale, .06f, swings: 3);
    }

    private void Land(Clip clip, float start)
    {
        // Needs no fading in, because the group is still above the picture.
        clip.Call(start - .1f, () => parachute.Opacity = 1)
            .Sound(start, AudioType.HotStreak_ProgressBarDeflating);
        clip.Pose(start, zimo, lookUpPose with { Mouth = .5f });
        // The swaying dies down with 1 - t, so the island is upright when it lands. It sets only
        // Rotation and can run during the descent.
        clip.Track(start, start + 2, t => flyingGroup.Rotation = .07f * MathF.Sin(t * 9) * (1 - t), Ease.Linear);
        // The curve goes from 0 to 1 and has reached .725 at half time. Its small linear share
        // keeps a little speed to the end, so the island touches down instead of creeping to a
        // stop.
        clip.MoveTo(start, 2, flyingGroup, 60, LandedY, curve: t => 1 - (1 - t) * (1 - t) * .9f - .1f * (1 - t));
        // The whale is gone at 7.7 seconds, before the island comes down on its place at 8.3.
        clip.MoveTo(start + 1, .4f, whale, 80, 130, curve: Ease.In)
            .Fade(start + 1.1f, .3f, whale, 0)
            .Fade(start + 1.8f, .2f, ripple, 0);
        clip.Call(start + 1.85f, () => bits.Burst(V(60, 20), 50, 700, 24, 1.1f, Materials.Water, Materials.White,
            Materials.Glass));
        clip.Sound(start + 1.8f, AudioType.NonStopZimo_GoingUnderWater)
            .Fade(start + 2, .4f, parachute, 0);
    }

    /// <summary>An alien has come along for a holiday, and takes a photo.</summary>
    private void TakePhoto(Clip clip, float start)
    {
        // The alien appears from 8.5 seconds, once the island has landed.
        clip.ScaleTo(start - .2f, .3f, alien, 1)
            .Sound(start - .2f, AudioType.Ravudade_Pet_AlterDino, index: 0);
        clip.Pose(start + .1f, zimo, ZimoPose.Wave)
            .Sound(start + .2f, AudioType.GAMEPLAY_Zimo, ZimoVoice.Hello);
        // The flash rises within .06 and fades until 1.3 after the start. With a start of 8.7 that
        // is exactly the end of the film at 10, so a later start would cut it off.
        clip.ScaleTo(start + .75f, .12f, cameraSparkle, 1)
            .Fade(start + .82f, .06f, cameraFlash, .85f)
            .Fade(start + .9f, .4f, cameraFlash, 0);
        clip.Sound(start + .8f, AudioType.UI_ButtonClick)
            .ScaleTo(start + .95f, .1f, cameraSparkle, 0, Ease.In);
    }
}
