namespace Zimoweave;

// The steps of the start-up, in their order. Each calls onFinish once.

/// <summary>
/// A step that sends a request and waits for its end, whatever the result. Once the server has failed to answer, later
/// steps send their requests without waiting.
/// </summary>
/// <param name="maxWait">If the start-up has already waited for the server longer than this, in seconds, the step
/// doesn't wait.</param>
public abstract class RequestStep(string text, Func<WebServiceController, Steps> request,
    double maxWait = RequestStep.LongWait) : ZimoLoadingInteraction(text)
{
    /// <summary>The longest wait for data that may also arrive later, on the map.</summary>
    protected const double ShortWait = 5;
    /// <summary>
    /// The longest wait for everything together. After that the game starts with the data on this device, as without a
    /// server.
    /// </summary>
    private const double LongWait = 15;

    private sealed class ServerWait { public double Seconds; }

    public override void Run()
    {
        var server = WebServiceController.Instance;
        var serverWait = App.Get<ServerWait>();
        bool waits = !server.IsUnresponsive && serverWait.Seconds < maxWait;
        bool hasEnded = false;
        server.Request(request(server), () => hasEnded = true);
        if (waits) server.Start(WaitForEnd());
        else onFinish();

        Steps WaitForEnd()
        {
            double waitStart = App.Current.RealTime - serverWait.Seconds;
            while (!hasEnded && App.Current.RealTime < waitStart + LongWait) yield return null;
            serverWait.Seconds = App.Current.RealTime - waitStart;
            onFinish();
        }
    }
}

/// <summary>A step that starts a service, if it has one, and ends at once.</summary>
public abstract class InitStep(string text, Func<Action>? service = null) : ZimoLoadingInteraction(text)
{
    public override void Run()
    {
        if (service != null) TryInit(service);
        onFinish();
    }
}

/// <summary>A step that shows a popup if it is due, and ends when the popup is closed.</summary>
public abstract class PopupStep(PopupType popup, string text = "") : ZimoLoadingInteraction(text)
{
    protected abstract bool IsDue { get; }

    public override void Run()
    {
        if (IsDue) PopupManager.Instance.ShowPopupNow(popup, onHideCallback: onFinish);
        else onFinish();
    }
}

public sealed class InteractionLoadingLocalization()
    : InitStep("loading_language", () => LanguageController.Instance.Init);
public sealed class DatabaseGetConfig() : RequestStep("loading_updates", server => server.GetConfig());

/// <summary>Sets the look of the current season.</summary>
public sealed class SetActiveSeasonalitySkin() : ZimoLoadingInteraction("loading_flavour")
{
    public override void Run()
    {
        TryInit(() => ApplySkin);
        onFinish();
    }

    private static void ApplySkin()
    {
        SkinableResourceProvider.ActiveSeasonality = Player.SeasonalitySave.ServerSeasonality();
        SkinableResourceProvider.ForceLoadActiveSkin.Raise();
    }
}

/// <summary>Asks new players to accept the terms and conditions.</summary>
public sealed class InteractionLoadingAcceptTC() : PopupStep(PopupType.AcceptTC)
{
    private const float SecondsToSeeTitle = 1;

    protected override bool IsDue => !Player.Settings.tcaccepted;

    /// <summary>Shows the title and a waving Zimo to new players for a second before the terms.</summary>
    public override void Run()
    {
        if (IsDue) App.Current.Start(ShowAfterTitle());
        else base.Run();
    }

    private Steps ShowAfterTitle()
    {
        yield return Wait.Seconds(SecondsToSeeTitle);
        base.Run();
    }
}

/// <summary>
/// On some systems the player is asked whether they may be tracked. A desktop doesn't ask, so this step only reports an
/// empty answer.
/// </summary>
public sealed class InteractionLoadingAppTracking() : InitStep("", () => new IdfaTrackingAnsweredEvent("").Send);
/// <summary>
/// On some systems the player is asked for consent to personal adverts. On a desktop this step does nothing.
/// </summary>
public sealed class InteractionGoogleConsent() : InitStep("loading_personal");
public sealed class WaitGetUniqueID() : RequestStep("loading_internet", server => server.GetUniqueID());
public sealed class InteractionStartAudience() : InitStep("", () => AudienceEvents.Instance.StartAfterConsent);
public sealed class DatabaseGetNewUserCohort()
    : RequestStep("loading_online_save", server => server.LoadNewUserCohort(), ShortWait);
public sealed class InteractionLoadingABTestData()
    : RequestStep("loading_protocol", server => server.LoadAbTestsData(), ShortWait);

/// <summary>Loads all saved records, a few in each frame, and then saves them.</summary>
public sealed class InteractionRunFullLocalSave() : ZimoLoadingInteraction("loading_local_save")
{
    public override void Run() => Game.Start(Save());

    private Steps Save()
    {
        foreach (var record in SaveSystem.StoredRecords)
        {
            SaveSystem.WasSaveDropped(record);  // loads the record as a side effect
            if (!App.Current.HasTimeLeft) yield return null;
        }
        TryInit(() => Player.RunFullLocalSave);
        onFinish();
    }
}

public sealed class InteractionCheckDataDeletion() : RequestStep("", server => server.CheckDataDeletion());

/// <summary>Tells the player that the deletion of their data is requested or done.</summary>
public sealed class InteractionDataDeletion() : ZimoLoadingInteraction("")
{
    public override void Run()
    {
        int deleteFlag = Player.DeleteFlag;
        if (deleteFlag is not (1 or 2))
        {
            onFinish();
            return;
        }
        var popup = deleteFlag == 1 ? PopupType.DataDeletionRequested : PopupType.DataDeleted;
        PopupManager.Instance.ShowPopupNow(popup, onHideCallback: onFinish,
            popupInfo: new(PopupGroup.Basic, PopupPlacement.None, PopupPlacementType.Settings, popup.ToString()));
    }
}

/// <summary>Shows the popup about an update if this version is too old.</summary>
public sealed class CheckForcedUpdate() : PopupStep(PopupType.ForcedUpdate, "loading_updates")
{
    protected override bool IsDue => ForcedUpdate.Instance.IsDue;
}

public sealed class DatabaseLoad() : RequestStep("loading_online_save", server => server.SyncFullPlayer());

/// <summary>Starts the services that record how the game is played.</summary>
public sealed class WaitInitAnalytics() : ZimoLoadingInteraction("loading_experience")
{
    private sealed class Started { public bool All; }

    /// <summary>
    /// The services in the order in which they start: events from before this step are sent to the tracker, but not to
    /// the collector.
    /// </summary>
    private static readonly Func<Action>[] services =
    [
        () => AnalyticsManager.Instance.Init,
        () => AttributionManager.Instance.Init,
        () => AnalyticsController.Instance.Init,
        () => new SetAttributionIdEvent().Send,
        () => BackendSdkController.Instance.Init,
        () => MediationEventTracker.RegisterLevelHooks,
        () => AnalyticsController.Instance.SendPendingEvents,
        () => AttributionManager.Instance.StartSDK,
        () => new AttributionStartedEvent(AttributionManager.Instance.SdkStarted).Send,
    ];

    public override void Run()
    {
        if (!App.Get<Started>().All) Array.ForEach(services, TryInit);
        App.Get<Started>().All = true;
        onFinish();
    }
}

public sealed class InitStore() : InitStep("", () => PurchaseController.Instance.StartInit);
public sealed class WaitInitRemoteConfig() : InitStep("", () => RemoteConfigController.Instance.Init);

/// <summary>
/// Loads the settings of offers and events: first those that come with the game, then newer ones from the server.
/// </summary>
public sealed class DatabaseGetEventConfigs() : ZimoLoadingInteraction("loading_events")
{
    public override void Run() => Game.Start(Load());

    private Steps Load()
    {
        // Another thread reads the built-in settings. Waits up to 20 frames for it, so that the loading bar keeps
        // moving.
        for (int frame = 0; frame < 20 && !EventConfigData.IsBuiltInRead; frame++) yield return null;
        TryInit(() => Player.EventConfigData.Init);
        var server = WebServiceController.Instance;
        if (Player.EventConfigData.ShouldLoadFromDatabase())
            yield return server.Start(server.GetEventConfigData());
        onFinish();
    }
}

public sealed class DatabaseGetLiveEvents()
    : RequestStep("loading_live_events", server => server.GetLiveEvents(), ShortWait)
{
    public override void Run()
    {
        TryInit(() => NewUserCohortController.Instance.CheckNewUserCohortConfig);
        TryInit(() => ABTestController.Instance.Init);
        Game.Start(CreateEventsAndRequest());
    }

    /// <summary>Creates the live events and loads their saved data, before the server's answer arrives.</summary>
    private Steps CreateEventsAndRequest()
    {
        var events = EventsManager.Instance.All;
        yield return null;
        foreach (var liveEvent in events)
        {
            liveEvent.EnsureLoaded();
            if (!App.Current.HasTimeLeft) yield return null;
        }
        EventsManager.Instance.HasRequestedList = true;
        base.Run();
    }
}

public sealed class InteractionCreateChapterModelCache() : InitStep("", () => Player.CreateChapterModelCache);

/// <summary>Loads messages without waiting for them. The mailbox opens on the map as soon as they arrive.</summary>
public sealed class DatabaseGetInGameMessages()
    : RequestStep("loading_messages", server => server.GetInGameMessages(), maxWait: 0);
public sealed class UpdateCompetitiveData()
    : RequestStep("loading_leaderboards", server => server.UpdateCompetitiveData(), ShortWait);

/// <summary>Asks new players how well they know such puzzles, if levels are chosen by skill.</summary>
public sealed class InteractionEloStartingSkill() : PopupStep(PopupType.EloPrompt)
{
    protected override bool IsDue => EloSystemController.Instance.ShouldAskStartingSkill;
}

/// <summary>Offers to continue a level that was left in the middle.</summary>
public sealed class InteractionContinueLevel() : PopupStep(PopupType.ContinueLevel)
{
    protected override bool IsDue => SaveSystem.GetData<SnapshotSave>().RegularSnapshot is { canBeShown: true };

    /// <summary>Drops the saved board first if its level can't be continued any more.</summary>
    public override void Run()
    {
        Log.Guard(Game.DiscardSnapshotIfLevelChanged,
            "[Snapshot] could not check the saved board against the level being loaded");
        base.Run();
    }
}
