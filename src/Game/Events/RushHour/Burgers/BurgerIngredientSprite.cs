/*
 * Draws the pieces that Burger stacks, drops and removes. The constructor fixes the part, the
 * ingredient and the size, and Paint then draws a bun or picks a drawing from a shared table. The
 * drawings use fixed coordinates within a width of 150 and the height from HeightOf, so a changed
 * size doesn't rescale them.
 */
namespace Zimoweave;

public enum BurgerPart { BottomBun, Ingredient, TopBun }

/// <summary>
/// One piece of a burger, seen from the side. The number of the layer decides which ingredient it is.
/// </summary>
public sealed class BurgerIngredientSprite : ClayPicture
{
    public const float FullWidth = 150, IngredientHeight = 34;
    private static readonly Color bun = new(0xFFF2AE5A), eye = new(0xFF4A3226);

    /// <summary>
    /// The order is the order of layers from the bottom up, repeating after the last entry.
    /// </summary>
    private static readonly Action<ClayPen>[] ingredients =
    [
        DrawLettuce,
        c => c.Block(3, 2, 144, 30, 15, new(0xFF9A5637), 9),  // patty
        DrawCheese,
        c => c.Block(8, 6, 134, 22, 11, new(0xFFF4574E), 7),  // tomato
        DrawOnion,
        DrawBacon,
    ];

    private readonly int layer;
    private readonly bool isMirrored = App.Current.Random.Next(2) == 0;

    public BurgerIngredientSprite(BurgerPart part, int layer = 0)
    {
        Part = part;
        // Wraps the layer number into the table: with six ingredients, layer 7 becomes 1, the
        // patty. The number must not be negative, because the remainder would be too and Paint
        // would fail on the index.
        this.layer = layer % ingredients.Length;
        Width = FullWidth;
        Height = HeightOf(part);
        Anchor = Place.TopLeft;
        // Burger places a piece by its centre: the lower bun, 40 high, gets an offset 20 above the
        // plate.
        Pivot = Place.Center;
        Touchable = false;
    }

    public BurgerPart Part { get; }

    /// <summary>
    /// Burger also stacks by these heights. Ingredients are 34 high but lie 21 apart, so neighbours
    /// overlap by 13.
    /// </summary>
    public static float HeightOf(BurgerPart part) => part switch
    {
        BurgerPart.TopBun => 74, BurgerPart.BottomBun => 40, _ => IngredientHeight,
    };

    /// <summary>
    /// Holds each instance value that Paint reads.
    /// </summary>
    protected override object? PaintKey => (Part, layer, isMirrored);
    protected override void Paint(ClayPen c)
    {
        if (Part == BurgerPart.BottomBun) c.Shape(Polygon(16, V(2, 2), V(148, 2), V(142, 38), V(8, 38)), bun, 10);
        else if (Part == BurgerPart.TopBun) DrawTopBun(c);
        else
        {
            // Flips around the middle, x = 75. Buns are never flipped, so the glints stay on the
            // right of the eyes.
            if (isMirrored) c.Canvas.Scale(-1, 1, FullWidth / 2, 0);
            ingredients[layer](c);
        }
    }

    /// <summary>Draws the upper bun, with sesame seeds and a face.</summary>
    private static void DrawTopBun(ClayPen c)
    {
        c.Shape(Blob(V(2, 62), V(12, 26), V(75, 2), V(138, 26), V(148, 62), V(75, 74)), bun, 14);
        foreach (var seed in (Vector2[])[V(46, 17), V(75, 11), V(104, 18), V(60, 25), V(91, 25)])
            c.Flat(Oval(seed.X, seed.Y, 5, 3.4f), new Color(0xFFFFF0C8));
        foreach (float x in (float[])[56, 94])
        {
            c.Dot(V(x, 43), 6.5f, eye);
            c.Dot(V(x + 2, 40.5f), 2.2f, Palette.Paper);
        }
        c.Line(Arc(V(67, 50), V(75, 59), V(83, 50)), 4, eye);
    }

    private static void DrawLettuce(ClayPen c) =>
        c.Shape(Blob(V(0, 14), V(20, 6), V(75, 4), V(130, 6), V(150, 14), V(138, 27), V(120, 18), V(100, 30),
        V(80, 19), V(58, 31), V(38, 19), V(16, 29)), new(0xFF7CCB55), 7);

    private static void DrawCheese(ClayPen c) =>
        c.Shape(Polygon(4, V(2, 6), V(148, 6), V(146, 17), V(118, 18), V(102, 33),
        V(86, 18), V(52, 18), V(40, 28), V(28, 18), V(4, 17)), new(0xFFFFC93C), 6);

    private static void DrawOnion(ClayPen c)
    {
        c.Block(10, 7, 130, 20, 10, new(0xFFF6E3FA), 5);
        c.Line(V(24, 17), V(126, 17), 4, new Color(0xFFC48BD6));
    }

    private static void DrawBacon(ClayPen c)
    {
        var strip = Curve(V(6, 18), V(28, 11), V(50, 22), V(75, 12), V(100, 22), V(122, 11), V(144, 18));
        // The same curve serves twice: widened to 17 as the meat, then as a thin stripe along its
        // middle.
        c.Shape(strip.Thickened(17, line: true), new(0xFFE5605C), 6);
        c.Line(strip, 5, new Color(0xFFFFD3C4));
    }
}
