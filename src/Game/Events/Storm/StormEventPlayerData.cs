namespace Zimoweave;

/// <summary>The player's progress in a storm.</summary>
[Stored("AfterTheStorm")]
public sealed class StormEventPlayerData : EventBaseDataWithActivation
{
    /// <summary>
    /// The energy that was spent since the start of the event, and the number of gifts that were paid.
    /// </summary>
    public int energyCollected, cloudsCollected;
    /// <summary>The part of the energy that the popup hasn't animated yet.</summary>
    public int animationEnergy;
    /// <summary>
    /// True if the storm introduced live events to a new player. It is only stored; the game never reads it.
    /// </summary>
    public bool onboarding;

    internal override long RunProgress => energyCollected;

    internal override void AddGainsFrom(SaveData other) =>
        cloudsCollected = Math.Max(cloudsCollected, ((StormEventPlayerData)other).cloudsCollected);
}
