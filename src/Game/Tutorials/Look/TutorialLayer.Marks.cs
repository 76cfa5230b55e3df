namespace Zimoweave;

/// <summary>
/// Everything that tutorials draw over the board. It is placed again when the window changes its size.
/// </summary>
public sealed partial class TutorialLayer
{
    /// <summary>
    /// How long the screen stays dark after a step, in seconds, so that it doesn't flash between two dark steps.
    /// </summary>
    private const float SecondsUntilBright = .12f;

    private readonly List<Action> placements = [];
    private readonly List<Func<(Rect Area, float Corner)>> lights = [];
    private (Rect Area, float Corner)[] shownLights = [];
    private readonly SpotlightImage spotlight =
        new() { StaysDark = true, Touchable = false, Active = false, Order = -1 };
    /// <summary>How many owners want the screen to be dark.</summary>
    private int darkenCount;

    /// <summary>
    /// Calls <paramref name="place"/> now, and whenever the window changes its size, until the lease ends.
    /// </summary>
    public Lease KeepPlaced(Owner owner, Action place)
    {
        place();
        placements.Add(place);
        return owner.Lease("place", () => placements.Remove(place));
    }

    /// <summary>Draws a frame. It stays until it is removed, alone or with all frames.</summary>
    public TileFrameHelper AddFrame(Func<TutorialLayer, Rect> area, Color? colour = null)
    {
        var frame = Add(new TileFrameHelper { FrameColor = colour ?? Palette.Sun });
        KeepPlaced(frame, () => frame.SetUp(area(this)));
        return frame;
    }

    // ---- light
    /// <summary>Darkens the screen until the owner ends.</summary>
    public void Darken(Owner owner)
    {
        darkenCount++;
        spotlight.Darken();
        owner.Lease("dark", () =>
        {
            darkenCount--;
            if (darkenCount == 0 && IsInTree) spotlight.Brighten(after: SecondsUntilBright);
        });
    }

    /// <summary>Keeps an area bright while the screen is dark. The light follows the area when it moves.</summary>
    public void Light(Owner owner, Func<Rect> area) => Light(owner, () =>
    {
        var litArea = area();
        litArea.Inflate(14, 14);
        return (litArea, Math.Min(48, litArea.Height / 3));
    });

    public void Light(Owner owner, Func<(Rect Area, float Corner)> light)
    {
        lights.Add(light);
        owner.Lease("light", () => lights.Remove(light));
    }

    public void Light(Owner owner, Node? node)
    {
        if (node != null) Light(owner, () => LocalArea(node.Bounds));
    }

    protected override void Update(float delta)
    {
        if (darkenCount == 0) return;  // the last lights stay until the screen is bright again
        (Rect, float)[] newLights = [.. lights.Select(light => light())];
        if (newLights.SequenceEqual(shownLights)) return;
        shownLights = newLights;
        spotlight.SetExtraSpotlights(newLights);
    }
}
