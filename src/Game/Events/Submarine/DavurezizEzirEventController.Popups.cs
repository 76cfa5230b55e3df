namespace Zimoweave;

// What there is to see on the map, and where a tap on the button leads.
public sealed partial class DavurezizEzirEventController
{
    /// <summary>The climb is explained when it is seen for the first time.</summary>
    public bool infoPopupShowFirstTime { get; set; }

    /// <summary>A climb that nobody has begun is not worth a word once the time is up.</summary>
    protected override void ShowPopups()
    {
        bool isUnseen = PlayerData.justActivated;
        if (State == EventState.Ending && isUnseen && PlayerData.progress == 0) EndEvent();
        else if (State != EventState.Ending && isUnseen) base.ShowPopups();
        else if (HasNews) Queue.ForceAddInteraction(new InteractionDavurezizEzirProgressPopup());
    }

    /// <summary>The last level moved something, or there is something to take, or all is over.</summary>
    public bool HasNews => isEventActive
        && (State == EventState.Ending || HaveRewaradToCollect || ProgressLost || HasRisen || IsBatteryNewlyEmpty);

    private bool HasRisen =>
        PlayerData.previousDepth < new SubmarineColumn(EventData!).HeightOf(PlayerData.progress) - 1;
    public bool IsBatteryNewlyEmpty => PlayerData is { failedLevelOnce: true, oneLifeLeftTooltipShowed: false };

    /// <summary>A wheel that waits could still be lost with the submarine.</summary>
    internal override bool ComesBeforeLevel => isEventActive && (State == EventState.Ending || HaveRewaradToCollect);

    /// <summary>Wins, and how many the next wheel takes.</summary>
    public string ShowCurrentProgress => EventData is { } config
        ? $"{PlayerData.progress}/{config.rewardsMilestones[config.GetMilestoneForScore(PlayerData.progress)]}" : "";

    public override EventOnBoard? PutOnBoard(TileManager board) =>
        IsInProgress && PlayerData.progress > 0 && Game.Mode.CostsEnergy ? new SubmarineOnBoard() : null;

    public override void Open()
    {
        Game.RemoveMapInteractionType(typeof(InteractionDavurezizEzirProgressPopup));
        PopupManager.Instance.ShowPopupNow(PopupType.DavurezizEzirProgress);
    }
}

/// <summary>Shows on the map what has become of the climb.</summary>
public sealed class InteractionDavurezizEzirProgressPopup : ZimoInteraction
{
    public InteractionDavurezizEzirProgressPopup() => priority = 639;

    public override void Run()
    {
        var submarine = EventsManager.Get<DavurezizEzirEventController>();
        bool waits = !submarine.ComesBeforeLevel && PopupQueue.Instance.HasSeen(2);
        if (submarine.HasNews && !waits)
            PopupManager.Instance.ShowPopupLater(PopupType.DavurezizEzirProgress,
                onHideCallback: Game.RunMapInteractionQueue, popupInfo: new(PopupGroup.Update, popupPlacement,
                    PopupPlacementType.Event, $"{popupPlacement}_event_update_submarine_rise_progress"));
        else Game.RunMapInteractionQueue();
    }
}
