using System.Runtime.InteropServices;

namespace Zimoweave;

/// <summary>
/// Blends the poses of puppets. Each kind of puppet has a struct for its poses, whose fields are all of type float or
/// Vector2.
/// </summary>
public static class Pose
{
    public static T Lerp<T>(T from, T to, float t) where T : unmanaged
    {
        // In memory, such a struct is nothing but a row of floats. They are blended one by one.
        var numbers = MemoryMarshal.Cast<T, float>(new Span<T>(ref from));
        var targets = MemoryMarshal.Cast<T, float>(new Span<T>(ref to));
        for (int i = 0; i < numbers.Length; i++) numbers[i] += (targets[i] - numbers[i]) * t;
        return from;
    }
}

/// <summary>A pose, the time to move into it, and the time to stay in it, in seconds.</summary>
public readonly record struct Keyframe<T>(T Pose, float MoveSeconds, float HoldSeconds) where T : struct;

/// <summary>
/// The base class of creatures with joints. A puppet moves from pose to pose, and plays sequences of poses. Derived
/// classes build the joints, and set them in <see cref="ApplyPose" /> in every frame. The class is a camera, so that
/// the drawing fits into any size.
/// </summary>
public abstract class Puppet<T> : Camera, IFigure where T : unmanaged
{
    private T pose;
    private Tween? poseTween;
    private Routine? sequence;
    private float timeUntilStep, timeSinceStep;

    /// <summary>
    /// The time for which the puppet stands still between two steps of its motion, in seconds. In a drawn story such
    /// steps look right, and they save work.
    /// </summary>
    public float StepSeconds { get; init; }

    /// <summary>
    /// The time for motions such as breathing. Set a different start for each puppet, so that two beside each other
    /// don't breathe in step.
    /// </summary>
    protected float Time { get; set; }

    protected Puppet(float size, Rect fitArea, T startPose)
    {
        Width = size;
        Height = size * fitArea.Height / fitArea.Width;
        FitArea = fitArea;
        pose = startPose;
    }

    protected override bool IsAmbient => true;
    protected override bool HasAmbientAnimation => true;

    protected abstract void ApplyPose(in T pose, float delta);

    protected sealed override void Update(float delta)
    {
        Time += delta;
        timeSinceStep += delta;
        timeUntilStep -= delta;
        if (timeUntilStep > 0) return;
        timeUntilStep = StepSeconds;
        ApplyPose(pose, timeSinceStep);
        timeSinceStep = 0;
    }

    /// <summary>Moves into another pose, with a little swing at the end.</summary>
    public Tween TakePose(T next, float seconds = .32f)
    {
        var from = pose;
        poseTween?.End();
        poseTween = Tween(seconds, t => pose = Pose.Lerp(from, next, t), Ease.OutBack);
        return poseTween;
    }

    /// <summary>Plays a sequence, and ends the one that was playing.</summary>
    protected Routine Play(Steps steps)
    {
        sequence?.End();
        sequence = Start(steps);
        return sequence;
    }

    /// <summary>Moves through several poses, one after the other.</summary>
    protected Steps PlayKeyframes(IEnumerable<Keyframe<T>> keyframes)
    {
        foreach (var keyframe in keyframes) yield return PlayKeyframe(keyframe);
    }

    protected Wait PlayKeyframe(Keyframe<T> keyframe)
    {
        TakePose(keyframe.Pose, keyframe.MoveSeconds);
        return Wait.Seconds(keyframe.MoveSeconds + keyframe.HoldSeconds);
    }

    /// <summary>Adds the same part on the left, mirrored, and on the right.</summary>
    protected static PuppetPart[] AddPair(Node parent, float x, float y, Action<ClayPen> draw) =>
    [
        parent.Add(new PuppetPart(-x, y, c => { c.Canvas.Scale(-1, 1); draw(c); })),
        parent.Add(new PuppetPart(x, y, draw)),
    ];

    /// <summary>Adds a chain of parts, each hanging on the one before, for trunks and long tails.</summary>
    /// <param name="positionOf">Returns the position of a part on the one before.</param>
    protected static PuppetPart[] AddChain(Node parent, int count, Func<int, Vector2> positionOf,
        Action<ClayPen, int> draw)
    {
        var chain = new PuppetPart[count];
        for (int i = 0; i < count; i++)
        {
            int index = i;
            var position = i == 0 ? V(0, 0) : positionOf(i);
            var part = new PuppetPart(position.X, position.Y, c => draw(c, index));
            chain[i] = (i == 0 ? parent : chain[i - 1]).Add(part);
        }
        return chain;
    }
}
