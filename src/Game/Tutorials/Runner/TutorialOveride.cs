namespace Zimoweave;

/// <summary>
/// A tutorial that is made of actions. Each step runs its actions, waits until one of them ends the step, and then
/// takes everything back.
/// </summary>
public sealed class TutorialOveride
{
    public List<OverrideStep> TutorialSteps = [];

    private Tutorial? parentTutorialObject;
    private OverrideStep? _activeStep;
    private Routine? _executeStepsRoutine;

    private IEnumerable<InvokableTutorialActionBase> AllActions =>
        TutorialSteps.SelectMany(step => step.invocableActions);
    private List<InvokableTutorialActionBase> ActiveActions => _activeStep?.invocableActions ?? [];

    /// <summary>True if the player may solve the board in any order.</summary>
    public bool IsBoardFree =>
        ActiveActions.Exists(action => action is WaitForSolveTutorialAction { WaitsForPicture: true });

    /// <summary>Starts the steps. Only the first call counts.</summary>
    public void Setup(Tutorial tutorial)
    {
        if (parentTutorialObject != null) return;
        parentTutorialObject = tutorial;
        foreach (var action in AllActions) action.Tutorial = tutorial;
        _executeStepsRoutine = tutorial.Start(ExecuteSteps(tutorial));
    }

    private Steps ExecuteSteps(Tutorial tutorial)
    {
        foreach (var step in TutorialSteps)
        {
            _activeStep = step;
            tutorial.stepCounter++;
            yield return tutorial.Start(step.ExecuteActions(tutorial));
        }
        _activeStep = null;
        tutorial.FinishTutorial();
    }

    /// <summary>
    /// Skips the rest of the tutorial. The last step is played even so, because it may count the tutorial as a level.
    /// </summary>
    public void TriggerAutoSkip()
    {
        if (parentTutorialObject is not { isShowing: true } tutorial) return;
        if (!_executeStepsRoutine.IsRunning) return;
        _executeStepsRoutine.End();
        tutorial.Start(FastForwardToEnd(tutorial));
    }

    private Steps FastForwardToEnd(Tutorial tutorial)
    {
        var interruptedStep = _activeStep;
        var lastStep = TutorialSteps[^1];
        _activeStep = null;
        foreach (var action in interruptedStep?.invocableActions ?? []) yield return tutorial.Start(action.InvokeOut());
        if (interruptedStep != lastStep)
            foreach (var action in lastStep.invocableActions)
            {
                yield return tutorial.Start(action.InvokeIn(null));
                yield return tutorial.Start(action.InvokeOut());
            }
        tutorial.FinishTutorial();
    }

    /// <summary>
    /// Removes everything that is left of the tutorial, however it has ended. May be called more than once.
    /// </summary>
    public void Cleanup()
    {
        if (parentTutorialObject == null) return;
        _activeStep = null;
        _executeStepsRoutine?.End();
        foreach (var action in AllActions) Log.Guard(action.OnObjectDestructionCleanup, action);
        RemoveAllCircleObjectsTutorialAction.OnRemoveAllCircleObjects.Raise();
    }
}

/// <summary>One step: its actions run one after the other, then it waits for the player.</summary>
public sealed class OverrideStep
{
    /// <summary>A note for people who read the file.</summary>
    public string comment = "";
    public List<InvokableTutorialActionBase> invocableActions = [];

    internal Steps ExecuteActions(Tutorial tutorial)
    {
        bool moveToNextStep = false;
        using (InputBlockerController.Block(tutorial, "StepInit"))
            foreach (var action in invocableActions)
                yield return tutorial.Start(action.InvokeIn(() => moveToNextStep = true));
        yield return Wait.Until(() => moveToNextStep);
        foreach (var action in invocableActions) yield return tutorial.Start(action.InvokeOut());
    }
}
