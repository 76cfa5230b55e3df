using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>
/// The picture of a place in three layers: what is far stands in the haze above the board, the middle is seen beside it
/// on wide screens, what is near fills the lower corners. Behind Zimo and the buttons the ground stays plain.
/// </summary>
internal abstract class Landscape
{
    private static readonly Dictionary<string, Func<Landscape>> grounds = new()
    {
        ["meadow"] = () => new Meadow(), ["snow"] = () => new Snowfield(), ["desert"] = () => new Desert(),
        ["beach"] = () => new Beach(), ["reef"] = () => new SeaFloor(), ["stage"] = () => new ShowStage(),
        ["kitchen"] = () => new CookingPlace(),
    };

    /// <summary>From here on there is something to be seen beside a board.</summary>
    private const float Broad = 1300;
    private const float FarAir = .26f;

    protected Clay c = null!;
    protected Scenery look = null!;
    protected float Wide, Horizon, Foot;
    private bool isBare, isOpen;
    private readonly Random chance = new(7);

    /// <param name="isOpen">No board stands before it: the landmarks come into the middle.</param>
    public static void Paint(SKCanvas canvas, Scenery look, Vector2 size, float horizon, bool isBare, bool isOpen)
    {
        var place = grounds.GetValueOrDefault(look.Ground, grounds["meadow"])();
        look.Sky[0].ToHsl(out _, out _, out float bright);
        var light = bright < 45 ? Hours.Night.Light : Light.Noon;
        (place.c, place.look, place.Wide, place.Horizon, place.Foot, place.isBare, place.isOpen, place.dark) =
            (new Clay(canvas, light), look, size.X, horizon, size.Y, isBare, isOpen, bright < 45 ? .16f : 0);
        place.Paint();
    }

    /// <summary>What is near isn't quite as bright at night.</summary>
    private float dark;
    protected bool IsWide => Wide > Broad;
    /// <summary>The colour in which far things fade.</summary>
    protected virtual Color Haze => look.Sky[(look.Sky.Length - 1) / 2].Mix(look.Sky[look.Sky.Length / 2], .45f);

    protected abstract void Far();
    /// <summary>Behind the board, and beside it.</summary>
    protected virtual void Middle() { }
    protected abstract void Near();
    /// <summary>Where the landmarks stand.</summary>
    protected abstract float FarGround(float x);
    /// <summary>How much of the sky is hidden at each side.</summary>
    protected virtual float Frame => 0;
    /// <summary>What grows in front grows beside that landmark, too.</summary>
    protected virtual bool IsGrown(int side) => true;

    private void Paint()
    {
        Sky();
        Float();
        Far();
        Landmarks();
        Middle();
        Near();
        if (IsWide) Beside();
        if (!isBare) Corners();
    }

    protected virtual void Sky()
    {
        // The palest part is narrow: before it Zimo's white head would be lost.
        using var shader = SKShader.CreateLinearGradient(new(0, 0), new(0, Horizon + 40), look.Sky,
            [.. look.Sky.Select((_, i) => MathF.Pow(i / (look.Sky.Length - 1f), .45f))], SKShaderTileMode.Clamp);
        using var air = new SKPaint { Shader = shader };
        c.Canvas.DrawRect(new Rect(0, 0, Wide, Foot), air);
        Glow(V(Wide * .12f, 40), 700, look.Cloud.Fade(dark > 0 ? .2f : .42f));
    }

    /// <summary>Light that ends in nothing: as soft as a blur, and cheap at any size.</summary>
    protected void Glow(Vector2 at, float radius, Color colour)
    {
        using var shader = SKShader.CreateRadialGradient(new(at.X, at.Y), radius, [colour, colour.Fade(0)],
            SKShaderTileMode.Clamp);
        using var light = new SKPaint { Shader = shader };
        c.Canvas.DrawRect(new Rect(at.X - radius, at.Y - radius, at.X + radius, at.Y + radius), light);
    }

    /// <summary>What floats keeps clear of Zimo, and of what lies along the upper edge.</summary>
    private void Float()
    {
        float top = Wide > 1800 ? 40 : 170, room = Horizon - top, small = MathF.Min(1, room / 500);
        (float X, float Y, float Size)[] at =
            [(Wide - 96 - Frame, .36f, 250), (104 + Frame, .27f, 240), (Wide - 300, .16f, 130)];
        foreach (var (name, (x, y, size)) in look.Floats.Zip(at).Take(small < 1 ? 2 : 3))
            c.Floating(name, V(x, top + 40 * (1 - small) + room * y * small), size * small, look);
    }

    protected float LandmarkX(int side)
    {
        float inwards = (isOpen ? 330 : 128) + Frame * .5f + (Wide - 1080) * .16f;
        return side == 0 ? inwards : Wide - inwards;
    }

    /// <summary>Each with two little ones of what grows in front: one sees how far away it is.</summary>
    private void Landmarks()
    {
        for (int i = 0; i < 2 && i < look.Horizon.Length; i++)
        {
            float x = LandmarkX(i), aside = i == 0 ? -1 : 1;
            if (IsGrown(i)) Grown(x + aside * 108, -6, 112);
            Stand(look.Horizon[i], x, FarGround(x) + 12, 200, FarAir);
            if (IsGrown(i)) Grown(x - aside * 104, 22, 84);

            void Grown(float x, float down, float size) =>
                Stand((i == 0 ? look.Left : look.Right)[0], x, FarGround(x) + down, size, FarAir);
        }
    }

    /// <summary>Puts a thing there, behind so much air.</summary>
    private void Stand(string name, float x, float y, float size, float air = 0)
    {
        if (air > 0) c.Canvas.SaveLayer(new Rect(x - size, y - size * 1.3f, x + size, y + size * .4f), null);
        c.Thing(name, x, y, size);
        if (air == 0) return;
        c.Canvas.DrawColor(Haze.Fade(air), SKBlendMode.SrcATop);
        c.Canvas.Restore();
    }

    /// <summary>A wide screen shows what a board hides on a phone.</summary>
    private void Beside()
    {
        // From the edge, how far down the ground, size; the hindmost first.
        (float X, float Down, float Size)[] at = [(440, .20f, 200), (88, .27f, 250), (318, .41f, 290)];
        float room = (Wide - 1200) / 2 - 10;
        for (int i = 0; i < room / 28; i++)
        {
            float aside = chance.NextSingle() * room, down = .24f + chance.NextSingle() * .6f;
            Grow(V(i % 2 == 0 ? aside : Wide - aside, Horizon + (Foot - Horizon) * down), i);
        }
        for (int i = 0; i < at.Length; i++)
        {
            var (x, down, size) = at[i];
            if (x > room || !IsGrown(0)) continue;
            string left = look.Left[0], right = look.Right[0];
            if (i == 0) (left, right) = (right, left);                               // a wood is mixed
            float y = Horizon + (Foot - Horizon) * down;
            Stand(left, x, y, size, .1f + dark);
            Stand(right, Wide - x * .93f, y + 26, size, .1f + dark);
        }
    }

    private void Corners()
    {
        // From the edge, above the foot, size; the hindmost first.
        (float X, float Up, float Size)[] at = [(92, 172, 300), (178, 94, 158), (58, 28, 172)];
        float grown = IsWide ? MathF.Min(1.7f, (Wide - 1010) / 500) : 1;              // beside the row of buttons
        for (int i = 0; i < 12; i++)
        {
            float aside = (20 + chance.NextSingle() * 215) * grown, up = (14 + chance.NextSingle() * 320) * grown;
            Grow(V(i % 2 == 0 ? aside : Wide - aside, Foot - up), i);
        }
        foreach (var (name, (x, up, size)) in look.Left.Zip(at)) Put(name, x * grown, up * grown, size * grown);
        foreach (var (name, (x, up, size)) in look.Right.Zip(at))
            Put(name, Wide - x * .96f * grown, (up - 14) * grown, size * grown);

        void Put(string name, float x, float up, float size)
        {
            if (size > 250 * grown) Bed(V(x, Foot - up), size);
            Stand(name, x, Foot - up, size, dark);
        }
    }

    /// <summary>On what the large thing in a corner stands.</summary>
    protected virtual void Bed(Vector2 at, float size) { }

    /// <summary>What covers the ground in the corners.</summary>
    protected virtual void Grow(Vector2 at, int i) { }

    // ---- ground

    /// <summary>A hill: light along its crest, richer downwards, and its shade on what lies behind.</summary>
    /// <param name="deep">So far down its colour changes.</param>
    /// <param name="until">What lies below is covered anyway.</param>
    protected void Hill(HillLine hill, Color crest, Color below, float deep, float shine = .6f, float until = 0)
    {
        hill.Glide(c.Canvas, below.Deep().Mix(c.Light.Shade, .25f).Fade(.26f), -54, 4);
        using var body = hill.Body(until > 0 ? until : Foot + 4);
        using var shader = SKShader.CreateLinearGradient(new(0, hill.Top), new(0, hill.Y + deep), [crest, below],
            SKShaderTileMode.Clamp);
        using var fill = new SKPaint { IsAntialias = true, Shader = shader };
        c.Canvas.DrawPath(body, fill);
        hill.Glide(c.Canvas, crest.Bright().Fade(shine * .9f), 66, 3);
        hill.Glide(c.Canvas, crest.Bright().Fade(shine), 13, 2);
    }
}
