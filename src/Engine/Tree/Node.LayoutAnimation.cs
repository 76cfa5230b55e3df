namespace Engine;

/// <summary>Lets the children of a row or column slide to their new places instead of jumping there.</summary>
public partial class Node
{
    private const float SlideTime = .25f;
    /// <summary>
    /// Shorter moves, in units, aren't animated: nobody sees them, and rounding to whole pixels alone can cause them.
    /// </summary>
    private const float MinSlideDistance = 3;

    /// <summary>
    /// True for a row or column that animates its changes. When children come, go or change their size, the others
    /// slide to their new places, the edges of the row follow, and a new child grows in between.
    /// </summary>
    public bool AnimatesLayout { get; init; }

    private Slide? slide;
    private bool isSliding;
    /// <summary>The scale at which the node is shown while it grows in, from 0 to 1.</summary>
    private float growthScale = 1;

    /// <summary>The lower right corner in the parent, as it is seen while the node grows in.</summary>
    internal Vector2 Corner => position + size * (1 + growthScale) / 2;

    private sealed class Slide
    {
        /// <summary>
        /// When the node was first seen (infinity: not yet), and when the slide began, in seconds of game time.
        /// </summary>
        public double FirstSeen, Start;
        /// <summary>Where layout wants the node.</summary>
        public Vector2 Position, Size;
        /// <summary>How much the node differed from that when the slide began.</summary>
        public Vector2 PositionDifference, SizeDifference;
        public float ScaleDifference;

        public bool HasMotion =>
            PositionDifference != default || SizeDifference != default || ScaleDifference != 0;
    }

    /// <summary>Replaces the position and size that layout wants by those that the node has on its way there.</summary>
    /// <param name="growthStart">Set if the parent is a row or column with AnimatesLayout: the place from which a new
    /// child grows in.</param>
    private void AnimateLayout(ref Vector2 newPosition, ref Vector2 newSize, Vector2? growthStart)
    {
        var target = newPosition - Offset;  // a change of Offset isn't animated
        bool isPreparing = Up().Any(static node => node.IsPreparing);
        bool isNew = slide == null || slide.FirstSeen >= app!.Time || isPreparing;
        if (isNew || app!.HasNewSize) PlaceWithoutSlide(isNew, target, growthStart);
        else SlideTo(target, newSize, isInAnimatedRow: growthStart != null);
        slide!.Position = target;
        slide.Size = newSize;
        float remaining = RemainingShare(slide);
        isSliding = remaining > 0;
        growthScale = 1 - slide.ScaleDifference * remaining;
        newPosition = target + (Offset + slide.PositionDifference * remaining);
        newSize += slide.SizeDifference * remaining;
    }

    /// <summary>
    /// For a node that nobody has seen yet, and after a resize: there is no old place to slide from. But a new child
    /// grows in if its row has been seen before.
    /// </summary>
    private void PlaceWithoutSlide(bool isNew, Vector2 target, Vector2? growthStart)
    {
        double now = app!.Time;
        double firstSeen = IsVisible ? now : double.PositiveInfinity;
        if (!isNew) firstSeen = slide!.FirstSeen;
        slide = new() { FirstSeen = firstSeen, Start = now };
        bool grows = isNew && growthStart != null && Parent!.slide?.FirstSeen < now && !app.HasNewSize;
        if (!grows) return;
        slide.ScaleDifference = 1;
        slide.PositionDifference = growthStart!.Value - target;
    }

    /// <summary>Starts a slide to a new place. What is left of the last slide is added to it.</summary>
    private void SlideTo(Vector2 target, Vector2 newSize, bool isInAnimatedRow)
    {
        Vector2 moved = slide!.Position - target, resized = slide.Size - newSize;
        // Outside of an animated row, a node only moves along with its own edges.
        if (!isInAnimatedRow) moved = new(resized.X == 0 ? 0 : moved.X, resized.Y == 0 ? 0 : moved.Y);
        // Only the row itself, and what fills it, changes its size smoothly.
        if (!AnimatesLayout) resized = new(Width.Fills ? resized.X : 0, Height.Fills ? resized.Y : 0);
        if (moved.Length() + resized.Length() <= MinSlideDistance) return;
        float remaining = RemainingShare(slide);
        slide.PositionDifference = slide.PositionDifference * remaining + moved;
        slide.SizeDifference = slide.SizeDifference * remaining + resized;
        slide.ScaleDifference *= remaining;
        slide.Start = app!.Time;
    }

    /// <summary>
    /// Makes a row that is still growing as large as its content at least: content that changes its size does so at
    /// once, and would stick out.
    /// </summary>
    /// <param name="contentEnd">The end of the last child, in the direction of the row.</param>
    internal void ReachAround(Vector2 contentEnd)
    {
        if (!AnimatesLayout || !isSliding) return;
        size = Vector2.Max(size, contentEnd + new Vector2(Padding.Right, Padding.Bottom));
    }

    /// <summary>Returns the part of a slide that is still to come: 1 at its start, 0 at its end.</summary>
    private float RemainingShare(Slide motion)
    {
        if (!motion.HasMotion) return 0;
        float elapsedShare = (float)Math.Min(1, (app!.Time - motion.Start) / SlideTime);
        return 1 - Ease.Out(elapsedShare);
    }

    /// <summary>
    /// Ends the slide at once, e.g. because the node was hidden: the node then stands where layout wants it.
    /// </summary>
    private void EndSlide()
    {
        if (!isSliding) return;
        InvalidateLayout();
        slide!.PositionDifference = default;
        slide.SizeDifference = default;
        slide.ScaleDifference = 0;
        isSliding = false;
        growthScale = 1;
    }
}
