namespace Zimoweave;

// Everything that the event shows on the map, and where a click on its button leads.
public sealed partial class LavaEventController
{
    /// <summary>The first check of a new version only prepares it; the next one begins its run.</summary>
    protected override void ShowPopups()
    {
        if (PlayerData.justActivated)
        {
            MarkIntroSeen();
            return;
        }
        if (CanEventBeStarted) PlayerData.SetEventStatus(true);
        if (HasUpdate) Queue.ForceAddInteraction(new InteractionShowLavaEventPopup());
        else if (!HasTimeForNextRun) Finish("ended");
    }

    /// <summary>
    /// True if the player has something new to see. A run that the player has never seen isn't shown any more when its
    /// time is up.
    /// </summary>
    public bool HasUpdate
    {
        get
        {
            if (!isEventActive) return false;
            if (JustFailedEvent || PlayerData.IsWon) return true;
            if (!PlayerData.IsEventActive) return false;
            return State == EventState.Ending ? !IsStartUnseen : IsStartUnseen || HasStageChanged;
        }
    }

    /// <summary>True if the run can be shown. After a level it is shown even if nothing has changed.</summary>
    internal bool CanBeShown => HasUpdate || isEventActive && IsInProgress && PlayerData.IsEventActive;

    internal override bool ShouldOpenBeforeLevel => State == EventState.Ending && HasUpdate;

    internal override void ShowAfterLevel()
    {
        if (isEventActive && PlayerData.IsEventActive) Queue.ForceAddInteraction(new InteractionShowLavaEventPopup());
    }

    private bool HasStageChanged => PlayerData.CurrentStage != PlayerData.PreviousStage;

    /// <summary>True until the player has seen the crowd of this run arrive.</summary>
    private bool IsStartUnseen => PlayerData is { IsEventActive: true, PlayersInitialized: false, CurrentStage: 0 };

    /// <summary>
    /// Opens what fits the state of the run. If the time is up and the player hasn't won, they are told that it is
    /// over. A prize that was won is still paid.
    /// </summary>
    public override void Open()
    {
        UpdateRun();
        Game.RemoveMapInteractionType(typeof(InteractionShowLavaEventPopup));
        if (State == EventState.Ending && !PlayerData.IsWon) ShowIntro(LavaEventIntroState.Fail);
        else ShowRunState();
    }

    /// <summary>Shows the state of the run: lost, won, in a pause, new, or going on.</summary>
    /// <param name="onClosed">Called when the player has closed the last popup.</param>
    /// <param name="popupInfo">What analytics is told if a run that goes on is shown without a click.</param>
    public void ShowRunState(Action? onClosed = null, PopupInfo? popupInfo = null)
    {
        if (JustFailedEvent) ShowIntro(LavaEventIntroState.Fail, onClosed);
        else if (ClaimRewards() is { } prize) ShowLater(PopupType.LavaEventReward, prize, onClosed);
        else if (!PlayerData.IsEventActive) ShowIntro(LavaEventIntroState.AvailableLater, onClosed);
        else if (IsStartUnseen)
        {
            ShowIntro(LavaEventIntroState.Start);
            ShowLater(PopupType.LavaEventPlayerStatus, true);
            ShowLater(PopupType.LavaEvent, true, onClosed, UsualPopupInfo);
        }
        else ShowLater(PopupType.LavaEvent, null, onClosed, popupInfo ?? UsualPopupInfo);
    }

    private static PopupInfo UsualPopupInfo => new("lavaEventPopup");

    private void ShowIntro(LavaEventIntroState state, Action? onClosed = null)
    {
        JustFailedEvent = false;
        ShowLater(PopupType.LavaEventIntro, state, onClosed);
    }

    private static void ShowLater(
        PopupType popup, object? param = null, Action? onClosed = null, PopupInfo? popupInfo = null) =>
        PopupManager.Instance.ShowPopupLater(popup, param, onHideCallback: onClosed, popupInfo: popupInfo);
}

/// <summary>Shows the state of the run when it is this event's turn on the map.</summary>
public sealed class InteractionShowLavaEventPopup : ZimoInteraction
{
    public InteractionShowLavaEventPopup() => priority = 640;

    public override void Run()
    {
        var lava = EventsManager.Get<LavaEventController>();
        if (!lava.CanBeShown)
        {
            Game.RunMapInteractionQueue();
            return;
        }
        var popupInfo = new PopupInfo(PopupGroup.Update, popupPlacement, PopupPlacementType.Event,
            popupPlacement + "_event_play_lava_event");
        lava.ShowRunState(onClosed: Game.RunMapInteractionQueue, popupInfo);
    }
}
