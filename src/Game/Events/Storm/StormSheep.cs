namespace Zimoweave;

/// <summary>A very content sheep: this is what a cloud turns into when it was driven away.</summary>
public sealed class StormSheep : ClayPicture
{
    private static readonly Color face = new(0xFF6E5F86), wool = new(0xFFFFF8EA);
    private readonly float phase = App.Current.Random.NextSingle() * MathF.Tau;
    private float time;

    public StormSheep()
    {
        Width = 170;
        Height = 140;
        Touchable = false;
        Origin = Place.Bottom;
    }

    protected override void Paint(ClayPen c)
    {
        c.Blur(Oval(90, 134, 64, 9), 6, Light.Noon.Shade.Fade(.3f));
        foreach (float x in (float[])[62, 82, 112, 132]) c.Block(x - 6, 102, 13, 32, 6, face, 4);
        c.Shape(Union([Disc(V(66, 70), 34), Disc(V(98, 54), 36), Disc(V(130, 74), 32), Disc(V(100, 88), 34),
            Disc(V(68, 92), 26)]), wool, 14);
        c.Shape(Oval(16, 66, 15, 8).Turned(-.5f), face, 4);
        c.Shape(Oval(66, 60, 15, 8).Turned(.4f), face, 4);
        c.Shape(Oval(42, 76, 26, 30), face, 9);
        c.Shape(Union([Disc(V(32, 48), 13), Disc(V(46, 43), 14), Disc(V(58, 50), 11)]), wool, 5);
        foreach (float x in (float[])[33, 53]) c.Line(Arc(V(x - 6, 76), V(x, 67), V(x + 6, 76)), 4, Palette.Paper);
        c.Line(Arc(V(36, 90), V(43, 97), V(50, 90)), 4, Palette.Paper);
    }

    protected override bool IsAmbient => true;
    /// <summary>Lets the sheep nod now and then, as if it took a bite of grass.</summary>
    protected override void Update(float delta)
    {
        time += delta;
        Rotation = -.07f * MathF.Max(0, MathF.Sin(time * 1.3f + phase)) * MathF.Abs(MathF.Sin(time * 6));
    }
}
