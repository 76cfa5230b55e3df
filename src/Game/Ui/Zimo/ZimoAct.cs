namespace Zimoweave;

/// <summary>What Zimo does beside the board, and in popups.</summary>
public enum ZimoAct { Idle, EnterLevel, Row, Column, WrongMove, LevelWin }

/// <summary>Zimo's short animations. Each is a sequence of poses.</summary>
public sealed partial class Zimo
{
    private static readonly Dictionary<ZimoAct, Keyframe<ZimoPose>[]> acts = new()
    {
        [ZimoAct.Idle] = [new(ZimoPose.Stand, .35f, 5)],
        [ZimoAct.EnterLevel] =
            [new(ZimoPose.Fly, .2f, 0), new(ZimoPose.Crouch, .4f, .05f), new(ZimoPose.Wave, .3f, .8f)],
        [ZimoAct.Row] = [new(ZimoPose.Across, .25f, .7f)],
        [ZimoAct.Column] = [new(ZimoPose.Up, .25f, .6f)],
        [ZimoAct.WrongMove] = [new(ZimoPose.Ouch, .14f, .3f), new(ZimoPose.Sorry, .3f, 1.1f)],
        [ZimoAct.LevelWin] = [new(ZimoPose.Crouch, .16f, .02f), new(ZimoPose.Cheer, .28f, .16f)],
    };

    /// <summary>What Zimo does now and then while idle.</summary>
    private static readonly Keyframe<ZimoPose>[] idleAnimations =
        [new(ZimoPose.Look, .4f, 1.6f), new(ZimoPose.Wave, .4f, .8f), new(ZimoPose.Up, .25f, .1f)];

    private readonly PickRandomState idlePicker = new(idleAnimations.Length);
    private ZimoAct? currentAct;

    public bool IsAtRest => currentAct is null or ZimoAct.Idle;

    /// <summary>Starts an animation at once. Idle and LevelWin repeat; all others are followed by Idle.</summary>
    public void Play(ZimoAct act)
    {
        currentAct = act;
        if (IsVisible) Play(PerformAct());
        else if (IsInTree) OnHide();
    }

    protected override void OnShow() { if (currentAct is { } act) Play(act); }

    /// <summary>
    /// After being hidden, Zimo is idle again, because reactions to earlier events would come too late. Only LevelWin
    /// goes on.
    /// </summary>
    protected override void OnHide() { if (currentAct is not (null or ZimoAct.LevelWin)) currentAct = ZimoAct.Idle; }

    private Steps PerformAct()
    {
        while (true)
        {
            foreach (var keyframe in acts[currentAct!.Value]) yield return PlayKeyframe(keyframe);
            if (currentAct == ZimoAct.Idle) yield return PlayKeyframe(idleAnimations[idlePicker.GetRandomState() - 1]);
            if (currentAct != ZimoAct.LevelWin) currentAct = ZimoAct.Idle;
            yield return Wait.LoopPause(0);
        }
    }
}
