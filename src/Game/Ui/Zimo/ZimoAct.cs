namespace Zimoweave;

/// <summary>What Zimo does beside the board.</summary>
public enum ZimoAct { Idle, EnterLevel, Row, Column, WrongMove, LevelWin }

public sealed partial class Zimo
{
    /// <summary>A pose, the seconds in which it is taken, and the seconds for which it is held.</summary>
    private readonly record struct Beat(Pose Pose, float Take, float Hold);

    private static readonly Dictionary<ZimoAct, Beat[]> acts = new()
    {
        [ZimoAct.Idle] = [new(Pose.Stand, .35f, 5), new(Pose.Look, .4f, 1.6f), new(Pose.Stand, .4f, 7), new(Pose.Wave, .4f, .8f)],
        [ZimoAct.EnterLevel] = [new(Pose.Fly, 0, 0), new(Pose.Crouch, .55f, .05f), new(Pose.Wave, .3f, .8f)],
        [ZimoAct.Row] = [new(Pose.Across, .25f, .7f)],
        [ZimoAct.Column] = [new(Pose.Up, .25f, .6f)],
        [ZimoAct.WrongMove] = [new(Pose.Ouch, .14f, .3f), new(Pose.Sorry, .3f, 1.1f)],
        [ZimoAct.LevelWin] = [new(Pose.Crouch, .16f, .02f), new(Pose.Cheer, .28f, .16f)],
    };

    private ZimoAct? act;
    private Routine? acting;

    /// <summary>Begins an act at once. Idling and cheering go on; after the others it idles.</summary>
    public void Play(ZimoAct next)
    {
        act = next;
        acting?.End();
        if (Shown) acting = Start(Acting());
    }

    protected override void OnShow() { if (act is { } due) Play(due); }

    private Steps Acting()
    {
        while (true)
        {
            foreach (var beat in acts[act!.Value])
            {
                Take(beat.Pose, beat.Take);
                yield return Wait.Seconds(beat.Take + beat.Hold);
            }
            if (act != ZimoAct.LevelWin) act = ZimoAct.Idle;
        }
    }
}
