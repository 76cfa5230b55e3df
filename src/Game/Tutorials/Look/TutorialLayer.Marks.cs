namespace Zimoweave;

/// <summary>
/// Everything that tutorials draw over the board. It is placed again when the window changes its size.
/// </summary>
public sealed partial class TutorialLayer
{
    /// <summary>
    /// How long the screen stays dark after a step, in seconds. Otherwise it would flash between two dark steps.
    /// </summary>
    private const float SecondsUntilBright = .12f;

    private readonly List<Action> placements = [];
    private readonly List<Func<(Rect Area, float Corner)>> lights = [];
    private (Rect Area, float Corner)[] shownLights = [];
    private readonly SpotlightImage spotlight =
        new() { StaysDark = true, Touchable = false, Active = false, Order = -1 };
    private int darkenCount;
    private Routine? brightenRoutine;

    /// <summary>
    /// Calls <paramref name="place"/> now, and whenever the window changes its size, until the lease ends.
    /// </summary>
    public Lease KeepPlaced(Owner by, Action place)
    {
        place();
        placements.Add(place);
        return by.Lease("place", () => placements.Remove(place));
    }

    /// <summary>Draws a frame. It stays until it is removed, alone or with all frames.</summary>
    public TileFrameHelper AddFrame(Func<TutorialLayer, Rect> area, Color? color = null)
    {
        var frame = Add(new TileFrameHelper { FrameColor = color ?? Palette.Sun });
        KeepPlaced(frame, () => frame.SetUp(area(this)));
        return frame;
    }

    // ---- light
    public void Darken(Owner by)
    {
        darkenCount++;
        brightenRoutine?.End();
        spotlight.Active = true;
        by.Lease("dark", () =>
        {
            darkenCount--;
            if (darkenCount == 0 && IsInTree) brightenRoutine = Start(Brighten());
        });
    }

    private Steps Brighten()
    {
        yield return Wait.Seconds(SecondsUntilBright);
        spotlight.Active = false;
    }

    /// <summary>Keeps an area bright while the screen is dark. The light follows the area when it moves.</summary>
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
        if (darkenCount == 0) return;                        // the last lights stay until the screen is bright again
        (Rect, float)[] now = [.. lights.Select(light => light())];
        if (now.SequenceEqual(shownLights)) return;
        shownLights = now;
        spotlight.SetExtraSpotlights(now);
    }
}
