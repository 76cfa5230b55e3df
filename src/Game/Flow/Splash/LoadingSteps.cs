namespace Zimoweave;

// The steps of the start-up, in their order. Each calls onFinish once.

/// <summary>
/// A step that waits for an answer of the server, whatever it is. Once the server has kept silent, the others only ask.
/// </summary>
/// <param name="patience">Who has waited longer than so many seconds, all in all, waits no more for this.</param>
public abstract class RequestStep(string text, Func<WebServiceController, Steps> request,
    double patience = double.PositiveInfinity) : ZimoLoadingInteraction(text)
{
    /// <summary>For news, which may as well come on the map.</summary>
    protected const double Short = 5;
    private sealed class Waited { public double Seconds; }

    public override void Run()
    {
        var (web, waited, begun) = (WebServiceController.Instance, App.One<Waited>(), App.Current.RealTime);
        bool waits = !web.IsSilent && waited.Seconds < patience;
        web.Request(request(web), waits ? Go : null);
        if (!waits) onFinish();

        void Go()
        {
            waited.Seconds += App.Current.RealTime - begun;
            onFinish();
        }
    }
}

/// <summary>A step that starts one service, or whose service isn't there: either way it ends at once.</summary>
public abstract class InitStep(string text, Func<Action>? service = null) : ZimoLoadingInteraction(text)
{
    public override void Run()
    {
        if (service != null) TryInit(service);
        onFinish();
    }
}

/// <summary>A step that shows a popup if there is a reason, and goes on when it has gone.</summary>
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
public sealed class DatabaseGetConfig() : RequestStep("loading_updates", web => web.GetConfig());

/// <summary>Dresses the game for the season.</summary>
public sealed class SetActiveSeasonalitySkin() : ZimoLoadingInteraction("loading_flavour")
{
    public override void Run()
    {
        TryInit(() => Dress);
        onFinish();
    }

    private static void Dress()
    {
        SkinableResourceProvider.ActiveSeasonality =
            Player.SeasonalitySave.ServerSeasonality();
        SkinableResourceProvider.ForceLoadActiveSkin.Raise();
    }
}

public sealed class InteractionLoadingAcceptTC() : PopupStep(PopupType.AcceptTC)
{
    private const float TitleIsSeen = 1;

    protected override bool IsDue => !App.One<GameManager>().playerInfo.Settings.tcaccepted;

    /// <summary>A new player has a look at the title first, and Zimo waves.</summary>
    public override void Run()
    {
        if (IsDue) App.Current.Start(Welcome());
        else base.Run();
    }

    private Steps Welcome()
    {
        yield return Wait.Seconds(TitleIsSeen);
        base.Run();
    }
}

/// <summary>Only where a system asks whether the player may be followed: a desktop doesn't.</summary>
public sealed class InteractionLoadingAppTracking() : InitStep("", () => new IdfaTrackingAnsweredEvent("").Send);
public sealed class InteractionGoogleConsent() : InitStep("loading_personal");
public sealed class WaitGetUniqueID() : RequestStep("loading_internet", web => web.GetUniqueID());
public sealed class InteractionStartAudience() : InitStep("", () => AudienceEvents.Instance.StartAfterConsent);
public sealed class DatabaseGetNewUserCohort()
    : RequestStep("loading_online_save", web => web.LoadNewUserCohort(), Short);
public sealed class InteractionLoadingABTestData()
    : RequestStep("loading_protocol", web => web.LoadAbTestsData(), Short);
public sealed class InteractionRunFullLocalSave() : ZimoLoadingInteraction("loading_local_save")
{
    public override void Run() => Game.Start(Save());

    private Steps Save()
    {
        foreach (var record in SaveSystem.StoredRecords)
        {
            SaveSystem.WasSaveDropped(record);          // it is read for that
            if (!App.Current.HasTime) yield return null;
        }
        TryInit(() => Player.RunFullLocalSave);
        onFinish();
    }
}
public sealed class InteractionCheckDataDeletion() : RequestStep("", web => web.CheckDataDeletion());

/// <summary>The player has asked for their data to be deleted, or it is done.</summary>
public sealed class InteractionDataDeletion() : ZimoLoadingInteraction("")
{
    public override void Run()
    {
        int flag = Player.DeleteFlag;
        if (flag is not (1 or 2))
        {
            onFinish();
            return;
        }
        var popup = flag == 1 ? PopupType.DataDeletionRequested : PopupType.DataDeleted;
        PopupManager.Instance.ShowPopupNow(popup, onHideCallback: onFinish,
            popupInfo: new(PopupGroup.Basic, PopupPlacement.None, PopupPlacementType.Settings, popup.ToString()));
    }
}

/// <summary>Holds the game while its version is too old.</summary>
public sealed class CheckForcedUpdate() : PopupStep(PopupType.ForcedUpdate, "loading_updates")
{
    protected override bool IsDue => ForcedUpdate.Instance.IsDue;
}

public sealed class DatabaseLoad() : RequestStep("loading_online_save", web => web.SyncFullPlayer());
/// <summary>From now on those who want to know how the game is played are told.</summary>
public sealed class WaitInitAnalytics() : ZimoLoadingInteraction("loading_experience")
{
    private sealed class Started { public bool All; }

    /// <summary>In this order: the collector hears nothing of what was before, and the tracker does.</summary>
    public override void Run()
    {
        if (!App.One<Started>().All) Array.ForEach(Services, TryInit);
        App.One<Started>().All = true;
        onFinish();
    }

    private static readonly Func<Action>[] Services =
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
}

public sealed class InitStore() : InitStep("", () => PurchaseController.Instance.StartInit);
public sealed class WaitInitRemoteConfig() : InitStep("", () => RemoteConfigController.Instance.Init);

/// <summary>What the offers hold, and much else: first the game's own, then the server's news.</summary>
public sealed class DatabaseGetEventConfigs() : ZimoLoadingInteraction("loading_events")
{
    public override void Run() => Game.Start(Load());

    private Steps Load()
    {
        // The title's bar moves while another thread reads; a slow one isn't waited for in this way.
        for (int frame = 0; frame < 20 && !EventConfigData.IsBuiltInRead; frame++) yield return null;
        TryInit(() => Player.EventConfigData.Init);
        var web = WebServiceController.Instance;
        if (Player.EventConfigData.ShouldLoadFromDatabase())
            yield return web.Start(web.GetEventConfigData());
        onFinish();
    }
}

public sealed class DatabaseGetLiveEvents()
    : RequestStep("loading_live_events", web => web.GetLiveEvents(), Short)
{
    public override void Run()
    {
        TryInit(() => NewUserCohortController.Instance.CheckNewUserCohortConfig);
        TryInit(() => ABTestController.Instance.Init);
        Game.Start(Ask());
    }

    /// <summary>The events are made, remember what they knew, and only then hear of themselves.</summary>
    private Steps Ask()
    {
        var events = EventsManager.Instance.All;
        yield return null;
        foreach (var one in events)
        {
            one.Remember();
            if (!App.Current.HasTime) yield return null;
        }
        EventsManager.Instance.HasAsked = true;
        base.Run();
    }
}

public sealed class InteractionCreateChapterModelCache() : InitStep("", () => Player.CreateChapterModelCache);
/// <summary>The mailbox opens on the map as soon as letters come.</summary>
public sealed class DatabaseGetInGameMessages()
    : RequestStep("loading_messages", web => web.GetInGameMessages(), patience: 0);
public sealed class UpdateCompetitiveData()
    : RequestStep("loading_leaderboards", web => web.UpdateCompetitiveData(), Short);

public sealed class InteractionEloStartingSkill() : PopupStep(PopupType.EloPrompt)
{
    protected override bool IsDue => EloSystemController.Instance.ShouldAskStartingSkill;
}

/// <summary>Offers to go on with a level that was left in the middle.</summary>
public sealed class InteractionContinueLevel() : PopupStep(PopupType.ContinueLevel)
{
    protected override bool IsDue
    {
        get
        {
            Log.Guard(Game.DiscardSnapshotIfLevelChanged,
                "[Snapshot] could not check the saved board against the level being loaded");
            if (ChampionsLotteryController.Instance.IsEnding) Game.SnapshotReset();
            return SaveSystem.GetData<SnapshotSave>().RegularSnapshot is { canBeShown: true };
        }
    }
}
