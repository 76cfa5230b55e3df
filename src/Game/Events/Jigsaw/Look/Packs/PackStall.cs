/*
 * Paints the stall from back to front: wall and glow, shelves, raccoon, counter, packs and awning.
 * The shelves and packs are placed outwards from the middle, and the enlarged flag sets how far
 * the counter and the shelves rise from the bottom. The counter must follow the raccoon, because
 * it hides the lower part of the animal.
 */
namespace Zimoweave;

/// <summary>A stall in the evening, where a raccoon trades packs of pieces.</summary>
public sealed class PackStall : ClayPicture
{
    private static readonly Color wall = new(0xFF2C6E86), wood = new(0xFFD08A4E), coat = new(0xFFFFB13D);

    protected override void Paint(ClayPen c)
    {
        float w = ActualSize.X, h = ActualSize.Y, left = w / 2 - 420, right = w / 2 + 420;
        bool isEnlarged = PictureWindow.IsEnlarged(w);  // then the wall above the stall is visible, too
        // Both heights hang on the bottom edge: enlarged gives h - 200 and h - 460, otherwise h -
        // 96 and h - 204.
        float counter = h - (isEnlarged ? 200 : 96), shelf = counter - (isEnlarged ? 260 : 108);
        c.Planks(RoundRect(0, 0, w, h), wall, 84, upright: true);
        c.Blur(Disc(V(w / 2, h * .55f), 250), 70, new Color(0xFFFFE3A0).Fade(.75f));
        c.Shelf(left + 26, shelf, 220, wood, "teddy-bear puzzle-piece", 2, 92);
        c.Shelf(right - 246, shelf, 220, wood, "puzzle-piece kite", 2, 92);
        c.Animal("raccoon", w / 2, counter + 66, 330, coat, new(0xFF7A7F96), V(-42, -50), V(46, -58),
            () => c.Scarf(new(0xFF2FB3AE)));
        c.Shape(RoundRect(-20, counter, w + 40, 240), wood, 12);
        c.Shape(RoundRect(-20, counter - 14, w + 40, 34, 12), wood.Lighter(), 10);
        DrawPack(Consumable.jigsaw_pack_common, left + 106, size: 160, degrees: -8);
        DrawPack(Consumable.jigsaw_pack_common, left + 218, size: 138, degrees: 6);
        DrawPack(Consumable.jigsaw_pack_rare, right - 222, size: 142, degrees: -6);
        DrawPack(Consumable.jigsaw_pack_epic, right - 104, size: 166, degrees: 8);
        c.Awning(-40, -40, w + 80, 100, new(0xFFF2625F), Palette.Cream);

        void DrawPack(Consumable kind, float x, float size, float degrees) =>
            c.DrawTilted(x, counter + 4, degrees, () =>
            {
                // Scaling comes before the shift, so the shift counts in the pack's own units:
                // size 160 halves the pack, and its point (160, 308) lands on the pivot of the
                // tilt.
                c.Canvas.Scale(size / 320);
                c.Canvas.Translate(-160, -308);
                PackPainter.Draw(c, kind);
            });
    }
}
