using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>How a puppet holds itself: numbers that can be mixed.</summary>
public interface IPose<T> where T : struct
{
    static abstract T Between(T a, T b, float t);
}

/// <summary>A pose, the seconds in which it is taken, and the seconds for which it is held.</summary>
public readonly record struct Beat<T>(T Pose, float Take, float Hold) where T : struct;

/// <summary>Somebody who stands in a picture, or on a card: who clicks on them means nothing behind them.</summary>
public interface ISomebody;

/// <summary>
/// Any creature with joints: it goes over from pose to pose, and plays rows of them. Whoever inherits builds the joints
/// and sets them in <see cref="Hold"/>, in every frame. Being a camera, it fits its drawing into any size.
/// </summary>
public abstract class Puppet<T> : Camera, ISomebody where T : struct, IPose<T>
{
    private T pose;
    private Tween? turning;
    private Routine? playing;
    private float rest, passed;

    /// <summary>So long it holds still between two moves: in a drawn story it may, and costs little.</summary>
    public float Every { get; init; }

    /// <summary>Begin at different times, and two beside each other don't breathe as one.</summary>
    protected float Time { get; set; }

    protected Puppet(float size, Rect room, T start) =>
        (Width, Height, Fit, pose) = (size, size * room.Height / room.Width, room, start);

    protected override bool IsCalm => true;
    protected override bool PlaysByItself => true;

    protected abstract void Hold(in T pose, float delta);

    protected sealed override void Update(float delta)
    {
        (Time, passed) = (Time + delta, passed + delta);
        if ((rest -= delta) > 0) return;
        rest = Every;
        Hold(pose, passed);
        passed = 0;
    }

    /// <summary>Goes over into another pose, and settles with a little swing.</summary>
    public Tween Take(T next, float seconds = .32f)
    {
        var from = pose;
        turning?.End();
        return turning = Tween(seconds, t => pose = T.Between(from, next, t), Ease.Settle);
    }

    /// <summary>Plays these instead of what it was playing.</summary>
    protected Routine Play(Steps steps)
    {
        playing?.End();
        return playing = Start(steps);
    }

    protected Steps Row(IEnumerable<Beat<T>> beats)
    {
        foreach (var beat in beats) yield return Do(beat);
    }

    protected Wait Do(Beat<T> beat)
    {
        Take(beat.Pose, beat.Take);
        return Wait.Seconds(beat.Take + beat.Hold);
    }

    /// <summary>The same part on the left, mirrored, and on the right.</summary>
    protected static Joint[] Pair(Node on, float x, float y, Action<Clay> draw, int order = 0) =>
    [
        on.Add(new Joint(-x, y, c => { c.Canvas.Scale(-1, 1); draw(c); }) { Order = order }),
        on.Add(new Joint(x, y, draw) { Order = order }),
    ];

    /// <summary>Links, each hanging on the one before: trunks, long tails.</summary>
    protected static Joint[] Chain(Node on, int links, Func<int, Vector2> step, Action<Clay, int> draw)
    {
        var chain = new Joint[links];
        for (int i = 0; i < links; i++)
        {
            int link = i;
            var at = i == 0 ? V(0, 0) : step(i);
            chain[i] = (i == 0 ? on : chain[i - 1]).Add(new Joint(at.X, at.Y, c => draw(c, link)));
        }
        return chain;
    }
}
