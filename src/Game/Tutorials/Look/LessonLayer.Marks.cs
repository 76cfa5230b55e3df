namespace Zimoweave;

/// <summary>What lessons draw over the board: it finds its place again when the window has another size.</summary>
public sealed partial class LessonLayer
{
    /// <summary>From one step to the next the light doesn't go on in between.</summary>
    private const float Breath = .12f;

    private readonly List<Action> placed = [];
    private readonly List<Func<(Rect Area, float Corner)>> lights = [];
    private (Rect Area, float Corner)[] lit = [];
    private readonly SpotlightImage dark = new() { StaysDark = true, Touchable = false, Active = false, Order = -1 };
    private int shades;
    private Routine? brightening;

    /// <summary>Called now, and whenever the window has another size, until it is taken back.</summary>
    public Lease Keep(Owner by, Action place)
    {
        place();
        placed.Add(place);
        return by.Lease("place", () => placed.Remove(place));
    }

    /// <summary>It stays until somebody removes it, or all frames.</summary>
    public TileFrameHelper Frame(Func<LessonLayer, Rect> area, Color? color = null)
    {
        var frame = Add(new TileFrameHelper { FrameColor = color ?? Palette.Sun });
        Keep(frame, () => frame.SetUp(area(this)));
        return frame;
    }

    // ---- light
    public void Darken(Owner by)
    {
        shades++;
        brightening?.End();
        dark.Active = true;
        by.Lease("dark", () =>
        {
            if (--shades == 0 && InTree) brightening = Start(Brighten());
        });
    }

    private Steps Brighten()
    {
        yield return Wait.Seconds(Breath);
        dark.Active = false;
    }

    /// <summary>It stands out of the dark, if there is any, wherever it goes.</summary>
    public void Light(Owner by, Func<Rect> area) => Light(by, () =>
    {
        var around = area();
        around.Inflate(14, 14);
        return (around, Math.Min(48, around.Height / 3));
    });

    public void Light(Owner by, Func<(Rect Area, float Corner)> light)
    {
        lights.Add(light);
        by.Lease("light", () => lights.Remove(light));
    }

    public void Light(Owner by, Node? thing)
    {
        if (thing != null) Light(by, () => LocalArea(thing.Bounds));
    }

    protected override void Update(float delta)
    {
        if (shades == 0) return;                        // until all is bright again the last lights are seen
        (Rect, float)[] now = [.. lights.Select(light => light())];
        if (now.SequenceEqual(lit)) return;
        dark.SetExtraSpotlights(lit = now);
    }
}
