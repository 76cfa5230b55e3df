namespace Zimoweave;

/// <summary>How a pet reacts to the pointer, to being stroked, and to a thing that it wants.</summary>
public sealed partial class Pet
{
    /// <summary>For how many seconds after the last touch the pet looks at the pointer.</summary>
    private const float CuriousSeconds = 3;
    private Vector2 gaze;
    private float lean, targetLean;

    /// <summary>Called when the player begins to stroke the pet.</summary>
    internal Action? Touched;

    /// <summary>The thing that the pet looks at when nothing else happens, such as the bowl of a hungry pet.</summary>
    public Node? GazeTarget { get; set; }

    private Vector2 UpdateGaze(Vector2 poseGaze, float delta)
    {
        var input = App.Current.Input;
        bool isPlayerActive = App.Current.IdleTime < CuriousSeconds && input.LastInputTime > 0;
        Vector2? target = null;
        if (isPlayerActive) target = input.Pointer;
        else if (GazeTarget is { IsInTree: true } gazeTarget) target = gazeTarget.Center;
        var newGaze = poseGaze;
        if (target is { } position && !isActing)
        {
            var direction = position - head.ToScreen(V(0, -Shape.HeadHeight));
            newGaze = direction / MathF.Max(direction.Length(), 90) * V(16, 12);
        }
        else if (poseGaze == default)
        {
            newGaze = V(9 * MathF.Round(1.3f * MathF.Sin(Time * .9f) * MathF.Sin(Time * .37f)), 0);  // looks around
        }
        gaze += (newGaze - gaze) * (1 - MathF.Exp(-delta * 9));
        lean += (targetLean - lean) * (1 - MathF.Exp(-delta * 7));
        return gaze;
    }

    protected override bool OnTouch(Touch touch)
    {
        if (isActing) return false;
        bool hasEnded = touch.Phase is TouchPhase.Release or TouchPhase.Cancel;
        targetLean = hasEnded ? 0 : Math.Clamp((touch.Position.X / ActualSize.X - .5f) * .5f, -.13f, .13f);
        if (touch.Phase == TouchPhase.Press)
        {
            TakePose(PetPose.Stroked, .25f);
            Say(PetVoice.Greet);
            Touched?.Invoke();
        }
        if (hasEnded) Play(PetAct.Glad);
        return true;
    }

    protected override bool IsClickable => !isActing;
}
