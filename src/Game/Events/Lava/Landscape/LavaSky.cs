/*
 * Paints the sky down to the shore, with a glow, two hills and the mountain in front of them. The
 * horizon comes from LavaPath.HorizonOf, as in LavaSea, so that sky and lava meet. The
 * isMountainAwake flag changes only the face, and it also serves as the paint key, so that the two
 * faces aren't taken for one picture.
 */
namespace Zimoweave;

/// <summary>The evening sky, with a mountain that sleeps. It wakes only when the player has won.</summary>
public sealed class LavaSky : Node
{
    private static readonly Fill dusk = new(new(0xFF6B5BD0), new(0xFFB07BE0), new(0xFFFF9FB0), new(0xFFFFD9A0));
    private static readonly Color rock = new(0xFF8A5FB4), hill = new(0xFFA874C4), ink = new(0xFF4A3070);
    private static readonly Color moltenLava = new(0xFFFFB04A);
    private readonly bool isMountainAwake;

    public LavaSky(bool isMountainAwake)
    {
        this.isMountainAwake = isMountainAwake;
        Size = Length.Fill;
    }

    protected override bool CanAppearLate => true;
    protected override object? PaintKey => isMountainAwake;
    protected override void Paint(Pen pen)
    {
        // The shore's height sets the scale of the mountains: from 790 on they have full size, at
        // 615 they have half of it, and a low window with the shore at 190 gives half as well.
        float w = ActualSize.X, shoreY = LavaPath.HorizonOf(ActualSize.Y);
        // In a low window the mountains are smaller, because the title and the numbers need space above them.
        float scale = MathF.Min(1, shoreY < 300 ? shoreY / 380 : (shoreY - 440) / 350);
        pen.Box(new Rect(-20, 0, w + 20, shoreY + 4), 0, dusk);
        var clay = new ClayPen(pen, Light.Noon);
        // The hills and the mountain reach below the shore, and this outline cuts them off there.
        // Its extra 4 units lie under the sea, which LavaLake adds after the sky.
        clay.DrawInside(RoundRect(-20, 0, w + 40, shoreY + 4), () =>
        {
            clay.Blur(Disc(V(w / 2, shoreY - 330 * scale), 300 * scale), 70, new Color(0x70FFE9A8));
            clay.Shape(Curve(V(-80, shoreY + 60), V(-60, shoreY - 90), V(w * .18f, shoreY - 170 * scale),
                V(w * .36f, shoreY - 40), V(w * .4f, shoreY + 60)), hill, 20, fall: .2f);
            clay.Shape(Curve(V(w * .6f, shoreY + 60), V(w * .66f, shoreY - 50), V(w * .84f, shoreY - 190 * scale),
                V(w + 60, shoreY - 80), V(w + 80, shoreY + 60)), hill, 20, fall: .2f);
            clay.DrawAt(w / 2, shoreY + 16, 100 * scale, () => DrawMountain(clay));
        });
    }

    private void DrawMountain(ClayPen clay)
    {
        clay.Shape(Blob(V(-104, -340), V(-60, -352), V(0, -346), V(60, -352), V(104, -340), V(170, -190), V(300, 10),
            V(0, 40), V(-300, 10), V(-170, -190)), rock, 30);
        // The crater and the three streams are joined into one outline, so that they are shaped as
        // a single mass without seams where they overlap.
        clay.Shape(Union([Oval(0, -338, 106, 26), RoundRect(-88, -340, 44, 96, 22), RoundRect(-30, -340, 52, 150, 26),
            RoundRect(40, -340, 46, 78, 23)]), moltenLava, 12);
        clay.Flat(Oval(0, -342, 82, 15), new(0xFFFFE08A));
        foreach (float side in (float[])[-1, 1])
        {
            // The corners of the eye lie at -190 and y grows downwards. A middle at -206 therefore
            // arches up into a glad eye, and one at -172 hangs down like a closed lid.
            float eyelidY = isMountainAwake ? -206 : -172;
            clay.Line(Arc(V(side * 60 - 22, -190), V(side * 60, eyelidY), V(side * 60 + 22, -190)), 9, ink);
            clay.Blur(Oval(side * 92, -160, 22, 13), 7, new Color(0xB0FF8FA8));
        }
        // Awake, the mouth is a broad laugh that reaches down to -124; asleep, it is a small oval.
        if (isMountainAwake) clay.Flat(Blob(V(-34, -164), V(0, -158), V(34, -164), V(0, -124)), ink);
        else clay.Flat(Oval(0, -152, 12, 15), ink);
    }
}
