using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>
/// Some days in which the best run on the board without an end counts. Each run is paid with tickets.
/// </summary>
public sealed class NonStop : ZimoEventConfig
{
    // ---- a run; a developer who plays without the event plays by these numbers
    /// <summary>Seconds until the next line has to be solved.</summary>
    public int Timer = 30;
    public int LivesInLevel = 3;
    public int CoinsForRewind = 800;

    /// <summary>In percent: so many of the new cells are to be filled. It sinks as lines are solved.</summary>
    public int MaxChanceForFill = 97, MinChanceForFill = 70;
    public int DecreaseMultiplier = 3, NumberOfSolvesPerDecrease = 3;

    // ---- tickets
    public int TicketToPlayLevel, StartingNumberOfTickets, DailyTicketReward;
    public int TicketBuyAmount, TicketBuyCost;
    /// <summary>For a video; the next one so many minutes later.</summary>
    public int AdTicket, AdCooldownMinutes;

    // ---- the board
    /// <summary>Players from the server, and rows that are shown: some who were made up are among them.</summary>
    public int MaxPlayers, MaxPlayersInLeaderboard;
    /// <summary>Each pays up to its rank.</summary>
    public List<RankRewards>? Prizes;

    internal override bool CanBePlayed => Timer > 0 && LivesInLevel > 0 && MaxChanceForFill > 0;
    internal override IEnumerable<IEnumerable<List<Reward>>> PrizeLists => [Row(Prizes)];
}

[Stored("NonStop")]
public sealed class EndlessEventPlayerData : EventBaseDataLeaderboard
{
    /// <summary>The best run.</summary>
    public int score;
    /// <summary>Tickets that wait for the first look at the event, and those that went with the end.</summary>
    public int startingTickets, ticketsAtEnd;
    /// <summary>The player's local time.</summary>
    public DateTime lastClaimedTicket;
    [JsonConverter(typeof(NotAhead))] public DateTime lastAdClaimedTicket;
    /// <summary>So the others call a player who has no name.</summary>
    public string fakeName = "";

    public EndlessEventPlayerData() => category = previousRank = 1;

    internal override long Reached => score;

    /// <summary>Tickets that either has had come no second time.</summary>
    internal override void Unite(SaveData other)
    {
        base.Unite(other);
        var theirs = (EndlessEventPlayerData)other;
        startingTickets = Math.Min(startingTickets, theirs.startingTickets);
        if (theirs.lastClaimedTicket > lastClaimedTicket) lastClaimedTicket = theirs.lastClaimedTicket;
    }

    internal override void TakeBack(SaveData before)
    {
        bool goesOn = ((EndlessEventPlayerData)before).version == version;
        base.TakeBack(before);
        if (goesOn) Player.Currencies.Increase(Consumable.Ticket, ticketsAtEnd, "nonstop_goes_on", "map");
    }

    /// <summary>A run has come so far.</summary>
    public void CheckUpdateScore(int newScore)
    {
        if (newScore <= score) return;
        score = newScore;
        Save();
    }
}
