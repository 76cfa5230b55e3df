namespace Zimoweave;

/// <summary>Remembers that the player has finished the first live events.</summary>
public sealed partial class GameManager
{
    /// <summary>
    /// True once the player has finished the onboarding events. From then on all live events may run.
    /// </summary>
    public bool IsOnboardingCompleted
    {
        get
        {
            if (Player.Settings.onboardingCompleted) return true;
            if (!OnboardingEvents.AreOver) return false;
            Player.Settings.onboardingCompleted = true;
            Player.Settings.Save();
            Server.Request(Server.SavePlayerSettings(nameof(MyPlayerSave.onboardingCompleted)));
            return true;
        }
    }
}
