namespace Zimoweave;

/// <summary>Who asks for a missed door, and shows what was behind it.</summary>
public sealed record MissedDoor(int Day, Action<IReadOnlyList<int>, List<Reward>, bool> Bought);

/// <summary>A door whose day is over costs coins. So do all of them.</summary>
public sealed class AdventCalendarBuyoutPopup : PopupBase
{
    private MissedDoor door = null!;
    private int[] missed = [];

    private static AdventCalendarController Advent => EventsManager.Get<AdventCalendarController>();

    protected override void AfterOnSnow(object? param) =>
        (door, missed) = ((MissedDoor)param!, [.. Advent.GetMissedDays()]);

    protected override Node Build() => new PopupCard(Advent.Says("title"))
    {
        Livery = Advent.Livery,
        Children =
        [
            new PrizeTile(Advent.GetDoorRewards(door.Day), 260) { State = PrizeState.Ahead },
            new Words(Text.LiveOps("advent_calendar_missed", ("DAY", door.Day))),
            Offer("buy one", "advent_calendar_open_one", [door.Day], Tone.Warm, () => Advent.BuyMissedDoor(door.Day)),
            .. When(missed.Length > 1, () => Offer("buy all", "advent_calendar_open_all", missed, Tone.Green,
                () => Advent.BuyMissedDoors(missed))),
        ],
    };

    private PriceButton Offer(string name, string text, int[] doors, Tone tone, Func<List<Reward>?> open) => new(
        Text.LiveOps(text, ("NUMBER", doors.Length)), doors.Length * Advent.MissedDoorCost,
        () => Claim(() => Buy(doors, open)))
    {
        Name = name, Tone = tone, Width = 800,
    };

    /// <summary>Who has too few coins comes back from the shop to the same door. After the end it closes.</summary>
    private void Buy(int[] doors, Func<List<Reward>?> open)
    {
        if (!AdventCalendarController.CanAffordCoins(doors.Length * Advent.MissedDoorCost)) ShopDoor.Open();
        else if (open() is { } found) CloseAnd(() => door.Bought(doors, found, false));
        else if (Advent.IsPastWindow) Close();
    }
}
