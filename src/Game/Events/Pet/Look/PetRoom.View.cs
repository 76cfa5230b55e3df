using static Zimoweave.Outlines;

namespace Zimoweave;

// How much of the room one sees, and how large.
public sealed partial class PetRoom
{
    /// <summary>Down to here lie its things, and up to here reaches a pet that has grown up.</summary>
    private const float Floor = 380, Tallest = 720;
    /// <summary>A phone shows so much of it; what has more room shows the pet larger, up to this.</summary>
    private const float Wide = 1080, Largest = 1.4f;

    /// <summary>Cards and buttons lie over its edges: the pet and its things are seen between them.</summary>
    public Insets Covered
    {
        get;
        set
        {
            if (field == value) return;                     // told whenever the popup is laid out
            field = value;
            Stale();
        }
    }

    /// <summary>Whatever its shape, the room fills the place, and the pet is in the middle of what is free.</summary>
    protected override void OnArranged()
    {
        bool isCovered = Covered != default;
        var free = Extent - Covered.Sum;
        float zoom = MathF.Min(free.X / Wide, isCovered ? Largest : 1), aside = Covered.Right - Covered.Left;
        if (isCovered) zoom = MathF.Min(zoom, free.Y / (Floor + Tallest));
        Zoom = MathF.Max(zoom, MathF.Max((Extent.X + MathF.Abs(aside)) / 2 / PetWall.HalfHall, Extent.Y / 2340));
        float half = Extent.Y / 2 / Zoom, low = Floor - half + Covered.Bottom / Zoom;
        Look = V(aside / 2 / Zoom, isCovered ? Math.Clamp(low, -170, PetWall.Bottom - half)
            : -170 - 60 * Math.Clamp(Extent.X / Extent.Y - .75f, 0, 1));
        var seen = V(Extent.X + MathF.Abs(aside), Extent.Y) / Zoom;
        chamber.Show(Rect.Create(-seen.X / 2, Look.Y - seen.Y / 2, seen.X, seen.Y));
    }
}
