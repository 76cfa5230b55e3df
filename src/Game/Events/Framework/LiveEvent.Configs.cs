using Newtonsoft.Json;

namespace Zimoweave;

// Stores the configurations that the server has announced, and chooses the one that applies now.
public abstract partial class LiveEvent<TConfig, TData>
{
    private sealed record KnownConfig(string Text, TConfig Config)
    {
        /// <summary>The season's extra prizes, and the configuration with these prizes added.</summary>
        public (List<Reward> Added, TConfig Config) WithSeasonPrizes { get; set; } = ([], Config);
    }

    private List<KnownConfig> Announced { get => field ??= ReadConfigs(EventsManager.GetConfigTexts(this)); set; }

    internal override string Kind => RecordNames.NameOf(typeof(TData));
    internal override IEnumerable<ZimoEventConfig> Runs => Announced.Select(a => a.Config);
    internal override PlayerEventData? Record => PlayerData;
    internal override int ConfigVersion => EventData?.Version ?? 0;

    // ---- what events may override
    /// <summary>Reads a configuration. Returns null if the event can't be played with it.</summary>
    protected virtual TConfig? ReadConfig(string text) =>
        JsonConvert.DeserializeObject<TConfig>(text) is { CanBePlayed: true } config ? config : null;
    /// <summary>
    /// True if the player can still get something from an open run. A newer run then waits until this one has ended.
    /// </summary>
    protected virtual bool CanStillPay(TConfig run) => false;
    /// <summary>True if a newer run could begin, but has to wait until the player has finished this one.</summary>
    protected bool IsNewerRunWaiting => Announced.Exists(one => HasBegun(one) && one.Config.Version > ConfigVersion);
    protected bool IsPast(TConfig run) => Now > run.CustomConditions?.DateEnd;
    /// <summary>
    /// True if the player's open run continues when the server no longer lists it, until a newer one begins.
    /// </summary>
    protected virtual bool KeepsUnlistedRun => false;
    /// <summary>True while the player isn't done with the run of this configuration.</summary>
    protected virtual bool IsRunOpen(TConfig config) => !PlayerData.ended;
    /// <summary>
    /// True if the event keeps its end date when the server stops it softly, because the last prizes still come in.
    /// </summary>
    protected virtual bool KeepsEndDate => false;
    /// <summary>
    /// True if a hard stop by the server only hides the event: the player keeps the progress, and the run may continue
    /// later.
    /// </summary>
    protected virtual bool SurvivesHardStop => false;

    // ---- choosing the configuration
    private void ChooseConfig()
    {
        var chosen = Announced.Find(HasPriority) ?? Announced.Where(HasBegun).MaxBy(a => a.Config.Version);
        var next = IsSwitchedOff ? null : AddSeasonPrizes(chosen);
        // during a level the event stays as it is; the next check on the map changes it
        bool isInLevel = isEventActive && Game.tileManager != null;
        if (next != null || !isInLevel && !IsAnyPopupOpen) EventData = next;
        else if (!isInLevel && !Announced.Exists(one => one.Config.Version == EventData!.Version))
            // The server has withdrawn the run: it ends as if its time were up. A run that is still announced goes on,
            // because then only the clock was set back.
            EventData!.CustomConditions!.DateEnd = EventData.CustomConditions.DateStart;
        if (EventData is not { IsEventKilled: not KillType.None } killed) return;
        if (killed.IsEventKilled == KillType.Hard || !KeepsEndDate) killed.CustomConditions!.DateEnd = default;
        if (killed.IsEventKilled == KillType.Hard && !SurvivesHardStop
            && killed.Version == PlayerData.version && !PlayerData.ended) Abort();
    }

    /// <summary>
    /// True while a popup of this event is open. If the server withdraws the run at that moment, the run ends as if its
    /// time were up: the popup can show that, and pays what was earned. The event disappears at the next visit to the
    /// map.
    /// </summary>
    private bool IsAnyPopupOpen => isEventActive && EventData != null && (PopupManager.Instance.IsPopupOpened(MainPopup)
        || Queue.Get(IntroPopupName) is { } first && PopupManager.Instance.IsPopupOpened(first.popup));

    /// <summary>
    /// Returns the configuration with the extra prizes of the season. They are added to a copy, so that they never have
    /// to be removed again, and the stored text stays as the server has sent it.
    /// </summary>
    private TConfig? AddSeasonPrizes(KnownConfig? known)
    {
        if (known == null) return null;
        List<Reward> added = [];
        foreach (var one in EventsManager.Instance.All)
            Log.Guard(() => added.AddRange(one.GetExtraPrizes(Name, known.Config.Version)), one.Name);
        if (added.SequenceEqual(known.WithSeasonPrizes.Added)) return known.WithSeasonPrizes.Config;
        var config = added.Count > 0 ? ReadConfig(known.Text)! : known.Config;
        config.AddToPrizes(added);
        known.WithSeasonPrizes = (added, config);
        return config;
    }

    /// <summary>True if a developer has switched this event off.</summary>
    private bool IsSwitchedOff =>
        DebugLogger.IsDebugActive && !DebugLogger.EventsSelected.GetValueOrDefault(Kind, true);

    /// <summary>Ends a run that the server has stopped at once: there is no result and no prize.</summary>
    protected virtual void Abort()
    {
        PlayerData.ended = true;
        PlayerData.Save();
    }

    /// <summary>
    /// True if this configuration comes before all newer ones: the player still has to finish its run, or it is the
    /// first run of an onboarding event that can begin now.
    /// </summary>
    private bool HasPriority(KnownConfig known)
    {
        var (data, config) = (PlayerData, known.Config);
        bool isOpen = data.version == config.Version && IsRunOpen(config);
        bool mayBegin = data.version < 1 && config is { OnboardingEvent: true, IsAvailable: true };
        return isOpen && (config.OnboardingEvent || CanStillPay(config)) || mayBegin && !Game.IsOnboardingCompleted;
    }

    /// <summary>
    /// True if the start date has passed. Onboarding events that come with the game have no start date, and don't count
    /// here.
    /// </summary>
    private static bool HasBegun(KnownConfig known) => known.Config is { CustomConditions.DateStart: var start } config
        && start < Util.DateUtcNow && (!config.OnboardingEvent || start != default);

    private List<KnownConfig> ReadConfigs(IEnumerable<string> texts)
    {
        List<KnownConfig> read = [];
        foreach (string text in texts)
            Log.Guard(() => { if (ReadConfig(text) is { } config) read.Add(new(text, config)); }, $"{Name}: {text}");
        return read;
    }

    internal override void EnsureLoaded()
    {
        _ = (PlayerData, Announced);
        if (EventData == null) ChooseConfig();
    }

    internal override List<string> UpdateConfigs(List<string> texts)
    {
        List<KnownConfig> news = [.. texts.SelectMany(text =>
            Announced.Find(old => old.Text == text) is { } same ? [same] : ReadConfigs([text]))];
        foreach (var (version, runs) in news.Select(a => (a.Config.Version, a.Config.CustomConditions)))
            DebugLogger.Log(LoggingTopic.Backend, $"{Name} Added: {version} | {runs?.DateStart} | {runs?.DateEnd}");
        bool Stays(KnownConfig old) => KeepsUnlistedRun && !PlayerData.ended && old.Config.Version == PlayerData.version
            && news.Exists(a => KindOf(a.Text) == KindOf(old.Text));
        news.AddRange(Announced.Where(old => (HasPriority(old) || Stays(old))
            && !news.Exists(a => a.Config.Version == old.Config.Version)));
        return [.. (Announced = news).Select(a => a.Text)];
    }

    /// <summary>
    /// The dates and conditions of the next run, for reminders and teasers. Null if none is announced.
    /// </summary>
    public ZimoEventConditions? UpcomingRun => Announced.Select(a => a.Config)
        .Where(config => config.CustomConditions?.DateStart > Util.DateUtcNow).MinBy(c => c.Version)?.CustomConditions;
}
