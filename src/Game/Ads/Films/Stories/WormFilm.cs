/*
 * Shows a worm courting its own tail, which sticks out of a second hole. The constructor layers
 * the worm between the dark holes in the scenery and their front rims, and hides the flower, the
 * exclamation mark and the hearts until they are needed. BuildClip drives the worm through its
 * HeadHeight, TailHeight and Lean values, using small helpers that return the clip for chaining.
 * PullTail is the turning point, where both ends move against each other, and it leaves them at
 * their resting heights for the last scene.
 */
namespace Zimoweave;

/// <summary>A worm falls in love with somebody who wears a bow. Zimo knows that it is the worm's own tail.</summary>
public sealed class WormFilm : Film
{
    /// <summary>
    /// Taken from the worm, so that the holes and their rims stay where the worm's ends come out.
    /// </summary>
    private const float Left = LongWorm.Left, Right = LongWorm.Right, Ground = LongWorm.Ground;
    private static readonly Color
        lawn = new(0xFFA4E287), wall = new(0xFFF3D3DC), earth = new(0xFFB98262), rose = new(0xFFFF7FA0),
        leaf = new(0xFF74CE74), lilac = new(0xFFB79BF5), cream = new(0xFFFFF6EA), yellow = new(0xFFFFD25E);

    private readonly Zimo zimo;
    private readonly LongWorm worm;
    private readonly PicturePart flower, exclamationMark;
    private readonly PicturePart[] hearts;

    public WormFilm()
    {
        AddToStage(new Diorama(TimesOfDay.Morning, lawn, wall, 24, DrawScenery, DrawSideScenery), 0, 0);
        AddMovingProp(-250, -438, Moves.Spin(14), c => c.Sails(190, cream), order: 2);
        worm = AddToStage(new LongWorm(), 0, 0, order: 30);
        // The rims have order 40, in front of the worm at 30, while the holes themselves belong to
        // the scenery behind it. This makes the worm seem to rise out of the ground.
        foreach (float x in (float[])[Left, Right]) AddProp(x, Ground, DrawHoleRim, order: 40);
        zimo = AddZimo(0, 196, order: 60);
        flower = AddIcon("tulip", 130, Left, -160, order: 45);
        exclamationMark = AddIcon("red-exclamation-mark", 130, -60, -330, order: 80);
        // Each heart is used once: the three calls of ShowHearts take 0 to 1, then 2, then 3 to 5.
        // Another call needs more hearts here. The sizes repeat as 74, 88 and 102.
        hearts = [.. Enumerable.Range(0, 6).Select(i => AddIcon("red-heart", 74 + i % 3 * 14, 0, 0, order: 80))];
        flower.Scale = 0;
        exclamationMark.Scale = 0;
        foreach (var heart in hearts) heart.Opacity = 0;
    }

    private static void DrawScenery(ClayPen c)
    {
        c.RoundTree(-396, -40, 320, new(0xFFFFB3CB));
        c.Windmill(-250, -84, 620, rose);
        c.RoseArch(60, -112, 330, leaf, rose);
        c.RoundTree(310, -92, 420, leaf, yellow);
        c.Bush(404, -20, 110, leaf);
        foreach (var p in Points("-120,200 110,210 -390,110 396,120 0,-60")) c.Tuft(p.X, p.Y, 44, leaf);
        // Six places share four colours, so the fifth flower is rose again and the sixth lilac.
        foreach (var (i, p) in Points("-330,190 -60,216 330,190 190,-60 -120,-70 60,190").Index())
            c.Flower(p.X, p.Y, 62, new[] { rose, lilac, yellow, cream }[i % 4]);
        foreach (float x in (float[])[Left, Right])
        {
            c.Ball(x, Ground, 96, 38, earth, 10);
            c.Flat(Oval(x, Ground - 4, 66, 22), earth.Darker().Darker());
        }
    }

    private static void DrawSideScenery(ClayPen c)
    {
        c.RoundTree(-780, -70, 420, leaf, yellow);
        c.RoundTree(-590, -60, 300, new(0xFFFFB3CB));
        c.Bush(-680, 90, 110, leaf);
        c.RoundTree(600, -90, 340, new(0xFFFFB3CB));
        c.RoundTree(800, -40, 400, leaf);
        c.Flower(620, 110, 70, lilac);
    }

    /// <summary>Draws the front edge of a hole. The worm comes out behind it.</summary>
    private static void DrawHoleRim(ClayPen c) =>
        c.Shape(Blob("-96,0 -66,-2 -40,12 0,18 40,12 66,-2 96,0 74,34 0,46 -74,34"), earth, 10);

    protected override void BuildClip(Clip clip)
    {
        clip.Pose(0, zimo, ZimoPose.Stand, 0);
        RaiseHead(clip, .4f, .5f, 210)
            .Sound(.4f, AudioType.GAMEPLAY_Worm_Tile);
        RaiseTail(clip, 1.2f, .5f, 190)
            .Sound(1.2f, AudioType.GAMEPLAY_Worm_Tile);
        clip.Pose(1.3f, zimo, ZimoPose.Look with { Lean = 0 });
        ShowHearts(clip, 1.9f, 0, 2, Left + 40, -230);
        clip.Sound(1.9f, AudioType.LevelFailed_ExtraLife);

        // The head dips almost out of sight, and the flower grows as it comes up again, as if the
        // worm had fetched it.
        RaiseHead(clip, 2.6f, .3f, 20);
        RaiseHead(clip, 3.1f, .4f, 220)
            .ScaleTo(3.15f, .3f, flower, 1)
            .Sound(3.1f, AudioType.GAMEPLAY_Bubble_Tile_Land);
        // Copies the mouth's position on each tick, so the flower goes along while the head rises
        // and leans. It ends at 4.9, before the head swings back at 4.95, so the flower shrinks
        // next to the tail.
        clip.Track(3.1f, 4.9f, _ => flower.Translation = worm.MouthPosition, Ease.Linear);
        LeanHead(clip, 3.8f, .9f, 1)
            .Pose(3.7f, zimo, ZimoPose.Crouch with { Hop = 0, Nod = 10 });
        clip.Sound(4.65f, AudioType.GAMEPLAY_Bubble_Tile);
        ShowHearts(clip, 4.65f, 2, 1, Right - 30, -200);

        LeanHead(clip, 4.95f, .2f, 0)
            .ScaleTo(4.9f, .15f, flower, 0, Ease.In);
        clip.Call(4.95f, () => exclamationMark.Translation = V(Left + 110, -250))
            .ScaleTo(4.95f, .25f, exclamationMark, 1)
            .ScaleTo(5.7f, .15f, exclamationMark, 0, Ease.In);
        clip.Sound(4.95f, AudioType.GAMEPLAY_Hamster_Blink)
            .Call(4.95f, () => worm.IsPuzzled = true);
        PullTail(clip, 5.7f);
        // The second pull in PullTail is over at 5.7 + .6 + .85 + .7 = 7.85, so Zimo lets go only
        // after the worm is at rest.
        clip.MoveTo(8, .3f, zimo, 0, 196, hop: 40)
            .Pose(8.3f, zimo, ZimoPose.Crouch with { Hop = 0 })
            .Call(8.3f, () => worm.IsPuzzled = false);
        clip.Sound(8.3f, AudioType.GAMEPLAY_Hamster_Happy);
        LeanHead(clip, 8.5f, .7f, 1)
            .Sound(9.1f, AudioType.LevelFailed_ExtraLife);
        ShowHearts(clip, 9.05f, 3, 3, Right - 60, -220);
    }

    /// <summary>
    /// The height is a target, not a change: 20 lowers a head that stands at 210. OutBack goes
    /// slightly past the target before it settles.
    /// </summary>
    private Clip RaiseHead(Clip clip, float start, float seconds, float height) =>
        clip.AnimateValue(start, seconds, () => worm.HeadHeight, value => worm.HeadHeight = value, height,
            Ease.OutBack);

    private Clip RaiseTail(Clip clip, float start, float seconds, float height) =>
        clip.AnimateValue(start, seconds, () => worm.TailHeight, value => worm.TailHeight = value, height,
            Ease.OutBack);

    /// <summary>Bends the head towards the tail. At 1 it has reached the tail.</summary>
    private Clip LeanHead(Clip clip, float start, float seconds, float lean) =>
        clip.AnimateValue(start, seconds, () => worm.Lean, value => worm.Lean = value, lean, Ease.InOut);

    private void ShowHearts(Clip clip, float start, int first, int count, float x, float y)
    {
        for (int i = first; i < first + count; i++)
        {
            // A variable of its own for each round, so that the delayed call below places the
            // right heart.
            var heart = hearts[i];
            // Hearts follow each other by .22 seconds and 54 in width. For three hearts from 9.05,
            // the starts are 9.05, 9.27 and 9.49, with offsets 0, 54 and 108.
            float heartStart = start + (i - first) * .22f, offset = (i - first) * 54;
            clip.Call(heartStart, () => heart.Translation = V(x + offset, y))
                .Fade(heartStart, .1f, heart, 1);
            // The move starts a moment after the call that places the heart, so it begins from
            // there. The factor 1.4 spreads the row on its way up: the third heart drifts from 108
            // to 151.
            clip.MoveTo(heartStart + .02f, .9f, heart, x + offset * 1.4f, y - 170, curve: Ease.Out)
                .Fade(heartStart + .6f, .3f, heart, 0);
        }
    }

    /// <summary>Zimo pulls at one end of the worm, and the other end goes down.</summary>
    private void PullTail(Clip clip, float start)
    {
        clip.MoveTo(start, .35f, zimo, 64, 150, hop: 60)
            .Pose(start + .2f, zimo, ZimoPose.Point with { Wings = .2f }, .2f);
        for (int i = 0; i < 2; i++)
        {
            // Zimo needs .35 seconds to get to the tail, so the first pull waits for .6. One pull
            // with its release takes .7, which fits into the .85 between the rounds.
            float pullStart = start + .6f + i * .85f;
            RaiseTail(clip, pullStart, .4f, 350);
            RaiseHead(clip, pullStart, .4f, 44);
            clip.Sound(pullStart, AudioType.GAMEPLAY_Slime)
                .Pose(pullStart, zimo, ZimoPose.Point with { Hop = 24, RightArm = 1.9f, Wings = .4f }, .3f);
            // The release returns to 190 and 210, the heights set at the start of BuildClip. The
            // scene after this one counts on them.
            RaiseTail(clip, pullStart + .5f, .2f, 190);
            RaiseHead(clip, pullStart + .5f, .2f, 210)
                .Sound(pullStart + .5f, AudioType.GAMEPLAY_Worm_Tile_Done)
                .Pose(pullStart + .5f, zimo, ZimoPose.Point with { Wings = .2f }, .15f);
        }
    }
}
