namespace Zimoweave;

/// <summary>The configurations of a new player's first events.</summary>
public sealed partial class EventConfigData
{
    private static bool IsBySkill => EloSystemController.Instance.IsServingLevels;

    /// <summary>
    /// Returns the configuration of an event for new players, or null if it is the same for everybody.
    /// </summary>
    public ZimoEventConfig? GetOnboardingEvent(EventName name)
    {
        if (OnboardingRaceEvent == null) Init();  // empty after the player's data was reset
        return name switch
        {
            EventName.TreasureChest => OnboardingTreasureChestEvent,
            EventName.DavurezizEzir => OnboardingDavurezizEzirEvent,
            EventName.AfterTheStorm => OnboardingAfterTheStormEvent,
            EventName.LavaEvent => ResolveOnboardingLavaEvent(),
            EventName.RaceEvent => ResolveOnboardingRaceEvent(),
            _ => null,
        };
    }

    // These two events differ if levels are chosen by skill.
    public LavaEvent? ResolveOnboardingLavaEvent() =>
        OnboardingLavaEventEloTest is { } other && IsBySkill ? other : OnboardingLavaEvent;
    public RaceEvent? ResolveOnboardingRaceEvent() =>
        OnboardingRaceEventEloTest is { } other && IsBySkill ? other : OnboardingRaceEvent;
}
