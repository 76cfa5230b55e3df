/*
 * Paints the lake of lava behind the pillows. LavaLake puts together a still LavaView and a
 * LavaGlow that is redrawn in each Update, and adds thin cuttings of the same view around the
 * shore, which slide sideways like hot air. They take the height of the shore from
 * LavaPath.HorizonOf, as the pillows do, so everything meets at one horizon. The strips fit only
 * one size of the lake, so Update cuts them anew when the size changes, before it moves them. The
 * glow keeps nothing but a clock: its waves, bubbles and sparks are calculated from the time and
 * their numbers.
 */
using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>A lake of lava beneath a mountain that dozes. The air over it shimmers.</summary>
public sealed class LavaLake : Node
{
    /// <summary>
    /// Above and Below are measured from the horizon. (120 + 150) / 8 is 33.75, which is cut to 33
    /// strips, so they end 144 below it.
    /// </summary>
    private const float Strip = 8, Above = 120, Below = 150;
    private Node[] strips = [];
    /// <summary>
    /// The size for which the strips were cut. It starts at zero, so the first Update with a real
    /// size cuts them.
    /// </summary>
    private Vector2 cutFor;
    private float time;

    private readonly bool awake;

    public LavaLake(bool awake = false)
    {
        (this.awake, Width, Height, Touchable, Clips) = (awake, Length.Fill, Length.Fill, false, true);
        Children = [new LavaView(awake), new LavaGlow()];
    }

    protected override void Update(float delta)
    {
        if (cutFor != Extent) Cut();
        time += delta;
        for (int i = 0; i < strips.Length; i++)
        {
            // The outer strips hardly move, so no step shows against the still picture: of 33
            // strips the first gets a sine of .09, and the middle one, i = 16, gets 1. The full 7
            // is reached from a height of 2100.
            float strength = MathF.Min(7, cutFor.Y / 300) * MathF.Sin(MathF.PI * (i + 1) / (strips.Length + 1));
            float sway = MathF.Sin(time * 3.1f + i * .55f) * MathF.Sin(i * .21f + time);
            strips[i].Children[0].Shift = new(strength * sway, 0);
        }
    }

    /// <summary>The air over the shore lies in thin strips that slide to and fro; all show one picture.</summary>
    private void Cut()
    {
        cutFor = Extent;
        foreach (var old in strips) old.Remove();
        float top = LavaPath.HorizonOf(cutFor.Y) - Above;
        strips = [.. Enumerable.Range(0, (int)((Above + Below) / Strip)).Select(i => Add(StripAt(top + i * Strip), 1))];
    }

    /// <summary>
    /// The view inside is moved up by top, so that it lines up with the whole picture. It needs the
    /// size of the lake: with Length.Fill it would calculate its horizon from a height of 8.
    /// </summary>
    private Node StripAt(float top) => new()
    {
        Anchor = Place.TopLeft, Offset = new(0, top), Width = Length.Fill, Height = Strip, Clips = true,
        Children = [new LavaView(awake) { Anchor = Place.TopLeft, Offset = new(0, -top), Width = cutFor.X, Height = cutFor.Y }],
    };
}

/// <summary>What of it stands still.</summary>
public sealed class LavaView : Node
{
    private readonly bool awake;
    private static readonly Fill dusk = new(new(0xFF6B5BD0), new(0xFFB07BE0), new(0xFFFF9FB0), new(0xFFFFD9A0));
    private static readonly Fill lava = new(new(0xFFFFDD7E), new(0xFFFFA94F), new(0xFFFB7F45), new(0xFFEB5D42));
    private static readonly Color rock = new(0xFF8A5FB4), hill = new(0xFFA874C4), ink = new(0xFF4A3070);
    private static readonly Color cream = new(0xFFFFB04A);

    public LavaView(bool awake) =>
        (this.awake, Width, Height, Touchable) = (awake, Length.Fill, Length.Fill, false);

    protected override object? PaintKey => awake;
    protected override void Paint(Pen pen)
    {
        // HorizonOf returns less than 240 for scenes lower than 1200 and at least 402 for others,
        // so 300 tells them apart. A height of 1000 gives a shore of 200 and a size of 200 / 380,
        // about .53.
        float w = Extent.X, h = Extent.Y, shore = LavaPath.HorizonOf(h), size = MathF.Min(1, shore / (shore < 300 ? 380 : 780));
        pen.Box(new Rect(-20, 0, w + 20, shore + 4), 0, dusk);
        var clay = new Clay(pen, Light.Noon);
        clay.Blur(Disc(V(w / 2, shore - 330 * size), 300 * size), 70, new Color(0x70FFE9A8));
        clay.Form(Curve(V(-80, shore + 60), V(-60, shore - 90), V(w * .18f, shore - 170 * size),
            V(w * .36f, shore - 40), V(w * .4f, shore + 60)), hill, 20, fall: .2f);
        clay.Form(Curve(V(w * .6f, shore + 60), V(w * .66f, shore - 50), V(w * .84f, shore - 190 * size),
            V(w + 60, shore - 80), V(w + 80, shore + 60)), hill, 20, fall: .2f);
        clay.Stand(w / 2, shore + 16, 100 * size, () => Mountain(clay));
        // Must come after the hills and the mountain, because it covers their feet, which reach
        // below the shore.
        pen.Box(new Rect(-20, shore, w + 20, h), 0, lava);
        for (int i = 0; i < 9; i++)                                     // banks of foam along the shore
            clay.Flat(Oval(w * (i + .5f) / 9, shore + 2, w * .075f, 11 + i * 5 % 7), new(0xFFFFEBB0));
    }

    /// <summary>It sleeps, and a little runs down its chin. Only a winner wakes it.</summary>
    private void Mountain(Clay clay)
    {
        clay.Form(Blob(V(-104, -340), V(-60, -352), V(0, -346), V(60, -352), V(104, -340), V(170, -190), V(300, 10),
            V(0, 40), V(-300, 10), V(-170, -190)), rock, 30);
        clay.Form(Union([Oval(0, -338, 106, 26), Slab(-88, -340, 44, 96, 22), Slab(-30, -340, 52, 150, 26),
            Slab(40, -340, 46, 78, 23)]), cream, 12);
        clay.Flat(Oval(0, -342, 82, 15), new(0xFFFFE08A));
        foreach (float side in (float[])[-1, 1])
        {
            // y grows downwards: awake, the middle of the bow lies above its ends at -190; asleep,
            // it hangs below them.
            float lid = awake ? -206 : -172;
            clay.Line(Bow(V(side * 60 - 22, -190), V(side * 60, lid), V(side * 60 + 22, -190)), 9, ink);
            clay.Blur(Oval(side * 92, -160, 22, 13), 7, new Color(0xB0FF8FA8));
        }
        if (awake) clay.Flat(Blob(V(-34, -164), V(0, -158), V(34, -164), V(0, -124)), ink);
        else clay.Flat(Oval(0, -152, 12, 15), ink);
    }
}

/// <summary>Light that drifts over the lava, bubbles, and sparks that rise.</summary>
public sealed class LavaGlow : Node
{
    private const int Waves = 26, Bubbles = 9, Sparks = 16;
    private static readonly Color wave = new(0x48FFF0B0), skin = new(0xFFFFC163), gleam = new(0xC0FFF3C8);
    private static readonly Color spark = new(0xFFFFE58A);
    private float time;

    public LavaGlow() => (Width, Height, Touchable) = (Length.Fill, Length.Fill, false);

    protected override void Update(float delta)
    {
        time += delta;
        Redraw();
    }

    /// <summary>A number between 0 and 1 that is always the same for the same thing.</summary>
    private static float Some(int i, int of) => (i * .61803f + of * .37f) % 1;

    protected override void Draw(Pen pen)
    {
        float shore = LavaPath.HorizonOf(Extent.Y), deep = Extent.Y - shore;
        for (int i = 0; i < Waves; i++)
        {
            // near runs from 0 at the shore to 1 in front in about 83 seconds. Its square crowds
            // the distant waves: .5 is only a quarter of the way down. At 1 the middle of the wave
            // is 14 below the lake and its half height 7.84, so the leap back to the shore isn't
            // seen.
            float near = (Some(i, 1) + time * .012f) % 1, size = .12f + near;
            float x = Some(i, 2) * Extent.X + 40 * MathF.Sin(time * .5f + i), y = shore + 14 + deep * near * near;
            float half = (60 + 90 * Some(i, 3)) * size;
            pen.Box(new Rect(x - half, y - 7 * size, x + half, y + 7 * size), 7 * size, wave);
        }
        for (int i = 0; i < Bubbles; i++) Bubble(pen, i, shore, deep);
        for (int i = 0; i < Sparks; i++)
        {
            float up = (time * (.05f + .05f * Some(i, 4)) + Some(i, 5)) % 1;
            var at = V(Some(i, 6) * Extent.X + 50 * MathF.Sin(time + i * 2), shore + deep * .8f - up * Extent.Y * .6f);
            // The sine is 0 at both ends of the way, so a spark has faded before it starts again
            // below.
            pen.Circle(at, 3 + 4 * Some(i, 7), spark.Fade(MathF.Sin(up * MathF.PI)));
        }
    }

    /// <summary>It swells, and pops into a ring.</summary>
    private void Bubble(Pen pen, int i, float shore, float deep)
    {
        // A life lasts 1 / .22, about 4.5 seconds. Some(i, 8) shifts the lives, so that the
        // bubbles don't pop together.
        float turn = time * .22f + Some(i, 8), age = turn % 1;
        // The whole part of turn counts the lives. The place and the full size depend on born
        // alone, so they hold for one life and change with the next.
        int born = (int)turn * 7 + i;
        float near = Some(born, 9), size = (14 + 26 * near) * MathF.Min(1, age * 1.6f);
        var at = V(Some(born, 10) * Extent.X, shore + 30 + deep * .92f * near);
        if (age < .8f)
        {
            pen.Circle(at, size, skin);
            pen.Circle(at - V(size, size) * .32f, size * .26f, gleam);
        }
        else
        {
            // gone runs from 0 to 1 in the last fifth of a life: at age .9 it is .5, so the ring
            // is 1.5 times as wide as the bubble and half faded.
            float gone = (age - .8f) * 5, wide = size * (1 + gone);
            pen.Edge(new Rect(at.X - wide, at.Y - wide * .5f, at.X + wide, at.Y + wide * .5f), wide * .5f, 5,
                skin.Fade(1 - gone));
        }
    }
}
