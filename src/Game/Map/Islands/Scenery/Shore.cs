using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>What lies between an island and the deep: light water over sand, and waves that run up the beach.</summary>
public sealed class Shore(Terrace ground, Color shallow) : Painting(Light.Noon)
{
    private readonly SKPath edge = ground.Outline.Moved(0, ground.Height);

    protected override void Picture(Clay clay)
    {
        clay.Blur(edge.Grown(1.16f), 46, shallow.Fade(.55f));
        clay.Blur(edge.Grown(1.06f), 18, shallow.Bright().Fade(.75f));
    }

    protected override void Stir() => Redraw();

    protected override void Draw(Pen pen)
    {
        for (int wave = 0; wave < 3; wave++)
        {
            float t = (Time * .16f + wave / 3f) % 1;
            using var line = edge.Grown(1.10f - .09f * t);
            new Clay(pen, Light.Noon).Line(line, 5 + 9 * t, SKColors.White.Fade(.75f * MathF.Sin(t * MathF.PI)));
        }
    }
}
