using System.Globalization;

namespace Zimoweave;

/// <summary>Where tickets come from: some to begin with, some every day, for a video, and for coins.</summary>
public sealed partial class EndlessEventController
{
    private const string TicketPlace = "nonstop_leaderboard_popup", LastDaily = "nonstop_last_daily_date";

    public static int Tickets => Player.Currencies.Get(Consumable.Ticket);
    public bool HaveTickets => Tickets >= EventData?.TicketToPlayLevel;

    /// <summary>Whoever looks at the event gets what has come together. How many?</summary>
    public int TakeDueTickets() => CanCollectInLevel ? TakeStartingTickets() + TakeDailyTickets() : 0;

    private int Give(int tickets, string reason, Action note)
    {
        Pay(tickets > 0 ? [new(Consumable.Ticket, tickets)] : [], reason, TicketPlace, PlayerData.version, note);
        return tickets;
    }

    private int TakeStartingTickets() => PlayerData.startingTickets == 0 ? 0
        : Give(PlayerData.startingTickets, "reward_nonstop_event_start", () =>
        {
            PlayerData.startingTickets = 0;
            PlayerData.Save();
        });

    /// <summary>
    /// A day after the event began for the player, then from each midnight on. A clock that is moved brings no more.
    /// </summary>
    private int TakeDailyTickets()
    {
        string today = App.Current.UtcNow.ToString("yyyyMMdd", CultureInfo.InvariantCulture);
        Util.PutRight(ref PlayerData.lastClaimedTicket);
        if (Util.DateNow - PlayerData.lastClaimedTicket < TimeSpan.FromDays(1)) return 0;
        if (Preferences.Current.GetString(LastDaily) == today) return 0;
        return Give(EventData!.DailyTicketReward, "reward_nonstop_daily", () =>
        {
            Preferences.Current.Set(LastDaily, today);
            PlayerData.lastClaimedTicket = Util.Day;
            PlayerData.Save();
        });
    }

    /// <summary>For a video, or without one where the club allows it.</summary>
    public int TakeAdTickets() => Give(EventData!.AdTicket, "reward_nonstop_ad", () => { });

    /// <summary>The player has seen a video. The next one is offered after a while.</summary>
    public void AdTicketWatched()
    {
        PlayerData.lastAdClaimedTicket = Util.DateNow;
        PlayerData.Save();
    }

    /// <summary>False: there are too few coins.</summary>
    public bool BuyTickets()
    {
        int price = EventData!.TicketBuyCost;
        if (Player.Currencies.Get(Consumable.Coin) < price) return false;
        Player.Currencies.Exchange(Consumable.Coin, price, Consumable.Ticket, EventData.TicketBuyAmount,
            "more_tickets", TicketPlace);
        AttributionManager.LogCoinSpendOnEventTickets(price, "NonStopZimo");
        return true;
    }
}
