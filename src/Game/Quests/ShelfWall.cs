using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>
/// A wall with shelves, whose heights are measured from the wall's middle. On a wide screen the shelves run along the
/// whole wall, with things where the popup's card doesn't hide them. If there is enough space, one more shelf hangs
/// above, and one below.
/// </summary>
public sealed class ShelfWall(Color above, Color below, string[] things, params float[] shelves) : ClayPicture
{
    /// <summary>The width that the card hides; the distance between things, and their size.</summary>
    private const float CardWidth = 900, OrnamentDistance = 170, OrnamentSize = 130;
    /// <summary>
    /// The distance between shelves; the least distance to an added lower shelf; the least space above an added upper
    /// shelf.
    /// </summary>
    private const float ShelfDistance = 300, MinLowerDistance = 240, MinUpperSpace = 150;
    /// <summary>The height of the map's buttons at the bottom.</summary>
    private const float MapButtonsHeight = 120;

    /// <summary>The width of the part of the wall that is visible.</summary>
    private float VisibleWidth { get; set { if (field != value) Repaint(); field = value; } }

    protected override void OnArranged() => VisibleWidth = Up<PictureWindow>()?.VisibleWidth ?? ActualSize.X;

    protected override object? PaintKey => null;
    protected override void Paint(ClayPen clay)
    {
        clay.Gradient(RoundRect(0, 0, ActualSize.X, ActualSize.Y), above, below);
        foreach (var (top, visibleEnd) in FindShelves())
        {
            float margin = visibleEnd > 0 ? -40 : 16;                     // ends beyond the wall's edge, or before it
            clay.Blur(RoundRect(margin + 8, top + 18, ActualSize.X - 2 * margin - 16, 18, 9), 8, Light.Noon.Shade.Fade(.25f));
            clay.Shape(RoundRect(margin, top, ActualSize.X - 2 * margin, 22, 11), new(0xFFE3B27C), 6);
            int ornament = 2 * (int)(top / ShelfDistance);                  // each shelf begins with another thing
            foreach (float x in OrnamentPositions(visibleEnd)) clay.Icon(things[ornament++ % things.Length], x, top + 6, OrnamentSize);
        }
    }

    /// <summary>Returns the height of each shelf, and how much of each of its ends isn't hidden.</summary>
    private IEnumerable<(float Top, float Far)> FindShelves()
    {
        float visibleEnd = (ActualSize.X - CardWidth) / 2, middle = ActualSize.Y / 2;
        float upper = middle + shelves[0] - ShelfDistance;
        float last = middle + shelves[^1];
        float lower = MathF.Min(last + ShelfDistance, ActualSize.Y - MapButtonsHeight);
        foreach (float shelf in shelves) yield return (middle + shelf, visibleEnd);
        if (visibleEnd > 0 && upper > MinUpperSpace) yield return (upper, ActualSize.X / 2);
        if (visibleEnd > 0 && lower > last + MinLowerDistance) yield return (lower, ActualSize.X / 2);
    }

    /// <summary>Returns where things stand on a shelf.</summary>
    private IEnumerable<float> OrnamentPositions(float visibleEnd)
    {
        float outermost = (ActualSize.X - VisibleWidth + OrnamentDistance) / 2;
        for (float x = visibleEnd - OrnamentDistance / 2; x > outermost; x -= OrnamentDistance)
        {
            yield return x;
            yield return ActualSize.X - x;
        }
    }

    /// <summary>Catches taps on the things, so that these don't count as taps beside the popup.</summary>
    protected override bool Covers(Vector2 p) => FindShelves().Any(board =>
        p.Y > board.Top - OrnamentSize && p.Y < board.Top + 6
        && OrnamentPositions(board.Far).Any(x => MathF.Abs(p.X - x) < OrnamentSize / 2));
    protected override bool OnTouch(Touch touch) => true;
}
