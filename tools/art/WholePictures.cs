using static Zimoweave.Outlines;

namespace Zimoweave.Art;

/// <summary>Icons of the set, together with what the cells of their level show beside them: it turns real, too.</summary>
/// <param name="icon">Draws one of the set, 320 wide.</param>
internal sealed class WholePictures(Clay clay, Action<string> icon)
{
    private static readonly Color brass = new(0xFFB97B52), jam = new(0xFFF0344B), paper = new(0xFFFFF3DC);

    public static readonly Dictionary<string, Action<Clay, Action<string>>> All = new()
    {
        ["lipstick"] = Of(whole => whole.LipstickAndMouth()),
        ["jar"] = Of(whole => whole.JamJar()),
        ["mount-fuji"] = Of(whole => whole.MountainInTheSun()),
        ["beach-with-umbrella"] = Of(whole => whole.BeachWithBall()),
        ["musical-score"] = Of(whole => whole.ScoreWithNotes()),
        ["fruit-basket"] = Of(whole => whole.FruitBasket()),
        ["candlestick"] = Of(whole => whole.Candlestick()),
        ["rainbow-on-clouds"] = Of(whole => whole.RainbowOnClouds()),
    };

    private static Action<Clay, Action<string>> Of(Action<WholePictures> draw) =>
        (clay, icon) => draw(new(clay, icon));

    /// <param name="x">Of its middle, as <paramref name="y"/>.</param>
    private void Icon(string name, float x, float y, float size, float degrees = 0, bool mirrored = false) =>
        clay.Hang(V(x, y), degrees * MathF.PI / 180, c =>
        {
            c.Canvas.Translate(-160, -160);
            icon(name);
        }, size / 320, mirrored);

    private void LipstickAndMouth()
    {
        Icon("lipstick", 94, 160, 270);
        Icon("kiss-mark", 224, 136, 168, degrees: 38);
    }

    private void JamJar()
    {
        icon("jar");
        clay.Form(Slab(60, 84, 200, 206, 30), jam, 14);
        clay.Line(V(232, 112), V(232, 252), 12, new Color(0xFFFFFFFF).Fade(.55f));
        clay.Form(Slab(92, 136, 116, 104, 14), paper, 5);
        clay.Form(Heart(34).Moved(150, 190), jam, 7);
    }

    private void MountainInTheSun()
    {
        Icon("sun", 254, 74, 130);
        icon("mount-fuji");
    }

    private void BeachWithBall()
    {
        icon("beach-with-umbrella");
        clay.Ball(266, 244, 34, 34, new(0xFF3D8BF0), 9);
    }

    private void ScoreWithNotes()
    {
        icon("musical-score");
        Icon("musical-note", 258, 150, 84);
    }

    private void FruitBasket()
    {
        Icon("green-apple", 212, 106, 108);
        Icon("red-apple", 126, 96, 140);
        icon("basket");
    }

    private void Candlestick()
    {
        clay.Line(Disc(V(262, 262), 26), 14, brass);
        icon("candle");
        clay.Form(Slab(60, 272, 200, 34, 17), brass, 10);
    }

    private void RainbowOnClouds()
    {
        // each half of the arch ends in a rim, which the other one covers
        clay.Inside(Slab(0, 0, 160, 320), () => Icon("rainbow", 88, 132, 190, degrees: 5));
        clay.Inside(Slab(159, 0, 161, 320), () => Icon("rainbow", 232, 132, 190, degrees: -5, mirrored: true));
        Icon("cloud", 64, 240, 140);
        Icon("cloud", 256, 240, 140, mirrored: true);
    }
}
