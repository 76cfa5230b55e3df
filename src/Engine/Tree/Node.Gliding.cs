namespace Engine;

/// <summary>Lets the children of a row or column slide to their new places instead of jumping there.</summary>
public partial class Node
{
    private const float GlideTime = .25f;
    /// <summary>
    /// Shorter moves, in units, aren't animated: nobody sees them, and rounding to whole pixels alone can cause them.
    /// </summary>
    private const float Slight = 3;

    /// <summary>
    /// True for a row or column that animates its changes. When children come, go or change their size, the others
    /// slide to their new places, the edges of the row follow, and a new child grows in between.
    /// </summary>
    public bool AnimatesLayout { get; init; }

    private Way? slide;
    private bool isSliding;
    /// <summary>The scale at which the node is shown while it grows in, from 0 to 1.</summary>
    private float grown = 1;

    /// <summary>The lower right corner in the parent, as it is seen while the node grows in.</summary>
    internal Vector2 Corner => place + size * (1 + grown) / 2;

    /// <summary>
    /// A slide: the place and size that layout wants, and how far the node was from them when the slide began.
    /// </summary>
    private sealed class Way
    {
        public float Since, Began, IsSmall;
        public Vector2 To, Size, Lag, LagInSize;
    }

    /// <param name="budsAt">Set if the parent is a row or column with AnimatesLayout: the place from which a new child
    /// grows in.</param>
    private void AnimateLayout(ref Vector2 at, ref Vector2 extent, Vector2? budsAt)
    {
        float now = app!.Time;
        at -= Offset;
        // Nobody has seen the node yet, so there is no old place to slide from.
        bool isFirst = slide == null || slide.Since >= now || Up().Any(static node => node.IsPreparing);
        if (isFirst || app.HasNewSize)
        {
            bool grows = isFirst && budsAt != null && Parent!.slide?.Since < now && !app.HasNewSize;
            slide = new() { Since = !isFirst ? slide!.Since : shown ? now : float.PositiveInfinity, Began = now };
            if (grows)
            {
                slide.IsSmall = 1;
                slide.Lag = budsAt!.Value - at;
            }
        }
        else
        {
            Vector2 moved = slide!.To - at, resized = slide.Size - extent;
            if (budsAt == null) moved = new(resized.X == 0 ? 0 : moved.X, resized.Y == 0 ? 0 : moved.Y);
            if (!AnimatesLayout) resized = new(Width.Fills ? resized.X : 0, Height.Fills ? resized.Y : 0);
            if (moved.Length() + resized.Length() > Slight)
            {
                float rest = RestOf(slide);
                slide.Lag = slide.Lag * rest + moved;
                slide.LagInSize = slide.LagInSize * rest + resized;
                slide.IsSmall = slide.IsSmall * rest;
                slide.Began = now;
            }
        }
        slide.To = at;
        slide.Size = extent;
        float left = RestOf(slide);
        isSliding = left > 0;
        grown = 1 - slide.IsSmall * left;
        at += Offset + slide.Lag * left;
        extent += slide.LagInSize * left;
    }

    private float RestOf(Way way) => way is { Lag: { X: 0, Y: 0 }, LagInSize: { X: 0, Y: 0 }, IsSmall: 0 } ? 0
        : 1 - Ease.Out(Math.Min(1, (app!.Time - way.Began) / GlideTime));

    /// <summary>
    /// Ends the slide at once, e.g. because the node was hidden: the node then stands where layout wants it.
    /// </summary>
    private void EndSlide()
    {
        if (!isSliding) return;
        InvalidateLayout();
        slide!.Lag = default;
        slide.LagInSize = default;
        slide.IsSmall = 0;
        isSliding = false;
        grown = 1;
    }
}
