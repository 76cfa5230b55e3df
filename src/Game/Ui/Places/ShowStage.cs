using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>A theatre stage: boards between two curtains, lit by lamps.</summary>
internal sealed class ShowStage : Landscape
{
    private float Edge => Horizon + 40;

    protected override float FarGround(float x) => Edge + 30;
    protected override bool IsGrown(int side) => false;
    protected override float Frame => 150 + (Wide - 1080) * .16f;

    protected override void Sky()
    {
        base.Sky();
        foreach (int side in new[] { 0, 1 })
            c.Beams(V(side * Wide, -80), Foot * .55f, 13, look.Cloud.Fade(.2f));
        c.Glow(V(Wide / 2, Edge), Wide * .6f, look.Sky[^1].Fade(.55f));
    }

    protected override void Far()
    {
        Color board = look.Far[0], deep = look.Far[^1];
        c.Fall(Slab(0, Edge, Wide, Foot - Edge), board.Bright(), board, deep);
        for (float x = -Wide; x < Wide * 2; x += 150)                               // the boards run towards the back
            c.Line(V(Wide / 2 + (x - Wide / 2) * .42f, Edge), V(Wide / 2 + (x - Wide / 2) * 1.5f, Foot), 4,
                deep.Deep().Fade(.35f));
        c.Blur(Slab(-60, Edge - 6, Wide + 120, 14), 7, SKColors.White.Fade(.45f));
        foreach (bool right in new[] { false, true }) Curtain(right);
    }

    /// <summary>Draws a curtain in folds, tied to the side at the height of the landmarks.</summary>
    private void Curtain(bool right)
    {
        float wide = Frame, foot = Edge + 26;
        c.Hang(V(right ? Wide : 0, 0), 0, _ =>
        {
            for (int fold = 4; fold >= 0; fold--)
            {
                float at = wide * fold / 5, broad = wide * .34f;
                c.Form(Blob(V(at - broad, -60), V(at + broad, -60), V(at * .72f + broad, foot * .5f),
                    V(at * .42f + broad * .8f, foot * .72f), V(at * .7f + broad, foot), V(at * .5f - broad, foot),
                    V(at * .3f - broad, foot * .6f)), look.Near[fold % 2], 16);
            }
            c.Form(Slab(-20, foot * .7f, wide * .66f, 26, 13), Stuff.Lamp, 7);
        }, mirrored: right);
    }

    /// <summary>Draws a round platform with lamps along its edge.</summary>
    protected override void Mound(Vector2 at, float size) =>
        (Step(at, size, look.Far[0].Bright(), look.Near[^1]) with
        {
            Drip = 0, Apart = size * .14f,
            Studs = (c, edge, _) => c.Ball(edge.X, edge.Y + size * .07f, size * .03f, size * .03f, Stuff.Lamp, 5),
        }).Paint(c);

    protected override void Way(Vector2 from, int inwards) { }

    protected override void Near()
    {
        c.Glow(V(Wide / 2, Foot - 200), 620, look.Sky[^1].Fade(.3f));
        float edge = Foot - 26;
        c.Fall(Slab(-10, edge, Wide + 20, 40), look.Far[0].Bright(), look.Far[^1].Deep());
        for (float x = 40; x < Wide; x += 125)                                       // footlights
        {
            c.Glow(V(x, edge), 70, Stuff.Lamp.Fade(.4f));
            c.Ball(x, edge + 4, 20, 14, Stuff.Lamp, 6);
        }
    }
}
