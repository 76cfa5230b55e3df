using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>
/// The rules of the season of sweets: the prizes of other events contain sweets as long as the player can get some.
/// Enough sweets win the avatar, and that ends the season for the player. The code calls the sweets tokens.
/// </summary>
public sealed class SeasonalCollectionEventController()
    : LiveEvent<SeasonalCollectionEvent, SeasonalCollectionEventPlayerData>(EventName.SeasonalCollectionEvent,
        "seasonal_collection", "lollipop", "seasonal_collection_main"), IPrizeAdjuster, IProductSeller
{
    public const string DoubleRewardsProductId = "seasonal_collection_double_rewards";
    /// <summary>The priority of the popup with the jar when the player has just won the avatar.</summary>
    private const int TopPriority = 99_999_998;
    private readonly HashSet<string> loggedErrors = [];

    public override string Icon => SkinableResourceProvider.Icon(base.Icon);
    public override CardColours CardColours => CardColours.Rose;
    public SeasonLook Look => SeasonLook.Of(EventData?.SeasonalCollectionEventTheme);
    protected override string AnalyticsName => "seasonal_collection";
    protected override (string Type, int Amount, int Tier) Sink =>
        ("collection_token", PlayerData.TotalTokens, PlayerData.AvatarUnlocked ? 1 : 0);

    protected override SeasonalCollectionEvent? ReadConfig(string text)
    {
        var config = JsonConvert.DeserializeObject<SeasonalCollectionEvent>(text);
        if (config is { CustomConditions: not null, Sources: not null })
        {
            DebugLogger.Log(LoggingTopic.Backend, "Seasonal Collection Event config read: " + config.Describe());
            return config;
        }
        Log.Warn($"SeasonalCollectionEvent config v{config?.Version} has no dates or sources");
        return null;
    }

    internal override List<string> UpdateConfigs(List<string> texts)
    {
        var knownEvents = base.UpdateConfigs(texts);
        if (!AnnouncedConfigs.Any(run => run.CustomConditions!.DateStart < Util.DateUtcNow))
            DebugLogger.Log(LoggingTopic.Backend, "Seasonal Collection Event not active, no map icon (configs read: "
                + $"{knownEvents.Count}, none of them has started yet)");
        return knownEvents;
    }

    /// <summary>
    /// Logs a fault in the season's configuration, for the people who run the game. Each fault is logged once.
    /// </summary>
    internal void LogConfigError(string fault)
    {
        string line = $"SeasonalCollectionEvent config v{EventData!.Version}: {fault}";
        if (loggedErrors.Add(line)) Log.Warn(line);
    }

    // ---- times
    /// <summary>
    /// The end of the season. After that, the end of the time in which late prizes still give sweets.
    /// </summary>
    public override DateTime EndTime =>
        EventData is { } config && IsEventAboutToBeEnded ? config.ScreenClosingTime : RunEndTime;
    protected override bool KeepsEndDate => true;
    /// <summary>Does nothing, because a hard stop only hides the season: the player keeps the progress.</summary>
    protected override void Abort() { }
    /// <summary>True if the season can begin for the player and at least one event still gives sweets in it.</summary>
    protected override bool CanBegin => base.CanBegin && !IsEventAboutToBeEnded
        && Sources.Any(source => RunsOf(source).State != CollectionSourceState.Ended);
    protected override bool IsEventAboutToBeEnded => Now > RunEndTime || EventData!.IsEventKilled == KillType.Soft;

    public override void UpdateRun()
    {
        base.UpdateRun();
        if (IsInProgress)
        {
            foreach (string fault in SeasonalCollectionEventConfigCheck.FindErrors(EventData!)) LogConfigError(fault);
            UnlockAvatar();  // a new configuration may have corrected the avatar or its price
        }
        if (State == EventState.Ending && Now > EventData!.ScreenClosingTime) EndEvent();
        // The game may have been closed after the avatar was shown, but before the season ended.
        if (!PopupManager.Instance.IsAnyPopupOpened()) FinishIfCompleted();
    }

    /// <summary>
    /// Also finds out whether the season is on. At the start of the game, other events ask for its sweets before its
    /// first check.
    /// </summary>
    internal override void EnsureLoaded()
    {
        base.EnsureLoaded();
        if (State == EventState.Unavailable) RefreshState();
    }

    protected override void Setup(SeasonalCollectionEventPlayerData data)
    {
        int season = EventData!.Version;
        data.PendingPayouts = PlayerData.PendingPayouts.FindAll(entry => CollectionPayout.WasKeptFor(entry, season));
    }

    protected override void OnEnabled(Owner subscriptions)
    {
        DebugLogger.Log(LoggingTopic.Backend, "Seasonal Collection Event active: " + EventData!.Describe());
        SeasonalCollectionEventGrantService.ReplayPayoutsThatArrivedEarly();
        subscriptions.Listen(PopupManager.OnPopupFocusChanged, (frontPopup, _, _) =>
        {
            if (frontPopup == PopupType.None && IsRewardPopupPending) subscriptions.Start(ShowAvatar());
        });
    }

    // ---- on the map
    /// <summary>Returns the picture for the event's button, with the number of sweets.</summary>
    public override Node MakeAnimatedIcon() => new()
    {
        Layout = Layout.Column(-2), Offset = new(0, -12),
        Children =
        [
            new Icon(Icon, 56), new TimeLeft(() => $"{PlayerData.TotalTokens}/{EventData?.TokensForReward}"),
        ],
    };
    public override float? Progress =>
        EventData is { TokensForReward: > 0 and var maxTokens } ? (float)PlayerData.TotalTokens / maxTokens : null;
    protected override string IntroPopupName => "seasonal_collection_event_start";
    internal override PopupInfo OpenReason => new(PopupName);
    protected override bool AlwaysShowsIntro => true;

    protected override void ShowPopups()
    {
        if (IsRewardPopupPending)
            Queue.Show(PopupName, () => IsRewardPopupPending, TopPriority);
        else if (PlayerData.justActivated && IsInProgress) base.ShowPopups();
    }

    /// <summary>
    /// Opens the jar with the avatar, because the last sweets came while the player was on the map. Waits until no
    /// other popup is open.
    /// </summary>
    private Steps ShowAvatar()
    {
        yield return null;
        ShowPopups();
        Game.ShowDueInteractions();
    }

    private IEnumerable<CollectionSource> Sources =>
        EventData!.Sources.Where(source => source.EventName != CollectionSourceId.unknown);

    /// <summary>
    /// Returns all events that give sweets: first the running ones, by their end, then those to come, by their start.
    /// </summary>
    public IEnumerable<SeasonalCollectionEventRow> GetRows() =>
        Sources.Select(source => new SeasonalCollectionEventRow(this, source))
            .OrderBy(row => row.SortGroup).ThenBy(row => row.SortTime);

    // ---- sweets in the prizes of other events
    public CollectionSourceRuns RunsOf(CollectionSource source) => new(source, EventData!.CustomConditions!);
    /// <summary>
    /// True if these runs still give sweets. After the end of the season, only the last prizes of events that are over
    /// do.
    /// </summary>
    internal bool IsOpenFor(CollectionSourceRuns runs) => IsInProgress || State == EventState.Ending && runs.AreOver;

    /// <summary>
    /// Returns the sweets for the prizes of another event, or coins if the player can't get any more sweets.
    /// </summary>
    public List<Reward> GetExtraPrizes(EventName other, int version)
    {
        if (State is not (EventState.InProgress or EventState.Ending)) return [];
        if (Sources.FirstOrDefault(source => source.Kind.Event == other) is not { } source) return [];
        var runs = RunsOf(source);
        if (!IsOpenFor(runs) || !runs.GivesTokensIn(version)) return [];
        bool paysCoins = PlayerData.AvatarUnlocked || PlayerData.HasAll(source);
        var type = paysCoins ? Consumable.Coin : Consumable.CollectionToken;
        int factor = paysCoins ? EventData!.CoinsPerCandyWhenDone : PlayerData.GetRewardMultiplier;
        return [.. source.AmountsInOrder.Select(amount => new Reward(type, amount * factor))];
    }

    /// <summary>
    /// Replaces rewards by sweets, in the doors of the advent calendar and the tiers of the season pass.
    /// </summary>
    public List<Reward> AdjustPrize(string rewardId, List<Reward> rewards)
    {
        if (EventData is not { CandyRewardsReplacements: { Count: > 0 } replacements } config) return rewards;
        if (CollectionSourceKind.SourceOfPrize(rewardId) is not { } sourceId) return rewards;
        bool givesSweets = IsInProgress && !PlayerData.AvatarUnlocked
            && config.GetSource(sourceId) is { } source && !PlayerData.HasAll(source);
        List<Reward> adjustedRewards = [.. rewards];
        PackRewards.GetCollectionBonus(
            rewardId, adjustedRewards, replacements, givesSweets, PlayerData.GetRewardMultiplier);
        return adjustedRewards;
    }

    /// <summary>Returns a payment with the number of sweets that the player will really get.</summary>
    public List<Reward> AdjustPayment(List<Reward> rewards, string payer, int version, string reason)
    {
        var otherRewards = rewards.FindAll(reward => reward.type != Consumable.CollectionToken);
        int listedTokens = rewards.Sum(reward => reward.type == Consumable.CollectionToken ? reward.amount : 0);
        int tokens = SeasonalCollectionEventGrantService.PreviewPayout(payer, version, reason, listedTokens);
        return tokens > 0 ? [.. otherRewards, new(Consumable.CollectionToken, tokens)] : otherRewards;
    }

    // ---- the avatar
    /// <summary>
    /// The avatar to be won. If the player has already won one, it stays that one, even if a new configuration names
    /// another.
    /// </summary>
    public int RewardAvatar =>
        PlayerData.UnlockedAvatar > 0 ? (int)PlayerData.UnlockedAvatar : EventData!.RewardAvatar;

    /// <summary>True if the player has won the avatar but hasn't seen it yet.</summary>
    public bool IsRewardPopupPending =>
        EventData != null && PlayerData is { AvatarUnlocked: true, AvatarRewardShown: false, ended: false };

    internal void UnlockAvatar()
    {
        if (PlayerData.AvatarUnlocked || EventData is not { TokensForReward: > 0 } config) return;
        if (PlayerData.TotalTokens < config.TokensForReward) return;
        if (config.RewardAvatar == 0)
        {
            LogConfigError("reached its token threshold but FinalReward is not an avatar, so nothing was unlocked. "
                + "It will unlock once the config is fixed.");
            return;
        }
        Pay([config.FinalReward], "reward_seasonal_collection", EventId, () =>
        {
            PlayerData.AvatarUnlocked = true;
            PlayerData.UnlockedAvatar = (AvatarType)config.RewardAvatar;
            PlayerData.Save();
        });
    }

    public void MarkAvatarRewardShown()
    {
        PlayerData.AvatarRewardShown = true;
        PlayerData.Save();
    }

    /// <summary>
    /// Ends the season for the player after the avatar was shown, because there is nothing more to win.
    /// </summary>
    public void FinishIfCompleted()
    {
        if (PlayerData is { AvatarRewardShown: true, ended: false }) EndEvent();
    }

    // ---- twice the sweets, for money
    /// <summary>True if the player can buy twice the sweets, or has bought them and can still get some.</summary>
    public bool ShouldShowOffer => IsInProgress && !PlayerData.AvatarUnlocked
        && (PlayerData.DoubleRewards || EventData!.DoubleRewardsEnabled && HasMoreToGive);
    public bool CanBuy => ShouldShowOffer && !PlayerData.DoubleRewards;

    /// <summary>True if some event gives sweets now, or will do so later in the season.</summary>
    private bool HasMoreToGive => GetRows().Any(row =>
        row.State is not (CollectionSourceState.Complete or CollectionSourceState.Ended));

    public bool HandlesProduct(string product) => product == DoubleRewardsProductId;
    /// <summary>
    /// False if the purchase would bring nothing any more in this season. It then counts in the next one.
    /// </summary>
    public bool CanDeliver(string product) => EventData is { } config && config.Version == PlayerData.version
        && !IsEventAboutToBeEnded && PlayerData is { ended: false, DoubleRewards: false, AvatarUnlocked: false }
        && HasMoreToGive;

    public void Deliver(OwedPurchase bought) => SetDoubleRewards(true);

    internal void SetDoubleRewards(bool isOn)
    {
        PlayerData.DoubleRewards = isOn;
        PlayerData.EarnedAtDouble = isOn ? new(PlayerData.EarnedPerSource) : [];
        PlayerData.Save();
        foreach (var other in EventsManager.Instance.All)
            if (other != this) Log.Guard(other.UpdateRun, other.Name);
    }
}
