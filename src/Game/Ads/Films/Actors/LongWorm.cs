namespace Zimoweave;

/// <summary>A worm whose two ends come out of two different holes.</summary>
internal sealed class LongWorm : AmbientNode
{
    /// <summary>Where the holes are: the head comes out of the left one, the tail out of the right one.</summary>
    public const float Left = -232, Right = 232, Ground = 60;
    private const float Thickness = 78;
    private static readonly Color skin = new(0xFFFF9FA8), ring = new(0xFFF27C8D);
    private readonly WormView.Head face = new(0, 150) { Anchor = Place.TopLeft, Pivot = Place.Center };
    private readonly PicturePart bow = new(0, 0, Light.Noon, c => c.Icon("ribbon", 0, 44, 104, shadow: 0));

    /// <summary>How far the two ends come out of their holes.</summary>
    public float HeadHeight, TailHeight;
    /// <summary>How far the head bends towards the tail. At 1 it has reached it.</summary>
    public float Lean;
    public bool IsPuzzled;
    public Vector2 MouthPosition { get; private set; }

    public LongWorm()
    {
        Size = 0;
        Touchable = false;
        Children = [bow, face];
    }

    protected override void Animate()
    {
        face.Translation = HeadPosition;
        face.Rotation = (IsPuzzled ? .16f * MathF.Sin(Time * 5) : .06f * MathF.Sin(Time * 3)) + .35f * Lean;
        MouthPosition = HeadPosition + V(74, 60);
        bow.Translation = TailPosition + V(0, 6);
        bow.Rotation = .2f * MathF.Sin(Time * 4);
        face.Opacity = HeadHeight > 2 ? 1 : 0;
        bow.Opacity = TailHeight > 2 ? 1 : 0;
        Redraw();
    }

    private Vector2 HeadPosition => V(Left + 8 * MathF.Sin(Time * 2) + 350 * Lean, Ground - HeadHeight - 10 * Lean);
    private Vector2 TailPosition => V(Right + 14 * MathF.Sin(Time * 4), Ground - TailHeight);

    protected override void Draw(Pen pen)
    {
        if (TailHeight > 2) DrawBody(pen, V(Right, Ground), TailPosition, V(Right, Ground - TailHeight * .6f), .5f);
        if (HeadHeight > 2)
            DrawBody(pen, V(Left, Ground), HeadPosition, V(Left + 30 * Lean, Ground - HeadHeight - 190 * Lean), 1);
    }

    /// <summary>Draws one end of the worm as a bent body with rings, from its hole to its tip.</summary>
    /// <param name="bend">The point towards which the body is bent.</param>
    /// <param name="tipWidth">The width of the tip, as a share of the width at the hole.</param>
    private static void DrawBody(Pen pen, Vector2 from, Vector2 to, Vector2 bend, float tipWidth)
    {
        const int Parts = 14;
        for (int i = 1; i <= Parts; i++) pen.Line(GetPoint(i - 1), GetPoint(i), GetWidth(i) + 10, ring);
        for (int i = 1; i <= Parts; i++) pen.Line(GetPoint(i - 1), GetPoint(i), GetWidth(i), skin);
        for (int i = 2; i < Parts; i += 2)
        {
            var direction = Vector2.Normalize(GetPoint(i + 1) - GetPoint(i - 1) + V(0, -.001f));
            var across = V(-direction.Y, direction.X) * GetWidth(i) * .34f;
            pen.Line(GetPoint(i) - across, GetPoint(i) + across, 8, ring);
        }

        Vector2 GetPoint(int i)
        {
            float t = (float)i / Parts;
            return Vector2.Lerp(Vector2.Lerp(from, bend, t), Vector2.Lerp(bend, to, t), t);
        }

        float GetWidth(int i) => Thickness * (1 - (1 - tipWidth) * i / Parts);
    }
}
