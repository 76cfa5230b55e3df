namespace Zimoweave;

/// <summary>
/// The missed door that the player has clicked, and a method that shows the opened doors and their rewards after the
/// purchase.
/// </summary>
public sealed record MissedDoor(int Day, Action<IReadOnlyList<int>, List<Reward>> ShowPurchase);

/// <summary>Sells a missed door for coins, or all missed doors.</summary>
public sealed class AdventCalendarBuyoutPopup : PopupBase
{
    private MissedDoor door = null!;
    private int[] missedDays = [];
    private List<Reward> boughtRewards = [];

    /// <summary>The calendar shows what was behind the doors only when this popup has closed.</summary>
    public override IEnumerable<Reward> UnshownRewards => boughtRewards;

    private static AdventCalendarController Advent => EventsManager.Get<AdventCalendarController>();

    protected override void AfterOnSnow(object? param)
    {
        door = (MissedDoor)param!;
        missedDays = [.. Advent.GetMissedDays()];
    }

    protected override Node Build() => new PopupCard(Advent.GetText("title"))
    {
        CardColours = Advent.CardColours,
        Children =
        [
            new PrizeTile(Advent.GetDoorRewards(door.Day), 260) { State = PrizeState.Ahead },
            new PopupText(Text.LiveOps("advent_calendar_missed", ("DAY", door.Day))),
            MakeOffer("buy one", "advent_calendar_open_one", [door.Day], Tone.Warm,
                () => Advent.BuyMissedDoor(door.Day)),
            .. When(missedDays.Length > 1, () => MakeOffer("buy all", "advent_calendar_open_all", missedDays,
                Tone.Green, () => Advent.BuyMissedDoors(missedDays))),
        ],
    };

    private PriceButton MakeOffer(
        string name, string textKey, int[] days, Tone tone, Func<List<Reward>?> buyDoors) =>
        new(Text.LiveOps(textKey, ("NUMBER", days.Length)), days.Length * Advent.MissedDoorCost,
            () => Buy(days, buyDoors))
        {
            Name = name, Tone = tone, Width = 800,
        };

    /// <summary>
    /// Buys the doors. Without enough coins the shop opens over this popup, so that the player comes back to it. If the
    /// calendar has ended, the popup closes.
    /// </summary>
    private void Buy(int[] days, Func<List<Reward>?> buyDoors)
    {
        if (!AdventCalendarController.CanAffordCoins(days.Length * Advent.MissedDoorCost)) ShopVisit.Open();
        else if (buyDoors() is { } rewards)
        {
            boughtRewards = rewards;
            CloseAnd(() => door.ShowPurchase(days, rewards));
        }
        else if (Advent.IsPastWindow) Close();
    }
}
