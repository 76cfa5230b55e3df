namespace Engine;

/// <summary>What a node painted, kept as an image; equal nodes share it.</summary>
internal sealed class Look(float scale, object? key)
{
    private SKPicture? drawing;
    private SKRectI pixels;
    private Task? painting;

    public readonly float Scale = scale;
    public readonly object? Key = key;
    public int Users = 1;

    public SKImage? Image { get; private set; }
    public bool IsEmpty => pixels.Width <= 0 || pixels.Height <= 0;
    public Vector2 At => new Vector2(pixels.Left, pixels.Top) / Scale;
    /// <summary>The part that it covers, in the node's units.</summary>
    public Rect Area => new(pixels.Left / Scale, pixels.Top / Scale, pixels.Right / Scale, pixels.Bottom / Scale);
    public long Bytes => IsEmpty ? 0 : pixels.Width * (long)pixels.Height * 4;

    public void Set(SKPicture recorded, Rect used)
    {
        pixels = new SKRectI((int)MathF.Floor(used.Left * Scale), (int)MathF.Floor(used.Top * Scale),
            (int)MathF.Ceiling(used.Right * Scale), (int)MathF.Ceiling(used.Bottom * Scale));
        drawing = recorded;
    }

    /// <summary>It can be shown.</summary>
    public bool IsReady => painting is not { IsCompleted: false } && (IsEmpty || Image != null);

    /// <summary>Has it painted while the game goes on.</summary>
    public void PaintLater() =>
        painting ??= App.RunBeside(() => { Log.Guard(() => PaintNow(), "a picture"); return true; });

    /// <summary>The same, and it is drawn there too: until then nobody knows how large it is.</summary>
    public void DrawLater(Func<(SKPicture, Rect)> draw) => painting = App.Current.Beside(() =>
    {
        Log.Guard(() =>
        {
            var (recorded, used) = draw();
            Set(recorded, used);
            PaintNow();
        }, "a picture");
        return true;
    });

    /// <summary>The costly part; may run on any thread.</summary>
    public void Paint()
    {
        if (painting != null) painting.Wait();
        else PaintNow(isAwaited: true);
    }

    private void PaintNow(bool isAwaited = false)
    {
        if (drawing == null || IsEmpty) return;
        Image = Bands.Paint(drawing, pixels, Scale, isAwaited);
        drawing.Dispose();
        drawing = null;
    }

    public void Forget()
    {
        if (painting is { IsCompleted: false }) painting.ContinueWith(_ => Free(), TaskScheduler.Default);
        else Free();
    }

    private void Free()
    {
        drawing?.Dispose();
        Image?.Dispose();
        (drawing, Image) = (null, null);
    }
}
