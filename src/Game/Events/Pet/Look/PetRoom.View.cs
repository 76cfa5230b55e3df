namespace Zimoweave;

// Which part of the room is visible, and how large.
public sealed partial class PetRoom
{
    /// <summary>How far down the pet's things lie, and how high a grown-up pet reaches.</summary>
    private const float ThingsDepth = 380, MaxPetHeight = 720;
    /// <summary>The width of the room on a phone, and the largest scale in windows with more space.</summary>
    private const float PhoneWidth = 1080, MaxZoom = 1.4f;
    /// <summary>The height of the room that can be shown, and the usual middle of the view.</summary>
    private const float MaxVisibleHeight = 2340, UsualTargetY = -170;

    /// <summary>
    /// The edges of the room that are hidden by cards and buttons. The pet and its things are shown between them.
    /// </summary>
    public Insets CoveredEdges
    {
        get;
        set
        {
            if (field == value) return;  // set again whenever the popup is laid out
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
        // If the pet isn't in the middle of the screen, the room must reach further to one side.
        float shift = CoveredEdges.Right - CoveredEdges.Left, widthToFill = ActualSize.X + MathF.Abs(shift);
        float zoom = MathF.Min(freeArea.X / PhoneWidth, isCovered ? MaxZoom : 1);
        if (isCovered) zoom = MathF.Min(zoom, freeArea.Y / (ThingsDepth + MaxPetHeight));
        float minZoom = MathF.Max(widthToFill / 2 / PetRoomPainter.MaxHalfWidth, ActualSize.Y / MaxVisibleHeight);
        Zoom = MathF.Max(zoom, minZoom);
        Target = V(shift / 2 / Zoom, isCovered ? GetTargetYAboveCards() : GetUsualTargetY());
        var visibleSize = V(widthToFill, ActualSize.Y) / Zoom;
        backdrop.ShowArea(Rect.Create(-visibleSize.X / 2, Target.Y - visibleSize.Y / 2, visibleSize.X, visibleSize.Y));
    }

    /// <summary>Returns the middle of the view at which the pet's things lie just above the lower cards.</summary>
    private float GetTargetYAboveCards()
    {
        float halfHeight = ActualSize.Y / 2 / Zoom, targetY = ThingsDepth - halfHeight + CoveredEdges.Bottom / Zoom;
        return Math.Clamp(targetY, UsualTargetY, PetRoomPainter.Bottom - halfHeight);
    }

    /// <summary>Returns the middle of the view without cards. In a wide picture it is a little higher.</summary>
    private float GetUsualTargetY() => UsualTargetY - 60 * Math.Clamp(ActualSize.X / ActualSize.Y - .75f, 0, 1);
}
