namespace Zimoweave;

/// <summary>
/// A wall with shelves, whose heights are measured from the wall's middle. On a wide screen the shelves run along the
/// whole wall, with ornaments where the popup's card doesn't hide them. If the wall is high enough, one more shelf
/// hangs above, and one below.
/// </summary>
public sealed class ShelfWall(Color above, Color below, string[] ornaments, params float[] shelfHeights) : ClayPicture
{
    /// <summary>The width that the card hides; the distance between ornaments, and their size.</summary>
    private const float CardWidth = 900, OrnamentDistance = 170, OrnamentSize = 130;
    /// <summary>
    /// The distance between shelves; the least distance to an added lower shelf; the least space above an added upper
    /// shelf.
    /// </summary>
    private const float ShelfDistance = 300, MinLowerDistance = 240, MinUpperSpace = 150;
    /// <summary>The height of the map's buttons at the bottom.</summary>
    private const float MapButtonsHeight = 120;

    /// <summary>The width of the part of the wall that is visible.</summary>
    private float VisibleWidth
    {
        get;
        set
        {
            if (field != value) Repaint();
            field = value;
        }
    }

    protected override void OnArranged() => VisibleWidth = Up<PictureWindow>()?.VisibleWidth ?? ActualSize.X;

    protected override object? PaintKey => null;
    protected override void Paint(ClayPen clay)
    {
        clay.Gradient(RoundRect(0, 0, ActualSize.X, ActualSize.Y), above, below);
        foreach (var (top, visibleEnd) in FindShelves())
        {
            float margin = visibleEnd > 0 ? -40 : 16;  // ends beyond the wall's edge, or before it
            float width = ActualSize.X - 2 * margin;
            clay.Blur(RoundRect(margin + 8, top + 18, width - 16, 18, 9), 8, Light.Noon.Shade.Fade(.25f));
            clay.Shape(RoundRect(margin, top, width, 22, 11), new(0xFFE3B27C), 6);
            int index = 2 * (int)(top / ShelfDistance);  // each shelf begins with another ornament
            foreach (float x in OrnamentPositions(visibleEnd))
            {
                clay.Icon(ornaments[index % ornaments.Length], x, top + 6, OrnamentSize);
                index++;
            }
        }
    }

    /// <summary>Returns the height of each shelf, and how much of each of its ends isn't hidden.</summary>
    private IEnumerable<(float Top, float VisibleEnd)> FindShelves()
    {
        float visibleEnd = (ActualSize.X - CardWidth) / 2;
        float middle = ActualSize.Y / 2;
        float upper = middle + shelfHeights[0] - ShelfDistance;
        float last = middle + shelfHeights[^1];
        float lower = MathF.Min(last + ShelfDistance, ActualSize.Y - MapButtonsHeight);
        foreach (float shelf in shelfHeights) yield return (middle + shelf, visibleEnd);
        if (upper > MinUpperSpace) yield return (upper, ActualSize.X / 2);
        if (lower > last + MinLowerDistance) yield return (lower, ActualSize.X / 2);
    }

    /// <summary>Returns where ornaments stand on a shelf.</summary>
    private IEnumerable<float> OrnamentPositions(float visibleEnd)
    {
        float outermost = (ActualSize.X - VisibleWidth + OrnamentDistance) / 2;
        for (float x = visibleEnd - OrnamentDistance / 2; x > outermost; x -= OrnamentDistance)
        {
            yield return x;
            yield return ActualSize.X - x;
        }
    }

    /// <summary>Catches taps on the ornaments, so that these don't count as taps beside the popup.</summary>
    protected override bool Covers(Vector2 p) => FindShelves().Any(shelf =>
        p.Y > shelf.Top - OrnamentSize && p.Y < shelf.Top + 6
        && OrnamentPositions(shelf.VisibleEnd).Any(x => MathF.Abs(p.X - x) < OrnamentSize / 2));
    protected override bool OnTouch(Touch touch) => true;
}
