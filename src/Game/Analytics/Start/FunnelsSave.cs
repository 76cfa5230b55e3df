namespace Zimoweave;

/// <summary>Records which of the first steps the player has taken, and reports each of them once.</summary>
public sealed class FunnelsSave : SaveData<FunnelsSave>
{
    private const int CloseFunnelLevel = 322;

    /// <summary>True while steps are recorded: from the first start until the last step.</summary>
    public bool onboardingFunnel;
    /// <summary>The steps that have been reported.</summary>
    public List<FunnelOnboardingStep> FunnelInitSteps = [];

    /// <summary>
    /// Starts the record when a new player leaves the title screen. It starts again at every launch until the first
    /// tutorial is done.
    /// </summary>
    public void StartFunnel(FunnelGroup group)
    {
        DebugLogger.Log(LoggingTopic.Funnel, $"Starting funnel {group}");
        onboardingFunnel = true;
        FunnelInitSteps = [];
    }

    private void CloseFunnel(FunnelGroup group)
    {
        DebugLogger.Log(LoggingTopic.Funnel, $"Closing funnel {group}");
        onboardingFunnel = false;
        Save();
    }

    /// <summary>Adds a step that the player takes on the map.</summary>
    public void AddMapFunnel(FunnelOnboardingStep step) => Add($"{step}", FunnelStepType.Map);
    public void AddTutorial(TutorialType tutorial) =>
        Add($"tutorial_{tutorial}".ToLowerInvariant(), FunnelStepType.Tutorial);
    public void AddEnterLevel(int level) => Add($"enter_level{level}", FunnelStepType.Level);
    /// <summary>Adds a completed mission. Missions are numbered from 1.</summary>
    public void AddMissionComplete(int mission) => Add($"mission_complete{mission}", FunnelStepType.Mission);

    public void AddFinishLevel(int level)
    {
        Add($"finish_level{level}", FunnelStepType.Level);
        if (onboardingFunnel && level == CloseFunnelLevel) CloseFunnel(FunnelGroup.Onboarding);
    }

    /// <summary>
    /// Reports a step if it is new. Names that are not in <see cref="FunnelOnboardingStep"/> are ignored, which is true
    /// of most levels and tutorials.
    /// </summary>
    private void Add(string name, FunnelStepType type)
    {
        if (!onboardingFunnel) DebugLogger.Log(LoggingTopic.Funnel, "onboardingFunnel false");
        else if (Enum.TryParse(name, out FunnelOnboardingStep step) && !FunnelInitSteps.Contains(step))
        {
            FunnelInitSteps.Add(step);
            new FunnelEvent(step, type).Send();
            DebugLogger.Log(LoggingTopic.Funnel, $"{step} {type} {(int)step}");
            Save();
        }
    }
}
