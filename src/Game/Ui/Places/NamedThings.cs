/*
 * Turns the names in a place's data into drawings. Thing tries three sources in turn: a name that
 * starts with "isle-" goes to MapSpot, a name in the table runs the table's drawing with its
 * colours, and the rest become icons. Table drawings stand on the local origin, and Thing moves
 * them to the wanted point. SnowyPine, Wheel and Pyramid are drawings for the table that are put
 * together here from several shapes.
 */
namespace Zimoweave;

/// <summary>
/// The things that the data of a place can name: things of the islands, with colours of their own if wanted
/// ("pine#4E9A8C"), places of the map by chapter and mission ("isle-1-5"), and all icons.
/// </summary>
internal static partial class NamedThings
{
    private delegate void Drawing(ClayPen c, float size, Color firstColour, Color secondColour);

    /// <summary>
    /// The key is the name without its colours. The text holds the default colours, separated by a
    /// space, and is empty where the drawing ignores both. "tree" has a default for the leaves
    /// only, so its fruit gets the default Color value unless the name brings a second colour.
    /// </summary>
    private static readonly Dictionary<string, (Drawing Draw, string Colours)> things = new()
    {
        // ---- plants and rocks
        ["tree"] = ((c, size, leaf, fruit) => c.RoundTree(0, 0, size, leaf, fruit), "74CE74"),
        ["pine"] = ((c, size, leaf, _) => c.Pine(0, 0, size, leaf), "5FBE8A"),
        ["snowy-pine"] = ((c, size, leaf, snow) => SnowyPine(c, size, leaf, snow), "5AA39A FFFFFF"),
        ["palm"] = ((c, size, _, _) => c.Palm(0, 0, size), ""),
        ["lolly"] = ((c, size, sweet, _) => c.Lolly(0, 0, size, sweet), "FF8FB0"),
        ["coral"] = ((c, size, arms, _) => c.Plume(0, 0, size * .8f, arms), "FF7F8E"),
        ["rock"] = ((c, size, stone, _) => c.Rock(0, 0, size * .6f, stone), "D5CDE0"),
        // ---- buildings and objects
        ["cottage"] = ((c, size, wall, roof) => c.Cottage(0, 0, size * .72f, wall, roof), "FFF1D8 FF7D6B"),
        ["greenhouse"] = ((c, size, _, _) => c.Greenhouse(0, 0, size), ""),
        ["lighthouse"] = ((c, size, band, _) => c.Lighthouse(0, 0, size * 1.1f, band), "FF7D6B"),
        ["pagoda"] =
            ((c, size, roof, _) => c.DrawPart(default, 0, part => part.Pagoda(0, 0, roof), size / 420), "E0505E"),
        ["submarine"] = ((c, size, _, _) => c.DrawAt(0, 0, size * .84f, () => SubmarinePainter.Draw(c)), ""),
        ["windmill"] = ((c, size, roof, cloth) =>
        {
            c.Windmill(0, 0, size, roof);
            // Drawn after the tower to be in front of it, around a hub at .62 of the size above
            // the foot.
            c.DrawPart(V(0, -size * .62f), 0, part => part.Sails(size * .42f, cloth));
        }, "FF7FA0 FFF6EA"),
        ["wheel"] = ((c, size, rim, _) => Wheel(c, size * 1.1f, rim), "5B9BF5"),
        ["fireplace"] = ((c, size, stone, _) => c.Fireplace(0, 0, size * .9f, stone), "E8A58C"),
        ["tent"] = ((c, size, cloth, _) => c.Tent(0, 0, size * .7f, cloth), "FF8A6B"),
        ["cave"] = ((c, size, stone, _) => c.Cave(0, 0, size * .8f, stone), "B7ACD8"),
        ["pyramid"] = ((c, size, stone, _) => Pyramid(c, size * .8f, stone), "F0C47E"),
        ["parasol"] = ((c, size, cloth, _) => c.Parasol(0, 0, size * .8f, cloth), "FF7D6B"),
        ["sandcastle"] = ((c, size, _, _) => c.Sandcastle(0, 0, size * .6f), ""),
        ["barrel"] = ((c, size, _, _) => c.Barrel(0, 0, size * .6f), ""),
        ["hive"] = ((c, size, _, _) => c.Hive(0, 0, size * .6f), ""),
        ["fence"] = ((c, size, _, _) => c.Fence(-size * .3f, 0, 4, size * .34f), ""),
        ["rose-arch"] = ((c, size, leaf, rose) => c.RoseArch(0, 0, size * .9f, leaf, rose), "74CE74 FF7FA0"),
        ["boat"] = ((c, size, hull, cloth) => c.Boat(size * .6f, hull, cloth), "FF7D6B FFD25E"),
    };

    /// <summary>
    /// Draws a thing that stands on this point. Icons are drawn smaller, because they are broader than trees.
    /// </summary>
    public static void Thing(this ClayPen c, string name, float x, float y, float size)
    {
        if (name.StartsWith("isle-"))
        {
            // "isle-1-5" becomes [1, 5]. The parts after "isle" must be whole numbers, or
            // int.Parse throws, and MapSpot needs two of them.
            MapSpot(c, [.. name.Split('-')[1..].Select(int.Parse)], V(x, y), size);
            return;
        }
        string[] words = name.Split('#');
        if (!things.TryGetValue(words[0], out var thing))
        {
            // Colours after a '#' have no effect on an icon.
            c.Icon(words[0], x, y, size * .72f);
            return;
        }
        string[] defaultColours = thing.Colours.Split(' ');
        c.DrawPart(V(x, y), 0, part => thing.Draw(part, size, ColourAt(0), ColourAt(1)));

        Color ColourAt(int i)
        {
            // The name's own colour wins over the table's: "cottage#FFFFFF" gets a white wall and
            // keeps the default roof. A colour that can't be parsed gives the default Color value,
            // not the one in the table.
            string text = words.ElementAtOrDefault(i + 1) ?? defaultColours.ElementAtOrDefault(i) ?? "";
            return Color.TryParse(text, out var colour) ? colour : default;
        }
    }

    /// <summary>Draws a place of the map. The numbers, from 1, are those of its chapter and of its mission.</summary>
    private static void MapSpot(ClayPen c, int[] numbers, Vector2 position, float size)
    {
        // Names count from 1, the islands and spots from 0: "isle-1-5" is spot 4 of island 0.
        var spot = Island.Of(numbers[0] - 1).MakeSpot(numbers[1] - 1);
        // Dividing by the larger measure keeps both within bounds. A frame 200 wide and 100 high
        // gives max(92, 168), so at size 300 the scale is about 1.79 and the spot is 357 wide.
        float scale = size / MathF.Max(spot.Frame.Height * .92f, spot.Frame.Width * .84f);
        c.DrawPart(position, 0, _ => spot.DrawInto(c.Canvas), scale);
    }

    private static void SnowyPine(ClayPen c, float size, Color leaf, Color snow)
    {
        c.Pine(0, 0, size, leaf);
        c.DrawAt(0, 0, size, () =>
        {
            // From the bottom up, so that each cap covers the tip of the one below: the first tip
            // is at -57, the next cap's hem at about -56.
            for (int tier = 0; tier < 3; tier++)
            {
                // The caps get narrower with the tree: half widths 23, 18 and 13 at -30, -54 and
                // -78.
                float halfWidth = 23 - 5 * tier, bottom = -30 - 24 * tier;
                var cap = Blob(V(0, bottom - 27), V(halfWidth * .8f, bottom - 4), V(halfWidth * .3f, bottom - 9),
                    V(0, bottom - 2), V(-halfWidth * .4f, bottom - 8), V(-halfWidth * .8f, bottom - 3));
                c.Shape(cap, snow, 4);
            }
        });
    }

    private static void Wheel(ClayPen c, float size, Color rim)
    {
        c.WheelStand(0, 0, size);
        // The hub is .56 of the size above the foot and the rim's radius is .38, which leaves .18
        // between rim and ground.
        c.DrawPart(V(0, -size * .56f), 0, part =>
        {
            part.WheelRim(size * .38f, rim);
            for (int i = 0; i < 8; i++)
            {
                var position = OvalPoint(i / 8f, size * .38f, size * .38f);
                // The remainder lets the colours repeat if the palette has fewer than eight.
                var colour = Palette.Confetti[i % Palette.Confetti.Length];
                part.DrawPart(position, 0, cabin => cabin.Cabin(size * .14f, colour));
            }
        });
    }

    private static void Pyramid(ClayPen c, float size, Color stone) => c.DrawAt(0, 0, size, () =>
    {
        c.Shadow(0, 70);
        c.Shape(Polygon(4, V(6, -84), V(72, 0), V(-72, 0)), stone, 5);
        // The shaded side stays just inside the outline, so that it doesn't spill over the edge.
        c.Flat(Polygon(2, V(6, -82), V(70, -1), V(24, -1)), stone.Darker().Fade(.5f));
        // Joints between the rows of stone. Per row of 14, the left edge moves out by 13 and the
        // line by 12, so the lines stay inside. The right ends move by 3, along the border of the
        // shaded side.
        for (int row = 1; row < 6; row++)
            c.Line(V(6 - row * 12, -84 + row * 14), V(6 + row * 3, -84 + row * 14), 1.4f, stone.Darker().Fade(.4f));
    });
}
