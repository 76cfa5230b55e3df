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

    /// <summary>
    /// A slide: the place and size that layout wants, and how far the node was from them when the slide began.
    /// </summary>
    private sealed class Slide
    {
        public float FirstSeen, Began, StartShrink;
        public Vector2 To, Size, StartOffset, StartSizeOffset;
    }

    /// <param name="growthStart">Set if the parent is a row or column with AnimatesLayout: the place from which a new child
    /// grows in.</param>
    private void AnimateLayout(ref Vector2 newPosition, ref Vector2 newSize, Vector2? growthStart)
    {
        float now = app!.Time;
        newPosition -= Offset;
        // Nobody has seen the node yet, so there is no old place to slide from.
        bool isFirst = slide == null || slide.FirstSeen >= now || Up().Any(static node => node.IsPreparing);
        if (isFirst || app.HasNewSize)
        {
            bool grows = isFirst && growthStart != null && Parent!.slide?.FirstSeen < now && !app.HasNewSize;
            float firstSeen = shown ? now : float.PositiveInfinity;
            slide = new() { FirstSeen = isFirst ? firstSeen : slide!.FirstSeen, Began = now };
            if (grows)
            {
                slide.StartShrink = 1;
                slide.StartOffset = growthStart!.Value - newPosition;
            }
        }
        else
        {
            Vector2 moved = slide!.To - newPosition, resized = slide.Size - newSize;
            if (growthStart == null) moved = new(resized.X == 0 ? 0 : moved.X, resized.Y == 0 ? 0 : moved.Y);
            if (!AnimatesLayout) resized = new(Width.Fills ? resized.X : 0, Height.Fills ? resized.Y : 0);
            if (moved.Length() + resized.Length() > MinSlideDistance)
            {
                float rest = RemainingPart(slide);
                slide.StartOffset = slide.StartOffset * rest + moved;
                slide.StartSizeOffset = slide.StartSizeOffset * rest + resized;
                slide.StartShrink = slide.StartShrink * rest;
                slide.Began = now;
            }
        }
        slide.To = newPosition;
        slide.Size = newSize;
        float left = RemainingPart(slide);
        isSliding = left > 0;
        growthScale = 1 - slide.StartShrink * left;
        newPosition += Offset + slide.StartOffset * left;
        newSize += slide.StartSizeOffset * left;
    }

    private float RemainingPart(Slide motion)
    {
        bool moves = motion.StartOffset != default || motion.StartSizeOffset != default || motion.StartShrink != 0;
        return moves ? 1 - Ease.Out(Math.Min(1, (app!.Time - motion.Began) / SlideTime)) : 0;
    }

    /// <summary>
    /// Ends the slide at once, e.g. because the node was hidden: the node then stands where layout wants it.
    /// </summary>
    private void EndSlide()
    {
        if (!isSliding) return;
        InvalidateLayout();
        slide!.StartOffset = default;
        slide.StartSizeOffset = default;
        slide.StartShrink = 0;
        isSliding = false;
        growthScale = 1;
    }
}
