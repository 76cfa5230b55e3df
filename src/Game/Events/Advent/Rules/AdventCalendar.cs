using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>What is behind a door of the calendar.</summary>
public sealed class AdventCalendarItem
{
    public Reward reward;

    /// <summary>True if the reward is complete: a cosmetic item needs a name, and everything else an amount.</summary>
    public static bool IsRewardUsable(Reward reward) =>
        reward.type is Consumable.CosmeticTile or Consumable.CosmeticBackground
            ? reward.descriptionData is { Length: > 0 } : reward.amount > 0;
}

/// <summary>A product that opens missed doors all at once, up to this number.</summary>
public sealed record AdventCalendarLastChanceOffer(string ProductId, int MaxMissedDays);

/// <summary>
/// The configuration of the advent calendar: a door for each day, and a greater prize for players who open them all.
/// </summary>
public sealed class AdventCalendar : ZimoEventConfig
{
    private static readonly List<AdventCalendarLastChanceOffer> DefaultLastChanceOffers =
    [
        new("advent_event_offer_1", 3), new("advent_event_offer_2", 8),
        new("advent_event_offer_3", 15), new("advent_event_offer_4", 24),
    ];

    public List<AdventCalendarItem> Doors = [];
    public Reward FinalDoorReward;
    /// <summary>The price of a missed door, in coins. If it is below 1, missed doors aren't sold.</summary>
    public int MissedDoorCost;
    public string? ThemeId;
    /// <summary>
    /// The rows and columns of a grid of doors. The house ignores them, but their product has to be the number of
    /// doors.
    /// </summary>
    public int Rows, Columns;
    /// <summary>How many days before the end the missed doors are first offered all at once.</summary>
    public int LastChanceDaysBeforeEnd;
    public List<AdventCalendarLastChanceOffer>? LastChanceOffers;

    [JsonIgnore] public int DoorCount => Doors.Count;
    [JsonIgnore] public string ThemeName => ThemeId?.Trim() is { Length: > 0 } theme ? theme : "Christmas";
    [JsonIgnore] public DateTime Start => CustomConditions!.DateStart;
    [JsonIgnore] public DateTime End => CustomConditions!.DateEnd;
    /// <summary>The number of days on which the calendar is open. 0 if the server has stopped it.</summary>
    [JsonIgnore] public int ExpectedDayCount => End <= Start ? 0 : (End.AddTicks(-1).Date - Start.Date).Days + 1;
    /// <summary>
    /// The number of doors that a player can open who comes every day. A door without a prize never opens. If the
    /// server has stopped the calendar, all doors with a prize count.
    /// </summary>
    [JsonIgnore] public int ReachableDoorCount => Enumerable.Range(1, DoorCount)
        .Count(day => IsUsable(day) && (ExpectedDayCount == 0 || day <= ExpectedDayCount));
    internal override bool CanBePlayed =>
        Doors.Count > 0 && CustomConditions is { } conditions && conditions.DateEnd > conditions.DateStart;
    [JsonIgnore] public IReadOnlyList<AdventCalendarLastChanceOffer> Offers =>
        LastChanceOffers is { Count: > 0 } configured ? configured : DefaultLastChanceOffers;

    /// <summary>The rewards behind each door. A season may add to them.</summary>
    private List<List<Reward>> Prizes => field ??= [.. Doors.Select(door => new List<Reward> { door.reward })];
    internal override IEnumerable<IEnumerable<List<Reward>>> PrizeLists => [Prizes];

    public List<Reward> GetDoorRewards(int day) => IsUsable(day) ? [.. Prizes[day - 1]] : [];
    /// <summary>
    /// Returns the reward behind a door as it is configured, without anything that a season has added.
    /// </summary>
    public Reward GetDoorReward(int day) => Doors.ElementAtOrDefault(day - 1)?.reward ?? default;
    /// <summary>True if there is a complete reward behind this door. Otherwise the door never opens.</summary>
    public bool IsUsable(int day) => AdventCalendarItem.IsRewardUsable(GetDoorReward(day));

    /// <summary>Lists the mistakes in the configuration. The calendar runs in spite of them.</summary>
    public IEnumerable<string> FindErrors()
    {
        if (ExpectedDayCount < DoorCount)
            yield return $"has {DoorCount} doors but the window spans only {ExpectedDayCount} days ({Start} -> {End})";
        if (MissedDoorCost < 1) yield return $"MissedDoorCost is {MissedDoorCost}, missed doors cannot be bought";
        if (Rows * Columns != DoorCount)
            yield return $"grid is {Rows}x{Columns} = {Rows * Columns} cells but there are {DoorCount} doors";
        if (!AdventCalendarItem.IsRewardUsable(FinalDoorReward))
            yield return "FinalDoorReward is empty, the final reward can never be granted";
        int[] empty = [.. Enumerable.Range(1, DoorCount).Where(day => !IsUsable(day))];
        if (empty.Length > 0) yield return "doors with no reward: " + string.Join(", ", empty);
    }
}

public enum AdventCalendarRewardSlotState { Locked, AvailableToday, Missed, Opened }
