using System.Diagnostics;

namespace Engine;

/// <summary>
/// The images of all painted nodes. New ones are recorded at once, then painted side by side. What can wait, since an
/// old image will do or nobody sees it yet, is recorded a little in each frame and painted while the game goes on.
/// </summary>
internal sealed class Looks(Assets assets)
{
    private readonly Dictionary<object, Look> shared = [];
    private readonly HashSet<Look> all = [];
    /// <summary>So much of a frame goes into what can wait.</summary>
    private static readonly TimeSpan share = TimeSpan.FromMilliseconds(3);

    public static readonly Rect Everywhere = new(-1e5f, -1e5f, 1e5f, 1e5f);

    /// <summary>
    /// Of what is seen again and again, so many bytes stay when it has gone. What is small stays longer: a scene half
    /// as sharp is enough for it to come at once.
    /// </summary>
    private long room = LeastRoom;
    private const long LeastRoom = 32 << 20;
    private readonly List<Look> resting = [];

    private readonly List<Look> pending = [];
    private TimeSpan spent;
    private readonly SKPictureRecorder recorder = new();
    private readonly Pen painter = new(assets, painting: true);

    /// <summary>Memory held by painted nodes.</summary>
    public long Bytes => all.Sum(look => look.Bytes);

    /// <summary>In a large window there is room for two scenes that fill it.</summary>
    public void Fit(int width, int height) => room = Math.Max(LeastRoom, 2 * width * (long)height * 4);

    public void BeginFrame() => spent = default;

    /// <summary>Somebody shows it, or it rests.</summary>
    public bool Has(object? key) => key != null && shared.ContainsKey(key);

    /// <summary>Null while an icon in it is still to be read, or when it can wait and this frame has no time.</summary>
    /// <param name="anywhere">It can be recorded on another thread, too.</param>
    public Look? Of(in Wish wish, bool canWait, bool anywhere)
    {
        if (wish.Key != null && shared.TryGetValue(wish.Key, out var same))
        {
            if (same.Users++ == 0) resting.Remove(same);
            return same;
        }
        if (canWait && anywhere) return RecordLater(wish);
        if (canWait && spent > share) return null;
        long start = Stopwatch.GetTimestamp();
        var look = Record(wish, canWait);
        spent += Stopwatch.GetElapsedTime(start);
        return look;
    }

    private Look? Record(in Wish wish, bool canWait)
    {
        var paint = wish.Paint;
        painter.Begin(recorder.BeginRecording(wish.Within), wish.Scale, wish.Room);
        painter.CanWait = canWait;
        Log.Guard(() => paint(painter), paint.Target);
        var drawing = recorder.EndRecording();
        if (painter.LacksIcon)
        {
            drawing.Dispose();
            return null;
        }
        var look = new Look(wish.Scale, wish.Key);
        look.Set(drawing, painter.Used);
        if (look.IsEmpty) look.Forget();
        else if (canWait) look.PaintLater();
        return Keep(look);
    }

    private Look RecordLater(Wish wish)
    {
        var look = new Look(wish.Scale, wish.Key);
        look.DrawLater(() =>
        {
            using var recorder = new SKPictureRecorder();
            var pen = new Pen(assets, painting: true, beside: true);
            pen.Begin(recorder.BeginRecording(wish.Within), wish.Scale, wish.Room);
            wish.Paint(pen);
            return (recorder.EndRecording(), pen.Used);
        });
        return Keep(look);
    }

    private Look Keep(Look look)
    {
        all.Add(look);
        if (look.Key != null) shared[look.Key] = look;
        return look;
    }

    /// <summary>The look is to be seen in this frame.</summary>
    public void Hurry(Look look)
    {
        if (!pending.Contains(look)) pending.Add(look);
    }

    /// <summary>Paints what was recorded. True if there was something: the screen then has to be drawn again.</summary>
    public bool PaintPending()
    {
        if (pending.Count == 0) return false;
        var due = pending.ToArray();
        pending.Clear();
        Hands.Each(due, static look => look.Paint());
        return true;
    }

    /// <param name="comesAgain">It rests, as long as there is room.</param>
    public void Drop(Look look, bool comesAgain)
    {
        if (--look.Users > 0) return;
        if (!comesAgain || look.Key == null || !look.IsReady)
        {
            Forget(look);
            return;
        }
        resting.Add(look);
        while (resting.Sum(one => one.Bytes) > room)
        {
            // The large and the old: by their size alone, many small ones would stay and keep all others away.
            int goes = Enumerable.Range(0, resting.Count).MaxBy(i => resting[i].Bytes * (resting.Count - i));
            Forget(resting[goes]);
            resting.RemoveAt(goes);
        }
    }

    private void Forget(Look look)
    {
        if (look.Key != null) shared.Remove(look.Key);
        pending.Remove(look);
        all.Remove(look);
        look.Forget();
    }
}

/// <summary>What a node wants painted.</summary>
/// <param name="Within">The part that will be seen.</param>
internal readonly record struct Wish(Action<Pen> Paint, Vector2 Room, Rect Within, float Scale, object? Key);
