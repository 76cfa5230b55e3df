namespace Engine;

/// <summary>A short timeline in code: tracks move things, and calls run code at given moments.</summary>
public sealed class Clip(string name)
{
    internal readonly record struct MovingTrack(float From, float To, Action<float> Set, Curve Curve);
    /// <param name="IsGuaranteed">True if the action runs even if the clip is cut short.</param>
    internal readonly record struct Moment(float Time, Action Action, bool IsGuaranteed);

    internal readonly List<MovingTrack> Tracks = [];
    internal readonly List<Moment> Moments = [];

    public string Name => name;
    public float Length { get; private set; }

    /// <summary>
    /// Moves something between two times, in seconds: <paramref name="set"/> is called with the progress, from 0 to 1.
    /// </summary>
    public Clip Track(float from, float to, Action<float> set, Curve? curve = null)
    {
        Tracks.Add(new MovingTrack(from, to, set, curve ?? Ease.Out));
        Length = Math.Max(Length, to);
        return this;
    }

    /// <summary>
    /// Calls a method at a moment of the clip, for effects only: it is skipped if the clip is cut short.
    /// </summary>
    public Clip Call(float at, Action action) => AddMoment(new Moment(at, action, IsGuaranteed: false));

    /// <summary>
    /// Calls a method that must run exactly once, such as a payment: it is called even if the clip is cut short.
    /// </summary>
    public Clip CallAlways(float at, Action action) => AddMoment(new Moment(at, action, IsGuaranteed: true));

    private Clip AddMoment(Moment moment)
    {
        int index = Moments.FindLastIndex(other => other.Time <= moment.Time) + 1;
        Moments.Insert(index, moment);
        Length = Math.Max(Length, moment.Time);
        return this;
    }
}
