/*
 * Stages the seasonal collection event from its opening popup to the end of the season. The
 * constructor pairs a name with steps that lead to the longest Open, which begins the event, lets
 * a prepare action change the player's data, moves the clock and shows a popup. CollectSweets,
 * FillJar and Buy serve as prepare actions and work through the shared season controller, so the
 * event must have begun before they run.
 */
namespace Zimoweave.Gallery;

/// <summary>The sweets of a season: the jar that collects them, in all states, and the offer to double them.</summary>
public sealed class SeasonalCollection : Page
{
    private static readonly DateTime startDate = new(2026, 3, 7, 12, 0, 0, DateTimeKind.Utc);
    private static SeasonalCollectionEventController Season => EventsManager.Get<SeasonalCollectionEventController>();

    public SeasonalCollection()
    {
        Play("sweets begin", host => Open(host, PopupType.SeasonalCollectionEventStart));
        Play("sweets explained", host => Open(host, PopupType.SeasonalCollectionEventInfo));
        Play("sweets none yet", host => Open(host));
        Play("sweets half way", host => Open(host, () => CollectSweets(isShown: true), days: 9));
        Play("sweets fly", host => Open(host, () => CollectSweets(isShown: false), days: 9, seconds: .9f));
        Play("sweets rows move", host => Open(host, () => CollectSweets(isShown: false), days: 9, seconds: 7));
        // The jar is filled after the first sweets were marked as shown, so the popup still has
        // the filling grant to show.
        Play("sweets full",
            host => Open(host, () => { CollectSweets(isShown: true); FillJar(); }, days: 9, seconds: 3));
        Play("sweets won",
            host => Open(host, () => { CollectSweets(isShown: true); FillJar(); Season.MarkAvatarRewardShown(); }));
        Play("sweets doubled", host => Open(host, () => { Buy(); CollectSweets(isShown: true); }, days: 2));
        Play("sweets offer", host => Open(host, PopupType.SeasonalCollectionEventDoubleOffer));
        Play("sweets end", host => Open(host, () => CollectSweets(isShown: true), days: 19.8));
    }

    private static void Open(HeadlessHost host, PopupType popup) => Open(host, () => { }, popup);
    private static void Open(HeadlessHost host) => Open(host, () => { });

    private static void Open(HeadlessHost host, Action prepare, PopupType popup = PopupType.SeasonalCollectionEvent,
        double days = 0, float seconds = 2)
    {
        Events.BeginAt(host, startDate, level: 60);
        host.App.Root.Add(new Backdrop(CosmeticLoader.SelectedTheme));
        // Runs before the clock moves, so the sweets are granted at the start date and looked at
        // days later.
        prepare();
        host.App.Clock = () => startDate.AddDays(days);
        Player.UpdateServerTime(startDate.AddDays(days));
        foreach (var liveEvent in EventsManager.Instance.All) liveEvent.UpdateRun();
        PopupManager.Instance.ShowPopupNow(popup);
        host.Run(.4f + seconds);
    }

    private static void Give(CollectionSourceId from, int sweets) =>
        SeasonalCollectionEventGrantService.TryGrant($"{from}", 1, $"shown {sweets}", sweets);

    private static void CollectSweets(bool isShown)
    {
        // The remainder is taken of 4 * i, which gives 3, 7, 11, 4, 8 and 12 for six sources, 45
        // sweets together.
        foreach (var (source, i) in Season.EventData!.Sources.Take(6).Select((source, i) => (source, i)))
            Give(source.EventName, 3 + 4 * i % 11);
        var data = Season.PlayerData;
        if (isShown)
        {
            // Raising the shown values to the earned ones leaves no difference for the popup to
            // play. With isShown false the difference stays, and the sweets fly.
            data.TokensShown = data.TotalTokens;
            data.EarnedShown = new(data.EarnedPerSource);
        }
    }

    /// <summary>
    /// Grants what is missing at the moment of the call, so it belongs after the other grants, or
    /// those would go beyond the reward.
    /// </summary>
    private static void FillJar() =>
        Give(CollectionSourceId.race_event, Season.EventData!.TokensForReward - Season.PlayerData.TotalTokens);

    private static void Buy() =>
        Season.Deliver(new("", SeasonalCollectionEventController.DoubleRewardsProductId, [], 0, ""));
}
