/*
 * Draws the band between the open water and the sea floor: a barber's cave on the left, a tilted
 * wreck in the middle and a dance cave on the right. Each method works from the back wall forward,
 * and small icons come late so that they stay visible. The dance cave is only the stage, as its
 * mirror ball and two of its dancers are moving parts whose positions must fit the string, beams
 * and floor drawn here.
 */
namespace Zimoweave;

/// <summary>The middle of the reef: barber, wreck and cave.</summary>
public sealed partial class Reef
{
    /// <summary>
    /// The pole is a stack of eight blocks from y 880 to 1169. They are 36 apart but 37 high, so no
    /// seam shows between the stripes, and their three colours repeat in turn.
    /// </summary>
    private void DrawBarber(ClayPen c)
    {
        c.Shape(Blob("-80,700 120,640 380,660 600,780 650,1000 640,1260 -80,1260"), coral, 34);
        c.Shape(Blob("20,900 160,790 380,790 520,900 540,1250 20,1250"), new(0xFFFFD9D0), 16);
        c.Bulbs(Curve(V(10, 900), V(150, 780), V(390, 770), V(530, 890), V(556, 1150)), 54, 15, yellow, SKColors.White,
            water);
        c.Icons("scissors 280,752,110 sparkles 90,790,90 ribbon 480,790,90", shadow: 0);
        // The barber's pole and the mirror.
        for (int i = 0; i < 8; i++)
            c.Shape(RoundRect(40, 880 + i * 36, 50, 37, 6), new[] { SKColors.White, coral.Darker(), deep }[i % 3], 6);
        // The larger yellow oval goes under the glass and leaves a frame 20 units wide.
        c.Shape(Oval(290, 930, 96, 110), yellow, 14);
        c.Shape(Oval(290, 930, 76, 90), new(0xFFC3F2FA), 8);
        c.Icons("""
            crab 200,1190,210
            scissors 110,1070,110
            squid 410,1170,220
            chair 420,1240,120
            hair-pick 290,1000,90
            lotion-bottle 500,1010,90
            """, shadow: 0);
        c.Plume(610, 1290, 210, pink);
        c.Plume(30, 1320, 190, orange);
    }

    private void DrawWreck(ClayPen c)
    {
        // Inside the callback 0, 0 is the picture's 1000, 1180, and the whole ship shares one
        // tilt. The mast ends at -220, ten units below the deck at -230, so the hull drawn after
        // it hides its foot.
        c.DrawTilted(1000, 1180, -7, () =>
        {
            // The mast and the torn sail, with a patch.
            c.Shape(RoundRect(-18, -640, 36, 420, 10), wood.Darker(), 10);
            c.Shape(Blob("-190,-560 0,-590 190,-560 150,-440 180,-330 0,-350 -180,-330 -150,-440"), cream, 20);
            c.Shape(RoundRect(50, -540, 74, 74, 10), pink, 8);
            c.Icon("skull", -70, -420, 130, shadow: 0);
            var hull = Polygon(30, V(-330, -250), V(-180, -230), V(180, -230), V(330, -280), V(250, 60), V(-240, 60));
            c.Planks(hull, wood, 54);
            c.Line(hull, 12, wood.Darker());
            for (int i = 0; i < 3; i++)
            {
                c.Shape(Disc(V(-170 + i * 170, -110), 50), yellow, 10);
                c.Shape(Disc(V(-170 + i * 170, -110), 38), navy, 8);
                c.Icon(new[] { "tropical-fish", "eyes", "blowfish" }[i], -170 + i * 170, -78, 72, shadow: 0);
            }
        });
        c.Icons("""
            wheel 1220,930,110
            parrot 800,930,120
            treasure-chest 780,1290,170
            coin 930,1300,70
            gem-stone 990,1320,70
            coin 1050,1290,70
            crown 1130,1320,110
            anchor 1290,1180,170,12
            """, shadow: 0);
        c.Plume(1300, 1300, 170, violet);
    }

    private void DrawCave(ClayPen c)
    {
        c.Shape(Blob("1370,820 1480,700 1760,650 2080,700 2080,1290 1360,1290"), violet, 34);
        c.Shape(Blob("1420,880 1540,760 1760,730 1960,800 1980,1270 1410,1270"), night, 18);
        // Light from the mirror ball, and the tiles of the dance floor.
        Color[] beams = [yellow, pink, lime, water, orange];
        // The beams share one tip at 1670, 800, just below the string's end, and fan out to x 1440
        // at the left and 1940 at the right. Their feet at y 1210 vanish under the tiles, which
        // start at 1176 and are drawn next.
        for (int i = 0; i < beams.Length; i++)
            c.Flat(Polygon(4, V(1670, 800), V(1440 + i * 110, 1210), V(1500 + i * 110, 1210)), beams[i].Fade(.42f));
        Color[] tiles = [pink, yellow, water, lime, orange];
        // The second row starts two colours further on, with water below pink, so equal tiles
        // don't meet. The 5 must match the number of tile colours.
        for (int row = 0; row < 2; row++)
            for (int i = 0; i < 7; i++)
                c.Shape(RoundRect(1414 + i * 80, 1176 + row * 48, 76, 44, 8), tiles[(i + row * 2) % 5], 7);
        // MakeMovingParts hangs the mirror ball at 1670, 820, so the string must keep the same x.
        c.Line(V(1670, 730), V(1670, 790), 6, cream);
        c.Bulbs(Curve(V(1400, 880), V(1520, 740), V(1760, 700), V(1990, 780)), 60, 16, pink, yellow, lime, water);
        c.Icons("""
            jellyfish 1480,960,120
            jellyfish 1880,930,130
            musical-notes 1560,880,90
            musical-note 1800,870,80
            radio 1940,1180,130
            shrimp 1440,1180,110
            """, shadow: 0);
    }
}
