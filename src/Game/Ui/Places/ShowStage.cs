using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>A theatre stage: boards between two curtains, lit by lamps.</summary>
internal sealed class ShowStage : Landscape
{
    private float Edge => Horizon + 40;

    protected override float FarGroundY(float x) => Edge + 30;
    protected override bool HasTrees(int side) => false;
    protected override float CurtainWidth => 150 + (FullWidth - 1080) * .16f;

    protected override void DrawSky()
    {
        base.DrawSky();
        foreach (int side in new[] { 0, 1 })
            c.Beams(V(side * FullWidth, -80), Bottom * .55f, 13, scenery.Cloud.Fade(.2f));
        c.Glow(V(FullWidth / 2, Edge), FullWidth * .6f, scenery.Sky[^1].Fade(.55f));
    }

    protected override void DrawFarLayer()
    {
        Color board = scenery.Far[0], deep = scenery.Far[^1];
        c.Gradient(RoundRect(0, Edge, FullWidth, Bottom - Edge), board.Lighter(), board, deep);
        for (float x = -FullWidth; x < FullWidth * 2; x += 150)  // the boards run towards the back
            c.Line(V(FullWidth / 2 + (x - FullWidth / 2) * .42f, Edge),
                V(FullWidth / 2 + (x - FullWidth / 2) * 1.5f, Bottom), 4, deep.Darker().Fade(.35f));
        c.Blur(RoundRect(-60, Edge - 6, FullWidth + 120, 14), 7, SKColors.White.Fade(.45f));
        foreach (bool right in new[] { false, true }) DrawCurtain(right);
    }

    /// <summary>Draws a curtain in folds, tied to the side at the height of the landmarks.</summary>
    private void DrawCurtain(bool right)
    {
        float wide = CurtainWidth, foot = Edge + 26;
        c.DrawPart(V(right ? FullWidth : 0, 0), 0, _ =>
        {
            for (int fold = 4; fold >= 0; fold--)
            {
                float at = wide * fold / 5, broad = wide * .34f;
                c.Shape(Blob(V(at - broad, -60), V(at + broad, -60), V(at * .72f + broad, foot * .5f),
                    V(at * .42f + broad * .8f, foot * .72f), V(at * .7f + broad, foot), V(at * .5f - broad, foot),
                    V(at * .3f - broad, foot * .6f)), scenery.Near[fold % 2], 16);
            }
            c.Shape(RoundRect(-20, foot * .7f, wide * .66f, 26, 13), Materials.Lamp, 7);
        }, mirrored: right);
    }

    /// <summary>Draws a round platform with lamps along its edge.</summary>
    protected override void DrawTerrace(Vector2 at, float size) =>
        (Step(at, size, scenery.Far[0].Lighter(), scenery.Near[^1]) with
        {
            Drip = 0, StudSpacing = size * .14f,
            Studs = (c, edge, _) => c.Ball(edge.X, edge.Y + size * .07f, size * .03f, size * .03f, Materials.Lamp, 5),
        }).Paint(c);

    protected override void DrawPath(Vector2 from, int inwards) { }

    protected override void DrawNearLayer()
    {
        c.Glow(V(FullWidth / 2, Bottom - 200), 620, scenery.Sky[^1].Fade(.3f));
        float edge = Bottom - 26;
        c.Gradient(RoundRect(-10, edge, FullWidth + 20, 40), scenery.Far[0].Lighter(), scenery.Far[^1].Darker());
        for (float x = 40; x < FullWidth; x += 125)                                       // footlights
        {
            c.Glow(V(x, edge), 70, Materials.Lamp.Fade(.4f));
            c.Ball(x, edge + 4, 20, 14, Materials.Lamp, 6);
        }
    }
}
