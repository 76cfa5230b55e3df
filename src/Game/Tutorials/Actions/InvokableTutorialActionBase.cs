namespace Zimoweave;

/// <summary>Whether an action shows or hides something.</summary>
public enum ActionType { Show, Hide }

/// <summary>
/// One action of a tutorial. The tutorial's file names the class and sets its public fields, so a new class needs no
/// registration. Without a screen, an action only does what belongs to the rules.
/// </summary>
public abstract class InvokableTutorialActionBase
{
    private sealed class ActionRun : Owner;
    private ActionRun? currentRun;

    internal Tutorial Tutorial { get; set; } = null!;
    protected TileManager Board => Tutorial.Board;
    protected TutorialLayer? Layer => Tutorial.Layer;

    /// <summary>
    /// Owns everything that the action starts, takes or listens to. It ends with the step, or with the tutorial if the
    /// action outlasts its step.
    /// </summary>
    protected Owner Run
    {
        get
        {
            if (!currentRun.IsRunning) currentRun = Tutorial.Own(new ActionRun());
            return currentRun;
        }
    }
    /// <summary>True if the effect of the action stays after its step, until the tutorial ends.</summary>
    protected virtual bool LastsUntilEnd => false;

    /// <summary>Does the work of an action that needs no time.</summary>
    /// <param name="SetMoveToNextStep">Ends the step. Null while the tutorial is being skipped.</param>
    protected virtual void Begin(Action? SetMoveToNextStep) { }

    /// <summary>Runs the action at the beginning of its step.</summary>
    /// <param name="SetMoveToNextStep">Ends the step. Null while the tutorial is being skipped.</param>
    public virtual Steps InvokeIn(Action? SetMoveToNextStep)
    {
        Begin(SetMoveToNextStep);
        yield return null;
    }

    /// <summary>Ends the action together with its step, unless it lasts until the tutorial ends.</summary>
    public virtual Steps InvokeOut()
    {
        if (!LastsUntilEnd) currentRun?.End();
        yield return null;
    }

    /// <summary>
    /// Called when the tutorial is over. That may happen more than once, and even if the action never began.
    /// </summary>
    public virtual void OnObjectDestructionCleanup() => currentRun?.End();

    protected IEnumerable<PairHolder> GetStrips(List<int> rows, List<int> columns) => Board.PairHolders.Where(strip =>
        (strip.IsRow ? rows : columns).Contains(strip.MyIndex));
}
