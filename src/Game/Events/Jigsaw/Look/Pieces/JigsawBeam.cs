namespace Zimoweave;

/// <summary>The beam of light that runs over a finished board from the upper right.</summary>
public sealed class JigsawBeam : Node
{
    private readonly float width;

    public JigsawBeam(float width)
    {
        this.width = width;
        Anchor = Place.TopLeft;
        Touchable = false;
    }

    /// <summary>Moves the beam to where it is at this progress, from 0 to 1.</summary>
    public void Show(float progress) => Translation = V((1.3f - progress * 2.8f) * width, 0);

    protected override void Paint(Pen pen)
    {
        var c = new ClayPen(pen, Light.Noon);
        DrawStripe(halfWidth: .16f, blur: .05f, opacity: .4f);
        DrawStripe(halfWidth: .07f, blur: .025f, opacity: .65f);
        DrawStripe(halfWidth: .015f, blur: .008f, opacity: .9f);

        void DrawStripe(float halfWidth, float blur, float opacity)
        {
            var stripe = Polygon(1, V(-halfWidth, -.1f) * width, V(halfWidth, -.1f) * width,
                V(halfWidth + 1.2f, 1.1f) * width, V(-halfWidth + 1.2f, 1.1f) * width);
            c.Blur(stripe, blur * width, new Color(0xFFFFF8D8).Fade(opacity));
        }
    }
}
