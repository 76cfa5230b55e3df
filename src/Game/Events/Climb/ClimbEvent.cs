namespace Zimoweave;

/// <summary>An event in which something climbs with each won level.</summary>
/// <param name="screen">The popup with the climb.</param>
/// <typeparam name="TNews">Opens it on the map when there is something to see.</typeparam>
public abstract class ClimbEvent<TConfig, TData, TNews>(EventName name, string called, string icon, PopupType screen)
    : LiveEvent<TConfig, TData>(name, called, icon), IClimb
    where TConfig : ClimbConfig where TData : ClimbPlayerData, new() where TNews : InteractionClimb, new()
{
    public abstract int Wins { get; }
    public abstract int Goal { get; }
    public bool ShowInfoPopupOnFirstOpen { get; set; }

    /// <summary>Nothing more can be won, nor lost.</summary>
    public bool IsDone => EventData is { } config && Goal >= config.Column.Poles;
    protected override bool IsEventAboutToBeEnded => base.IsEventAboutToBeEnded || IsDone;

    // ---- what moves it
    /// <summary>A level of the kind that counts was won or lost, and not all is reached yet.</summary>
    protected abstract void LevelDone(LevelStats stats);

    protected override void OnEnabled(Owner run)
    {
        run.Listen(GameManager.OnLevelOver, stats => { if (stats.Mode.PaysCoins && !IsDone) LevelDone(stats); });
        run.Listen(GameManager.OnCoinSpent, amount => PlayerData.SpendCoins(amount));
        run.Listen(GameManager.OnGameRewind, _ => PlayerData.UseExtraLife());
    }

    // ---- on the map
    protected override PopupType Screen => screen;
    /// <summary>The player hasn't seen yet what the last level did.</summary>
    protected abstract bool HasMoved { get; }
    /// <summary>Something has moved, or is to be taken, or all is over.</summary>
    public bool HasNews => isEventActive && (State == EventState.Ending || HasPrize || HasMoved);
    internal override bool ComesBeforeLevel => isEventActive && (State == EventState.Ending || HasPrize);

    /// <summary>A climb that nobody has begun is not worth a word once the time is up.</summary>
    protected override void ShowPopups()
    {
        bool isUnseen = PlayerData.justActivated;
        if (State == EventState.Ending && isUnseen && Wins == 0) EndEvent();
        else if (State != EventState.Ending && isUnseen)
        {
            ShowInfoPopupOnFirstOpen = true;
            base.ShowPopups();
        }
        else if (HasNews) Queue.ForceAddInteraction(new TNews());
    }

    public override void Open()
    {
        SetSeen();
        Game.RemoveMapInteractionType(typeof(TNews));
        PopupManager.Instance.ShowPopupNow(Screen);
    }

    public void ShowOnMap(PopupPlacement placement)
    {
        if (!isEventActive) Game.RunMapInteractionQueue();
        else PopupManager.Instance.ShowPopupLater(Screen, onHideCallback: Game.RunMapInteractionQueue,
            popupInfo: new(PopupGroup.Update, placement, PopupPlacementType.Event,
                $"{placement}_event_update_{Called}_progress"));
    }

    /// <summary>Towards the next milestone.</summary>
    public override float? Progress => EventData is { } config
        ? config.Column.PartOf(Math.Min(Goal, config.Column.Poles - 1), config.Column.HeightOf(Wins)) : null;

    // ---- in a level
    public override bool IsSeenInLevel => isEventActive && Wins > 0 && State != EventState.Ending;

    public override EventOnBoard? PutOnBoard(TileManager board) =>
        IsInProgress && Wins > 0 && Game.Mode.PaysCoins ? new ClimbOnBoard(this) : null;
}
