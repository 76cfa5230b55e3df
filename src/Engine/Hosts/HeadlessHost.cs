using System.Runtime.InteropServices;

namespace Engine;

/// <summary>The same app without a window, stepped by hand: for tests, pictures and measurements.</summary>
public sealed class HeadlessHost : IDisposable
{
    private const float FrameTime = 1 / 60f;
    private readonly int width, height;
    private nint pixels;
    private readonly Painter painter;

    public readonly App App;

    public HeadlessHost(App app, int width = 450, int height = 975, int threads = 4)
    {
        (App, this.width, this.height, painter) = (app, width, height, new Painter(threads));
        pixels = Marshal.AllocHGlobal(width * height * 4);
        app.Resize(width, height);
        Step();
    }

    public void Step(int frames = 1)
    {
        SynchronizationContext.SetSynchronizationContext(null);     // what ends on this thread goes on here, at once
        for (int i = 0; i < frames; i++) App.Frame(FrameTime);
    }

    public void Run(float seconds) => Step((int)MathF.Round(seconds * 60));

    public bool RunUntil(Func<bool> test, float atMost = 10)
    {
        for (int i = 0; i < atMost * 60 && !test(); i++) Step();
        return test();
    }

    // ---- the player's hand

    /// <summary>Touches the place where the node is seen: a covered or blocked one stays silent.</summary>
    public void Tap(Node node) => Drag(node.Center);

    /// <summary>A finger that goes from point to point, one a frame.</summary>
    public void Drag(params Vector2[] path) => Drag(false, path);

    public void Drag(bool rightButton, params Vector2[] path)
    {
        App.Input.Send(Phase.Press, path[0], rightButton);
        Step();
        foreach (var point in path.Skip(1))
        {
            App.Input.Send(Phase.Drag, point, rightButton);
            Step();
        }
        App.Input.Send(Phase.Release, path[^1], rightButton);
        Step();
    }

    public void Press(Key key)
    {
        App.Input.Press(key);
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
    /// <summary>Pixels that the last call of Paint had to paint.</summary>
    public long Painted => painter.Painted;
    internal bool KeepsGround => painter.KeepsGround;

    public ReadOnlySpan<byte> Pixels
    {
        get { unsafe { return new((void*)pixels, width * height * 4); } }
    }

    /// <summary>How far what was painted bit by bit lies from the same picture painted whole (0 to 255).</summary>
    public int PaintingError()
    {
        PaintAll();
        byte[] before = Pixels.ToArray();
        App.Damage.All();
        Paint();
        int most = 0;
        for (int i = 0; i < before.Length; i++) most = Math.Max(most, Math.Abs(before[i] - Pixels[i]));
        return most;
    }

    /// <summary>Paints until nothing is left that could wait.</summary>
    public void PaintAll()
    {
        Paint();
        for (long latest = Environment.TickCount64 + 20_000; App.IsPainting && Environment.TickCount64 < latest;)
        {
            Thread.Sleep(1);
            Paint();
        }
    }

    public void Png(string path)
    {
        PaintAll();
        App.PaintAll();
        Paint();                            // in one piece: what was painted bit by bit is rounded a little otherwise
        var info = new SKImageInfo(width, height, SKColorType.Bgra8888, SKAlphaType.Opaque);
        using var image = SKImage.FromPixels(info, pixels, width * 4);
        using var data = image.Encode(SKEncodedImageFormat.Png, 90);
        if (Path.GetDirectoryName(path) is { Length: > 0 } folder) Directory.CreateDirectory(folder);
        File.WriteAllBytes(path, data.ToArray());
    }

    public void Dispose()
    {
        painter.Dispose();
        Marshal.FreeHGlobal(Interlocked.Exchange(ref pixels, 0));
    }
}
