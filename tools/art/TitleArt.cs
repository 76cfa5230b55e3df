using Rect = SkiaSharp.SKRect;

namespace Zimoweave.Art;

/// <summary>Draws the large pictures of the first screen into files, so that the game starts faster.</summary>
internal static class TitleArt
{
    public static void Draw(string folder)
    {
        Save(Path.Combine(folder, "title-logo.webp"), new Logo(), new Rect(-60, -40, 1140, 760), 0.75f);
        var island = new BySea { Levels = 25 };
        Save(Path.Combine(folder, "title-island.webp"), island, new Rect(-110, 60, 1190, 1630), 0.75f, PrepareIsland);
        foreach (var (name, size) in new[] { ("notify_icon_small", 64), ("notify_icon_big", 256) })
            Save(Path.Combine(folder, name + ".png"), MakePortrait(), new Rect(0, 0, 400, 400), size / 400f);
    }

    /// <summary>The game's own icon: for the window, and for reminders on the desktop.</summary>
    private static Box MakePortrait() => new()
    {
        Anchor = Place.TopLeft, Size = 400, Radius = 96, Clips = true,
        Fill = new Fill(new(0xFF8ADCFF), new(0xFF3F8CF4)),
        Children = [new Face()],
    };

    private sealed class Face : ClayPicture
    {
        protected override void Paint(ClayPen clay) => clay.Zimo(200, 452, 510, ZimoPose.Stand);
    }

    private static void PrepareIsland(Island island)
    {
        foreach (var spot in island.Spots) spot.Show(MissionSpotLook.Solved);
        island.Stones.DoneCount = island.Levels;
        // Hides the clouds, and everything outside the frame that only wide screens show: the edge of the picture would
        // cut through them.
        foreach (var part in island.Children.OfType<PicturePart>())
            if (part.Offset.Y < 100 || part.Offset.X is < 0 or > 1080) part.Active = false;
    }

    private static unsafe void Save<T>(string path, T node, Rect area, float scale, Action<T>? prepare = null)
        where T : Node
    {
        int width = (int)(area.Width * scale), height = (int)(area.Height * scale);
        var app = new App(Files.FindAssets(), seed: 1);
        app.Resize(width, height);
        app.Root.Add(new Camera { Size = Length.Fill, FitArea = area, Children = [node] });
        app.RunFrame(1 / 60f);
        prepare?.Invoke(node);
        for (int i = 0; i < 60; i++) app.RunFrame(1 / 60f);
        byte[] pixels = new byte[width * height * 4];
        var info = new SKImageInfo(width, height, SKColorType.Bgra8888, SKAlphaType.Premul);
        fixed (byte* start = pixels)
        {
            var painter = new Painter();
            do
            {
                app.RunFrame(1 / 60f);
                app.RepaintAll();
                painter.Paint(app, (nint)start, width, height, width * 4);
            }
            while (app.HasPendingImages);  // some nodes are painted on other threads and are ready later
            using var image = SKImage.FromPixelCopy(info, (nint)start);
            using var data = image.Encode(
                path.EndsWith("png") ? SKEncodedImageFormat.Png : SKEncodedImageFormat.Webp, 86);
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            File.WriteAllBytes(path, data.ToArray());
        }
        app.Quit();
    }
}
