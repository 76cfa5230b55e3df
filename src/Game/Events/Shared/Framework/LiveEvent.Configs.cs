using Newtonsoft.Json;

namespace Zimoweave;

// Stores the configurations that the server has announced, and chooses the one that applies now.
public abstract partial class LiveEvent<TConfig, TData>
{
    /// <param name="Text">The configuration as the server has sent it.</param>
    private sealed record KnownConfig(string Text, TConfig Config)
    {
        public List<Reward> SeasonPrizes { get; set; } = [];
        public TConfig ConfigWithSeasonPrizes { get; set; } = Config;
    }

    private List<KnownConfig> KnownConfigs
    {
        get => field ??= ReadConfigs(EventsManager.GetConfigTexts(this));
        set;
    }

    internal override string Kind => RecordNames.NameOf(typeof(TData));
    internal override IEnumerable<ZimoEventConfig> AnnouncedConfigs => KnownConfigs.Select(known => known.Config);
    internal override PlayerEventData? Record => PlayerData;
    internal override int ConfigVersion => EventData?.Version ?? 0;

    /// <summary>
    /// The dates and conditions of the next run, for reminders and teasers. Null if none is announced.
    /// </summary>
    public ZimoEventConditions? UpcomingRun => AnnouncedConfigs
        .Where(config => config.CustomConditions?.DateStart > Util.DateUtcNow)
        .MinBy(config => config.Version)?.CustomConditions;

    // ---- what events may override
    /// <summary>Reads a configuration. Returns null if the event can't be played with it.</summary>
    protected virtual TConfig? ReadConfig(string text) =>
        JsonConvert.DeserializeObject<TConfig>(text) is { CanBePlayed: true } config ? config : null;
    /// <summary>
    /// True if the player can still get something from an open run. A newer run then waits until this one has ended.
    /// </summary>
    protected virtual bool CanStillPay(TConfig config) => false;
    /// <summary>True while the player isn't done with the run of this configuration.</summary>
    protected virtual bool IsRunOpen(TConfig config) => !PlayerData.ended;
    /// <summary>
    /// True if the player's open run continues when the server no longer lists it, until a newer one begins.
    /// </summary>
    protected virtual bool KeepsUnlistedRun => false;
    /// <summary>
    /// True if the event keeps its end date when the server stops it softly, because the last prizes still come in.
    /// </summary>
    protected virtual bool KeepsEndDate => false;

    // ---- choosing the configuration
    private void ChooseConfig()
    {
        var chosen = KnownConfigs.Find(HasPriority)
            ?? KnownConfigs.Where(HasBegun).MaxBy(known => known.Config.Version);
        var next = IsSwitchedOff ? null : AddSeasonPrizes(chosen);
        if (next != null) EventData = next;
        else RemoveConfig();
        ApplyKillSwitch();
    }

    /// <summary>
    /// True if this configuration comes before all newer ones. It does so if the player's open run belongs to it, and
    /// can still pay something or is an onboarding event. So does the first run of an onboarding event that can begin
    /// now.
    /// </summary>
    private bool HasPriority(KnownConfig known)
    {
        var record = PlayerData;
        var config = known.Config;
        bool isOpen = record.version == config.Version && IsRunOpen(config);
        bool mayBegin = record.version < 1 && config is { OnboardingEvent: true, IsAvailable: true };
        if (isOpen && (config.OnboardingEvent || CanStillPay(config))) return true;
        return mayBegin && !Game.IsOnboardingCompleted;
    }

    /// <summary>
    /// True if the start date has passed. Onboarding events that come with the game have no start date, and don't count
    /// here.
    /// </summary>
    private static bool HasBegun(KnownConfig known)
    {
        if (known.Config.CustomConditions is not { } conditions) return false;
        bool hasStartDate = conditions.DateStart != default;
        return conditions.DateStart < Util.DateUtcNow && (hasStartDate || !known.Config.OnboardingEvent);
    }

    /// <summary>True if a newer run could begin, but has to wait until the player has finished this one.</summary>
    protected bool IsNewerRunWaiting =>
        KnownConfigs.Exists(known => HasBegun(known) && known.Config.Version > ConfigVersion);
    protected bool IsPast(TConfig config) => Now > config.CustomConditions?.DateEnd;

    /// <summary>True if a developer has switched this event off.</summary>
    private bool IsSwitchedOff =>
        DebugLogger.IsDebugActive && !DebugLogger.EventsSelected.GetValueOrDefault(Kind, true);

    /// <summary>
    /// Returns the configuration with the extra prizes of the season. They are added to a copy, so that they never have
    /// to be removed again, and the stored text stays as the server has sent it.
    /// </summary>
    private TConfig? AddSeasonPrizes(KnownConfig? known)
    {
        if (known == null) return null;
        List<Reward> seasonPrizes = [];
        foreach (var adjuster in EventsManager.Instance.All.OfType<IPrizeAdjuster>())
            Log.Guard(() => seasonPrizes.AddRange(adjuster.GetExtraPrizes(Name, known.Config.Version)), adjuster);
        if (seasonPrizes.SequenceEqual(known.SeasonPrizes)) return known.ConfigWithSeasonPrizes;
        var config = seasonPrizes.Count > 0 ? ReadConfig(known.Text)! : known.Config;
        config.AddToPrizes(seasonPrizes);
        known.SeasonPrizes = seasonPrizes;
        known.ConfigWithSeasonPrizes = config;
        return config;
    }

    /// <summary>
    /// Called if no configuration applies any more. During a level the event stays as it is; the next check on the map
    /// removes it. If a popup of the event is open and the server has withdrawn the run, the run ends as if its time
    /// were up: the popup can show that, and pays what was earned.
    /// </summary>
    private void RemoveConfig()
    {
        bool isInLevel = isEventActive && Game.tileManager != null;
        if (isInLevel) return;
        if (!IsAnyPopupOpen)
        {
            EventData = null;
            return;
        }
        // A run that is still announced goes on, because then only the clock was set back.
        bool isAnnounced = KnownConfigs.Exists(known => known.Config.Version == EventData!.Version);
        if (!isAnnounced) EventData!.CustomConditions!.DateEnd = EventData.CustomConditions.DateStart;
    }

    private bool IsAnyPopupOpen
    {
        get
        {
            if (!isEventActive || EventData == null) return false;
            if (IsPopupOpen) return true;
            return Queue.Get(IntroPopupName) is { } intro && PopupManager.Instance.IsPopupOpened(intro.popup);
        }
    }

    /// <summary>Ends the event early if the server has stopped it.</summary>
    private void ApplyKillSwitch()
    {
        if (EventData is not { } config || config.IsEventKilled == KillType.None) return;
        bool isHardStop = config.IsEventKilled == KillType.Hard;
        bool isRunOpen = config.Version == PlayerData.version && !PlayerData.ended;
        if (isHardStop || !KeepsEndDate) config.CustomConditions!.DateEnd = default;
        if (isHardStop && isRunOpen) Abort();
    }

    /// <summary>
    /// Ends a run that the server has stopped at once: there is no result and no prize. An event that does nothing here
    /// is only hidden: the player keeps the progress, and the run may continue later.
    /// </summary>
    protected virtual void Abort()
    {
        PlayerData.ended = true;
        PlayerData.Save();
    }

    // ---- reading and storing the configurations
    internal override void EnsureLoaded()
    {
        _ = PlayerData;
        _ = KnownConfigs;
        if (EventData == null) ChooseConfig();
    }

    private List<KnownConfig> ReadConfigs(IEnumerable<string> texts)
    {
        List<KnownConfig> configs = [];
        foreach (string text in texts)
            Log.Guard(() =>
            {
                if (ReadConfig(text) is { } config) configs.Add(new(text, config));
            }, $"{Name}: {text}");
        return configs;
    }

    internal override List<string> UpdateConfigs(List<string> texts)
    {
        List<KnownConfig> updated = [];
        foreach (string text in texts)
        {
            if (KnownConfigs.Find(known => known.Text == text) is { } unchanged) updated.Add(unchanged);
            else updated.AddRange(ReadConfigs([text]));
        }
        foreach (var config in updated.Select(known => known.Config))
        {
            var dates = config.CustomConditions;
            DebugLogger.Log(LoggingTopic.Backend,
                $"{Name} Added: {config.Version} | {dates?.DateStart} | {dates?.DateEnd}");
        }
        // The player's open run may have to stay, although the server doesn't list it any more.
        foreach (var old in KnownConfigs)
        {
            bool isReplaced = updated.Exists(known => known.Config.Version == old.Config.Version);
            if ((HasPriority(old) || ContinuesUnlisted(old, updated)) && !isReplaced) updated.Add(old);
        }
        KnownConfigs = updated;
        return [.. updated.Select(known => known.Text)];
    }

    /// <summary>
    /// True if this is the player's open run, and the event keeps it. The server must still list some run of its kind.
    /// </summary>
    private bool ContinuesUnlisted(KnownConfig old, List<KnownConfig> listed)
    {
        bool isOpen = old.Config.Version == PlayerData.version && !PlayerData.ended;
        return KeepsUnlistedRun && isOpen && listed.Exists(known => KindOf(known.Text) == KindOf(old.Text));
    }
}
