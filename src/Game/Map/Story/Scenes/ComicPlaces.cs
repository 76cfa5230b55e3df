/*
 * Turns the name of a place and a time of day into a painted background, through a table of
 * drawing methods with one signature. A place begins with OpenSea, which fills the whole drawn
 * area and would hide anything painted earlier, and then adds its layers from back to front.
 * Outlines run past the drawn area at the sides and the bottom, so that no end of the ground shows
 * in a wide or tall picture. The methods share only the fixed colours, which AtTime darkens for
 * the evening and the night.
 */
namespace Zimoweave;

/// <summary>
/// Draws the places where the story happens. Sky, sea and light are those of the islands at the same time of day.
/// </summary>
public static partial class ComicPlaces
{
    private static readonly Color lawn = new(0xFFA4E287), leaf = new(0xFF74CE74), wall = new(0xFFF3D3DC),
        trail = new(0xFFFFF1E6), sand = new(0xFFFFE6B8), gold = new(0xFFFFD76A);

    /// <summary>
    /// The keys are the place names used by the story's frames, and upper and lower case count. A
    /// new place needs an entry here.
    /// </summary>
    private static readonly Dictionary<string, Action<ClayPen, TimeOfDay>> places = new()
    {
        ["Meadow"] = Meadow, ["Lookout"] = Lookout, ["Shore"] = Shore, ["Garden"] = Garden, ["Storm"] = Storm,
        ["Treetop"] = Treetop, ["Clearing"] = Clearing, ["Sea"] = (c, timeOfDay) => OpenSea(c, timeOfDay, 250),
    };

    /// <summary>
    /// An unknown name falls back to the meadow. The name mustn't be null, because the dictionary
    /// throws on a null key.
    /// </summary>
    public static void Draw(ClayPen c, string place, TimeOfDay timeOfDay) =>
        places.GetValueOrDefault(place, Meadow)(c, timeOfDay);

    /// <summary>
    /// Sea and sky meet at the horizon, a y coordinate, and the blurred white strip over it softens
    /// the seam.
    /// </summary>
    private static void OpenSea(ClayPen c, TimeOfDay timeOfDay, float horizon)
    {
        var area = ComicStage.DrawnArea;
        c.Gradient(RoundRect(area.Left, horizon, area.Width, area.Bottom - horizon), timeOfDay.Water);
        c.Gradient(RoundRect(area.Left, area.Top, area.Width, horizon - area.Top), timeOfDay.Sky);
        c.Glow(V(90, -60), 620, SKColors.White.Fade(timeOfDay.Glow * 1.3f));
        c.Blur(RoundRect(area.Left, horizon - 5, area.Width, 11), 6, SKColors.White.Fade(.7f));
        for (int i = 0; i < 15; i++)
        {
            // Waves grow towards the viewer, and the square crowds them near the horizon. For i =
            // 4 the nearness is .3, the width 33, and y lies 12 + 27 below the horizon.
            float nearness = (i + .5f) / 15, width = 18 + 50 * nearness;
            var position = V(area.Left + i * 431 % area.Width, horizon + 12 + 300 * nearness * nearness);
            c.Line(Arc(position, position + V(width / 2, -width * .24f), position + V(width, 0)),
                2.5f + 3.5f * nearness, SKColors.White.Fade(.45f));
        }
    }

    private static void Stars(ClayPen c, float horizon)
    {
        // The remainder keeps the stars at least 30 above the horizon. Larger ones are also
        // brighter: i % 3 gives sizes 2, 3.2 and 4.4 with opacities .4, .65 and .9.
        for (int i = 0; i < 46; i++)
            c.Dot(V(-190 + i * 277 % 1280, -230 + i * 173 % (horizon + 200)), 2 + i % 3 * 1.2f,
                SKColors.White.Fade(.4f + .25f * (i % 3)));
    }

    /// <summary>Returns the colour of grass or sand at a time of day: darker in the evening and at night.</summary>
    private static Color AtTime(this Color ground, TimeOfDay timeOfDay)
    {
        // At hours other than dusk and night this stays 0, so the ground keeps its own colour.
        float darkness = 0;
        if (timeOfDay == TimesOfDay.Dusk) darkness = .38f;
        if (timeOfDay == TimesOfDay.Night) darkness = .95f;
        return ground.Mix(ground.Darker().Darker().Mix(timeOfDay.Light.Shade, .42f), darkness);
    }

    /// <summary>The garden island, seen by somebody who stands on it. The sea is never far.</summary>
    private static void Meadow(ClayPen c, TimeOfDay timeOfDay)
    {
        OpenSea(c, timeOfDay, 215);
        Color grass = lawn.AtTime(timeOfDay), green = leaf.AtTime(timeOfDay);
        foreach (string hill in new[] { "-300,330 -120,232 60,206 240,250 420,330 420,800 -300,800",
            "560,330 760,240 940,214 1200,260 1200,800 560,800" })
            c.Shape(Blob(hill), grass.Mix(green, .3f), 26, fall: .2f);
        c.RoundTree(76, 262, 150, green, gold);
        c.Pine(-20, 292, 150, green);
        c.Pine(838, 262, 130, green);
        c.RoundTree(946, 270, 160, new(0xFFFFB3CB), new(0xFFFF7FA0));
        // Painted after the hills and trees, so that it covers the lower part of the hills.
        Ground(c, Blob("-300,340 0,312 300,330 600,306 900,326 1200,300 1200,900 -300,900"), grass);
        Greenery(c, green);
    }

    private static void Ground(ClayPen c, SKPath outline, Color colour)
    {
        c.Shape(outline, colour, 24, .9f, .14f);
        c.DrawInside(outline, () =>
        {
            // Soft patches, darker and lighter in turn, break up the even colour. The clip keeps
            // their blur from spilling over the edge of the ground.
            for (int i = 0; i < 9; i++)
                c.Blur(Oval(-60 + i * 311 % 1040, 370 + i * 47 % 300, 110, 22), 12,
                    (i % 2 == 0 ? colour.Darker() : colour.Lighter()).Fade(.2f));
        });
    }

    /// <summary>Grass and flowers in front; in a tall picture there are more of them.</summary>
    private static void Greenery(ClayPen c, Color green)
    {
        c.Tufts("20,372 208,356 520,350 700,362 884,380 330,520 610,540 120,580 760,600 420,640", 34, green.Darker());
        Color[] petals = [new(0xFFFF7FA0), new(0xFFB79BF5), new(0xFFFFF6EA)];
        // These points all lie below the stage's safe area, which is why the flowers depend on a
        // tall picture. The index picks the petals in turn: flower 4 gets colour 1.
        foreach (var (i, position) in Points("-60,550 34,560 88,564 124,544 306,562 340,548 372,566 590,552 742,562 "
            + "766,546 814,562 960,550 90,640 250,650 560,640 720,660 880,630").Index())
            c.Flower(position.X, position.Y, 54, petals[i % 3]);
    }

    /// <summary>A cliff on the left, and nothing but the sea beyond.</summary>
    private static void Lookout(ClayPen c, TimeOfDay timeOfDay)
    {
        OpenSea(c, timeOfDay, 236);
        var top = Blob("-340,330 -100,296 200,290 380,302 470,346 430,394 300,418 60,432 -340,436");
        new Terrace(260, lawn.AtTime(timeOfDay), wall, 26, top) { FootInset = .14f }.Paint(c);
        c.RoundTree(66, 342, 250, leaf, gold);
        c.Bush(176, 326, 62, leaf);
        c.Tufts("226,326 400,384 214,410 30,420", 30, leaf.Darker());
        foreach (var (i, position) in Points("396,336 426,372 12,390").Index())
            c.Flower(position.X, position.Y, 46, i == 1 ? new(0xFFB79BF5) : new(0xFFFF7FA0));
    }

    private static void Shore(ClayPen c, TimeOfDay timeOfDay)
    {
        OpenSea(c, timeOfDay, 200);
        var beach = Blob("-340,300 -60,292 180,330 420,400 640,420 860,380 1240,330 1240,900 -340,900");
        c.Blur(beach.Thickened(40), 16, timeOfDay.Shallow.Lighter().Fade(.8f));
        // The sand is painted next and covers the inner half of this line, so only the outer half
        // remains as foam.
        c.Line(beach, 20, SKColors.White.Fade(.85f));
        c.Shape(beach, sand.AtTime(timeOfDay), 18, fall: .15f);
        foreach (var position in Points("60,520 280,470 500,540 760,470 640,600 160,640 860,580"))
            c.Line(Arc(position, position + V(26, -10), position + V(52, 0)), 6, sand.Darker().Fade(.3f));
        c.Icon("spiral-shell", 786, 548, 62);
        c.Icon("spiral-shell", 112, 552, 56);
    }

    /// <summary>A clearing between tall trees, for celebrations.</summary>
    private static void Clearing(ClayPen c, TimeOfDay timeOfDay)
    {
        OpenSea(c, timeOfDay, 215);
        if (timeOfDay == TimesOfDay.Night) Stars(c, 215);
        // A share of the last sky colour makes the far pines look hazy.
        Color green = leaf.AtTime(timeOfDay), distantGreen = green.Mix(timeOfDay.Sky[^1], .3f);
        foreach (var (x, y, size) in new[] { (-90, 330, 250), (330, 310, 130), (420, 306, 110), (570, 308, 120),
            (1000, 330, 250) })
            c.Pine(x, y, size, distantGreen);
        // The far pines are already painted, so the ground hides their feet; the large trees come
        // later and stand on it.
        Ground(c, Blob("-300,322 0,300 300,296 600,292 900,300 1200,318 1200,900 -300,900"), lawn.AtTime(timeOfDay));
        if (timeOfDay == TimesOfDay.Night) c.Blur(Oval(450, 430, 360, 66), 46, new Color(0xFFFFD98A).Fade(.4f));
        c.RoundTree(20, 352, 330, green);
        c.RoundTree(890, 352, 340, green);
        Greenery(c, green);
    }
}
