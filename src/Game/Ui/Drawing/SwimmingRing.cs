namespace Zimoweave;

/// <summary>
/// Somebody in a swimming ring, on the waves. (0, 0) is the middle of the ring, at the height of the water.
/// </summary>
public class SwimmingRing : Node
{
    private const float RadiusX = 128, RadiusY = 40;

    public SwimmingRing(Node swimmer)
    {
        Size = 0;
        Touchable = false;
        Children =
        [
            new PicturePart(0, 0, Light.Noon, c => DrawRing(c, isFront: false)), swimmer,
            new PicturePart(0, 0, Light.Noon, c => DrawRing(c, isFront: true)),
        ];
    }

    protected override bool IsAmbient => true;
    protected override void Update(float delta)
    {
        double time = App.Current.Time;
        Translation = V(0, 7 * (float)Math.Sin(time * 1.7));
        Rotation = .05f * (float)Math.Sin(time * 1.1);
    }

    private static void DrawRing(ClayPen c, bool isFront)
    {
        using var ring = Oval(0, 0, RadiusX, RadiusY).Without(Oval(0, -6, RadiusX * .56f, RadiusY * .38f));
        using var half = ring.Within(RoundRect(-200, isFront ? -4 : -100, 400, isFront ? 200 : 96));
        c.Shape(half, Palette.Paper, 12, .9f);
        c.DrawInside(half, () =>
        {
            for (int i = 0; i < 4; i++)
            {
                float start = i / 4f + .06f;  // the way around the ring, from 0 to 1
                var stripe = Polyline(default, Outside(start), Outside(start + .06f), Outside(start + .13f), default);
                c.Shape(stripe, Palette.Coral, 6, .7f);
            }
        });

        static Vector2 Outside(float t) => OvalPoint(t, 400, 130);
    }
}
