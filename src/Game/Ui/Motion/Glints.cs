using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>
/// Small lights that flash on a prize, one after the other. Add them to the prize: they fill their parent.
/// </summary>
public sealed class Glints : AmbientNode
{
    private const float SecondsPerGlint = .8f;
    private static readonly Vector2[] places =
        [V(.2f, .24f), V(.82f, .62f), V(.74f, .14f), V(.14f, .66f), V(.9f, .34f)];

    public Glints()
    {
        Width = Length.Fill;
        Height = Length.Fill;
        Loose = true;
        Touchable = false;
    }

    protected override void Animate() => Redraw();

    protected override void Draw(Pen pen)
    {
        float far = ActualSize.X * .11f * MathF.Sin(Time % SecondsPerGlint / SecondsPerGlint * MathF.PI);
        if (far < 1) return;
        var at = places[(int)(Time / SecondsPerGlint) % places.Length] * ActualSize;
        using var star = Build(b =>
        {
            b.MoveTo(at.X, at.Y - far);
            for (int i = 1; i <= 4; i++)
            {
                var end = at + OvalPoint(i / 4f - .25f, far, far);
                b.QuadTo(at.X, at.Y, end.X, end.Y);
            }
            b.Close();
        });
        pen.Circle(at, far * .34f, SKColors.White.Fade(.35f));
        pen.Path(star, SKColors.White);
    }
}
