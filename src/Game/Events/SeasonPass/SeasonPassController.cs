namespace Zimoweave;

/// <summary>
/// A season: all that one plays gives points, and they climb a ladder of tiers. Each pays a prize, and a second one to
/// who has the pass. It goes by the server's clock.
/// </summary>
public sealed partial class SeasonPassController : LiveEvent<SeasonPassConfig, SeasonPassPlayerData>
{
    /// <summary>Who has less time than that never gets far.</summary>
    private const int LeastDays = 3;
    /// <summary>With so many tiers reached, the pass is worth a last thought.</summary>
    private const int MinPremiumRewardsForEndOffer = 5;
    private static readonly TimeSpan mostAhead = TimeSpan.FromHours(20);
    private const string Offer = "season_pass_purchase";
    /// <summary>Of the offer, while it matters most.</summary>
    private const int TopPriority = 755;

    public SeasonPassController() : base(EventName.SeasonPass, "season_pass", "")
    {
        LevelBonuses.Instance.Add(BonusFeatures.SeasonPassCoin,
            () => GainedInLevel > 0 ? new(Icon, GainedInLevel) : null);
        Stakes.Instance.Add(StakeKind.SeasonPass, () => IsCollecting && Counts(Game.levelStats)
            ? Stake.Of(Icon, GetSeasonPassCoinsForLevelEnd()) : null);
        Lessons.Instance.Add(TutorialType.TrialCosmetics,
            new((_, _) => Game.IsRegularMode && UseTrialCosmetics) { IsExtra = true });
        ShopOffers.Instance.Add(ShopPlace.SeasonPassInLastDays, () => IsTopPriorityPhase ? Banner : null);
        ShopOffers.Instance.Add(ShopPlace.SeasonPass, () => IsTopPriorityPhase ? null : Banner);
    }

    // ---- how it looks
    public SeasonLook Look => SeasonLook.Of(EventData?.Theme);
    public override Livery Livery => Look.Livery;
    public override string Icon => Look.Coin;
    /// <summary>How its points are called, for texts.</summary>
    public (string, object?) NamedCurrency =>
        ("pass_currency", Text.LiveOps("pass_currency_" + Look.Theme.ToLowerInvariant()));
    public bool HasStoryContent => Look.Pictures > 0;

    // ---- when
    /// <summary>Its time is up, whether or not the player has seen its end.</summary>
    public bool IsOver => EventData != null && IsEventAboutToBeEnded;
    /// <summary>A server that is days ahead isn't believed: it would end what was paid for.</summary>
    protected override DateTime Now
    {
        get
        {
            var (here, there) = (base.Now, Player.LastServerTimeUpdate == default ? base.Now : Player.GetServerTime());
            return there - here > mostAhead ? here : there;
        }
    }
    protected override bool CanBegin => base.CanBegin && Left.Days >= LeastDays;
    protected override bool Owes(SeasonPassConfig run) => true;
    protected override (string Type, int Amount, int Tier) Sink => ("boosters", 0, 0);

    protected override void Setup(SeasonPassPlayerData data)
    {
        (data.TierPointsSave, data.playerEntryDate) = ([.. EventData!.RewardTierPointsNeeded], Now);
        data.KnownLooks = [.. ToBeWon.Select(CosmeticsSave.IdOf).Intersect(Cosmetics.OwnedIds)];
        Player.Tutorials.TeachAgain(TutorialType.TrialCosmetics);
        GiveTrialCosmetics();
    }

    public override void RefreshState()
    {
        base.RefreshState();
        if (State is EventState.InProgress or EventState.Ending) KeepTiersPayable();
    }

    protected override void OnEnabled(Owner run)
    {
        run.Listen(GameManager.OnBeforeEndGameCore, OnLevelCompleted);
        run.Listen(GameManager.OnDailyQuestRewardClaimed, OnQuestCompleted);
        run.Listen(GameManager.OnConsumableAdded, OnConsumableAdded);
    }

    // ---- on the map
    /// <summary>Its end comes by itself.</summary>
    public override bool IsOnMap => IsInProgress;
    /// <summary>Tiers whose prizes were reached, and not seen yet.</summary>
    public override int? Number => IsInProgress ? TiersToPay : null;
    public override string BadgeText =>
        base.BadgeText is { Length: > 0 } number ? number : HasFilm ? "!" : "";
    public override float? Progress => IsInProgress && !IsCompleted ? Tiers.GetSectionsPassed(Points) % 1 : null;
    public override bool IsSeenInLevel => GainedInLevel > 0;
    public override bool IsLong => true;

    public override void Open()
    {
        SetSeen();
        PopupManager.Instance.ShowPopupNow(State != EventState.Ending ? PopupType.SeasonPass
            : IsPassWorthIt ? PopupType.SeasonPassEnd : PopupType.SeasonPassStart);
    }

    private bool IsPassWorthIt => !PlayerData.SeasonPassPurchased && CompletedTiers >= MinPremiumRewardsForEndOffer;

    protected override void ShowPopups()
    {
        if (State == EventState.Ending) Show(IsPassWorthIt ? "season_pass_end" : "season_pass_start");
        else if (PlayerData.justActivated) base.ShowPopups();
        else if (TiersToPay > 0) Show(Popup, () => TiersToPay > 0);
        else Want(Popup);
        if (IsInProgress && !PlayerData.SeasonPassPurchased)
            Queue.AddToActivePopup(Offer, () => IsInProgress && !PlayerData.SeasonPassPurchased,
                IsTopPriorityPhase ? TopPriority : null);
    }

    // ---- the end
    /// <summary>What was reached is paid, and shown, before the season is over.</summary>
    public override void EndEvent()
    {
        if (PlayerData.ended) return;
        using var together = SaveSystem.Hold(this, "a season ends");
        var rewards = Sum(GiveEarnedCheckpointRewards().Select(tier => tier.rewards));
        if (rewards.TotalCount > 0)
            PopupManager.Instance.ShowPopupLaterImmediately(PopupType.Reward,
                new RewardParam(rewards) { title = "unclaimed_rewards" });
        TakeTrialCosmetics();
        base.EndEvent();
    }

    /// <summary>Even then what was reached belongs to the player.</summary>
    protected override void Abort()
    {
        GiveEarnedCheckpointRewards();
        TakeTrialCosmetics();
        base.Abort();
    }
}
