namespace Zimoweave.Gallery;

/// <summary>The sweets of a season: the jar that collects them, in all states, and the offer to double them.</summary>
public sealed class SeasonalCollection : Page
{
    private static readonly DateTime begin = new(2026, 3, 7, 12, 0, 0, DateTimeKind.Utc);
    private static SeasonalCollectionEventController Season => EventsManager.Get<SeasonalCollectionEventController>();

    public SeasonalCollection()
    {
        Play("sweets begin", host => Open(host, PopupType.SeasonalCollectionEventStart));
        Play("sweets explained", host => Open(host, PopupType.SeasonalCollectionEventInfo));
        Play("sweets none yet", host => Open(host));
        Play("sweets half way", host => Open(host, () => Fill(seen: true), days: 9));
        Play("sweets fly", host => Open(host, () => Fill(seen: false), days: 9, seconds: .9f));
        Play("sweets rows move", host => Open(host, () => Fill(seen: false), days: 9, seconds: 7));
        Play("sweets full", host => Open(host, () => { Fill(seen: true); Full(); }, days: 9, seconds: 3));
        Play("sweets won", host => Open(host, () => { Fill(seen: true); Full(); Season.MarkAvatarRewardShown(); }));
        Play("sweets doubled", host => Open(host, () => { Buy(); Fill(seen: true); }, days: 2));
        Play("sweets offer", host => Open(host, PopupType.SeasonalCollectionEventDoubleOffer));
        Play("sweets end", host => Open(host, () => Fill(seen: true), days: 19.8));
    }

    private static void Open(HeadlessHost host, PopupType popup) => Open(host, () => { }, popup);
    private static void Open(HeadlessHost host) => Open(host, () => { });

    private static void Open(HeadlessHost host, Action before, PopupType popup = PopupType.SeasonalCollectionEvent,
        double days = 0, float seconds = 2)
    {
        Events.At(host, begin, level: 60);
        host.App.Root.Add(new Backdrop(CosmeticLoader.SelectedTheme));
        before();
        host.App.Clock = () => begin.AddDays(days);
        Player.UpdateServerTime(begin.AddDays(days));
        foreach (var one in EventsManager.Instance.All) one.Check();
        PopupManager.Instance.ShowPopupNow(popup);
        host.Run(.4f + seconds);
    }

    private static void Give(CollectionSourceId from, int sweets) =>
        SeasonalCollectionEventGrantService.TryGrant($"{from}", 1, $"shown {sweets}", sweets);

    private static void Fill(bool seen)
    {
        foreach (var (source, i) in Season.EventData!.Sources.Take(6).Select((one, i) => (one, i)))
            Give(source.EventName, 3 + 4 * i % 11);
        var data = Season.PlayerData;
        if (seen)
        {
            data.TokensShown = data.TotalTokens;
            data.EarnedShown = new(data.EarnedPerSource);
        }
    }

    private static void Full() =>
        Give(CollectionSourceId.race_event, Season.EventData!.TokensForReward - Season.PlayerData.TotalTokens);

    private static void Buy() =>
        Season.Deliver(new("", SeasonalCollectionEventController.DoubleRewardsProductId, [], 0, ""));
}
