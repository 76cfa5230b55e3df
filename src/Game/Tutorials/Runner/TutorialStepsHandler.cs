namespace Zimoweave;

/// <summary>The steps of a lesson over a screen: what begins with each, and what ends with it.</summary>
public sealed class TutorialStepsHandler
{
    private readonly List<(Action Enter, Action Leave)> steps = [];

    /// <summary>-1 before the first.</summary>
    public int currentStep { get; private set; } = -1;

    public void AddStep((Action Enter, Action Leave) step) => steps.Add(step);

    /// <summary>Ends this step and begins the next; after the last one nothing more happens.</summary>
    public void NextStep()
    {
        Note("NEXT STEP");
        if (steps.Count == 0) return;
        if (currentStep < 0)
        {
            Note("start");
            currentStep = 0;
            steps[0].Enter();
            return;
        }
        Note("else");
        if (currentStep >= steps.Count) return;
        steps[currentStep].Leave();
        Note($"{currentStep}- drugi");
        if (++currentStep >= steps.Count) return;
        steps[currentStep].Enter();
        Note($"{currentStep}- prvi");
    }

    private static void Note(string text) => DebugLogger.Log(LoggingTopic.GamePlay, text);
}
