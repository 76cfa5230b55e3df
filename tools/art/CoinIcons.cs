/*
 * Draws the coin icons by layering clay shapes and icons from the set, where whatever is drawn
 * later covers what came before. A caller picks a delegate from the dictionary and passes a pen
 * and an icon drawer; the delegate moves the origin to the ground and runs one drawing method on a
 * new instance. Heights above the ground are therefore negative. Heaps and bags are the shared
 * parts, and both end in icons drawn by name.
 */
using static Zimoweave.Outlines;

namespace Zimoweave.Art;

/// <summary>Draws the icons for amounts of coins, from a handful to a hoard.</summary>
/// <param name="drawSetIcon">Draws an icon of the icon set by its name, 320 units wide.</param>
internal sealed class CoinIcons(ClayPen clay, Action<string> drawSetIcon)
{
    private static readonly Color cloth = new(0xFFB98AF0), tin = new(0xFF8FB4E8), wood = new(0xFFD08A4A),
        iron = new(0xFF7A6FB8), rope = new(0xFFFFD98A), dark = new(0xFF6A4A1E);

    public static readonly Dictionary<string, Action<ClayPen, Action<string>>> All = new()
    {
        ["coins"] = DrawOnGround(c => c.DrawHeap(0, -4, 150, 1, 2)),
        ["coin-pouch"] = DrawOnGround(c => c.DrawPouch()),
        ["coin-bucket"] = DrawOnGround(c => c.DrawBucket()),
        ["coin-chest"] = DrawOnGround(c => c.DrawChest()),
        ["coin-cart"] = DrawOnGround(c => c.DrawCart()),
        ["coin-hoard"] = DrawOnGround(c => c.DrawHoard()),
    };

    /// <summary>
    /// The shift comes before the scale, so 160 and 288 are in the caller's units. Neither is
    /// undone here, so a caller that goes on drawing must save and restore the canvas itself.
    /// </summary>
    private static Action<ClayPen, Action<string>> DrawOnGround(Action<CoinIcons> draw) => (clay, icon) =>
    {
        clay.Canvas.Translate(160, 288);
        clay.Canvas.Scale(1.15f);
        draw(new(clay, icon));
    };

    private void DrawIcon(string name, float x, float foot, float size) => clay.DrawAt(x, foot, size, () =>
    {
        // The 320 units of the icon shrink to 100, so moving left by 50 centres it on x.
        clay.Canvas.Translate(-50, -96);
        clay.Canvas.Scale(100 / 320f);
        drawSetIcon(name);
    });

    /// <summary>
    /// Draws a heap of coins. The numbers are the coins in each row, from the top row down; a lower row covers part of
    /// the row above it.
    /// </summary>
    private void DrawHeap(float x, float foot, float coinSize, params int[] rows)
    {
        // With rows 1, 2 and size 150, the lower coins lie 42 to either side of x, and the upper
        // coin 60 higher. Every second coin of a row sits slightly lower, here by 10.5.
        for (int row = 0; row < rows.Length; row++)
            for (int i = 0; i < rows[row]; i++)
                DrawIcon("coin", x + (i - (rows[row] - 1) / 2f) * coinSize * .56f,
                    foot - (rows.Length - 1 - row) * coinSize * .4f + i % 2 * coinSize * .07f, coinSize);
    }

    private void DrawPouch()
    {
        DrawBag(0, 0, 1);
        DrawHeap(-88, 2, 52, 1);
        DrawHeap(84, 4, 46, 1);
    }

    /// <summary>Draws a bag full of coins, in any size: bags also lie in the cart and on the hoard.</summary>
    private void DrawBag(float x, float foot, float size)
    {
        clay.Canvas.Save();
        clay.Canvas.Translate(x, foot);
        clay.Canvas.Scale(size);
        // The coins come first, so that the cloth hides their lower part and they seem to stick
        // out of the bag.
        DrawHeap(0, -104, 62, 2, 3);
        var bag = Blob(V(-44, -118), V(0, -110), V(44, -118), V(62, -92), V(90, -40), V(62, -2), V(0, 4), V(-62, -2),
            V(-90, -40), V(-62, -92));
        clay.Shape(bag, cloth, 20);
        clay.Shape(RoundRect(-56, -112, 112, 18, 9), rope, 6);
        clay.Shape(Disc(V(0, -50), 26), Palette.Sun, 8);
        clay.Canvas.Restore();
    }

    private void DrawBucket()
    {
        clay.Line(Arc(V(-74, -100), V(0, -236), V(74, -100)), 9, iron);
        DrawHeap(0, -88, 66, 1, 2, 3);
        clay.Shape(Polygon(14, V(-84, -104), V(84, -104), V(62, 2), V(-62, 2)), tin, 18);
        clay.Shape(RoundRect(-90, -112, 180, 24, 12), tin.Lighter(), 7);
        clay.Shape(RoundRect(-73, -58, 146, 12, 4), tin.Mix(tin.Darker(), .4f), 3);
        DrawHeap(92, 4, 54, 1);
    }

    private void DrawChest()
    {
        clay.Canvas.Save();
        // Dividing by the scale, 103 / 1.03 = 100: the chest's own x of 100 lands in the middle.
        clay.Canvas.Translate(-103, -196);
        clay.Canvas.Scale(1.03f);
        ChestPainter.Draw(clay, 0, ChestMood.Open);
        clay.Canvas.Restore();
        DrawHeap(-98, 4, 54, 1);
        DrawHeap(98, 4, 58, 1);
    }

    private void DrawCart()
    {
        // Coins, bags and handle reach below the cart's upper edge at -92, so the body must be
        // drawn after them.
        DrawHeap(0, -76, 62, 1, 2, 3, 4);
        DrawBag(-74, -72, .4f);
        DrawBag(76, -72, .36f);
        clay.Line(V(96, -70), V(126, -96), 12, wood.Darker());
        clay.Shape(Polygon(12, V(-116, -92), V(112, -92), V(92, -30), V(-96, -30)), wood, 14);
        // The factor .92 draws the lower ends inwards, as the sides of the cart narrow too.
        foreach (float x in (float[])[-60, -2, 56]) clay.Line(V(x, -84), V(x * .92f, -38), 4, dark.Fade(.35f));
        foreach (float x in (float[])[-58, 54])
        {
            clay.Shape(Disc(V(x, -28), 31), iron, 9);
            clay.Shape(Disc(V(x, -28), 18), rope, 5);
            clay.Dot(V(x, -28), 6, iron);
        }
    }

    private void DrawHoard()
    {
        clay.Canvas.Save();
        // Again the chest's x of 100 lands in the middle, but higher up than in the chest icon, so
        // that the heap drawn next covers its base.
        clay.Canvas.Translate(-72, -192);
        clay.Canvas.Scale(.72f);
        ChestPainter.Draw(clay, 2, ChestMood.Open);
        clay.Canvas.Restore();
        DrawHeap(0, 0, 60, 3, 5, 7);
        DrawBag(-86, 4, .54f);
        DrawIcon("crown", 88, -46, 72);
        DrawIcon("gem-stone", 26, -6, 50);
    }
}
