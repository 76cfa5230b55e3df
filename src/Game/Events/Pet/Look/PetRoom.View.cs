using static Zimoweave.Outlines;

namespace Zimoweave;

// Which part of the room is visible, and how large.
public sealed partial class PetRoom
{
    /// <summary>How far down the pet's things lie, and how high a grown-up pet reaches.</summary>
    private const float ThingsDepth = 380, MaxPetHeight = 720;
    /// <summary>The width of the room on a phone, and the largest scale in windows with more space.</summary>
    private const float PhoneWidth = 1080, MaxZoom = 1.4f;

    /// <summary>
    /// The edges of the room that are hidden by cards and buttons. The pet and its things are shown between them.
    /// </summary>
    public Insets CoveredEdges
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
        bool isCovered = CoveredEdges != default;
        var freeArea = ActualSize - CoveredEdges.Sum;
        float sideways = CoveredEdges.Right - CoveredEdges.Left, widthToFill = ActualSize.X + MathF.Abs(sideways);
        float zoom = MathF.Min(freeArea.X / PhoneWidth, isCovered ? MaxZoom : 1);
        if (isCovered) zoom = MathF.Min(zoom, freeArea.Y / (ThingsDepth + MaxPetHeight));
        float minZoom = MathF.Max(widthToFill / 2 / PetRoomPainting.MaxHalfWidth, ActualSize.Y / 2340);
        Zoom = MathF.Max(zoom, minZoom);

        float halfHeight = ActualSize.Y / 2 / Zoom, lowestY = ThingsDepth - halfHeight + CoveredEdges.Bottom / Zoom;
        float targetY = isCovered ? Math.Clamp(lowestY, -170, PetRoomPainting.Bottom - halfHeight)
            : -170 - 60 * Math.Clamp(ActualSize.X / ActualSize.Y - .75f, 0, 1);
        Target = V(sideways / 2 / Zoom, targetY);
        var visibleSize = V(widthToFill, ActualSize.Y) / Zoom;
        backdrop.ShowArea(Rect.Create(-visibleSize.X / 2, Target.Y - visibleSize.Y / 2, visibleSize.X, visibleSize.Y));
    }
}
