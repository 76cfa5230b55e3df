namespace Zimoweave;

/// <summary>
/// The rules of the season pass: playing gives points, and points lead up a ladder of tiers. Each tier pays a prize,
/// and a second one to players with the pass. All times go by the server's clock.
/// </summary>
public sealed partial class SeasonPassController : LiveEvent<SeasonPassConfig, SeasonPassPlayerData>
{
    /// <summary>
    /// The season doesn't begin for a player if fewer days are left, because nobody would get far in that time.
    /// </summary>
    private const int MinDaysLeft = 3;
    /// <summary>The number of reached tiers from which the pass is offered again at the end of the season.</summary>
    private const int MinPremiumRewardsForEndOffer = 5;
    private const string OfferPopupName = "season_pass_purchase";
    /// <summary>The priority of the offer's popup on the days when it matters most.</summary>
    private const int TopPriority = 755;
    /// <summary>
    /// How far the server's time may be ahead of this device's clock. If it is more, it must be wrong.
    /// </summary>
    private static readonly TimeSpan maxServerLead = TimeSpan.FromHours(20);

    public SeasonPassController() : base(EventName.SeasonPass, "season_pass", "")
    {
        LevelBonuses.Instance.Add(BonusFeatures.SeasonPassCoin,
            () => GainedInLevel > 0 ? new(Icon, GainedInLevel) : null);
        Stakes.Instance.Add(StakeKind.SeasonPass, () => IsCollecting && CountsLevel(Game.levelStats)
            ? Stake.Of(Icon, GetPointsForWin(StreakController.Instance.GetCountIfWon(Game.levelStats))) : null);
        TutorialRules.Instance.Add(TutorialType.TrialCosmetics,
            new((_, _) => Game.IsRegularMode && UseTrialCosmetics) { IsOptional = true });
        ShopOffers.Instance.Add(ShopPlace.SeasonPassInLastDays, () => IsTopPriorityPhase ? ShopBanner : null);
        ShopOffers.Instance.Add(ShopPlace.SeasonPass, () => IsTopPriorityPhase ? null : ShopBanner);
    }

    // ---- how it looks
    public SeasonLook Look => SeasonLook.Of(EventData?.Theme);
    public override CardColours CardColours => Look.Colours;
    public override string Icon => Look.Coin;
    /// <summary>The name of the season's points, as a value for texts.</summary>
    public NamedValue CurrencyVariable =>
        ("pass_currency", Text.LiveOps("pass_currency_" + Look.Theme.ToLowerInvariant()));
    public bool HasStoryContent => Look.PictureCount > 0;

    // ---- times
    /// <summary>True if the season's time is up, whether or not the player has seen its end.</summary>
    public bool IsOver => EventData != null && IsEventAboutToBeEnded;
    /// <summary>
    /// The server's time. If it is more than 20 hours ahead of this device's clock, the device's clock counts, because
    /// a wrong server time would end a season that players have paid for.
    /// </summary>
    protected override DateTime Now
    {
        get
        {
            var deviceTime = base.Now;
            if (Player.LastServerTimeUpdate == default) return deviceTime;
            var serverTime = Player.GetServerTime();
            return serverTime - deviceTime > maxServerLead ? deviceTime : serverTime;
        }
    }
    protected override bool CanBegin => base.CanBegin && RemainingTime.Days >= MinDaysLeft;
    /// <summary>
    /// Always true: before the next season begins, <see cref="EndEvent"/> must pay all reached tiers and take back the
    /// looks that were only lent.
    /// </summary>
    protected override bool CanStillPay(SeasonPassConfig config) => true;
    protected override (string Type, int Amount, int Tier) Sink => ("boosters", 0, 0);

    protected override void Setup(SeasonPassPlayerData data)
    {
        data.TierPointsSave = [.. EventData!.RewardTierPointsNeeded];
        data.playerEntryDate = Now;
        data.KnownLooks = [.. PossibleRewards.Select(CosmeticsSave.IdOf).Intersect(Cosmetics.OwnedIds)];
        Player.Tutorials.MakeDueAgain(TutorialType.TrialCosmetics);
        GiveTrialCosmetics();
    }

    public override void RefreshState()
    {
        base.RefreshState();
        if (State is EventState.InProgress or EventState.Ending) AdaptTierCosts();
    }

    protected override void OnEnabled(Owner subscriptions)
    {
        subscriptions.Listen(GameManager.OnBeforeEndGameCore, OnLevelCompleted);
        subscriptions.Listen(GameManager.OnDailyQuestRewardClaimed, OnQuestCompleted);
        subscriptions.Listen(GameManager.OnConsumableAdded, OnConsumableAdded);
    }

    // ---- on the map
    /// <summary>True while the season runs. Its end needs no button, because that popup opens by itself.</summary>
    public override bool IsOnMap => IsInProgress;
    /// <summary>The number of tiers that were reached but not paid yet.</summary>
    public override int? BadgeNumber => IsInProgress ? TiersToPay : null;
    public override string BadgeText
    {
        get
        {
            if (base.BadgeText is { Length: > 0 } number) return number;
            return HasVideoAd ? "!" : "";
        }
    }
    public override float? Progress => IsInProgress && !IsCompleted ? Tiers.GetSectionsPassed(Points) % 1 : null;
    public override bool ShowsInLevelResult => GainedInLevel > 0;
    public override bool IsLongRunning => true;

    public override void Open()
    {
        MarkIntroSeen();
        var popup = PopupType.SeasonPass;
        if (State == EventState.Ending)
            popup = ShouldOfferPassAtEnd ? PopupType.SeasonPassEnd : PopupType.SeasonPassStart;
        PopupManager.Instance.ShowPopupNow(popup);
    }

    private bool ShouldOfferPassAtEnd =>
        !PlayerData.SeasonPassPurchased && CompletedTiers >= MinPremiumRewardsForEndOffer;

    protected override void ShowPopups()
    {
        if (State == EventState.Ending) Show(ShouldOfferPassAtEnd ? "season_pass_end" : "season_pass_start");
        else if (PlayerData.justActivated) base.ShowPopups();
        else if (TiersToPay > 0) Show(PopupName, () => TiersToPay > 0);
        else QueuePopup(PopupName);
        if (IsInProgress && !PlayerData.SeasonPassPurchased)
            Queue.AddToActivePopup(OfferPopupName, () => IsInProgress && !PlayerData.SeasonPassPurchased,
                IsTopPriorityPhase ? TopPriority : null);
    }

    // ---- the end
    /// <summary>Pays and shows everything that was reached, and then ends the season.</summary>
    public override void EndEvent()
    {
        if (PlayerData.ended) return;
        using var savingDelay = SaveSystem.DelaySaving(this, "a season ends");
        var rewards = Sum(GiveEarnedCheckpointRewards().Select(prize => prize.rewards));
        if (rewards.TotalCount > 0)
            PopupManager.Instance.ShowPopupLaterImmediately(PopupType.Reward,
                new RewardParam(rewards) { title = "unclaimed_rewards" });
        RemoveTrialCosmetics();
        base.EndEvent();
    }

    /// <summary>Stops the season at once, but still pays everything that was reached.</summary>
    protected override void Abort()
    {
        GiveEarnedCheckpointRewards();
        RemoveTrialCosmetics();
        base.Abort();
    }
}
