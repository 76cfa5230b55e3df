using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>Behind a door.</summary>
public sealed class AdventCalendarItem
{
    public Reward reward;

    /// <summary>A look has a name, everything else an amount.</summary>
    public static bool IsPrize(Reward reward) =>
        reward.type is Consumable.CosmeticTile or Consumable.CosmeticBackground
            ? reward.descriptionData is { Length: > 0 } : reward.amount > 0;
}

/// <summary>Opens so many missed doors at once, for money.</summary>
public sealed record AdventCalendarLastChanceOffer(string ProductId, int MaxMissedDays);

/// <summary>A door for each day, and a greater prize for who opens them all.</summary>
public sealed class AdventCalendar : ZimoEventConfig
{
    private static readonly List<AdventCalendarLastChanceOffer> DefaultLastChanceOffers =
    [
        new("advent_event_offer_1", 3), new("advent_event_offer_2", 8),
        new("advent_event_offer_3", 15), new("advent_event_offer_4", 24),
    ];

    public List<AdventCalendarItem> Doors = [];
    public Reward FinalDoorReward;
    /// <summary>Coins. Below 1 missed doors aren't sold.</summary>
    public int MissedDoorCost;
    public string? ThemeId;
    /// <summary>Of the house: they only have to fit the doors.</summary>
    public int Rows, Columns;
    public int LastChanceDaysBeforeEnd;
    public List<AdventCalendarLastChanceOffer>? LastChanceOffers;

    [JsonIgnore] public int DoorCount => Doors.Count;
    [JsonIgnore] public string ThemeName => ThemeId?.Trim() is { Length: > 0 } theme ? theme : "Christmas";
    [JsonIgnore] public DateTime Start => CustomConditions!.DateStart;
    [JsonIgnore] public DateTime End => CustomConditions!.DateEnd;
    /// <summary>Days that the calendar is open; one that was stopped has none.</summary>
    [JsonIgnore] public int ExpectedDayCount => End <= Start ? 0 : (End.AddTicks(-1).Date - Start.Date).Days + 1;
    /// <summary>
    /// Who comes on each day can open so many; a door without a prize never opens. Of one that was stopped it is all.
    /// </summary>
    [JsonIgnore] public int ReachableDoorCount => Enumerable.Range(1, DoorCount)
        .Count(day => IsUsable(day) && (ExpectedDayCount == 0 || day <= ExpectedDayCount));
    internal override bool CanBePlayed =>
        Doors.Count > 0 && CustomConditions is { } when && when.DateEnd > when.DateStart;
    [JsonIgnore] public IReadOnlyList<AdventCalendarLastChanceOffer> Offers =>
        LastChanceOffers is { Count: > 0 } own ? own : DefaultLastChanceOffers;

    /// <summary>What each door pays: a season may add to it.</summary>
    private List<List<Reward>> Prizes => field ??= [.. Doors.Select(door => new List<Reward> { door.reward })];
    internal override IEnumerable<IEnumerable<List<Reward>>> PrizeLists => [Prizes];

    public List<Reward> GetDoorRewards(int day) => IsUsable(day) ? [.. Prizes[day - 1]] : [];
    /// <summary>As the door itself says it: nobody has added anything.</summary>
    public Reward GetDoorReward(int day) => Doors.ElementAtOrDefault(day - 1)?.reward ?? default;
    public bool IsUsable(int day) => AdventCalendarItem.IsPrize(GetDoorReward(day));

    /// <summary>What is wrong with it. It runs with what it has.</summary>
    public IEnumerable<string> Faults()
    {
        if (ExpectedDayCount < DoorCount)
            yield return $"has {DoorCount} doors but the window spans only {ExpectedDayCount} days ({Start} -> {End})";
        if (MissedDoorCost < 1) yield return $"MissedDoorCost is {MissedDoorCost}, missed doors cannot be bought";
        if (Rows * Columns != DoorCount)
            yield return $"grid is {Rows}x{Columns} = {Rows * Columns} cells but there are {DoorCount} doors";
        if (!AdventCalendarItem.IsPrize(FinalDoorReward))
            yield return "FinalDoorReward is empty, the final reward can never be granted";
        int[] empty = [.. Enumerable.Range(1, DoorCount).Where(day => !IsUsable(day))];
        if (empty.Length > 0) yield return "doors with no reward: " + string.Join(", ", empty);
    }
}

[Stored("AdventCalendar")]
public sealed class AdventCalendarPlayerData : EventBaseDataWithActivation
{
    /// <summary>In the order in which they were opened.</summary>
    public List<int> OpenedDoors = [];
    public bool FinalRewardGranted, IsStartPopupShown;
    /// <summary>Days of the calendar on which the screen, or the last chance, was seen.</summary>
    public int LastCalendarShownDay, LastChanceShownDay;

    public bool IsDoorOpened(int day) => OpenedDoors.Contains(day);

    /// <summary>Doors that were opened on either device stay open.</summary>
    internal override void Unite(SaveData other)
    {
        var theirs = (AdventCalendarPlayerData)other;
        OpenedDoors = [.. OpenedDoors.Union(theirs.OpenedDoors)];
        FinalRewardGranted |= theirs.FinalRewardGranted;
        IsStartPopupShown |= theirs.IsStartPopupShown;
    }
}

public enum AdventCalendarRewardSlotState { Locked, AvailableToday, Missed, Opened }
