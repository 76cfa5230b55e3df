namespace Zimoweave;

/// <summary>A cloud of the storm: it looks sulky and bobs a little.</summary>
public sealed class StormCloud : AmbientNode
{
    private static readonly Color thunder = new(0xFF8388C6), ink = new(0xFF3B3A6B);
    private readonly float phase = App.Current.Random.NextSingle() * MathF.Tau;
    private readonly Node body = new CloudBody();
    private Node? gift;

    /// <summary>
    /// The look of the gift box that peeks out below the cloud, so that the player sees that there is something to win.
    /// Null if there is none.
    /// </summary>
    public BoxesRank? HiddenGift
    {
        set
        {
            gift?.Remove();
            gift = value is { } rank ? Add(new RewardBoxSkin(210, rank) { Offset = V(0, 96) }, at: 0) : null;
        }
    }

    public StormCloud()
    {
        Width = 300;
        Height = 200;
        Touchable = false;
        Add(body);
    }

    internal static SKPath Outline => Union([Disc(V(72, 128), 54), Disc(V(136, 84), 72), Disc(V(216, 106), 62),
        Disc(V(250, 140), 42), RoundRect(40, 112, 220, 70, 35)]);

    protected override void Animate()
    {
        body.Translation = V(0, 7 * MathF.Sin(Time * 1.7f + phase));
        body.Rotation = .03f * MathF.Sin(Time * 1.1f + phase);
    }

    private sealed class CloudBody : ClayPicture
    {
        protected override void Paint(ClayPen c)
        {
            c.Shape(Outline, thunder, 26, .8f);
            foreach (float side in (float[])[-1, 1])
            {
                float x = 150 + side * 36;
                c.Dot(V(x, 112), 15, Palette.Paper);
                c.Dot(V(x - side * 3, 116), 9, ink);
                c.Line(V(x - side * 16, 99), V(x + side * 16, 86), 9, ink);  // it frowns
                c.Blur(Oval(x + side * 26, 136, 15, 9), 5, new Color(0xA0FF8FA8));
            }
            c.Line(Arc(V(136, 148), V(150, 133), V(164, 148)), 7, ink);
        }
    }
}
