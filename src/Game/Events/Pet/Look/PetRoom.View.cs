using static Zimoweave.Outlines;

namespace Zimoweave;

// Which part of the room is visible, and how large.
public sealed partial class PetRoom
{
    /// <summary>How far down the pet's things lie, and how high a grown-up pet reaches.</summary>
    private const float Floor = 380, Tallest = 720;
    /// <summary>The width of the room on a phone, and the largest scale in windows with more space.</summary>
    private const float Wide = 1080, Largest = 1.4f;

    /// <summary>
    /// The edges of the room that are hidden by cards and buttons. The pet and its things are shown between them.
    /// </summary>
    public Insets Covered
    {
        get;
        set
        {
            if (field == value) return;                     // set again whenever the popup is laid out
            field = value;
            InvalidateLayout();
        }
    }

    /// <summary>
    /// Fills the whole area with the room, whatever its shape is, and puts the pet in the middle of the part that isn't
    /// covered.
    /// </summary>
    protected override void OnArranged()
    {
        bool isCovered = Covered != default;
        var free = ActualSize - Covered.Sum;
        float zoom = MathF.Min(free.X / Wide, isCovered ? Largest : 1), aside = Covered.Right - Covered.Left;
        if (isCovered) zoom = MathF.Min(zoom, free.Y / (Floor + Tallest));
        Zoom = MathF.Max(zoom,
            MathF.Max((ActualSize.X + MathF.Abs(aside)) / 2 / PetRoomPainting.HalfHall, ActualSize.Y / 2340));
        float half = ActualSize.Y / 2 / Zoom, low = Floor - half + Covered.Bottom / Zoom;
        Target = V(aside / 2 / Zoom, isCovered ? Math.Clamp(low, -170, PetRoomPainting.Bottom - half)
            : -170 - 60 * Math.Clamp(ActualSize.X / ActualSize.Y - .75f, 0, 1));
        var seen = V(ActualSize.X + MathF.Abs(aside), ActualSize.Y) / Zoom;
        chamber.Show(Rect.Create(-seen.X / 2, Target.Y - seen.Y / 2, seen.X, seen.Y));
    }
}
