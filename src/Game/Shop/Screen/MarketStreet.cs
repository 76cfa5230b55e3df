/*
 * Paints the scene from back to front: sky, houses, road, bunting and then the stalls. Everything
 * after the sky is placed from the middle outwards and mirrored, so a wider window only reveals
 * more at its sides. Heights are fixed and don't scale with the window.
 */
namespace Zimoweave;

/// <summary>The background of the shop in a wide window: a street with other market stalls at both sides.</summary>
/// <param name="cardWidth">The width of the shop's card, before the card grows with the window.</param>
public sealed class MarketStreet(float cardWidth) : ClayPicture
{
    private const float StreetTop = 1440, StallWidth = 540, StallDistance = 640, StallTop = 600, StallBottom = 1580;
    private const float HouseWidth = 980, MaxCardScale = 1.2f;
    private static readonly Color wood = new(0xFFC98A52), cream = new(0xFFFFF6E0);
    private static readonly Color[] flags = [Palette.Coral, new(0xFFFFC94D), new(0xFF6CC7F2), new(0xFF8FD46A)];

    private static readonly
        (Color Cloth, string Seller, Color Coat, Color Fur, string Goods, string GoodsBelow)[] stalls =
    [
        (new(0xFF4FB8A8), "bear", new(0xFFFFC94D), new(0xFF8A5540), "red-apple pear tangerine", "carrot watermelon"),
        (new(0xFF9A7BEA), "rabbit-face", new(0xFF6CC7F2), cream, "tulip bouquet sunflower", "potted-plant hibiscus"),
        (new(0xFFFFA63D), "fox", new(0xFF4FB8A8), new(0xFFF08A3C), "croissant cupcake pretzel", "bread baguette-bread"),
        (new(0xFF5A9BF0), "panda", new(0xFFF2748B), new(0xFF40404C), "teddy-bear balloon", "teddy-bear"),
    ];

    /// <summary>
    /// Besides the picture's size, the card's width is the only input that moves anything in the
    /// painting.
    /// </summary>
    protected override object? PaintKey => cardWidth;
    protected override bool KeepsImage => true;
    protected override void Paint(ClayPen c)
    {
        float halfWidth = ActualSize.X / 2;
        // Houses, bunting and stalls may run past the edges. The clip comes before the shift
        // because it counts x from the left edge.
        c.Canvas.ClipRect(new(0, 0, ActualSize.X, ActualSize.Y));
        c.Gradient(RoundRect(0, 0, ActualSize.X, ActualSize.Y), new(0xFF8FD6FA), new(0xFFFFF1DC));
        // From here on x = 0 is the middle, so side * x mirrors a position.
        c.Canvas.Translate(halfWidth, 0);
        // Starts with the outermost pair. A half width of 1000 gives i = 2, 1, 0, with centres
        // 2450, 1470 and 490 from the middle.
        for (int i = (int)(halfWidth / HouseWidth) + 1; i >= 0; i--)
            foreach (int side in (int[])[-1, 1])
                c.Cottage(side * (i + .5f) * HouseWidth, StreetTop + 10, HouseWidth * .9f,
                    Tint(i + side, .75f), Tint(i, .35f));
        var road = RoundRect(-halfWidth - 20, StreetTop, ActualSize.X + 40, ActualSize.Y - StreetTop + 20);
        c.Cobbles(road, new(0xFFE9D3B4), new(0xFFDCC09C), 74);
        for (float x = 0; x < halfWidth; x += 2 * StallDistance)
            foreach (int side in (int[])[-1, 1])
                c.Bunting(V(side * x, 330), V(side * (x + 2 * StallDistance), 330), 120, 62, flags);
        // Leaves a gap of (640 - 540) / 2 = 50 beside the card at its largest scale. A card width
        // of 1000 puts the first centre at 920 and its inner edge at 650, while the card ends at
        // 600.
        float firstStallX = (cardWidth * MaxCardScale + StallDistance) / 2;
        int stallNumber = 0;
        // Goes on while a stall's inner edge is inside the window, so a narrow window gets none.
        for (float x = firstStallX; x - StallWidth / 2 < halfWidth; x += StallDistance)
            foreach (int side in (int[])[-1, 1])
            {
                // The number runs across both sides: the left gets stalls 0 and 2 in turn, the
                // right 1 and 3.
                DrawStall(c, side * x - StallWidth / 2, stallNumber % stalls.Length);
                stallNumber++;
            }
    }

    /// <summary>
    /// Catches taps on the other stalls. Only taps on the sky or the cobbles count as taps beside the shop, which close
    /// it.
    /// </summary>
    protected override bool Covers(Vector2 p) => p.Y is > StallTop and < StallBottom;
    protected override bool OnTouch(Touch touch) => true;

    /// <summary>
    /// The smallest i is -1; adding 8, a multiple of the four flags, keeps the index from being
    /// negative without changing the colour.
    /// </summary>
    private static Color Tint(int i, float paleness) => flags[(i + 8) % flags.Length].Mix(cream, paleness);

    /// <summary>
    /// Takes the stall's left edge as x. The order of drawing matters, as later shapes cover
    /// earlier ones.
    /// </summary>
    private static void DrawStall(ClayPen c, float x, int index)
    {
        var (cloth, seller, coat, fur, goods, goodsBelow) = stalls[index];
        const float top = 860, counter = 1290;
        c.Planks(RoundRect(x + 24, top, StallWidth - 48, counter - top), wood.Darker(), 62, upright: true);
        c.Animal(seller, x + StallWidth / 2, counter + 20, 360, coat, fur, V(-36, -44), V(36, -60), () =>
            c.Apron(cream));
        foreach (float post in (float[])[x + 4, x + StallWidth - 30])
            c.Shape(RoundRect(post, top, 26, counter - top, 8), wood, 8);
        // Covers the seller's lower end, which reaches 20 below the counter's edge.
        c.Shape(RoundRect(x, counter, StallWidth, StallBottom - counter, 16), wood.Mix(cream, .25f), 14);
        c.Row(goodsBelow, x + 110, StallBottom - 46, 3, 160, 120);
        c.Shape(RoundRect(x - 14, counter - 22, StallWidth + 28, 46, 16), wood.Lighter(), 10);
        c.Row(goods, x + 74, counter - 12, 3, 196, 104);
        c.Awning(x - 22, top - 70, StallWidth + 44, 120, cloth, cream);
    }
}
