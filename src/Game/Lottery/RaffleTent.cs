namespace Zimoweave;

/// <summary>The tent of the raffle: striped cloth, lamps, and a wooden floor.</summary>
public sealed class RaffleTent : ClayPicture
{
    /// <summary>The height of the floor.</summary>
    public const float FloorHeight = 130;

    protected override void Paint(ClayPen clay)
    {
        float w = ActualSize.X, h = ActualSize.Y, floor = h - FloorHeight;
        clay.Gradient(RoundRect(0, 0, w, h), new(0xFF5B37B7), new(0xFF9A63E8), new(0xFFE08BD8));
        // The light stripes of the cloth begin close together at the top.
        for (int i = 0; i < 9; i++)
            clay.Flat(Polygon(1, V(w / 2 + (i - 4.5f) * 44, -40), V(w / 2 + (i - 4) * 44, -40),
                V(w / 2 + (i - 4) * 190, floor + 20), V(w / 2 + (i - 4.5f) * 190, floor + 20)), new Color(0x26FFFFFF));
        clay.Blur(Disc(V(w / 2, h * .46f), h * .42f), 60, new Color(0x70FFE7A0));
        clay.Shape(RoundRect(-40, floor, w + 80, 300, 10), new(0xFFE9A877), 12, fall: .25f);
        foreach (float y in (float[])[44, 88]) clay.Line(V(0, floor + y), V(w, floor + y), 4, new Color(0x50A05A50));
        using var wire = Arc(V(-10, 26), V(w / 2, 112), V(w + 10, 26));
        clay.Bulbs(wire, 74, 16, Palette.Confetti[..5]);
    }
}
