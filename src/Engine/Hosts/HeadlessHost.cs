using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Runs an app without a window, frame by frame: for tests, screenshots and measurements.</summary>
public sealed class HeadlessHost : IDisposable
{
    private const int FramesPerSecond = 60;
    private readonly int width, height;
    private nint pixels;
    private readonly Painter painter;

    public readonly App App;

    public HeadlessHost(App app, int width = 450, int height = 975, int threads = 4)
    {
        App = app;
        this.width = width;
        this.height = height;
        painter = new Painter(threads);
        unsafe { pixels = (nint)NativeMemory.AllocZeroed((nuint)(width * height * 4)); }
        app.Resize(width, height);
        Step();
    }

    /// <summary>Plays so many frames, each a sixtieth of a second long.</summary>
    public void Step(int frames = 1)
    {
        SynchronizationContext.SetSynchronizationContext(null);  // code after an await then runs at once
        for (int i = 0; i < frames; i++) App.RunFrame(1f / FramesPerSecond);
    }

    public void Run(float seconds) => Step((int)MathF.Round(seconds * FramesPerSecond));

    /// <summary>
    /// Plays until the condition is true, for so many seconds at most. Returns false if it never became true.
    /// </summary>
    public bool RunUntil(Func<bool> condition, float maxSeconds = 10)
    {
        for (int i = 0; i < maxSeconds * FramesPerSecond && !condition(); i++) Step();
        return condition();
    }

    // ---- what the player does

    /// <summary>
    /// Touches the middle of the node on the screen. As for a player, nothing happens if something covers or blocks it.
    /// </summary>
    public void Tap(Node node) => Click(node.Center);

    /// <summary>Clicks or touches a point on the screen.</summary>
    public void Click(Vector2 point, bool rightButton = false) => Drag(rightButton, point);

    /// <summary>Moves a finger from point to point, one point per frame.</summary>
    public void Drag(params Vector2[] path) => Drag(rightButton: false, path);

    public void Drag(bool rightButton, params Vector2[] path)
    {
        App.Input.Send(TouchPhase.Press, path[0], rightButton);
        Step();
        foreach (var point in path.Skip(1))
        {
            App.Input.Send(TouchPhase.Drag, point, rightButton);
            Step();
        }
        App.Input.Send(TouchPhase.Release, path[^1], rightButton);
        Step();
    }

    public void Press(Key key, bool withShift = false, bool withControl = false)
    {
        App.Input.Press(key, withShift, withControl);
        Step();
        App.Input.Release(key);
        Step();
    }

    public void Type(string text)
    {
        App.Input.Type(text);
        Step();
    }

    // ---- the picture

    public void Paint() => painter.Paint(App, pixels, width, height, width * 4);
    /// <summary>The number of pixels that the last call of Paint had to paint.</summary>
    public long PaintedPixels => painter.PaintedPixels;
    internal bool IsSceneCached => painter.IsSceneCached;

    public ReadOnlySpan<byte> Pixels
    {
        get { unsafe { return new((void*)pixels, width * height * 4); } }
    }

    /// <summary>Returns the colour of a pixel that was painted last. The upper left one is (0, 0).</summary>
    public SKColor ColourAt(int x, int y)
    {
        int index = (y * width + x) * 4;
        return new(red: Pixels[index + 2], green: Pixels[index + 1], blue: Pixels[index]);
    }

    /// <summary>
    /// Returns the largest difference, from 0 to 255, between the picture that was painted piece by piece and the same
    /// picture painted as a whole.
    /// </summary>
    public int MeasurePaintingError()
    {
        PaintUntilDone();
        byte[] before = Pixels.ToArray();
        App.DirtyAreas.AddAll();
        Paint();
        int maxDifference = 0;
        for (int i = 0; i < before.Length; i++)
            maxDifference = Math.Max(maxDifference, Math.Abs(before[i] - Pixels[i]));
        return maxDifference;
    }

    /// <summary>Paints until no image is left that is still being made in the background.</summary>
    public void PaintUntilDone()
    {
        Paint();
        long deadline = Environment.TickCount64 + 20_000;
        while (App.HasPendingImages && Environment.TickCount64 < deadline)
        {
            Thread.Sleep(1);
            Paint();
        }
    }

    /// <summary>Saves a screenshot.</summary>
    public void SaveScreenshot(string path)
    {
        PaintUntilDone();
        App.RepaintAll();
        Paint();  // as a whole, because areas painted separately are rounded a little differently
        var info = new SKImageInfo(width, height, SKColorType.Bgra8888, SKAlphaType.Opaque);
        using var image = SKImage.FromPixels(info, pixels, width * 4);
        using var data = image.Encode(SKEncodedImageFormat.Png, 90);
        if (Path.GetDirectoryName(path) is { Length: > 0 } folder) Directory.CreateDirectory(folder);
        File.WriteAllBytes(path, data.ToArray());
    }

    public void Dispose()
    {
        painter.Dispose();
        unsafe { NativeMemory.Free((void*)pixels); }
        pixels = 0;
    }
}
