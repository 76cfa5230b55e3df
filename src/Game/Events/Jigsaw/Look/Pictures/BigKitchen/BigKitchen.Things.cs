/*
 * Draws the furniture along the back wall: the range in the middle, the fridge on the right and
 * the sink on the left, each in front of its own stretch from DrawWalls. Each method paints from
 * back to front, so the order of its calls decides what hides what. Some places are shared with
 * the animated parts, which put a pot on the range, a glow in the oven, a pendulum under the clock
 * and bubbles at the sink. Moving the furniture means moving those as well.
 */
namespace Zimoweave;

/// <summary>The range, the fridge, and the mountain of plates.</summary>
public sealed partial class BigKitchen
{
    private void DrawStove(ClayPen c)
    {
        // The hood above the range.
        c.Shape(Polygon(16, V(880, 380), V(1140, 380), V(1300, 540), V(720, 540)), copper, 22);
        // The lip is 14 units wider than the hood on either side and starts 10 above its lower
        // edge, which it covers.
        c.Shape(RoundRect(706, 530, 608, 44, 14), copper.Lighter(), 12);
        c.Line(Polygon(14, V(896, 400), V(1124, 400), V(1250, 516), V(770, 516)), 8, yellow);
        c.Icons("heart-suit 1010,500,104 sunflower 880,510,80 sunflower 1140,510,80", shadow: 0);
        c.Bulbs(Polyline(V(706, 576), V(1310, 576)), 60, 13, yellow, cream, mint);
        // The range, with its knobs and bread in the oven.
        c.Shape(RoundRect(700, 820, 620, 350, 24), red, 24);
        c.Shape(RoundRect(684, 800, 652, 56, 16), new(0xFF5A5478), 12);
        Color[] knobs = [cream, yellow, mint, pink, blue];
        // The knobs stand at 790 to 1230 in steps of 110. A sixth colour would put a knob at 1340,
        // beyond the range's right edge at 1320.
        for (int i = 0; i < knobs.Length; i++) c.Shape(Disc(V(790 + i * 110, 894), 20), knobs[i], 7);
        c.Icons("timer-clock 1010,920,90 gloves 860,1010,110", shadow: 0);
        c.Shape(RoundRect(760, 934, 500, 200, 26), navy, 16);
        // The gradient has square corners; the clip gives the window its round ones and keeps the
        // bread inside the door. MakeFinalParts lays its glow over this window.
        c.DrawInside(RoundRect(780, 954, 460, 160, 18), () =>
        {
            c.Gradient(RoundRect(780, 954, 460, 160), new(0xFF8E2F3C), new(0xFFFF9A3D));
            c.Icons("bread 880,1106,130 croissant 1010,1104,130 bread 1140,1106,130", shadow: 0);
        });
        c.Shape(RoundRect(800, 918, 420, 22, 11), yellow, 8);
        c.Animal("bear", 1210, 840, 330, Materials.White, new(0xFF8A5540), V(-40, -56), V(34, -40), () => c.Scarf(red));
        // The hat is drawn after the bear and shares its x of 1210, so a change to one needs the
        // other.
        c.CooksHat(1210, 560, 150);
        c.Icons("cooking 1070,828,170 teapot 780,812,130", shadow: 0);
    }

    private void DrawFridge(ClayPen c)
    {
        // The wallpaper.
        for (int i = 0; i < 22; i++)
        {
            string flower = i % 2 == 0 ? "white-flower" : "blossom";
            // The remainders scatter the flowers without a random source, so the wallpaper is the
            // same at each drawing. Flower 5 gets x 1390 + 245 = 1635 and y 80 + 190 + 80 = 350.
            // No two of the 22 share an x.
            c.Icon(flower, 1390 + i * 173 % 620, 80 + i / 4 * 190 + i % 3 * 40, 58, shadow: 0);
        }
        c.Icons("framed-picture 1420,300,150 framed-picture 1910,290,190", shadow: 0);
        // The clock; its pendulum moves when the picture is complete.
        c.Shape(Disc(V(1600, 160), 116), wood, 18);
        c.Shape(Disc(V(1600, 160), 92), cream, 10);
        // Each third mark is larger, which picks out the quarters of the dial.
        for (int i = 0; i < 12; i++) c.Dot(V(1600, 160) + OvalPoint(i / 12f, 74, 74), i % 3 == 0 ? 9 : 5, navy);
        c.Line(Polyline(V(1562, 120), V(1600, 160), V(1640, 140)), 11, red);
        // The fridge and what is in it.
        c.Shape(RoundRect(1440, 370, 400, 790, 40), new(0xFFE8F6FF), 24);
        c.Gradient(RoundRect(1472, 404, 336, 724, 22), new(0xFFBFEBFF), new(0xFF7CC4F0));
        // The shelves lie at 590, 770 and 950. The food below has a y close to these, or to 1120
        // for the bottom of the fridge, so it must follow any change of spacing.
        for (int i = 0; i < 3; i++) c.Shape(RoundRect(1472, 590 + i * 180, 336, 18, 6), SKColors.White, 6);
        c.Icons("""
            pineapple 1530,594,150
            penguin 1650,598,170
            soft-ice-cream 1752,594,110
            watermelon 1550,772,140
            strawberry 1670,770,90
            butter 1756,774,110
            lobster 1560,952,140
            birthday-cake 1710,954,160
            fish 1540,1120,120
            grapes 1650,1120,110
            tomato 1750,1120,100
            """, shadow: 0);
        // The door overlaps the fridge's right edge by 20 units and so looks joined to it.
        c.Shape(RoundRect(1820, 380, 200, 780, 36), blue, 24);  // its open door
        c.Shape(RoundRect(1836, 660, 22, 180, 11), cream, 8);
        c.Icons("""
            framed-picture 1930,590,150
            rainbow 1940,790,120
            heart-suit 1900,880,70
            star 1970,960,80
            memo 1930,1110,120
            """, shadow: 0);
        c.Icons("teddy-bear 1500,380,130 radio 1660,380,150 basket 1800,380,120", shadow: 0);
    }

    private void DrawSink(ClayPen c)
    {
        c.Shelf(30, 740, 600, cream, "jar honey-pot canned-food", 6, 104);
        // The cupboard, with three doors and a towel.
        c.Shape(RoundRect(-10, 1000, 660, 180, 16), green, 20);
        for (int i = 0; i < 3; i++)
        {
            c.Shape(RoundRect(16 + i * 212, 1040, 190, 120, 16), green.Lighter().Mix(green, .4f), 12);
            c.Shape(Disc(V(110 + i * 212, 1066), 12), yellow, 5);
        }
        // The towel hangs over the first door and hides its knob, so it must come after the loop.
        c.Shape(RoundRect(40, 1056, 90, 96, 8), red, 8);
        for (int i = 0; i < 3; i++) c.Flat(RoundRect(40, 1070 + i * 28, 90, 12), cream);
        c.Icons("fish 232,1140,80 memo 330,1160,90 sun-with-face 560,1156,84", shadow: 0);
        // The worktop starts at 976, above the cupboard's top at 1000, and covers that edge.
        c.Shape(RoundRect(-20, 976, 680, 46, 14), cream, 12);  // the worktop
        // The mountain of plates.
        Color[] plates = [SKColors.White, pink, blue, yellow];
        // The stack grows upwards, 20 units a plate, from 968 to 828, and the sine pushes each
        // plate up to 10 units sideways. Half widths repeat as 74, 67 and 60. The cup at 824
        // belongs to a stack of eight.
        for (int i = 0; i < 8; i++)
            c.Shape(Oval(562 + 10 * MathF.Sin(i * 2), 968 - i * 20, 74 - i % 3 * 7, 15), plates[i % 4], 6);
        c.Icon("teacup-without-handle", 566, 824, 90, shadow: 0);
        // The raccoon comes after the plates and before the sink, so the sink hides part of its
        // body.
        c.Animal("raccoon", 200, 1000, 230, plum, new(0xFF7A7F96), V(-30, -30), V(40, -30), () => c.Apron(cream));
        // The sink and its tap.
        c.Shape(RoundRect(180, 930, 300, 70, 26), new(0xFFC3CDE6), 14);
        c.Line(Curve(V(420, 970), V(420, 840), V(370, 830), V(360, 876)), 22, new(0xFF9FACC9));
        c.Icons("lotion-bottle 62,984,110 sponge 470,980,80", shadow: 0);
    }
}
