namespace Zimoweave;

/// <summary>
/// The event in which players climb towers by winning duels. Each win takes the player one tower higher and adds a
/// prize to the chest, which is paid on the sixth tower. A loss puts both the towers and the prizes at stake.
/// </summary>
public sealed partial class ZimoClashEventController() : LiveEvent<ZimoClash, ZimoClashEventPlayerData>(
    EventName.ZimoClash, "zimo_clash", "castle")
{
    public const string MATCH_ROOT_PATH_DB = "zimo_clash_matches";
    /// <summary>The number of players in a match, and of wins that fill the chest.</summary>
    public const int PLAYERS_IN_MATCH = 2, WINS_FOR_TOWER_REWORD = 6;
    private const string AnalyticsPlace = "zimo_clash_event_popup";

    /// <summary>True if the player has just finished the tutorial, whose win earns no prize.</summary>
    public bool endTutorial;
    /// <summary>True if the rules have been shown since the game was started.</summary>
    public bool infoPopupSeen;
    /// <summary>The prizes chosen after the last win, until their flight into the chest has been shown.</summary>
    public List<Reward> previousMatchSelectedRewards = [];

    public override CardColours CardColours => CardColours.Night;
    public static bool IsTutorialCompleted => Player.Tutorials.IsTutorialFinished(TutorialType.ZimoClash);

    // ---- the climb
    /// <summary>The number of towers that the player has won in this climb.</summary>
    public int TowersWon => PlayerData.passedOppenents.Count;
    protected override bool CanStillPay(ZimoClash config) => IsUnfinished;
    /// <summary>
    /// True while the player has something to finish after the event's end: a match that began in time, a prize to
    /// choose or a full chest.
    /// </summary>
    private bool IsUnfinished => HasFullChest || currentMatch != null || PlayerData.hasPrizeToChoose;
    private bool HasFullChest => TowersWon >= WINS_FOR_TOWER_REWORD && !PlayerData.towerRowardCollected;
    public override float? Progress => IsInProgress ? TowersWon / (float)WINS_FOR_TOWER_REWORD : null;
    internal override bool ShouldOpenBeforeLevel => State == EventState.Ending;

    /// <summary>The fee for the next duel. Duels are free until the first one has been won.</summary>
    public Reward MatchCost =>
        TowersWon > 0 && EventData is { costPerLevel: { amount: > 0 } fee } ? fee : new(Consumable.Energy, 0);

    /// <summary>
    /// Returns the prizes of which the player chooses one for the chest after a win. On the last tower, the option with
    /// the paint roller may hold a pack for the jigsaw event.
    /// </summary>
    public List<List<Reward>> GetPrizeOptions()
    {
        List<List<Reward>> options = [.. EventData?.towerRowardPool?.GetValueOrDefault(TowersWon) ?? []];
        int paintOption = options.FindIndex(prizes => prizes.Exists(prize => prize.type == Consumable.BoosterPaint));
        if (TowersWon == WINS_FOR_TOWER_REWORD && paintOption >= 0)
            options[paintOption] = CurrentPrize.Of("zimo_clash", options[paintOption]);
        return options;
    }

    public void ChoosePrizes(List<Reward> prizes)
    {
        PlayerData.AddToSelectedReward(prizes);
        previousMatchSelectedRewards = prizes;
    }

    /// <summary>Puts the first prize into the chest if the game was closed before the player had chosen one.</summary>
    public void ChooseMissedPrize()
    {
        if (PlayerData.hasPrizeToChoose) ChoosePrizes(GetPrizeOptions().FirstOrDefault([]));
    }

    /// <summary>Returns the price of keeping a streak, in coins; null if it can't be kept for coins.</summary>
    public int? GetResetStreakCost()
    {
        if (EventData?.resetStreakCost is not { Count: > 0 } prices) return null;
        return prices[Math.Clamp(TowersWon - 1, 0, prices.Count - 1)];
    }

    /// <summary>Keeps the streak for coins. Returns false if the player has too few.</summary>
    public bool BuyStreak()
    {
        if (GetResetStreakCost() is not { } price || Player.Currencies.Get(Consumable.Coin) < price) return false;
        using var savingDelay = SaveSystem.DelaySaving(this, "a streak is kept");
        Player.Currencies.Decrease(Consumable.Coin, price, "streak_zimoclash_pay", AnalyticsPlace);
        PlayerData.StreakPaid(true);
        return true;
    }

    /// <summary>
    /// Pays the chest if the player has reached the last tower. Returns its prizes, or null if there was nothing to
    /// pay.
    /// </summary>
    public List<Reward>? CheckAndCollectTowerReward()
    {
        if (!HasFullChest) return null;
        List<Reward> prizes = [.. PlayerData.selectedTowerReward];
        // Analytics gets this payment without the event's name and version: its reason names the event.
        Pay(prizes, "reward_zimo_clash", AnalyticsPlace, version: 0, recordPayment: () =>
        {
            Player.Achievements.AddStat(CustomStat.ZimoClashFinalWon, 1);
            PlayerData.towerRowardCollected = true;
            PlayerData.hasTowerJump = false;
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

    protected override void OnEnabled(Owner subscriptions)
    {
        subscriptions.Listen(GameManager.OnAfterEndGame, CountLevel);
        if (PlayerData.currentMatchId == null) CheckShowEventStartPopup();
        // While currentMatch is set, that match is being played, so there is nothing to rejoin.
        else if (currentMatch == null) CheckAndRejoinMatch(subscriptions);
    }

    public override void Open()
    {
        MarkIntroSeen();
        Game.RemoveMapInteractionType(typeof(InteractionZimoClashEvent));
        Game.RemoveMapInteractionType(typeof(InteractionZimoClashStart));
        PopupManager.Instance.ShowPopupNow(isEventActive ? PopupType.ZimoClashEvent : PopupType.ZimoClashEventStart);
    }
}

public sealed partial class EventsManager
{
    /// <summary>The settings of the duel event; null while no duels are announced.</summary>
    public static ZimoClash? ZimoClash => Get<ZimoClashEventController>().EventData;
}
