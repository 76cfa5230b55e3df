namespace Zimoweave;

/// <summary>An event in which something climbs with each won level.</summary>
/// <param name="popup">The popup that shows the climb, a <see cref="ClimbPopup"/>.</param>
/// <typeparam name="TNews">The step in the queue of the map that opens this popup when there is something to
/// see.</typeparam>
public abstract class ClimbEvent<TConfig, TData, TNews>(EventName name, string eventId, string icon, PopupType popup)
    : LiveEvent<TConfig, TData>(name, eventId, icon), IClimb
    where TConfig : ClimbConfig where TData : ClimbPlayerData, new() where TNews : InteractionClimb, new()
{
    public abstract int Wins { get; }
    public abstract int NextMilestone { get; }
    public bool ShowInfoPopupOnFirstOpen { get; set; }

    /// <summary>True if all milestones are reached, so that nothing more can be won or lost.</summary>
    public bool IsDone => EventData is { } config && NextMilestone >= config.Column.Poles;
    protected override bool IsEventAboutToBeEnded => base.IsEventAboutToBeEnded || IsDone;

    // ---- the progress
    /// <summary>Called when a level that counts was won or lost, unless all milestones are reached.</summary>
    protected abstract void LevelDone(LevelStats stats);

    protected override void OnEnabled(Owner subscriptions)
    {
        subscriptions.Listen(GameManager.OnLevelOver, stats =>
        {
            if (stats.Mode.PaysCoins && !IsDone) LevelDone(stats);
        });
        subscriptions.Listen(GameManager.OnCoinSpent, amount => PlayerData.SpendCoins(amount));
        subscriptions.Listen(GameManager.OnGameRewind, _ => PlayerData.UseExtraLife());
    }

    // ---- on the map
    protected override PopupType MainPopup => popup;
    /// <summary>True if the last level has changed something that the player hasn't seen yet.</summary>
    protected abstract bool HasUnseenChange { get; }
    /// <summary>True if there is something to see: a change, a prize to take, or the end of the event.</summary>
    public bool HasUpdate => isEventActive && (State == EventState.Ending || HasUnpaidPrize || HasUnseenChange);
    internal override bool ShouldOpenBeforeLevel => isEventActive && (State == EventState.Ending || HasUnpaidPrize);

    /// <summary>
    /// Asks for the popups that are due on the map. If the time is up and the player has never seen the event nor won
    /// anything in it, it ends without a popup.
    /// </summary>
    protected override void ShowPopups()
    {
        bool isUnseen = PlayerData.justActivated;
        if (State == EventState.Ending && isUnseen && Wins == 0) EndEvent();
        else if (State != EventState.Ending && isUnseen)
        {
            ShowInfoPopupOnFirstOpen = true;
            base.ShowPopups();
        }
        else if (HasUpdate) Queue.ForceAddInteraction(new TNews());
    }

    public override void Open()
    {
        MarkIntroSeen();
        Game.RemoveMapInteractionType(typeof(TNews));
        PopupManager.Instance.ShowPopupNow(MainPopup);
    }

    public void ShowOnMap(PopupPlacement placement)
    {
        if (!isEventActive) Game.RunMapInteractionQueue();
        else PopupManager.Instance.ShowPopupLater(MainPopup, onHideCallback: Game.RunMapInteractionQueue,
            popupInfo: new(PopupGroup.Update, placement, PopupPlacementType.Event,
                $"{placement}_event_update_{EventId}_progress"));
    }

    /// <summary>The progress towards the next milestone.</summary>
    public override float? Progress
    {
        get
        {
            if (EventData?.Column is not { } column) return null;
            int pole = Math.Min(NextMilestone, column.Poles - 1);
            return column.PoleProgress(pole, column.HeightOf(Wins));
        }
    }

    // ---- in a level
    public override bool ShowsInLevelResult => isEventActive && Wins > 0 && State != EventState.Ending;

    public override EventOnBoard? PutOnBoard(TileManager board) =>
        IsInProgress && Wins > 0 && Game.Mode.PaysCoins ? new ClimbOnBoard(this) : null;
}
