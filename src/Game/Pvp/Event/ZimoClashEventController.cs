namespace Zimoweave;

/// <summary>
/// The towers that duels are played for. A win is a tower higher and a prize more in the chest, which is paid on the
/// sixth; a loss puts both at stake.
/// </summary>
public sealed partial class ZimoClashEventController() : LiveEvent<ZimoClash, ZimoClashEventPlayerData>(
    EventName.ZimoClash, "zimo_clash", "castle")
{
    public const string MATCH_ROOT_PATH_DB = "zimo_clash_matches";
    public const int PLAYERS_IN_MATCH = 2, WINS_FOR_TOWER_REWORD = 6;
    private const string Place = "zimo_clash_event_popup";

    public override Livery Livery => Livery.Night;
    /// <summary>A lesson has just ended: its win has brought nothing.</summary>
    public bool endTutorial;
    /// <summary>The rules were shown in this run of the game.</summary>
    public bool infoPopupSeen;
    /// <summary>Chosen after the last win, and still to be seen on its way into the chest.</summary>
    public List<Reward> previousMatchSelectedRewards = [];

    public static bool IsTutorialCompleted => Player.Tutorials.IsTutorialFinished(TutorialType.ZimoClash);

    // ---- the climb
    /// <summary>How high the player stands.</summary>
    public int Towers => PlayerData.passedOppenents.Count;
    protected override bool Owes(ZimoClash run) => IsUnfinished;
    /// <summary>What was begun in time is played to its end, and its prize still lies in the chest.</summary>
    private bool IsUnfinished => HasFullChest || currentMatch != null || PlayerData.hasPrizeToChoose;
    private bool HasFullChest => Towers >= WINS_FOR_TOWER_REWORD && !PlayerData.towerRowardCollected;
    public override float? Progress => IsInProgress ? Towers / (float)WINS_FOR_TOWER_REWORD : null;
    internal override bool ComesBeforeLevel => State == EventState.Ending;

    /// <summary>The first duel of a climb is free.</summary>
    public Reward MatchCost => Towers > 0 && EventData is { } config ? config.costPerLevel : new(Consumable.Energy, 0);

    /// <summary>
    /// Of which one goes into the chest, after the win that led to this tower. At the top the paint roller's may hold a
    /// pack for the jigsaw.
    /// </summary>
    public List<List<Reward>> PrizesToChoose()
    {
        List<List<Reward>> options = [.. EventData?.towerRowardPool?.GetValueOrDefault(Towers) ?? []];
        int paint = options.FindIndex(prizes => prizes.Exists(prize => prize.type == Consumable.BoosterPaint));
        if (Towers == WINS_FOR_TOWER_REWORD && paint >= 0)
            options[paint] = CurrentPrize.Of("zimo_clash", options[paint]);
        return options;
    }

    public void Choose(List<Reward> prizes)
    {
        PlayerData.AddToSelectedReward(prizes);
        previousMatchSelectedRewards = prizes;
    }

    /// <summary>The game was closed before the player had chosen: the first prize goes into the chest.</summary>
    public void ChooseMissedPrize()
    {
        if (PlayerData.hasPrizeToChoose) Choose(PrizesToChoose().FirstOrDefault([]));
    }

    /// <summary>Coins for keeping a streak. None: there is no such offer.</summary>
    public int? GetResetStreakCost() => EventData?.resetStreakCost is { Count: > 0 } prices
        ? prices[Math.Clamp(Towers - 1, 0, prices.Count - 1)] : null;

    /// <summary>Keeps the streak for coins. False: there are too few.</summary>
    public bool PayStreak()
    {
        if (GetResetStreakCost() is not { } price || Player.Currencies.Get(Consumable.Coin) < price) return false;
        using var together = SaveSystem.Hold(this, "a streak is kept");
        Player.Currencies.Decrease(Consumable.Coin, price, "streak_zimoclash_pay", Place);
        PlayerData.StreakPaid(true);
        return true;
    }

    /// <summary>At the top the chest is paid. What was in it, or none if there was nothing to pay.</summary>
    public List<Reward>? CheckAndCollectTowerReward()
    {
        if (!HasFullChest) return null;
        List<Reward> prizes = [.. PlayerData.selectedTowerReward];
        Pay(prizes, "reward_zimo_clash", Place, version: 0, () =>
        {
            Player.Achievements.AddStat(CustomStat.ZimoClashFinalWon, 1);
            (PlayerData.towerRowardCollected, PlayerData.hasTowerJump) = (true, false);
            PlayerData.Save();
        }, payer: "");
        return prizes;
    }

    // ---- the event
    public override void RefreshState()
    {
        base.RefreshState();
        if (State == EventState.Ending && !IsUnfinished) EndEvent();
    }

    protected override (string Type, int Amount, int Tier) Sink => ("energy", 0, 0);

    protected override void OnEnabled(Owner run)
    {
        run.Listen(GameManager.OnAfterEndGame, CountLevel);
        if (PlayerData.currentMatchId == null) CheckShowEventStartPopup();
        else if (currentMatch == null) CheckAndRejoinMatch(run);            // else it is being played
    }

    public override void Open()
    {
        SetSeen();
        Game.RemoveMapInteractionType(typeof(InteractionZimoClashEvent));
        Game.RemoveMapInteractionType(typeof(InteractionZimoClashStart));
        PopupManager.Instance.ShowPopupNow(isEventActive ? PopupType.ZimoClashEvent : PopupType.ZimoClashEventStart);
    }
}

public sealed partial class EventsManager
{
    /// <summary>None while no duels are announced.</summary>
    public static ZimoClash? ZimoClash => Get<ZimoClashEventController>().EventData;
}
