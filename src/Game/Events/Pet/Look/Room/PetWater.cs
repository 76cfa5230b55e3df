namespace Zimoweave;

/// <summary>
/// The rain and the bubbles of the shower. They are drawn in every frame, and therefore in plain colours.
/// </summary>
internal sealed class PetWater : Node
{
    private static readonly Color drop = new(0xB08FDCFF), skin = new(0x50FFFFFF), edge = new(0xB0FFFFFF);
    private float time;

    /// <summary>The strength of the rain, from 0 to 1.</summary>
    public float Strength { get; set; }
    /// <summary>Where the rain begins: the lower edge of the cloud, as a y position.</summary>
    public float CloudY { get; set; } = -700;

    public PetWater()
    {
        Anchor = Place.TopLeft;
        Size = 0;
        Touchable = false;
    }

    protected override bool IsAmbient => true;
    protected override void Update(float delta)
    {
        if (Strength <= 0) return;
        time += delta;
        Redraw();
    }

    protected override void Draw(Pen pen)
    {
        if (Strength <= 0) return;
        for (int i = 0; i < 22 * Strength; i++)
        {
            float progress = (time * 1.7f + i * .377f) % 1;
            var position = V((i * 61 % 220) - 110, CloudY + progress * (-CloudY - 190));
            pen.Line(position, position + V(0, 26), 7, drop);
        }
        for (int i = 0; i < 14 * Strength; i++)
        {
            float progress = (time * .33f + i * .241f) % 1, size = 12 + i * 7 % 20;
            var position = V((i * 97 % 420) - 210 + 24 * MathF.Sin(time * 2 + i), -170 - 420 * progress);
            float opacity = MathF.Min(1, 4 * MathF.Min(progress, 1 - progress));
            pen.Circle(position, size, edge.Fade(.5f * opacity));
            pen.Circle(position, size - 3, skin.Fade(.35f * opacity));
            pen.Circle(position - V(size * .35f, size * .4f), size * .2f, SKColors.White.Fade(.95f * opacity));
        }
    }
}
