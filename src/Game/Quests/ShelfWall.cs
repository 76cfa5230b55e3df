using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>
/// A wall with shelves, so far below its middle. On a wide screen they go all along it, other things stand where no
/// card hides them, and where there is room one more shelf hangs above, and one below.
/// </summary>
public sealed class ShelfWall(Color above, Color below, string[] things, params float[] shelves) : ClayPicture
{
    /// <summary>There stands what the player looks at.</summary>
    private const float Middle = 900, Apart = 170, Next = 300, Least = 240, Things = 150, Tall = 130;
    /// <summary>So high from below lie the doors of the map.</summary>
    private const float Foot = 120;

    /// <summary>So much of it one sees.</summary>
    private float Sight { get; set { if (field != value) Repaint(); field = value; } }

    protected override void OnArranged() => Sight = Up<PictureWindow>()?.Sight ?? Extent.X;

    protected override object? PaintKey => (above, Sight);
    protected override void Paint(Clay clay)
    {
        clay.Fall(Slab(0, 0, Extent.X, Extent.Y), above, below);
        foreach (var (top, far) in Boards())
        {
            float end = far > 0 ? -40 : 16;                     // beyond the edge, or before it
            clay.Blur(Slab(end + 8, top + 18, Extent.X - 2 * end - 16, 18, 9), 8, Light.Noon.Shade.Fade(.25f));
            clay.Form(Slab(end, top, Extent.X - 2 * end, 22, 11), new(0xFFE3B27C), 6);
            int thing = 2 * (int)(top / Next);                  // the shelves differ
            foreach (float x in Places(far)) clay.Icon(things[thing++ % things.Length], x, top + 6, Tall);
        }
    }

    /// <summary>How high each hangs, and how much of each of its ends is free.</summary>
    private IEnumerable<(float Top, float Far)> Boards()
    {
        float far = (Extent.X - Middle) / 2, upper = Extent.Y / 2 + shelves[0] - Next,
            last = Extent.Y / 2 + shelves[^1], lower = MathF.Min(last + Next, Extent.Y - Foot);
        foreach (float shelf in shelves) yield return (Extent.Y / 2 + shelf, far);
        if (far > 0 && upper > Things) yield return (upper, Extent.X / 2);
        if (far > 0 && lower > last + Least) yield return (lower, Extent.X / 2);
    }

    /// <summary>Where things stand on it.</summary>
    private IEnumerable<float> Places(float far)
    {
        for (float x = far - Apart / 2; x > (Extent.X - Sight + Apart) / 2; x -= Apart)
        {
            yield return x;
            yield return Extent.X - x;
        }
    }

    /// <summary>Who clicks on one of them doesn't mean the wall.</summary>
    protected override bool Covers(Vector2 p) => Boards().Any(board =>
        p.Y > board.Top - Tall && p.Y < board.Top + 6 && Places(board.Far).Any(x => MathF.Abs(p.X - x) < Tall / 2));
    protected override bool OnTouch(Touch touch) => true;
}
