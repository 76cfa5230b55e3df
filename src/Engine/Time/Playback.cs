namespace Engine;

/// <summary>A clip that is being played.</summary>
public sealed class Playback(Clip clip, float speed) : Job
{
    private int nextMoment;

    public float Time { get; private set; }
    /// <summary>How fast the clip runs: 1 is normal, 0 pauses it.</summary>
    public float Speed { get; set; } = speed;

    internal override float RemainingTime => clip.Length - Time;

    internal override void FinishMotion()
    {
        foreach (var track in clip.Tracks)
            if (Time <= track.To) track.Set(track.Curve(1));
    }

    internal override void Step(float delta)
    {
        float oldTime = Time;
        Time += delta * Speed;
        foreach (var track in clip.Tracks)
            if (Time >= track.From && oldTime <= track.To) track.Set(track.Curve(ProgressOf(track)));
        while (!Ended && nextMoment < clip.Moments.Count && clip.Moments[nextMoment].Time <= Time)
        {
            var moment = clip.Moments[nextMoment];
            nextMoment++;
            Log.Guard(moment.Action, clip.Name);
        }
        if (Time >= clip.Length) End();
    }

    private float ProgressOf(Clip.MovingTrack track) =>
        track.To <= track.From ? 1 : Math.Clamp((Time - track.From) / (track.To - track.From), 0, 1);

    /// <summary>
    /// Jumps to the end: everything stands as if the clip had been seen, and all its calls are made.
    /// </summary>
    public void Finish()
    {
        Speed = 1;
        Step(clip.Length);
    }

    protected override void OnEnd()
    {
        while (nextMoment < clip.Moments.Count)
        {
            var moment = clip.Moments[nextMoment];
            nextMoment++;
            if (moment.IsGuaranteed) Log.Guard(moment.Action, clip.Name);
        }
        base.OnEnd();
    }

    public override string ToString() => clip.Name;
}
