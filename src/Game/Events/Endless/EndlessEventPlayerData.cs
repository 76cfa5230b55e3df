using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>The player's progress in the event on the endless board.</summary>
[Stored("NonStop")]
public sealed class EndlessEventPlayerData : EventBaseDataLeaderboard
{
    /// <summary>The score of the best run.</summary>
    public int score;
    /// <summary>
    /// startingTickets wait for the player's first look at the event. ticketsAtEnd were removed when the event ended.
    /// </summary>
    public int startingTickets, ticketsAtEnd;
    /// <summary>When the player last got the tickets of the day, in local time.</summary>
    public DateTime lastClaimedTicket;
    /// <summary>When the player last watched a video for tickets, in local time.</summary>
    [JsonConverter(typeof(PastTimeConverter))] public DateTime lastAdClaimedTicket;
    /// <summary>The name under which other players see a player without a name.</summary>
    public string fakeName = "";

    public EndlessEventPlayerData()
    {
        category = 1;
        previousRank = 1;
    }

    internal override long RunProgress => score;

    /// <summary>Makes sure that tickets which one device has given don't come again on the other.</summary>
    internal override void AddGainsFrom(SaveData other)
    {
        base.AddGainsFrom(other);
        var theirs = (EndlessEventPlayerData)other;
        startingTickets = Math.Min(startingTickets, theirs.startingTickets);
        if (theirs.lastClaimedTicket > lastClaimedTicket) lastClaimedTicket = theirs.lastClaimedTicket;
    }

    internal override void UndoClockError(SaveData before)
    {
        bool isSameRun = ((EndlessEventPlayerData)before).version == version;
        base.UndoClockError(before);
        if (isSameRun) Player.Currencies.Increase(Consumable.Ticket, ticketsAtEnd, "nonstop_goes_on", "map");
    }

    /// <summary>Keeps the score of a run if it is the best one.</summary>
    public void CheckUpdateScore(int newScore)
    {
        if (newScore <= score) return;
        score = newScore;
        Save();
    }
}
