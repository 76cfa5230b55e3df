/*
 * Sets up and times a story in which Zimo breaks a penguin out of the ice, the sun drives it away,
 * and it returns with a larger block that both end up in. The constructor places the nodes, and
 * BuildClip hands each scene its start time. The scenes share the penguin, Zimo, the sun and the
 * hammer, and each movement continues from where the last one left its node. Moving a scene
 * therefore means checking that its neighbours don't move the same node at that time.
 */
namespace Zimoweave;

/// <summary>Zimo frees a penguin from the ice. It had been so nice and cool in there.</summary>
public sealed class IceFilm : Film
{
    private const float Ground = 110, PenguinX = 170;
    private static readonly Color
        icing = new(0xFFFFD3E2), sponge = new(0xFFEBB884), rose = new(0xFFFF8FB1),
        mint = new(0xFF8FDDB8), lemon = new(0xFFFFD66B), sky = new(0xFF8FB6F7);
    private static readonly ZimoPose sweatingPose =
        ZimoPose.Sorry with { Gaze = V(10, -2), Feelers = -.85f, Mouth = .3f };

    private readonly Zimo zimo;
    private readonly Actor penguin;
    /// <summary>
    /// Each block has a back and a front that are placed as separate nodes, so that characters can
    /// stand between them.
    /// </summary>
    private readonly IceBlock smallIce = new(270, 330), largeIce = new(530, 420);
    private readonly PicturePart hammer, sun, sweat, sweatDrops, sleepSign;
    private readonly PicturePart[] sunglasses;
    private readonly Particles bits;

    public IceFilm()
    {
        AddToStage(new Diorama(TimesOfDay.Dusk, icing, sponge, 26, DrawScenery, DrawSideScenery), 0, 0);
        sun = AddProp(270, -590, c =>
        {
            c.Blur(Disc(default, 170), 70, new Color(0x90FFF0B0));
            c.Icon("sun-with-face", 0, 138, 300, shadow: 0);
        }, order: 5);
        // The sun grows in steps: .66 here, .84 in Swelter and 1 in BringLargerIce.
        sun.Scale = .66f;
        PlaceIce(smallIce, PenguinX);
        PlaceIce(largeIce, 780);
        penguin = AddAnimal("penguin", 240, PenguinX, Ground - 12, order: 30);
        zimo = AddZimo(-640, Ground + 30, order: 60);
        hammer = AddIcon("hammer", 190, -40, -110, order: 90);
        hammer.Scale = 0;
        sweat = penguin.Add(
            new PicturePart(96, -180, Light.Noon, c => c.Icon("sweat-droplets", 0, 0, 90, shadow: 0)) { Scale = 0 });
        // Unlike the penguin's sweat, these drops belong to the stage and don't follow Zimo.
        // JoinPenguin has to shrink them before he jumps.
        sweatDrops = AddIcon("sweat-droplets", 100, -180, -240, order: 90);
        sweatDrops.Scale = 0;
        sleepSign = penguin.Add(new PicturePart(60, -230, Light.Noon, c => c.Icon("zzz", 0, 0, 90, shadow: 0)));
        // The first pair is for the penguin, the larger second one for Zimo. Their order of 58
        // puts them in front of the ice.
        sunglasses = [AddIcon("sunglasses", 118, -2, -1050, order: 58), AddIcon("sunglasses", 236, 0, -900, order: 58)];
        bits = AddParticles();
    }

    /// <summary>
    /// Whatever has an order between 20 and 50 appears inside the ice: the penguin with 30, and at
    /// the end Zimo with 31.
    /// </summary>
    private void PlaceIce(IceBlock ice, float x)
    {
        AddToStage(ice.Back, x, Ground, order: 20);
        AddToStage(ice.Front, x, Ground + 12, order: 50);
    }

    private static void DrawScenery(ClayPen c)
    {
        c.Lolly(-384, -40, 400, mint);
        c.Lolly(-300, -84, 290, rose);
        c.Icon("shortcake", -140, -84, 300);
        c.Icon("cupcake", 60, -104, 220);
        c.Icon("soft-ice-cream", 384, -24, 330);
        c.Lolly(250, -110, 300, lemon);
        // Draws sprinkles as short slanted lines around each point. The first, at (-340, 90), runs
        // from (-352, 83) to (-328, 97). The four colours take turns, so eight points use each
        // colour twice.
        foreach (var (i, p) in Points("-340,90 -220,190 -40,216 330,170 390,80 60,-40 -180,-30 160,210").Index())
            c.Line(p - V(12, 7), p + V(12, 7), 12, new[] { rose, lemon, mint, sky }[i % 4]);
        c.Icon("candy", -330, 176, 80);
    }

    private static void DrawSideScenery(ClayPen c)
    {
        c.Lolly(-800, -50, 420, lemon);
        c.Icon("cupcake", -620, -60, 260);
        c.Icon("shortcake", 640, -60, 320);
        c.Lolly(820, -50, 400, mint);
        c.Lolly(520, -90, 300, rose);
        c.Icon("candy", 700, 120, 90);
    }

    protected override void BuildClip(Clip clip)
    {
        clip.MoveTo(.1f, 1, zimo, -216, Ground + 30, hop: 50, hops: 3)
            .Sound(.3f, AudioType.GAMEPLAY_Hamster_Sleep);
        clip.Pose(1.1f, zimo, ZimoPose.Ouch with { Eyes = 1, Gaze = V(12, 0), Mouth = .6f }, .15f)
            .Sound(1.1f, AudioType.GAMEPLAY_Zimo, ZimoVoice.OhNo);
        clip.ScaleTo(1.6f, .25f, hammer, 1)
            .Pose(1.6f, zimo, ZimoPose.Point);
        // The strikes start at 2, 2.45 and 2.9 seconds. Each keeps the hammer turning from .1
        // before its start to .32 after it, so a distance below .42 would make two strikes turn it
        // at once.
        for (int i = 0; i < 3; i++) Strike(clip, 2 + .45f * i, i);
        FreePenguin(clip, 3);
        Swelter(clip, 3.9f);
        BringLargerIce(clip, 5.6f);
        JoinPenguin(clip, 7.7f);
    }

    private void Strike(Clip clip, float start, int crack)
    {
        clip.RotateTo(start - .1f, .15f, hammer, -.5f)
            .RotateTo(start + .08f, .1f, hammer, .55f, Ease.In)
            .RotateTo(start + .22f, .1f, hammer, 0);
        // Sound, crack, splinters and shiver come just before the downward swing ends at .18. The
        // crack count passed on is 1, 2 and then 3.
        clip.Sound(start + .16f, AudioType.GAMEPLAY_FrostLayerSolved)
            .Call(start + .17f, () => smallIce.ShowCracks(crack + 1));
        clip.Call(start + .17f, () => bits.Burst(V(80, -60), 8, 300, 18, .5f, Materials.White, Materials.Glass));
        clip.Shake(start + .17f, .25f, penguin.Body, .05f, swings: 5);
    }

    private void FreePenguin(Clip clip, float start)
    {
        // Comes at 3.1 seconds, right after the third crack at 3.07. Both halves of the ice fade
        // at the same moment, so the burst covers their disappearance.
        clip.Call(start + .1f, () => bits.Burst(V(PenguinX, -60), 50, 700, 34, 1, Materials.White, Materials.Glass,
            sky));
        clip.Fade(start + .1f, .1f, smallIce.Back, 0)
            .Fade(start + .1f, .1f, smallIce.Front, 0);
        clip.ScaleTo(start, .2f, hammer, 0, Ease.In)
            .ScaleTo(start + .1f, .1f, sleepSign, 0, Ease.In);
        clip.Sound(start + .1f, AudioType.GAMEPLAY_Booster_Rockets_Explosion);
        clip.Pose(start + .25f, zimo, ZimoPose.Cheer, .2f)
            .Sound(start + .3f, AudioType.GAMEPLAY_Zimo, ZimoVoice.Joy);
    }

    /// <summary>The sun gets hotter, and the penguin is not grateful at all.</summary>
    private void Swelter(Clip clip, float start)
    {
        clip.ScaleTo(start, .6f, sun, .84f)
            .ScaleTo(start + .1f, .3f, sweat, 1)
            .Shake(start + .2f, .6f, penguin.Body, .08f, swings: 6);
        clip.Sound(start + .2f, AudioType.GAMEPLAY_Hamster_Angry)
            .Pose(start + .5f, zimo, ZimoPose.Stand with { Gaze = V(12, 0), Smile = .1f });
        // The penguin is off the stage at 5.55 seconds. BringLargerIce moves it again from 5.6, so
        // there is hardly any room to make this run longer.
        clip.MoveTo(start + .75f, .9f, penguin, 1060, Ground - 12, hop: 12, hops: 6)
            .ScaleTo(start + .75f, .1f, sweat, 0, Ease.In);
        clip.Pose(start + 1.2f, zimo, ZimoPose.Look)
            .Sound(start + 1.2f, AudioType.GAMEPLAY_Zimo, ZimoVoice.Hm);
    }

    /// <summary>The penguin brings a larger block of ice, and moves in.</summary>
    private void BringLargerIce(Clip clip, float start)
    {
        // Back, front and penguin share start, length and curve, so the halves stay together and
        // the penguin seems to push the block.
        clip.MoveTo(start, 1.2f, largeIce.Back, 40, Ground, curve: Ease.Out);
        clip.MoveTo(start, 1.2f, largeIce.Front, 40, Ground + 12, curve: Ease.Out);
        clip.MoveTo(start, 1.2f, penguin, 362, Ground - 12, hop: 10, hops: 7, Ease.Out)
            .Sound(start + .1f, AudioType.GAMEPLAY_Booster_Paint);
        // Jumps in after the block has stopped at 1.2. The penguin's order of 30 already puts it
        // between back and front.
        clip.MoveTo(start + 1.35f, .4f, penguin, 208, Ground - 14, hop: 130)
            .Sound(start + 1.7f, AudioType.GAMEPLAY_ZimodokuShapePlaced);
        clip.MoveTo(start + 1.8f, .3f, sunglasses[0], 208, 22, curve: Ease.In)
            .Sound(start + 2.1f, AudioType.GAMEPLAY_Worm_Tile_Done);
        // Zimo steps back while the block slides towards him.
        clip.MoveTo(start + .7f, .4f, zimo, -296, Ground + 30, hop: 40)
            .Pose(start + 1.4f, zimo, sweatingPose)
            .ScaleTo(start + 1.4f, .3f, sweatDrops, 1)
            .ScaleTo(start + 1.4f, .5f, sun, 1);
    }

    private void JoinPenguin(Clip clip, float start)
    {
        clip.Shake(start, .3f, penguin.Body, -.1f, swings: 2)
            .ScaleTo(start + .2f, .1f, sweatDrops, 0, Ease.In);
        // The crouch takes .15 and is complete when the jump begins. At that moment Zimo's order
        // drops from 60 to 31, so that he lands behind the front of the ice but in front of the
        // penguin.
        clip.Pose(start + .3f, zimo, ZimoPose.Crouch, .15f)
            .Call(start + .45f, () => zimo.Order = 31);
        clip.MoveTo(start + .45f, .5f, zimo, -44, Ground - 4, hop: 220)
            .Sound(start + .9f, AudioType.GAMEPLAY_ZimodokuShapePlaced);
        clip.Pose(start + .9f, zimo, ZimoPose.Stand with { Smile = 1, Wings = -.2f })
            .Sound(start + 1.1f, AudioType.GAMEPLAY_Zimo, ZimoVoice.Yawn);
        clip.MoveTo(start + 1.2f, .3f, sunglasses[1], -44, 44, curve: Ease.In)
            .Sound(start + 1.5f, AudioType.GAMEPLAY_Worm_Tile_Done);
    }
}
