namespace Zimoweave;

/// <summary>
/// The usual progress bar of the game: it animates to a new value, and reports when it passes a mark.
/// </summary>
public class GenericProgressBar : Bar
{
    public enum barDirection { up = 0, down = 1 }

    private const float Tolerance = .0005f;
    /// <summary>
    /// The time in seconds that a frame counts at most, so that the bar doesn't jump after a slow one.
    /// </summary>
    private const float LongestStep = 1 / 30f;
    private float prevProgress, smoothTarget, smoothSpeed, smoothMaxFillPerSecond;
    private int currentIndex;
    private Routine? animation, smoothAnimation;

    public barDirection direction { get; private set; }
    /// <summary>The marks, in percent.</summary>
    public List<float> percentageSections = [];
    /// <summary>
    /// Called when the bar passes a mark, with the mark's index (-1: none), the fraction shown, and the direction.
    /// </summary>
    public Action<int, float, barDirection>? OnSectionReached;
    public Curve timeCurve = Ease.InOut;

    public float FillProgress { get => Filled; set => Filled = value; }

    /// <summary>Shows a value at once, without reporting marks.</summary>
    public void SetProgres(float progress) => FillProgress = prevProgress = progress;

    /// <summary>
    /// Animates the bar from the value at which it last stood still to a new one. Does nothing while the bar isn't on
    /// the screen.
    /// </summary>
    public void ShiftProgress(float target, Action? OnTransition = null, Action? OnTransitionDone = null,
        float duration = 1)
    {
        if (!IsVisible) return;
        StopAnimations();
        animation = Start(AnimateTo(target, OnTransition, OnTransitionDone, duration));
    }

    private Steps AnimateTo(float target, Action? onStep, Action? onDone, float duration)
    {
        direction = prevProgress < target ? barDirection.up : barDirection.down;
        for (float elapsed = 0; elapsed <= duration; elapsed += App.Current.Delta)
        {
            FillProgress = prevProgress + timeCurve(duration > 0 ? elapsed / duration : 1) * (target - prevProgress);
            CheckSections(FillProgress);
            onStep?.Invoke();
            yield return null;
        }
        SetProgres(target);
        CheckSections(target);
        onDone?.Invoke();
    }

    /// <summary>Moves the bar towards a value, ever more slowly. Another value may be set on the way.</summary>
    public void ShiftProgressSmooth(float target, float smoothSpeed = 4, float maxFillPerSecond = .4f)
    {
        smoothTarget = Math.Clamp(target, 0, 1);
        this.smoothSpeed = smoothSpeed;
        smoothMaxFillPerSecond = maxFillPerSecond;
        if (!IsVisible) SetProgres(smoothTarget);
        else if (!smoothAnimation.IsRunning) smoothAnimation = Start(FollowTarget());
    }

    private Steps FollowTarget()
    {
        while (MathF.Abs(smoothTarget - FillProgress) > Tolerance)
        {
            float seconds = MathF.Min(App.Current.Delta, LongestStep), distance = smoothTarget - FillProgress;
            direction = distance > 0 ? barDirection.up : barDirection.down;
            float maxChange = seconds * smoothMaxFillPerSecond;
            FillProgress += Math.Clamp(distance * Math.Clamp(seconds * smoothSpeed, 0, 1), -maxChange, maxChange);
            CheckSections(FillProgress);
            yield return null;
        }
        SetProgres(smoothTarget);
        CheckSections(smoothTarget);
    }

    private void StopAnimations()
    {
        animation?.End();
        smoothAnimation?.End();
    }

    /// <summary>
    /// Calls <see cref="OnSectionReached" /> if the value has reached another mark than before, and returns true then.
    /// </summary>
    public bool CheckSections(float value)
    {
        if (percentageSections.Count == 0) return false;
        int index = ReturnIndex(value);
        if (index == currentIndex) return false;
        currentIndex = index;
        OnSectionReached?.Invoke(index, value, direction);
        return true;
    }

    /// <summary>
    /// Returns the index of the mark that was passed last: on the way up the highest mark below the value, on the way
    /// down the lowest one above it. -1: none.
    /// </summary>
    public int ReturnIndex(float value)
    {
        int percent = (int)(value * 100);
        return direction == barDirection.up
            ? percentageSections.FindLastIndex(mark => (int)mark <= percent)
            : percentageSections.FindIndex(mark => (int)mark >= percent);
    }
}
