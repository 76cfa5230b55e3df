using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>A worm whose two ends come out of two different holes.</summary>
internal sealed class LongWorm : Node
{
    public const float Left = -232, Right = 232, Ground = 60;
    private const float Thick = 78;
    private static readonly Color skin = new(0xFFFF9FA8), ring = new(0xFFF27C8D);
    private readonly WormView.Head face = new(0, 150) { Anchor = Place.TopLeft, Pivot = Place.Center };
    private readonly Part bow = new(0, 0, Light.Noon, c => c.Icon("ribbon", 0, 44, 104, 0));
    private float time;

    public float Head, Tail, Lean;
    public bool Wonders;
    public Vector2 Mouth { get; private set; }

    public LongWorm()
    {
        Width = 0;
        Height = 0;
        Touchable = false;
        Children = [bow, face];
    }

    protected override void Update(float delta)
    {
        time += delta;
        face.Translation = HeadAt;
        face.Rotation = (Wonders ? .16f * MathF.Sin(time * 5) : .06f * MathF.Sin(time * 3)) + .35f * Lean;
        Mouth = HeadAt + V(74, 60);
        bow.Translation = TailAt + V(0, 6);
        bow.Rotation = .2f * MathF.Sin(time * 4);
        face.Opacity = Head > 2 ? 1 : 0;
        bow.Opacity = Tail > 2 ? 1 : 0;
        Redraw();
    }

    private Vector2 HeadAt => V(Left + 8 * MathF.Sin(time * 2) + 350 * Lean, Ground - Head - 10 * Lean);
    private Vector2 TailAt => V(Right + 14 * MathF.Sin(time * 4), Ground - Tail);

    protected override void Draw(Pen pen)
    {
        if (Tail > 2) Body(pen, V(Right, Ground), TailAt, V(Right, Ground - Tail * .6f), .5f);
        if (Head > 2) Body(pen, V(Left, Ground), HeadAt, V(Left + 30 * Lean, Ground - Head - 190 * Lean), 1);
    }

    /// <summary>Draws one end of the worm as a bent body with rings, from its hole to its tip.</summary>
    /// <param name="end">The width of the tip, as a share of the width at the hole.</param>
    private static void Body(Pen pen, Vector2 from, Vector2 to, Vector2 towards, float end)
    {
        const int Parts = 14;
        Vector2 At(float t) => Vector2.Lerp(Vector2.Lerp(from, towards, t), Vector2.Lerp(towards, to, t), t);
        float Wide(int i) => Thick * (1 - (1 - end) * i / Parts);
        for (int i = 1; i <= Parts; i++) pen.Line(At((i - 1f) / Parts), At((float)i / Parts), Wide(i) + 10, ring);
        for (int i = 1; i <= Parts; i++) pen.Line(At((i - 1f) / Parts), At((float)i / Parts), Wide(i), skin);
        for (int i = 2; i < Parts; i += 2)
        {
            var way = Vector2.Normalize(At((i + 1f) / Parts) - At((i - 1f) / Parts) + V(0, -.001f));
            var across = V(-way.Y, way.X) * Wide(i) * .34f;
            pen.Line(At((float)i / Parts) - across, At((float)i / Parts) + across, 8, ring);
        }
    }
}
