using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>
/// A wall with shelves, so far below its middle. On a wide screen they go all along it, other things stand where no
/// card hides them, and where there is room one more shelf hangs above, and one below.
/// </summary>
public sealed class ShelfWall(Color above, Color below, string[] things, params float[] shelves) : ClayPicture
{
    /// <summary>There stands what the player looks at.</summary>
    private const float Middle = 900, Apart = 170, Next = 300, Least = 240, Things = 150;
    /// <summary>So high from below lie the doors of the map.</summary>
    private const float Foot = 120;

    /// <summary>So much of it one sees.</summary>
    private float Sight { get; set { if (field != value) Repaint(); field = value; } }

    protected override void OnArranged() => Sight = Up<PictureWindow>()?.Sight ?? Extent.X;

    protected override object? PaintKey => (above, Sight);
    protected override void Paint(Clay clay)
    {
        float far = (Extent.X - Middle) / 2, upper = Extent.Y / 2 + shelves[0] - Next,
            last = Extent.Y / 2 + shelves[^1], lower = MathF.Min(last + Next, Extent.Y - Foot);
        clay.Fall(Slab(0, 0, Extent.X, Extent.Y), above, below);
        foreach (float shelf in shelves) Shelf(clay, Extent.Y / 2 + shelf, far);
        if (far > 0 && upper > Things) Shelf(clay, upper, Extent.X / 2);
        if (far > 0 && lower > last + Least) Shelf(clay, lower, Extent.X / 2);
    }

    /// <param name="far">So much of each end is free.</param>
    private void Shelf(Clay clay, float top, float far)
    {
        float end = far > 0 ? -40 : 16;                         // beyond the edge, or before it
        clay.Blur(Slab(end + 8, top + 18, Extent.X - 2 * end - 16, 18, 9), 8, Light.Noon.Shade.Fade(.25f));
        clay.Form(Slab(end, top, Extent.X - 2 * end, 22, 11), new(0xFFE3B27C), 6);
        int thing = 2 * (int)(top / Next);                     // the shelves differ
        for (float x = far - Apart / 2; x > (Extent.X - Sight + Apart) / 2; x -= Apart)
        {
            clay.Icon(things[thing++ % things.Length], x, top + 6, 130);
            clay.Icon(things[thing++ % things.Length], Extent.X - x, top + 6, 130);
        }
    }
}
