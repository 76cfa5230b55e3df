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
    internal override IEnumerable<ZimoEventConfig> Runs => Announced.Select(known => known.Config);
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
    protected bool IsNewerRunWaiting =>
        Announced.Exists(known => HasBegun(known) && known.Config.Version > ConfigVersion);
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
        var chosen = Announced.Find(HasPriority) ?? Announced.Where(HasBegun).MaxBy(known => known.Config.Version);
        var next = IsSwitchedOff ? null : AddSeasonPrizes(chosen);
        // during a level the event stays as it is; the next check on the map changes it
        bool isInLevel = isEventActive && Game.tileManager != null;
        if (next != null || !isInLevel && !IsAnyPopupOpen) EventData = next;
        else if (!isInLevel && !Announced.Exists(known => known.Config.Version == EventData!.Version))
            // The server has withdrawn the run: it ends as if its time were up. A run that is still announced goes on,
            // because then only the clock was set back.
            EventData!.CustomConditions!.DateEnd = EventData.CustomConditions.DateStart;
        if (EventData is not { IsEventKilled: not KillType.None } killed) return;
        bool isHardStop = killed.IsEventKilled == KillType.Hard;
        bool isRunOpen = killed.Version == PlayerData.version && !PlayerData.ended;
        if (isHardStop || !KeepsEndDate) killed.CustomConditions!.DateEnd = default;
        if (isHardStop && isRunOpen && !SurvivesHardStop) Abort();
    }

    /// <summary>
    /// True while a popup of this event is open. If the server withdraws the run at that moment, the run ends as if its
    /// time were up: the popup can show that, and pays what was earned. The event disappears at the next visit to the
    /// map.
    /// </summary>
    private bool IsAnyPopupOpen
    {
        get
        {
            if (!isEventActive || EventData == null) return false;
            if (PopupManager.Instance.IsPopupOpened(MainPopup)) return true;
            return Queue.Get(IntroPopupName) is { } intro && PopupManager.Instance.IsPopupOpened(intro.popup);
        }
    }

    /// <summary>
    /// Returns the configuration with the extra prizes of the season. They are added to a copy, so that they never have
    /// to be removed again, and the stored text stays as the server has sent it.
    /// </summary>
    private TConfig? AddSeasonPrizes(KnownConfig? known)
    {
        if (known == null) return null;
        List<Reward> extraPrizes = [];
        foreach (var other in EventsManager.Instance.All)
            Log.Guard(() => extraPrizes.AddRange(other.GetExtraPrizes(Name, known.Config.Version)), other.Name);
        if (extraPrizes.SequenceEqual(known.WithSeasonPrizes.Added)) return known.WithSeasonPrizes.Config;
        var config = extraPrizes.Count > 0 ? ReadConfig(known.Text)! : known.Config;
        config.AddToPrizes(extraPrizes);
        known.WithSeasonPrizes = (extraPrizes, config);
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

    private List<KnownConfig> ReadConfigs(IEnumerable<string> texts)
    {
        List<KnownConfig> configs = [];
        foreach (string text in texts)
            Log.Guard(() => { if (ReadConfig(text) is { } config) configs.Add(new(text, config)); }, $"{Name}: {text}");
        return configs;
    }

    internal override void EnsureLoaded()
    {
        _ = PlayerData;
        _ = Announced;
        if (EventData == null) ChooseConfig();
    }

    internal override List<string> UpdateConfigs(List<string> texts)
    {
        List<KnownConfig> updated = [];
        foreach (string text in texts)
        {
            if (Announced.Find(old => old.Text == text) is { } unchanged) updated.Add(unchanged);
            else updated.AddRange(ReadConfigs([text]));
        }
        foreach (var config in updated.Select(known => known.Config))
        {
            var dates = config.CustomConditions;
            DebugLogger.Log(LoggingTopic.Backend,
                $"{Name} Added: {config.Version} | {dates?.DateStart} | {dates?.DateEnd}");
        }
        bool Stays(KnownConfig old) => KeepsUnlistedRun && !PlayerData.ended && old.Config.Version == PlayerData.version
            && updated.Exists(known => KindOf(known.Text) == KindOf(old.Text));
        foreach (var old in Announced)
        {
            bool isReplaced = updated.Exists(known => known.Config.Version == old.Config.Version);
            if ((HasPriority(old) || Stays(old)) && !isReplaced) updated.Add(old);
        }
        Announced = updated;
        return [.. updated.Select(known => known.Text)];
    }

    /// <summary>
    /// The dates and conditions of the next run, for reminders and teasers. Null if none is announced.
    /// </summary>
    public ZimoEventConditions? UpcomingRun => Announced.Select(known => known.Config)
        .Where(config => config.CustomConditions?.DateStart > Util.DateUtcNow).MinBy(c => c.Version)?.CustomConditions;
}
