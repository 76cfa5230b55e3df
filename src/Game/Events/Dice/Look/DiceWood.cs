/*
 * Paints the board from back to front: the blurred ground shadow, the darker rim, the walnut face
 * and then the hollow. What lies in the hollow is clipped to its outline, so seams, grain and
 * shading may run past its edge.
 */
namespace Zimoweave;

/// <summary>The board under the tiles, and the hollow in which the die rolls.</summary>
internal sealed class DiceWood : ClayPicture
{
    private static readonly Color walnut = new(0xFFB8693F), honey = new(0xFFF6C27C), line = new(0xFFDD9C56);

    protected override void Paint(ClayPen c)
    {
        const float w = DiceBoard.FullWidth, h = DiceBoard.FullHeight, left = DiceBoard.FrameWidth + DiceBoard.StepX;
        const float top = DiceBoard.FrameWidth + DiceBoard.StepY;
        c.Blur(RoundRect(10, 40, w - 10, h, 80), 26, new Color(0xFF2A1458).Fade(.6f));
        c.Shape(RoundRect(0, 20, w, h, 70), walnut.Darker().Mix(new(0xFF5A2A50), .4f), 18);
        c.Shape(RoundRect(0, 0, w, h, 70), walnut, 16, .7f, .25f);
        var hollow = RoundRect(left, top, w - 2 * left, h - 2 * top, 54);
        c.Flat(hollow.Thickened(12), walnut.Lighter());
        c.Gradient(hollow, honey.Mix(line, .35f), honey, new(0xFFFBD59B));
        c.DrawInside(hollow, () =>
        {
            for (float x = left + 118; x < w - left; x += 118) c.Line(V(x, top), V(x, h - top), 4, line.Fade(.75f));
            // The fixed seed gives the same grain at each repaint; an unseeded Random would make
            // the wood change.
            var random = new Random(3);
            for (int i = 0; i < 26; i++)
            {
                float x = left + 20 + random.NextSingle() * (w - 2 * left);
                float y = top + random.NextSingle() * (h - 2 * top);
                c.Line(Arc(V(x, y - 70), V(x + 9, y), V(x, y + 70)), 4, line.Fade(.35f));
            }
            // The blurred shape is the whole board minus the hollow moved by (8, 22), so the shade
            // falls inside the hollow's left and upper edges.
            c.Blur(RoundRect(0, 0, w, h).Without(hollow.Moved(8, 22)), 15, new Color(0xFF8A4526).Fade(.6f));
        });
    }
}
