namespace Zimoweave;

// What there is to see on the map, and where a tap on the button leads.
public sealed partial class ZoruzaDoduEventController
{
    /// <summary>The flight is explained when it is seen for the first time.</summary>
    public bool ShowInfoPopupOnFirstOpen { get; set; }

    /// <summary>A flight that nobody has begun is not worth a word once the time is up.</summary>
    protected override void ShowPopups()
    {
        bool isUnseen = PlayerData.justActivated;
        if (State == EventState.Ending && isUnseen && PlayerData is { Progress: 0, ClaimedMilestones: 0 }) EndEvent();
        else if (State != EventState.Ending && isUnseen) base.ShowPopups();
        else if (HasNews) Queue.ForceAddInteraction(new InteractionZoruzaDoduProgressPopup());
    }

    /// <summary>A safe has opened, something was lost, or all is over.</summary>
    public bool HasNews => isEventActive && (State == EventState.Ending || PlayerData.PendingMilestoneReveal
        || PlayerData.PendingFailReveal && PlayerData.Progress < PlayerData.ShownProgress);

    internal override bool ComesBeforeLevel => isEventActive && State == EventState.Ending;

    public override void Open()
    {
        Game.RemoveMapInteractionType(typeof(InteractionZoruzaDoduProgressPopup));
        PopupManager.Instance.ShowPopupNow(PopupType.ZoruzaDoduProgress);
    }
}

/// <summary>Shows on the map what has become of the flight.</summary>
public sealed class InteractionZoruzaDoduProgressPopup : ZimoInteraction
{
    public InteractionZoruzaDoduProgressPopup() => priority = 638;

    public override void Run()
    {
        if (EventsManager.Get<ZoruzaDoduEventController>().HasNews)
            PopupManager.Instance.ShowPopupLater(PopupType.ZoruzaDoduProgress,
                onHideCallback: Game.RunMapInteractionQueue, popupInfo: new(PopupGroup.Update, popupPlacement,
                    PopupPlacementType.Event, $"{popupPlacement}_event_update_rocket_rise_progress"));
        else Game.RunMapInteractionQueue();
    }
}
