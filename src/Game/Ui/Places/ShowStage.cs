/*
 * Paints a stage in the order of the base class: sky with spotlights, boards, curtains, and
 * footlights at the front edge. The curtains belong to the far layer, so they cover floating
 * things but landmarks are drawn over them. StageTop and CurtainWidth tie the parts together, and
 * DrawFloatingThings also uses CurtainWidth to move its places inwards.
 */
namespace Zimoweave;

/// <summary>A theatre stage: boards between two curtains, lit by lamps.</summary>
internal sealed class ShowStage : Landscape
{
    private float StageTop => Horizon + 40;

    protected override float FarGroundY(float x) => StageTop + 30;
    protected override bool HasTrees(int side) => false;
    /// <summary>
    /// 150 at a width of 1080, and about 297 at 2000.
    /// </summary>
    protected override float CurtainWidth => 150 + (FullWidth - 1080) * .16f;

    protected override void DrawSky()
    {
        base.DrawSky();
        foreach (int side in new[] { 0, 1 })
            c.Beams(V(side * FullWidth, -80), Bottom * .55f, 13, scenery.Cloud.Fade(.2f));
        c.Glow(V(FullWidth / 2, StageTop), FullWidth * .6f, scenery.Sky[^1].Fade(.55f));
    }

    protected override void DrawFarLayer()
    {
        Color board = scenery.Far[0], dark = scenery.Far[^1];
        c.Gradient(RoundRect(0, StageTop, FullWidth, Bottom - StageTop), board.Lighter(), board, dark);
        // The range is three times the width because the lines draw together at the back: their
        // ends there reach .63 of the width from the middle, just past the edge at .5. Steps of
        // 150 become 63 at the back and 225 at the front.
        for (float x = -FullWidth; x < FullWidth * 2; x += 150)  // the boards run towards the back
            c.Line(V(FullWidth / 2 + (x - FullWidth / 2) * .42f, StageTop),
                V(FullWidth / 2 + (x - FullWidth / 2) * 1.5f, Bottom), 4, dark.Darker().Fade(.35f));
        c.Blur(RoundRect(-60, StageTop - 6, FullWidth + 120, 14), 7, SKColors.White.Fade(.45f));
        foreach (bool isRight in new[] { false, true }) DrawCurtain(isRight);
    }

    /// <summary>Draws a curtain in folds, tied to the side at the height of the landmarks.</summary>
    private void DrawCurtain(bool isRight)
    {
        float width = CurtainWidth, bottom = StageTop + 26;
        // Both curtains are drawn from x = 0 inwards; the right one starts at the right edge and
        // is mirrored.
        c.DrawPart(V(isRight ? FullWidth : 0, 0), 0, _ =>
        {
            // The innermost fold comes first, so that each fold nearer the side lies over it.
            for (int fold = 4; fold >= 0; fold--)
            {
                // The innermost fold reaches 1.14 of the width at the top, but only about .61 at
                // the tie.
                float x = width * fold / 5, halfWidth = width * .34f;
                var cloth = Blob(V(x - halfWidth, -60), V(x + halfWidth, -60), V(x * .72f + halfWidth, bottom * .5f),
                    V(x * .42f + halfWidth * .8f, bottom * .72f), V(x * .7f + halfWidth, bottom),
                    V(x * .5f - halfWidth, bottom), V(x * .3f - halfWidth, bottom * .6f));
                // Folds alternate between two colours, so the near ground needs at least two.
                c.Shape(cloth, scenery.Near[fold % 2], 16);
            }
            // Drawn last, to lie over all folds.
            c.Shape(RoundRect(-20, bottom * .7f, width * .66f, 26, 13), Materials.Lamp, 7);
        }, mirrored: isRight);
    }

    /// <summary>Draws a round platform with lamps along its edge.</summary>
    protected override void DrawTerrace(Vector2 position, float size) =>
        (MakeTerrace(position, size, scenery.Far[0].Lighter(), scenery.Near[^1]) with
        {
            Drip = 0, StudSpacing = size * .14f,
            Studs = (c, edge, _) => c.Ball(edge.X, edge.Y + size * .07f, size * .03f, size * .03f, Materials.Lamp, 5),
        }).Paint(c);

    protected override void DrawNearLayer()
    {
        c.Glow(V(FullWidth / 2, Bottom - 200), 620, scenery.Sky[^1].Fade(.3f));
        float edge = Bottom - 26;
        c.Gradient(RoundRect(-10, edge, FullWidth + 20, 40), scenery.Far[0].Lighter(), scenery.Far[^1].Darker());
        for (float x = 40; x < FullWidth; x += 125)  // footlights
        {
            // The glow comes first, so that the lamp stays crisp in front of it.
            c.Glow(V(x, edge), 70, Materials.Lamp.Fade(.4f));
            c.Ball(x, edge + 4, 20, 14, Materials.Lamp, 6);
        }
    }
}
