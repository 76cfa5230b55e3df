namespace Zimoweave;

/// <summary>Steps that nearly every player takes in the first days.</summary>
public enum FunnelOnboardingStep
{
    map_first_enter = 2, feature_dailyprize = 20, feature_achievements = 49, feature_weekly_leaderboard = 65,
    chapter2_unlocked = 78,
}

/// <summary>Which of the first steps the player has taken.</summary>
public sealed class FunnelsSave : SaveData<FunnelsSave>
{
    [NotBuiltYet("the onboarding funnel")] public void AddMapFunnel(FunnelOnboardingStep step) { }
    [NotBuiltYet("the onboarding funnel")] public void AddTutorial(TutorialType tutorial) { }
    [NotBuiltYet("the onboarding funnel")] public void AddEnterLevel(int level) { }
    [NotBuiltYet("the onboarding funnel")] public void AddFinishLevel(int level) { }
    /// <summary>The number of the mission counts from 1.</summary>
    [NotBuiltYet("the onboarding funnel")] public void AddMissionComplete(int mission) { }
}
