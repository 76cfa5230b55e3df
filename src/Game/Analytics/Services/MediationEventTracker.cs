/*
 * Turns level and ad signals from the game into events for the mediation service.
 * RegisterLevelHooks subscribes to three signals, and the private methods decide whether a signal
 * is reported and under which name. Everything leaves through TrackEvent, which other code can
 * also call directly.
 */
namespace Zimoweave;

/// <summary>Reports a few events to the ad network, which chooses its ads by them.</summary>
public static class MediationEventTracker
{
    /// <summary>
    /// Gives this static class an Owner through which it can listen.
    /// </summary>
    private sealed class EventListeners : Owner;

    public static void TrackEvent(string name, params NamedValues values) =>
        AnalyticsGateway.Send(AnalyticsService.mediation, name, values);

    /// <summary>Starts to report levels and ads. Called once in each run.</summary>
    public static void RegisterLevelHooks()
    {
        var listeners = App.Get<EventListeners>();
        listeners.Listen(GameManager.OnLevelStarted, level => TrackLevel("level_start", level));
        listeners.Listen(GameManager.OnAfterEndGame, level =>
        {
            if (level.passed) TrackLevel("level_complete", level);
        });
        listeners.Listen(AdsController.Instance.OnAdStep, (step, show) =>
        {
            if (EventNameOf(step, show) is { } name) TrackEvent(name);
        });
    }

    /// <summary>
    /// Reports regular levels only. The number is sent as text, so level 12 gives "12".
    /// </summary>
    private static void TrackLevel(string name, LevelStats level)
    {
        if (level.IsMode(GameMode.Regular)) TrackEvent(name, ("value", $"{level.levelNumber}"));
    }

    /// <summary>
    /// Gives null for steps that aren't reported. Only Watched reads the showing, which must not be
    /// null there. An ad that was watched but isn't rewarded gives null.
    /// </summary>
    private static string? EventNameOf(AdStep step, AdShowing? show) => step switch
    {
        AdStep.NetworkStarted => "app_open",
        AdStep.Opportunity => "rewarded_ad_opportunity",
        AdStep.Viewed => "ad_view",
        AdStep.Watched when show!.IsRewarded => "ad_view",
        AdStep.Clicked => "ad_clicked",
        _ => null,
    };
}
