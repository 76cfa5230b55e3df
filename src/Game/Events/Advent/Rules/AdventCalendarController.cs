using static Zimoweave.AdventCalendarRewardSlotState;

namespace Zimoweave;

/// <summary>
/// The rules of the advent calendar. Each day one door can be opened; the day changes at midnight UTC. Missed doors can
/// be bought, and a player who has opened all doors gets a final prize.
/// </summary>
public sealed partial class AdventCalendarController() : LiveEvent<AdventCalendar, AdventCalendarPlayerData>(
    EventName.AdventCalendar, "advent_calendar", "christmas-tree")
{
    private const string AnalyticsPlace = "advent_calendar_popup";

    /// <summary>The version of the configuration whose mistakes were reported last.</summary>
    private int validatedVersion = int.MinValue;

    public override IEnumerable<Reward> PossibleRewards =>
        EventData is { } config && !PlayerData.FinalRewardGranted ? [config.FinalDoorReward] : [];

    public override CardColours CardColours => CardColours.Night;
    public override bool IsLongRunning => true;
    public string ThemeName => EventData?.ThemeName ?? "Christmas";
    protected override string AnalyticsName =>
        EventData == null ? EventId : $"{ThemeName.ToLowerInvariant()}_advent_calendar";
    protected override string PayerName => AnalyticsName;
    internal string NameForReports => AnalyticsName;
    internal override PopupInfo OpenReason => new(PopupGroup.None, PopupPlacement.None, PopupPlacementType.Event, "");

    /// <summary>Returns a text of the calendar. A theme may have its own version of it.</summary>
    public string GetText(string suffix, params NamedValues variables)
    {
        string themeKey = $"advent_calendar_{ThemeName.ToLowerInvariant()}_{suffix}";
        var texts = LanguageController.Instance.Table(Language.English, LocalizationTable.LiveOps).Texts;
        return Text.LiveOps(texts.ContainsKey(themeKey) ? themeKey : "advent_calendar_" + suffix, variables);
    }

    protected override AdventCalendar? ReadConfig(string text) =>
        base.ReadConfig(text) is { } config ? ApplyDebugStartDate(config) : null;

    protected override void Setup(AdventCalendarPlayerData data)
    {
        data.startTime = Util.DateUtcNow;
        data.justActivated = false;
    }

    protected override (string Type, int Amount, int Tier) Sink =>
        ("doors_opened", PlayerData.OpenedDoors.Count, PlayerData.FinalRewardGranted ? 1 : 0);

    protected override void OnEnabled(Owner subscriptions)
    {
        if (validatedVersion == EventData!.Version) return;
        validatedVersion = EventData.Version;
        foreach (string error in EventData.FindErrors()) LogConfigError(error);
    }

    private static void LogConfigError(string error)
    {
        Log.Error("[AdventCalendar] " + error);
        new ErrorEvent("AdventCalendar config error", error, $"{ZimoSceneManager.Instance.GetActiveScene()}",
            "RemoteConfig").Send();
    }

    // ---- days: they change at midnight UTC
    private int GetDay(int lastDay)
    {
        if (EventData is not { } config) return 0;
        int today = (Util.DateUtcNow.Date - config.Start.Date).Days + 1;
        return Math.Clamp(today, 1, Math.Max(1, lastDay));
    }

    public int DoorCount => EventData?.DoorCount ?? 0;
    /// <summary>
    /// The number of today's door. When there are no more doors, it stays at the last one. 0 if there is no calendar.
    /// </summary>
    public int CurrentDay => GetDay(DoorCount);
    /// <summary>The number of today in the whole run, which may have more days than doors.</summary>
    public int CalendarDay => GetDay(Math.Max(DoorCount, EventData?.ExpectedDayCount ?? 0));
    /// <summary>
    /// True if the last day of the calendar is over. The name means its period, not a window of the house.
    /// </summary>
    public bool IsPastWindow => EventData is { } config && Util.DateUtcNow >= config.End;
    public int ReachableDoorCount => EventData?.ReachableDoorCount ?? 0;

    // ---- doors
    public AdventCalendarRewardSlotState GetDoorState(int day)
    {
        if (PlayerData.IsDoorOpened(day)) return Opened;
        if (day > CurrentDay) return Locked;
        if (day < CurrentDay || IsPastWindow) return Missed;
        return IsTimeManipulated ? Locked : AvailableToday;
    }

    /// <summary>Returns the missed doors that can be bought.</summary>
    public List<int> GetMissedDays()
    {
        if (EventData is not { } config) return [];
        return [.. Enumerable.Range(1, DoorCount).Where(day => GetDoorState(day) == Missed && config.IsUsable(day))];
    }

    /// <summary>
    /// Returns what a door holds now, including what other events put into it: packs for the jigsaw, and tokens of the
    /// season.
    /// </summary>
    public List<Reward> GetDoorRewards(int day) =>
        EventData?.GetDoorRewards(day) is { Count: > 0 } rewards ? CurrentPrize.Of($"advent_door_{day}", rewards) : [];

    public bool HasClaimableDoor => isEventActive && !PlayerData.ended && GetDoorState(CurrentDay) == AvailableToday;
    private bool HasOpenedEveryDoor => EventData is { } config && HasOpenedAllOf(config);
    private bool HasOpenedAllOf(AdventCalendar config)
    {
        int reachable = config.ReachableDoorCount;
        return reachable > 0 && PlayerData.OpenedDoors.Count >= reachable;
    }
    /// <summary>True if the game was closed between the last door and the final prize.</summary>
    protected override bool CanStillPay(AdventCalendar config) =>
        !PlayerData.FinalRewardGranted && HasOpenedAllOf(config);

    /// <summary>
    /// True if the clocks of device and server differ by more than five minutes. No door opens then, because it might
    /// be tomorrow's.
    /// </summary>
    public bool IsTimeManipulated => Player.LastServerTimeUpdate != default
        && (Player.GetServerTime() - App.Current.UtcNow).Duration() > TimeSpan.FromMinutes(5);

    private bool CanInteract
    {
        get
        {
            if (!isEventActive || PlayerData.ended || IsPastWindow) return false;
            if (IsTimeManipulated) Log.Warn("[AdventCalendar] Time manipulation detected, refusing to open a door.");
            return !IsTimeManipulated;
        }
    }

    /// <summary>
    /// Opens today's door and returns its rewards. Returns null if the door can't be opened, e.g. because it isn't
    /// today's any more.
    /// </summary>
    public List<Reward>? OpenDoor(int day)
    {
        if (!CanInteract || GetDoorState(day) != AvailableToday) return null;
        if (!EventData!.IsUsable(day))
        {
            LogConfigError($"door {day} has no reward");
            return null;
        }
        return Open([day]);
    }

    public int MissedDoorCost => EventData?.MissedDoorCost ?? 0;
    /// <summary>True if the door was missed and is sold for coins.</summary>
    public bool IsForSale(int day) => MissedDoorCost > 0 && GetMissedDays().Contains(day);
    /// <summary>True if the player has enough coins. False for a price of 0, because such doors aren't sold.</summary>
    public static bool CanAffordCoins(int cost) => cost > 0 && Player.Currencies.Get(Consumable.Coin) >= cost;

    public List<Reward>? BuyMissedDoor(int day) => Buy([day], "_buy_door");
    /// <summary>
    /// Sells exactly the doors that were offered, at the price that was shown. If midnight has passed since then, there
    /// may be one more missed door, which stays shut.
    /// </summary>
    public List<Reward>? BuyMissedDoors(IReadOnlyCollection<int> days) => Buy(days, "_buy_all_doors");

    /// <summary>
    /// Buys missed doors and returns their rewards. Returns null if the player has too few coins, or if one of the
    /// doors can't be bought.
    /// </summary>
    private List<Reward>? Buy(IReadOnlyCollection<int> days, string reason)
    {
        int cost = days.Count * MissedDoorCost;
        if (!CanInteract || !CanAffordCoins(cost) || !days.All(GetMissedDays().Contains)) return null;
        using var savingDelay = SaveSystem.DelaySaving(this, "missed doors");
        AnalyticsController.Instance.CreateNewGroup();
        Player.Currencies.Decrease(Consumable.Coin, cost, AnalyticsName + reason, AnalyticsPlace,
            AnalyticGroupUsageType.UseCurrentGroup, false, AnalyticsName, PlayerData.version);
        return OpenPurchasedDoors(days);
    }

    /// <summary>Opens doors that were paid for. Analytics sees them in one group with the payment.</summary>
    private List<Reward> OpenPurchasedDoors(IEnumerable<int> days)
    {
        var rewards = Open(days, AnalyticGroupUsageType.UseCurrentGroup);
        AnalyticsController.Instance.CloseCurrentGroup();
        return rewards;
    }

    /// <summary>Opens doors and pays their rewards. Both are saved together.</summary>
    private List<Reward> Open(
        IEnumerable<int> days, AnalyticGroupUsageType group = AnalyticGroupUsageType.CreateNewGroup)
    {
        using var savingDelay = SaveSystem.DelaySaving(this, "doors");
        List<Reward> rewards = [];
        foreach (int day in days)
        {
            void MarkOpened()
            {
                if (!PlayerData.IsDoorOpened(day)) PlayerData.OpenedDoors.Add(day);
            }
            rewards.AddRange(Pay(GetDoorRewards(day), $"reward_{AnalyticsName}_door_{day}", AnalyticsPlace,
                MarkOpened, group));
        }
        PlayerData.Save();
        progressChanged.Raise();
        return rewards;
    }

    /// <summary>Pays the prize for all doors, if it is due and wasn't paid yet. Returns null otherwise.</summary>
    public Reward? CollectPendingFinalReward() => isEventActive && !IsTimeManipulated ? PayFinalReward() : null;

    private Reward? PayFinalReward()
    {
        if (PlayerData.FinalRewardGranted || !HasOpenedEveryDoor) return null;
        var prize = EventData!.FinalDoorReward;
        if (!AdventCalendarItem.IsRewardUsable(prize))
        {
            LogConfigError("final reward is empty");
            return null;
        }
        Pay([prize], "reward_" + AnalyticsName, AnalyticsPlace, () =>
        {
            PlayerData.FinalRewardGranted = true;
            PlayerData.Save();
        });
        return prize;
    }
}
