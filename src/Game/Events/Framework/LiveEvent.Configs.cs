using Newtonsoft.Json;

namespace Zimoweave;

// What the server has announced, and which of it holds.
public abstract partial class LiveEvent<TConfig, TData>
{
    private sealed record Known(string Text, TConfig Config)
    {
        /// <summary>The same with what a season adds to its prizes.</summary>
        public (List<Reward> Added, TConfig Config) Richer { get; set; } = ([], Config);
    }

    private List<Known> Announced { get => field ??= Read(EventsManager.TextsOf(this)); set; }

    internal override string Kind => RecordNames.NameOf(typeof(TData));
    internal override IEnumerable<ZimoEventConfig> Runs => Announced.Select(a => a.Config);
    internal override PlayerEventData? Record => PlayerData;
    internal override int ConfigVersion => EventData?.Version ?? 0;

    // ---- what may differ
    /// <summary>None: the event can't be played with it.</summary>
    protected virtual TConfig? ReadConfig(string text) =>
        JsonConvert.DeserializeObject<TConfig>(text) is { CanBePlayed: true } config ? config : null;
    /// <summary>
    /// The player may still get something from an open run: it ends by itself before the next one begins.
    /// </summary>
    protected virtual bool Owes(TConfig run) => false;
    /// <summary>So the next one has to wait, though it could begin.</summary>
    protected bool IsInTheWay => Announced.Exists(one => HasBegun(one) && one.Config.Version > ConfigVersion);
    protected bool IsPast(TConfig run) => Now > run.CustomConditions?.DateEnd;
    /// <summary>It goes on when the server names only older ones any more, and some that are still to come.</summary>
    protected virtual bool OutlastsOlder => false;
    /// <summary>The player isn't done with it yet.</summary>
    protected virtual bool IsOpen(TConfig config) => !PlayerData.ended;
    /// <summary>Stopped softly, it stays until its own end: last prizes still come in.</summary>
    protected virtual bool ClosesInTime => false;
    /// <summary>Stopped at once, it only hides: the player keeps what they have, and it may go on.</summary>
    protected virtual bool OutlastsStop => false;

    // ---- the choice
    private void Choose()
    {
        var chosen = Announced.Find(Holds) ?? Announced.Where(HasBegun).MaxBy(a => a.Config.Version);
        var next = IsSwitchedOff ? null : WithSeason(chosen);
        bool isInLevel = isEventActive && Game.tileManager != null;       // a level goes on as it began: the map looks
        if (next != null || !isInLevel && !IsSeen) EventData = next;
        else if (!isInLevel && !Announced.Exists(one => one.Config.Version == EventData!.Version))
            EventData!.CustomConditions!.DateEnd = EventData.CustomConditions.DateStart;    // else the clock fell back
        if (EventData is not { IsEventKilled: not KillType.None } killed) return;
        if (killed.IsEventKilled == KillType.Hard || !ClosesInTime) killed.CustomConditions!.DateEnd = default;
        if (killed.IsEventKilled == KillType.Hard && !OutlastsStop
            && killed.Version == PlayerData.version && !PlayerData.ended) Abort();
    }

    /// <summary>
    /// The player is looking at it. What the server withdraws then ends as if its time were up: its screens know that,
    /// say so, and pay what was earned. With the next visit of the map it has gone.
    /// </summary>
    private bool IsSeen => isEventActive && EventData != null && (PopupManager.Instance.IsPopupOpened(Screen)
        || Queue.Get(FirstPopup) is { } first && PopupManager.Instance.IsPopupOpened(first.popup));

    /// <summary>Laid on a copy: nothing has to be taken back, and what is stored stays as it came.</summary>
    private TConfig? WithSeason(Known? known)
    {
        if (known == null) return null;
        List<Reward> added = [];
        foreach (var one in EventsManager.Instance.All)
            Log.Guard(() => added.AddRange(one.AddedTo(Name, known.Config.Version)), one.Name);
        if (added.SequenceEqual(known.Richer.Added)) return known.Richer.Config;
        var config = added.Count > 0 ? ReadConfig(known.Text)! : known.Config;
        config.AddToPrizes(added);
        known.Richer = (added, config);
        return config;
    }

    /// <summary>By the developer.</summary>
    private bool IsSwitchedOff =>
        DebugLogger.IsDebugActive && !DebugLogger.EventsSelected.GetValueOrDefault(Kind, true);

    /// <summary>Stopped at once: there is no result and no prize.</summary>
    protected virtual void Abort()
    {
        PlayerData.ended = true;
        PlayerData.Save();
    }

    /// <summary>The player is to finish what was begun on it, or, on the first one, to begin.</summary>
    private bool Holds(Known known)
    {
        var (data, config) = (PlayerData, known.Config);
        bool isOpen = data.version == config.Version && IsOpen(config);
        bool mayBegin = data.version < 1 && config is { OnboardingEvent: true, IsAvailable: true };
        return isOpen && (config.OnboardingEvent || Owes(config)) || mayBegin && !Game.IsOnboardingCompleted;
    }

    /// <summary>By its date. The first events that come with the game have none.</summary>
    private static bool HasBegun(Known known) => known.Config is { CustomConditions.DateStart: var start } config
        && start < Util.DateUtcNow && (!config.OnboardingEvent || start != default);

    private List<Known> Read(IEnumerable<string> texts)
    {
        List<Known> read = [];
        foreach (string text in texts)
            Log.Guard(() => { if (ReadConfig(text) is { } config) read.Add(new(text, config)); }, $"{Name}: {text}");
        return read;
    }

    internal override void Remember()
    {
        _ = (PlayerData, Announced);
        if (EventData == null) Choose();
    }

    internal override List<string> Announce(List<string> texts)
    {
        List<Known> news = [.. texts.SelectMany(text =>
            Announced.Find(old => old.Text == text) is { } same ? [same] : Read([text]))];
        foreach (var (version, runs) in news.Select(a => (a.Config.Version, a.Config.CustomConditions)))
            DebugLogger.Log(LoggingTopic.Backend, $"{Name} Added: {version} | {runs?.DateStart} | {runs?.DateEnd}");
        bool Stays(Known old) => OutlastsOlder && !PlayerData.ended && old.Config.Version == PlayerData.version
            && news.Exists(a => KindOf(a.Text) == KindOf(old.Text));
        news.AddRange(Announced.Where(old => (Holds(old) || Stays(old))
            && !news.Exists(a => a.Config.Version == old.Config.Version)));
        return [.. (Announced = news).Select(a => a.Text)];
    }

    /// <summary>When the next run begins, for reminders and teasers.</summary>
    public ZimoEventConditions? Incoming => Announced.Select(a => a.Config)
        .Where(config => config.CustomConditions?.DateStart > Util.DateUtcNow).MinBy(c => c.Version)?.CustomConditions;
}
