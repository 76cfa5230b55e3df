namespace Zimoweave;

/// <summary>The foyer in which the box office stands: green wallpaper with fans, and warm light from above.</summary>
public sealed class ClubFoyer : ClayPicture
{
    private static readonly Color darkGreen = new(0xFF2E8FA8), lightGreen = new(0xFF57C3B4), line = new(0xFFBFF3E4);

    /// <summary>The distance from lamp to lamp in a broad window. Elsewhere there is one lamp in the middle.</summary>
    private const float LampSpacing = 1400;

    protected override bool CanAppearLate => true;
    protected override bool KeepsImage => true;
    protected override void Paint(ClayPen c)
    {
        float w = ActualSize.X, h = ActualSize.Y;
        c.Canvas.ClipRect(new(0, 0, w, h));
        c.Gradient(RoundRect(0, 0, w, h), darkGreen, lightGreen, darkGreen);
        for (int row = 0; row < h / 66 + 2; row++)
            for (int i = -1; i < w / 132 + 1; i++) DrawFan(c, V(w / 2 % 132 + i * 132 + row % 2 * 66, row * 66));
        if (!ActualSize.IsWiderThanHigh())
        {
            DrawLampLight(c, w / 2);
            return;
        }
        for (float x = w / 2 % LampSpacing; x < w; x += LampSpacing) DrawLampLight(c, x);
        DrawFloor(c, w, h);
    }

    private static void DrawFan(ClayPen c, Vector2 center)
    {
        for (int ring = 1; ring <= 3; ring++)
        {
            var arc = Arc(center + V(-20 * ring, 0), center + V(0, -38 * ring), center + V(20 * ring, 0));
            c.Line(arc, 4, line.Fade(.13f));
        }
    }

    private static void DrawLampLight(ClayPen c, float x) =>
        c.Blur(Oval(x, 300, 520, 420), 130, new Color(0xFFE9FFD8).Fade(.4f));

    /// <summary>Draws the floor, which is only seen in broad windows.</summary>
    private static void DrawFloor(ClayPen c, float w, float h)
    {
        float floorTop = h * .86f;
        c.Gradient(RoundRect(0, floorTop, w, h - floorTop), new(0xFF8E4A6B), new(0xFFB25C74));
        for (float x = w / 2 % 160 - 160; x < w + 160; x += 160)
            c.Line(V(x, floorTop), V(w / 2 + (x - w / 2) * 1.3f, h), 4, new Color(0x30FFFFFF));
        c.Shape(RoundRect(-20, floorTop - 34, w + 40, 40, 6), new(0xFFFFF0D2), 8, fall: .3f);
        c.Shape(RoundRect(-20, floorTop - 300, w + 40, 16, 6), new(0xFFFFE2A0), 6, fall: .3f);
        c.Flat(RoundRect(0, floorTop - 284, w, 250), new Color(0xFF1D5F78).Fade(.28f));
    }
}
