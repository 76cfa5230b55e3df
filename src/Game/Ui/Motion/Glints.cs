/*
 * Draws one four-pointed star at a time, computed from Time alone, so no state has to be updated
 * between frames.
 */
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
        Size = Length.Fill;
        IgnoresLayout = true;
        Touchable = false;
    }

    protected override void Draw(Pen pen)
    {
        // Grows from 0 to 11 percent of the width and back within .8 seconds.
        float radius = ActualSize.X * .11f * MathF.Sin(Time % SecondsPerGlint / SecondsPerGlint * MathF.PI);
        if (radius < 1) return;
        // The place changes just when the radius is 0, so no jump is seen. The round takes 4
        // seconds.
        var position = places[(int)(Time / SecondsPerGlint) % places.Length] * ActualSize;
        using var star = Build(builder =>
        {
            builder.MoveTo(position.X, position.Y - radius);
            for (int i = 1; i <= 4; i++)
            {
                // Starting from the top, each curve bends towards the middle, which makes the
                // sides hollow.
                var tip = position + OvalPoint(i / 4f - .25f, radius, radius);
                builder.QuadTo(position.X, position.Y, tip.X, tip.Y);
            }
            builder.Close();
        });
        pen.Circle(position, radius * .34f, SKColors.White.Fade(.35f));
        pen.Path(star, SKColors.White);
    }
}
