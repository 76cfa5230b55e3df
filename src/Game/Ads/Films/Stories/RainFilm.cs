/*
 * Tells a story in the rain on a village lawn, with a cloud that chases Zimo until a solved
 * picture turns into an umbrella. The constructor places the actors, hiding the umbrella and the
 * picture's cells at scale 0 and keeping the cloud and the animals off to the sides. BuildClip
 * calls one helper per scene, in story order. The cloud and its shower are separate nodes, so a
 * scene that moves one has to move or stop the other. The umbrella isn't attached to Zimo either:
 * positions and arm poses have to be kept in step by hand.
 */
namespace Zimoweave;

/// <summary>
/// It rains on Zimo, and solving a picture of an umbrella helps. But even the cloud doesn't like to be out in the rain.
/// </summary>
public sealed class RainFilm : Film
{
    private const float Ground = 140, CloudY = -560, CellSize = 40;
    private static readonly Color
        lawn = new(0xFFBFE27C), brick = new(0xFFF2C39A), cream = new(0xFFFFF3DC), leaf = new(0xFF86CC5E),
        amber = new(0xFFFFC25C), tile = new(0xFFF0785A), violet = new(0xFF8E7BF5);
    /// <summary>
    /// Nine rows of nine characters, where # is a filled cell. FilledCells counts to 9 both ways,
    /// so a shorter row or a missing one would fail with an index out of range.
    /// </summary>
    private static readonly string[] picture =
    [
        "    #    ", "  #####  ", " ####### ", "#########", "#########",
        "    #    ", "    #    ", "  # #    ", "  ###    ",
    ];

    private readonly Zimo zimo;
    /// <summary>The cloud of the storm event. A camera scales it.</summary>
    private readonly Camera cloud;
    private readonly Shower shower;
    private readonly PicturePart umbrella;
    private readonly PicturePart[] cells;
    private readonly Actor frog, duck, hedgehog;
    private readonly Particles bits;

    /// <summary>The cloud needs this much height above the ground.</summary>
    protected override float RequiredHeight => 880;

    public RainFilm()
    {
        AddToStage(new Diorama(TimesOfDay.Mist, lawn, brick, 24, DrawScenery, DrawSideScenery), 0, 0);
        umbrella = AddProp(-220, -330, DrawUmbrella, order: 40);
        umbrella.Scale = 0;
        zimo = AddZimo(0, Ground);
        shower = AddToStage(new Shower(), 0, CloudY, order: 60);
        // The area of 300 by 200 is shown at 420 by 280, 1.4 times as large in both directions.
        // The centred pivot lets the cloud shrink around its middle later.
        cloud = AddToStage(new Camera
        {
            Width = 420, Height = 280, Pivot = Place.Center, FitArea = new Rect(0, 0, 300, 200),
            Children = [new StormCloud { Anchor = Place.TopLeft }],
        }, 760, CloudY, order: 70);
        // The query is run once and kept as an array, row by row from the top. Solve relies on
        // this order for its timing and its rising sound index.
        cells = [.. FilledCells().Select(p => AddProp(p.X, p.Y, DrawCell, order: 80))];
        foreach (var cell in cells) cell.Scale = 0;
        frog = AddAnimal("frog", 130, -620, 196, order: 55);
        duck = AddAnimal("duck", 150, 640, 190, order: 56);
        hedgehog = AddAnimal("hedgehog", 130, 760, 226, order: 57);
        bits = AddParticles();
    }

    /// <summary>
    /// Row 4, column 4 is the centre of the picture, at (-220, -530). The first filled cell, row 0
    /// and column 4, lands at (-220, -530 - 4 * 40) = (-220, -690).
    /// </summary>
    private static IEnumerable<Vector2> FilledCells() =>
        from row in Enumerable.Range(0, 9)
        from column in Enumerable.Range(0, 9)
        where picture[row][column] == '#'
        select V(-220 + (column - 4) * CellSize, -530 + (row - 4) * CellSize);

    private static void DrawCell(ClayPen c) => c.Shape(RoundRect(-18, -18, 36, 36, 9), Materials.Cell, 7);

    private static void DrawScenery(ClayPen c)
    {
        c.RoundTree(-372, -52, 330, leaf, amber);
        c.Cottage(-60, -92, 330, cream, tile);
        c.RoundTree(330, -76, 400, leaf);
        c.Fence(150, -70, 4, 74);
        c.Bush(404, 0, 100, leaf);
        foreach (var p in Points("-300,60 300,110 -110,206 140,214 -390,100")) c.Tuft(p.X, p.Y, 44, leaf.Darker());
        foreach (var p in Points("-340,170 356,160")) c.Flower(p.X, p.Y, 60, tile.Lighter());
    }

    private static void DrawSideScenery(ClayPen c)
    {
        c.RoundTree(-790, -96, 420, leaf);
        c.RoundTree(-600, -40, 300, leaf, amber);
        c.Fence(490, -60, 4, 74);
        c.RoundTree(800, -60, 380, leaf, amber);
        c.Bush(-720, 80, 120, leaf);
        c.Bush(640, 60, 100, leaf);
    }

    private static void DrawUmbrella(ClayPen c)
    {
        c.Line(Curve(V(70, 190), V(92, 220), V(66, 236), V(46, 216)), 13, Materials.Wood);  // the handle
        // Drawn after the handle to cover the joint, and before the cloth, which hides the stick's
        // upper end.
        c.Line(V(70, 190), V(20, -150), 11, Materials.Plank);  // the stick
        var cloth = Blob(
            "14,-190 130,-150 232,-32 174,-46 112,-24 58,-44 8,-22 -44,-44 -102,-26 -158,-46 -214,-34 -108,-150");
        c.Shape(cloth, violet, 22);
        // The cream panels reach beyond the cloth at the top, so they are clipped to it. The
        // violet between them remains as stripes.
        c.DrawInside(cloth, () =>
        {
            c.Shape(Blob("14,-196 74,-120 112,-10 8,-10 -4,-110"), cream, 12);
            c.Shape(Blob("14,-196 -70,-130 -102,-10 -214,-10 -130,-150"), cream, 12);
        });
        c.Ball(14, -196, 11, 11, amber, 5);
    }

    protected override void BuildClip(Clip clip)
    {
        clip.Pose(.1f, zimo, ZimoPose.Wave)
            .Sound(.3f, AudioType.GAMEPLAY_Zimo, ZimoVoice.Hello);
        // The cloud arrives at .5 + .8 = 1.3, the moment when the rain is switched on. Earlier
        // rain would fall without a cloud, since the shower already waits at x = 0.
        MoveCloud(clip, .5f, 0, .8f);
        clip.Sound(.9f, AudioType.Ravudade_Pet_RedBro, index: 0)
            .Call(1.3f, () => shower.IsRaining = true)
            .Pose(1.5f, zimo, ZimoPose.Sorry)
            .Shake(1.6f, .5f, zimo, .04f, swings: 7);
        Flee(clip, 2, -180);
        Flee(clip, 2.7f, 200);
        Solve(clip, 3.5f);
        Shelter(clip, 5.1f);
        JoinUnderUmbrella(clip, 6.3f);
        GatherAnimals(clip, 8.3f);
    }

    /// <summary>
    /// Moves the cloud and the shower with the same target and timing, so that the rain stays below
    /// the cloud.
    /// </summary>
    private void MoveCloud(Clip clip, float start, float x, float seconds = .4f) =>
        clip.MoveTo(start, seconds, cloud, x, CloudY)
            .MoveTo(start, seconds, shower, x, CloudY);

    private void Flee(Clip clip, float start, float x)
    {
        // Zimo lands after .35 seconds, and the cloud follows from .3 to .7. That is also the
        // distance between the two calls in BuildClip, so Zimo flees again just as the cloud
        // arrives.
        clip.Pose(start, zimo, ZimoPose.Ouch, .15f)
            .MoveTo(start, .35f, zimo, x, Ground, hop: 70)
            .Pose(start + .35f, zimo, ZimoPose.Stand, .15f);
        MoveCloud(clip, start + .3f, x);
        clip.Sound(start, AudioType.GAMEPLAY_Worm_Tile_Done)
            .Pose(start + .6f, zimo, ZimoPose.Sorry, .15f);
    }

    /// <summary>Zimo fills in the umbrella cell by cell, as on the board. Then it becomes a real one.</summary>
    private void Solve(Clip clip, float start)
    {
        clip.Pose(start, zimo,
            ZimoPose.Point with { LeftArm = 1.9f, RightArm = -.3f, Lean = -.05f, Gaze = V(-13, -8) });
        // Spreads the starts over 1.1 seconds, whatever the number of cells. With the 38 cells
        // here that is about .029 each: the last one starts near 1.17 and is full at 1.37, before
        // the cells start to shrink at 1.5.
        float secondsPerCell = 1.1f / cells.Length;
        foreach (var (i, cell) in cells.Index())
        {
            clip.ScaleTo(start + .1f + i * secondsPerCell, .2f, cell, 1, Ease.Back(2.5f))
                .ScaleTo(start + 1.5f, .18f, cell, 0, Ease.In);
            // A sound for every third cell keeps them apart. The index rises from 0 to 12 for 38
            // cells, and the limit of 14 would only matter from 46 cells on.
            if (i % 3 == 0) clip.Sound(start + .1f + i * secondsPerCell, AudioType.GAMEPLAY_TileFilledCorrect,
                Math.Min(14, i / 3));
        }
        clip.Sound(start + 1.45f, AudioType.GAMEPLAY_LineSolved)
            .ScaleTo(start + 1.5f, .3f, umbrella, 1, Ease.Back(2));
        // Centred on the picture, and timed with the change from cells to umbrella.
        clip.Call(start + 1.5f, () => bits.Burst(V(-220, -530), 30, 520, 24, .8f, Materials.Cell, Materials.Next,
            Materials.White));
    }

    private void Shelter(Clip clip, float start)
    {
        clip.MoveTo(start + .1f, .45f, umbrella, 36, -288, hop: 60)
            .MoveTo(start + .1f, .4f, zimo, 30, Ground, hop: 80);
        // The cloud rises by 70 to make room for the umbrella, and the shower has to rise with it.
        clip.MoveTo(start + .1f, .4f, cloud, 40, CloudY - 70)
            .MoveTo(start + .1f, .4f, shower, 40, CloudY - 70);
        // The umbrella's tip ends at -288 - 196 = -484, while the rain now starts at -630. The
        // fall has to be this short, or drops would run through the cloth.
        clip.Call(start + .4f, () => shower.FallHeight = 110)
            .Sound(start + .5f, AudioType.GAMEPLAY_ZimodokuShapePlaced);
        clip.Pose(start + .4f, zimo, ZimoPose.Cheer with { Hop = 0, LeftArm = .6f, RightArm = 1.5f }, .2f);
        clip.Sound(start + .5f, AudioType.GAMEPLAY_Zimo, ZimoVoice.Joy)
            .Shake(start + .75f, .45f, cloud, .12f, swings: 5);
    }

    /// <summary>The cloud makes itself small, and joins Zimo under the umbrella.</summary>
    private void JoinUnderUmbrella(Clip clip, float start)
    {
        // The rain stops first because the shower doesn't follow the cloud on its way.
        clip.Call(start, () => shower.IsRaining = false)
            .ScaleTo(start, .4f, cloud, .5f, Ease.InOut);
        // Two moves in a row lead around the umbrella: the cloth ends at 36 + 232 = 268, so the
        // cloud first goes out to 330 and then in below it.
        clip.MoveTo(start, .4f, cloud, 330, -440)
            .MoveTo(start + .4f, .4f, cloud, 26, -282);
        clip.Sound(start + .1f, AudioType.GAMEPLAY_Slime)
            .Pose(start + .5f, zimo, ZimoPose.Up with { Hop = 0, LeftArm = 0, Mouth = .1f });
        // The cloud has arrived at start + .8. The shower is moved and made narrow while it is
        // off, and only then switched on, so that no rain shows at the old place.
        clip.Call(start + .95f, () =>
        {
            shower.Translation = V(26, -262);
            shower.FallHeight = 140;
            shower.Spread = 60;
            shower.IsRaining = true;
        });
        clip.Sound(start + .95f, AudioType.GAMEPLAY_ShellWaterTile)
            .Sound(start + 1.2f, AudioType.HotStreak_NoMultiplier);
        // RightArm = 1.5f repeats the value from Shelter, as does the last pose in GatherAnimals.
        // Without it the arm would leave the umbrella's handle.
        clip.Pose(start + 1.25f, zimo,
            ZimoPose.Stand with { Eyes = .42f, Smile = -.25f, Feelers = -.6f, RightArm = 1.5f }, .2f);
    }

    private void GatherAnimals(Clip clip, float start)
    {
        // The three animals stop at -128, 196 and 84, within the cloth's span from -178 to 268,
        // and they start one after another.
        clip.MoveTo(start, .7f, frog, -128, 196, hop: 90, hops: 3)
            .MoveTo(start + .25f, .7f, duck, 196, 180, hop: 26, hops: 4);
        clip.MoveTo(start + .45f, .8f, hedgehog, 84, 226, hop: 14, hops: 6);
        clip.Sound(start + .1f, AudioType.GAMEPLAY_Hamster_Happy)
            .Sound(start + .7f, AudioType.Ravudade_Pet_NoseMan, index: 0);
        clip.Pose(start + 1.1f, zimo, ZimoPose.Crouch with { RightArm = 1.5f, Nod = 4 })
            .Shake(start + 1.1f, .5f, umbrella, .04f);
    }
}
