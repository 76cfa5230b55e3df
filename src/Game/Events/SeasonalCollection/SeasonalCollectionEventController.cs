using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>
/// The season's sweets: they lie in the prizes of other events, for as long as the player can have them. Enough of them
/// bring the avatar, and with it the season's end.
/// </summary>
public sealed class SeasonalCollectionEventController()
    : LiveEvent<SeasonalCollectionEvent, SeasonalCollectionEventPlayerData>(EventName.SeasonalCollectionEvent,
        "seasonal_collection", "lollipop", "seasonal_collection_main")
{
    public const string DoubleRewardsProductId = "seasonal_collection_double_rewards";
    private const int AheadOfAll = 99_999_998;

    public override string Icon => SkinableResourceProvider.Icon(base.Icon);
    public override Livery Livery => Livery.Rose;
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

    internal override List<string> Announce(List<string> texts)
    {
        var known = base.Announce(texts);
        if (!Runs.Any(run => run.CustomConditions!.DateStart < Util.DateUtcNow))
            DebugLogger.Log(LoggingTopic.Backend, "Seasonal Collection Event not active, no map icon (configs read: "
                + $"{known.Count}, none of them has started yet)");
        return known;
    }

    private readonly HashSet<string> reported = [];

    /// <summary>For whoever runs the game: what is wrong with the season, each thing once.</summary>
    internal void Report(string fault)
    {
        string line = $"SeasonalCollectionEvent config v{EventData!.Version}: {fault}";
        if (reported.Add(line)) Log.Warn(line);
    }

    // ---- when
    /// <summary>After the season last prizes still come in for a while.</summary>
    public override DateTime Ends =>
        EventData is { } config && IsEventAboutToBeEnded ? config.ScreenClosingTime : RunEnds;
    protected override bool ClosesInTime => true;
    protected override bool OutlastsStop => true;
    /// <summary>Only while somebody still pays sweets, whatever the player had of the last season's.</summary>
    protected override bool CanBegin => base.CanBegin && !IsEventAboutToBeEnded
        && Sources.Any(source => RunsOf(source).State != CollectionSourceState.Ended);
    protected override bool IsEventAboutToBeEnded => Now > RunEnds || EventData!.IsEventKilled == KillType.Soft;

    public override void Check()
    {
        base.Check();
        if (IsInProgress)
        {
            foreach (string fault in SeasonalCollectionEventConfigCheck.Faults(EventData!)) Report(fault);
            UnlockAvatar();                                                 // a newer configuration may name another
        }
        if (State == EventState.Ending && Now > EventData!.ScreenClosingTime) EndEvent();
        if (!PopupManager.Instance.IsAnyPopupOpened()) FinishIfCompleted();         // the game ended before its screen
    }

    protected override void Setup(SeasonalCollectionEventPlayerData data) => data.PendingPayouts =
        PlayerData.PendingPayouts.FindAll(entry => CollectionPayout.WasKeptFor(entry, EventData!.Version));

    protected override void OnEnabled(Owner run)
    {
        DebugLogger.Log(LoggingTopic.Backend, "Seasonal Collection Event active: " + EventData!.Describe());
        SeasonalCollectionEventGrantService.ReplayPayoutsThatArrivedEarly();
        run.Listen(PopupManager.OnPopupFocusChanged, (front, _, _) =>
        {
            if (front == PopupType.None && IsRewardPopupPending) run.Start(ShowAvatar());
        });
    }

    // ---- on the map
    /// <summary>Its button counts the sweets.</summary>
    public override Node MakeSign() => new()
    {
        Layout = Layout.Column(-2), Offset = new(0, -12),
        Children =
        [
            new Icon(Icon, 56), new TimeLeft(() => $"{PlayerData.TotalTokens}/{EventData?.TokensForReward}"),
        ],
    };
    public override float? Progress =>
        EventData is { TokensForReward: > 0 and var all } ? (float)PlayerData.TotalTokens / all : null;
    protected override string FirstPopup => "seasonal_collection_event_start";
    internal override PopupInfo WhyOpen => new(Popup);
    protected override bool IntroducesItselfAnyway => true;

    protected override void ShowPopups()
    {
        if (IsRewardPopupPending)
            Queue.Show(Popup, () => IsRewardPopupPending, AheadOfAll);
        else if (PlayerData.justActivated && IsInProgress) base.ShowPopups();
    }

    /// <summary>The last sweets have come on the map: as soon as nothing else is seen there, the jar is.</summary>
    private Steps ShowAvatar()
    {
        yield return null;
        ShowPopups();
        Game.ShowWhatIsDue();
    }

    private IEnumerable<CollectionSource> Sources =>
        EventData!.Sources.Where(source => source.EventName != CollectionSourceId.unknown);

    /// <summary>All that pay sweets: what ends first, then what begins next.</summary>
    public IEnumerable<SeasonalCollectionEventRow> GetRows() =>
        Sources.Select(source => new SeasonalCollectionEventRow(this, source))
            .OrderBy(row => row.SortGroup).ThenBy(row => row.SortTime);

    // ---- sweets in the prizes of others
    public CollectionSourceRuns RunsOf(CollectionSource source) => new(source, EventData!.CustomConditions!);

    /// <summary>Coins, when the player can't have any more of them.</summary>
    public override List<Reward> AddedTo(EventName other, int version)
    {
        if (!IsInProgress || EventData!.Sources.Find(one => one.EventName != CollectionSourceId.unknown
            && one.Kind.Event == other) is not { } source || !RunsOf(source).Has(version)) return [];
        var (kind, worth) = PlayerData.AvatarUnlocked || PlayerData.HasAll(source)
            ? (Consumable.Coin, EventData.CoinsPerCandyWhenDone)
            : (Consumable.CollectionToken, PlayerData.GetRewardMultiplier);
        return [.. source.AmountsInOrder.Select(amount => new Reward(kind, amount * worth))];
    }

    /// <summary>Behind doors of the calendar and on tiers of the pass sweets take the place of something.</summary>
    public override List<Reward> InPrize(string rewardId, List<Reward> rewards)
    {
        if (EventData is not { CandyRewardsReplacements: { Count: > 0 } rules } config
            || CollectionSourceKind.OfPrize(rewardId) is not { } from) return rewards;
        bool runs = IsInProgress && !PlayerData.AvatarUnlocked
            && config.GetSource(from) is { } source && !PlayerData.HasAll(source);
        List<Reward> own = [.. rewards];
        PackRewards.GetCollectionBonus(rewardId, own, rules, runs, PlayerData.GetRewardMultiplier);
        return own;
    }

    public override List<Reward> WhenPaid(List<Reward> rewards, string payer, int version, string reason)
    {
        var others = rewards.FindAll(one => one.type != Consumable.CollectionToken);
        int listed = rewards.Sum(one => one.type == Consumable.CollectionToken ? one.amount : 0);
        return SeasonalCollectionEventGrantService.PreviewPayout(payer, version, reason, listed) is > 0 and var tokens
            ? [.. others, new(Consumable.CollectionToken, tokens)] : others;
    }

    // ---- the avatar
    /// <summary>The one to be won; or that the player has, though a newer configuration may name another.</summary>
    public int RewardAvatar => (int)PlayerData.UnlockedAvatar is > 0 and var won ? won : EventData!.RewardAvatar;

    /// <summary>The player has it, and hasn't seen it yet.</summary>
    public bool IsRewardPopupPending =>
        EventData != null && PlayerData is { AvatarUnlocked: true, AvatarRewardShown: false, ended: false };

    internal void UnlockAvatar()
    {
        if (PlayerData.AvatarUnlocked || EventData is not { TokensForReward: > 0 and var price } config
            || PlayerData.TotalTokens < price) return;
        if (config.RewardAvatar == 0)
        {
            Report("reached its token threshold but FinalReward is not an avatar, so nothing was unlocked. It will "
                + "unlock once the config is fixed.");
            return;
        }
        Pay([config.FinalReward], "reward_seasonal_collection", Called, PlayerData.version, () =>
        {
            (PlayerData.AvatarUnlocked, PlayerData.UnlockedAvatar) = (true, (AvatarType)config.RewardAvatar);
            PlayerData.Save();
        });
    }

    public void MarkAvatarRewardShown()
    {
        PlayerData.AvatarRewardShown = true;
        PlayerData.Save();
    }

    /// <summary>With the avatar nothing is left to be won.</summary>
    public void FinishIfCompleted()
    {
        if (PlayerData is { AvatarRewardShown: true, ended: false }) EndEvent();
    }

    // ---- twice the sweets, for money
    public bool ShouldShowOffer => IsInProgress && !PlayerData.AvatarUnlocked
        && (PlayerData.DoubleRewards || EventData!.DoubleRewardsEnabled && HasMoreToGive);
    public bool CanBuy => ShouldShowOffer && !PlayerData.DoubleRewards;

    /// <summary>Some source still pays, or will.</summary>
    private bool HasMoreToGive => GetRows().Any(row =>
        row.State is not (CollectionSourceState.Complete or CollectionSourceState.Ended));

    public override bool Delivers(string product) => product == DoubleRewardsProductId;
    /// <summary>What comes when the season is over, or has no more to give, counts in the next one.</summary>
    public override bool CanDeliver(string product) => EventData is { } config && config.Version == PlayerData.version
        && !IsEventAboutToBeEnded && PlayerData is { ended: false, DoubleRewards: false, AvatarUnlocked: false }
        && HasMoreToGive;

    public override void Deliver(OwedPurchase bought) => SetDoubleRewards(true);

    internal void SetDoubleRewards(bool isOn)
    {
        (PlayerData.DoubleRewards, PlayerData.EarnedAtDouble) = (isOn, isOn ? new(PlayerData.EarnedPerSource) : []);
        PlayerData.Save();
        foreach (var one in EventsManager.Instance.All.Where(one => one != this)) Log.Guard(one.Check, one.Name);
    }
}
