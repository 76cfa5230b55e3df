namespace Zimoweave;

// What there is to see on the map, and where a tap on the button leads.
public sealed partial class LavaEventController
{
    /// <summary>A version is first laid out; at the next check its run begins.</summary>
    protected override void ShowPopups()
    {
        if (PlayerData.justActivated)
        {
            SetSeen();
            return;
        }
        if (CanEventBeStarted) PlayerData.SetEventStatus(true);
        if (HasNews) Queue.ForceAddInteraction(new InteractionShowLavaEventPopup());
        else if (!ComesAgain) Finish("ended");
    }

    /// <summary>A run that nobody has seen is not worth a word once the time is up.</summary>
    public bool HasNews => isEventActive && (JustFailedEvent || PlayerData.IsWon || PlayerData.IsEventActive
        && (State == EventState.Ending ? !IsUnseen : IsUnseen || HasMoved));

    /// <summary>After a level the run is seen even if it stands where it stood.</summary>
    internal bool CanBeSeen => HasNews || isEventActive && IsInProgress && PlayerData.IsEventActive;

    internal override bool ComesBeforeLevel => State == EventState.Ending && HasNews;

    internal override void ShowAfterLevel()
    {
        if (isEventActive && PlayerData.IsEventActive) Queue.ForceAddInteraction(new InteractionShowLavaEventPopup());
    }

    private bool HasMoved => PlayerData.CurrentStage != PlayerData.PreviousStage;
    /// <summary>The crowd of this run has still to come.</summary>
    public bool IsUnseen => PlayerData is { IsEventActive: true, PlayersInitialized: false, CurrentStage: 0 };

    /// <summary>
    /// Who hasn't got over when the time is up hears that it is over. A prize that was won still comes.
    /// </summary>
    public override void Open()
    {
        Check();
        Game.RemoveMapInteractionType(typeof(InteractionShowLavaEventPopup));
        if (State == EventState.Ending && !PlayerData.IsWon) ShowIntro(LavaEventIntroState.Fail);
        else ShowWhereItStands();
    }

    /// <param name="then">When the player has seen it.</param>
    /// <param name="why">What analytics hears of a run that goes on, if it comes by itself.</param>
    public void ShowWhereItStands(Action? then = null, PopupInfo? why = null)
    {
        if (JustFailedEvent) ShowIntro(LavaEventIntroState.Fail, then);
        else if (ClaimRewards() is { } prize) ShowLater(PopupType.LavaEventReward, prize, then);
        else if (!PlayerData.IsEventActive) ShowIntro(LavaEventIntroState.AvailableLater, then);
        else
        {
            var own = new PopupInfo("lavaEventPopup");
            bool isNew = IsUnseen;
            if (isNew) ShowIntro(LavaEventIntroState.Start);
            if (isNew) ShowLater(PopupType.LavaEventPlayerStatus, true);
            ShowLater(PopupType.LavaEvent, isNew ? true : null, then, isNew ? own : why ?? own);
        }
    }

    private void ShowIntro(LavaEventIntroState state, Action? then = null)
    {
        JustFailedEvent = false;
        ShowLater(PopupType.LavaEventIntro, state, then);
    }

    private static void ShowLater(
        PopupType popup, object? param = null, Action? then = null, PopupInfo? why = null) =>
        PopupManager.Instance.ShowPopupLater(popup, param, onHideCallback: then, popupInfo: why);
}

/// <summary>Shows on the map what has become of the run.</summary>
public sealed class InteractionShowLavaEventPopup : ZimoInteraction
{
    public InteractionShowLavaEventPopup() => priority = 640;

    public override void Run()
    {
        var lava = EventsManager.Get<LavaEventController>();
        if (lava.CanBeSeen)
            lava.ShowWhereItStands(Game.RunMapInteractionQueue, new(PopupGroup.Update, popupPlacement,
                PopupPlacementType.Event, popupPlacement + "_event_play_lava_event"));
        else Game.RunMapInteractionQueue();
    }
}
