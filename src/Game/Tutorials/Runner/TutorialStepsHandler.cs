namespace Zimoweave;

/// <summary>
/// Runs the steps of a tutorial over a popup or the map. Each step has an action for its beginning and one for its end.
/// </summary>
public sealed class TutorialStepsHandler
{
    private readonly List<(Action Enter, Action Leave)> steps = [];

    /// <summary>The index of the current step; -1 before the first one.</summary>
    public int currentStep { get; private set; } = -1;

    public void AddStep((Action Enter, Action Leave) step) => steps.Add(step);

    /// <summary>Ends this step and begins the next; after the last one nothing more happens.</summary>
    public void NextStep()
    {
        LogDebug("NEXT STEP");
        if (steps.Count == 0) return;
        if (currentStep < 0)
        {
            LogDebug("start");
            currentStep = 0;
            steps[0].Enter();
            return;
        }
        LogDebug("else");
        if (currentStep >= steps.Count) return;
        steps[currentStep].Leave();
        LogDebug($"{currentStep}- drugi");  // "second"
        currentStep++;
        if (currentStep >= steps.Count) return;
        steps[currentStep].Enter();
        LogDebug($"{currentStep}- prvi");  // "first"
    }

    private static void LogDebug(string text) => DebugLogger.Log(LoggingTopic.GamePlay, text);
}
