using System.Globalization;

namespace Zimoweave;

/// <summary>Where tickets come from: some to begin with, some every day, for a video, and for coins.</summary>
public sealed partial class EndlessEventController
{
    private const string AnalyticsPlace = "nonstop_leaderboard_popup", LastDailyKey = "nonstop_last_daily_date";

    public static int Tickets => Player.Currencies.Get(Consumable.Ticket);
    public bool HasEnoughTickets => Tickets >= EventData?.TicketToPlayLevel;

    /// <summary>
    /// Gives the tickets that have come due, at the start and each day, when the player looks at the event. Returns how
    /// many.
    /// </summary>
    public int GiveDueTickets() => CanCollectInLevel ? GiveStartingTickets() + GiveDailyTickets() : 0;

    private int GiveTickets(int tickets, string reason, Action recordPayment)
    {
        List<Reward> rewards = tickets > 0 ? [new(Consumable.Ticket, tickets)] : [];
        Pay(rewards, reason, AnalyticsPlace, recordPayment);
        return tickets;
    }

    private int GiveStartingTickets()
    {
        if (PlayerData.startingTickets == 0) return 0;
        return GiveTickets(PlayerData.startingTickets, "reward_nonstop_event_start", () =>
        {
            PlayerData.startingTickets = 0;
            PlayerData.Save();
        });
    }

    /// <summary>
    /// Gives the tickets of the day: first one day after the event began for the player, then from each midnight on.
    /// Changing the computer's clock brings no more.
    /// </summary>
    private int GiveDailyTickets()
    {
        string today = App.Current.UtcNow.ToString("yyyyMMdd", CultureInfo.InvariantCulture);
        Util.CorrectFutureDay(ref PlayerData.lastClaimedTicket);
        if (Util.DateNow - PlayerData.lastClaimedTicket < TimeSpan.FromDays(1)) return 0;
        if (Preferences.Current.GetString(LastDailyKey) == today) return 0;
        return GiveTickets(EventData!.DailyTicketReward, "reward_nonstop_daily", () =>
        {
            Preferences.Current.Set(LastDailyKey, today);
            PlayerData.lastClaimedTicket = Util.Day;
            PlayerData.Save();
        });
    }

    /// <summary>Gives the tickets for a video, or without a video where the club allows that.</summary>
    public int GiveAdTickets() => GiveTickets(EventData!.AdTicket, "reward_nonstop_ad", () => { });

    /// <summary>
    /// Notes that the player has watched a video, so that the next one is offered only after a while.
    /// </summary>
    public void AdTicketWatched()
    {
        PlayerData.lastAdClaimedTicket = Util.DateNow;
        PlayerData.Save();
    }

    /// <summary>Buys tickets for coins. Returns false if the player has too few coins.</summary>
    public bool BuyTickets()
    {
        int price = EventData!.TicketBuyCost;
        if (Player.Currencies.Get(Consumable.Coin) < price) return false;
        Player.Currencies.Exchange(Consumable.Coin, price, Consumable.Ticket, EventData.TicketBuyAmount,
            "more_tickets", AnalyticsPlace);
        AttributionManager.LogCoinSpendOnEventTickets(price, "NonStopZimo");
        return true;
    }
}
