namespace Zimoweave;

/// <summary>A clam that sleeps, wakes, and opens wider with each water cell, until its pearl is to be seen.</summary>
internal sealed class Clam : Node
{
    private const int Ribs = 5;
    private static readonly Color lid = new(0xFFFF9DB8), rib = new(0xFFF27A9D), bowl = new(0xFFE96A92),
        mouth = new(0xFF7A3560), pearl = new(0xFFFDF3FF), gloss = new(0xFFDCC9F2);

    /// <summary>From 0, shut, to 1.</summary>
    public float Open { get; set { field = value; Redraw(); } }
    public bool IsAwake { get; set { field = value; Redraw(); } }
    public Vector2 Gaze { get; set { field = value; Redraw(); } }

    public Clam() => Children = [new Node { Touchable = false }];          // with a child it fades as one picture

    protected override void Draw(Pen pen)
    {
        float unit = Extent.X / 2;
        var middle = new Vector2(unit, unit * 1.12f);
        float lift = unit * .6f * Open;
        var inside = new Rect(middle.X - unit * .8f, middle.Y - lift, middle.X + unit * .8f, middle.Y + unit * .35f);
        pen.Box(inside, unit * .3f, mouth);
        var gap = middle + new Vector2(0, unit * .11f - lift / 2);
        pen.Circle(gap, lift * .46f, gloss);
        pen.Circle(gap - new Vector2(lift * .06f), lift * .37f, pearl);
        Half(pen, middle + new Vector2(0, unit * .1f), unit * .88f, unit * .5f, bowl, rib);
        Half(pen, middle + new Vector2(0, unit * .12f - lift), unit * .88f, -unit * .86f, lid, rib);
        var eyes = middle + new Vector2(0, -unit * .28f - lift);
        Eyes.Draw(pen, eyes, unit * .24f, unit * .15f, Gaze * unit * .05f, shut: !IsAwake);
    }

    /// <summary>Half a shell with a wavy rim; a negative height points up.</summary>
    private static void Half(Pen pen, Vector2 at, float wide, float high, Color colour, Color lines)
    {
        using var shape = new SKPathBuilder();
        shape.MoveTo(at.X - wide, at.Y);
        for (int i = 0; i < Ribs; i++)
        {
            Vector2 over = Rim(i + .5f) * 1.16f, next = Rim(i + 1);
            shape.QuadTo(at.X + over.X, at.Y + over.Y, at.X + next.X, at.Y + next.Y);
        }
        shape.Close();
        using var path = shape.Detach();
        pen.Path(path, colour);
        for (int i = 1; i < Ribs; i++) pen.Line(at + Rim(i) * .62f, at + Rim(i) * .9f, wide * .06f, lines);

        Vector2 Rim(float i)
        {
            float angle = MathF.PI * (1 - i / Ribs);
            return new(MathF.Cos(angle) * wide, MathF.Sin(angle) * high);
        }
    }
}
