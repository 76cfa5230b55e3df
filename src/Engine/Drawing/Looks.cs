namespace Engine;

/// <summary>The images of all painted nodes. New ones are recorded at once, then painted side by side.</summary>
internal sealed class Looks(Assets assets)
{
    private readonly Dictionary<object, Look> shared = [];
    private readonly List<Look> pending = [];
    private readonly SKPictureRecorder recorder = new();
    private readonly Pen painter = new(assets, painting: true);

    /// <summary>Memory held by painted nodes.</summary>
    public long Bytes { get; private set; }

    /// <summary>Null while an icon in it is still to be read.</summary>
    public Look? Of(Action<Pen> paint, float scale, object? key)
    {
        if (key != null && shared.TryGetValue(key, out var same))
        {
            same.Users++;
            return same;
        }
        painter.Begin(recorder.BeginRecording(new Rect(-1e5f, -1e5f, 1e5f, 1e5f)), scale);
        Log.Guard(() => paint(painter), paint.Target);
        var drawing = recorder.EndRecording();
        if (painter.LacksIcon)
        {
            drawing.Dispose();
            return null;
        }
        return Keep(new Look(scale, key), drawing);
    }

    private Look Keep(Look look, SKPicture drawing)
    {
        look.Set(drawing, painter.Used);
        if (look.IsEmpty) look.Forget();
        else pending.Add(look);
        Bytes += look.Bytes;
        if (look.Key != null) shared[look.Key] = look;
        return look;
    }

    /// <summary>Paints what was recorded. True if there was something: the screen then has to be drawn again.</summary>
    public bool PaintPending()
    {
        if (pending.Count == 0) return false;
        var due = pending.ToArray();
        pending.Clear();
        if (due.Length == 1) Log.Guard(due[0].Paint, "a picture");
        else Parallel.ForEach(due, static look => Log.Guard(look.Paint, "a picture"));
        return true;
    }

    public void Drop(Look look)
    {
        if (--look.Users > 0) return;
        if (look.Key != null) shared.Remove(look.Key);
        pending.Remove(look);
        Bytes -= look.Bytes;
        look.Forget();
    }
}
