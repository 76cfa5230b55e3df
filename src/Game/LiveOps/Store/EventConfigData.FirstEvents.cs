namespace Zimoweave;

/// <summary>How a new player's first events are played.</summary>
public sealed partial class EventConfigData
{
    private static bool IsBySkill => EloSystemController.Instance.IsServingLevels;

    /// <summary>None for an event that a new player meets like everybody else.</summary>
    public ZimoEventConfig? GetOnboardingEvent(EventName name)
    {
        if (OnboardingRaceEvent == null) Init();            // a new beginning has emptied the store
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

    // Two of them differ where levels are chosen by skill.
    public LavaEvent? ResolveOnboardingLavaEvent() =>
        OnboardingLavaEventEloTest is { } other && IsBySkill ? other : OnboardingLavaEvent;
    public RaceEvent? ResolveOnboardingRaceEvent() =>
        OnboardingRaceEventEloTest is { } other && IsBySkill ? other : OnboardingRaceEvent;
}
