namespace Zimoweave;

/// <summary>A gull that flies to and fro, and beats its wings now and then.</summary>
public sealed class Gull : AmbientNode
{
    private readonly float circleRadius;

    public Gull(float x, float y, float circleRadius)
    {
        this.circleRadius = circleRadius;
        Time = x;  // so that neighbours don't fly in step
        Offset = V(x, y);
        Anchor = Place.TopLeft;
        Size = 0;
        Order = 9999;
    }

    protected override void Animate() =>
        Translation = V(MathF.Sin(Time * .35f) * circleRadius, MathF.Sin(Time * .7f) * circleRadius * .22f);

    protected override void Draw(Pen pen)
    {
        var clay = new ClayPen(pen, Light.Noon);
        float wingBeat = MathF.Sin(Time * 6) * MathF.Max(0, MathF.Sin(Time * .9f)) * 12;
        foreach (int side in new[] { -1, 1 })
        {
            var tip = V(side * 40, -4 - wingBeat * .4f);
            clay.Line(Arc(default, V(side * 18, -18 - wingBeat), tip), 8, SKColors.White);
            clay.Line(V(side * 31, -8 - wingBeat * .6f), tip, 8, new Color(0xFF7C8DB5));
        }
        pen.Path(Oval(0, 1, 7, 9), SKColors.White);
    }
}
