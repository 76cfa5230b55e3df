namespace Zimoweave;

/// <summary>What shows or hides something.</summary>
public enum ActionType { Show, Hide }

/// <summary>
/// One thing that a lesson does. Its file names the class and sets the public fields; a new class has nothing to
/// register. Without a screen it does what the rules know of.
/// </summary>
public abstract class InvokableTutorialActionBase
{
    private sealed class Doing : Owner;
    private Doing? doing;

    internal Tutorial Lesson { get; set; } = null!;
    protected TileManager Board => Lesson.Board;
    protected LessonLayer? Layer => Lesson.Layer;

    /// <summary>What it starts, takes and listens to belongs to this, and ends with the step.</summary>
    protected Owner Run => doing is { Ended: false } ? doing : doing = Lesson.Own(new Doing());
    /// <summary>It stays after its step, until the lesson ends.</summary>
    protected virtual bool Outlasts => false;

    /// <summary>What it does at once.</summary>
    protected virtual void Begin(Action? SetMoveToNextStep) { }

    /// <param name="SetMoveToNextStep">Ends the step. None while the lesson is being skipped.</param>
    public virtual Steps InvokeIn(Action? SetMoveToNextStep)
    {
        Begin(SetMoveToNextStep);
        yield return null;
    }

    public virtual Steps InvokeOut()
    {
        if (!Outlasts) doing?.End();
        yield return null;
    }

    /// <summary>The lesson is over: also for one that never began, and more than once.</summary>
    public virtual void OnObjectDestructionCleanup() => doing?.End();

    protected IEnumerable<PairHolder> Strips(List<int> rows, List<int> columns) => Board.PairHolders.Where(strip =>
        (strip.IsRow ? rows : columns).Contains(strip.MyIndex));
}
