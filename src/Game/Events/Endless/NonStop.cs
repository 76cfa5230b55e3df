namespace Zimoweave;

/// <summary>
/// The settings of the event on the endless board: for some days the best run counts, and each run costs tickets.
/// </summary>
public sealed class NonStop : ZimoEventConfig
{
    // ---- a run (a developer who plays without the event gets these default values)
    /// <summary>The time for solving the next line, in seconds.</summary>
    public int Timer = 30;
    public int LivesInLevel = 3;
    /// <summary>The price for continuing a lost run, in coins.</summary>
    public int CoinsForRewind = 800;

    /// <summary>
    /// How many percent of the new cells are to be filled. The value sinks from Max to Min as lines are solved.
    /// </summary>
    public int MaxChanceForFill = 97, MinChanceForFill = 70;
    /// <summary>By how many percent that value sinks, and after how many solved lines.</summary>
    public int DecreaseMultiplier = 3, NumberOfSolvesPerDecrease = 3;

    // ---- tickets
    /// <summary>The tickets that a run costs, and that the player gets at the start and then every day.</summary>
    public int TicketToPlayLevel, StartingNumberOfTickets, DailyTicketReward;
    /// <summary>How many tickets are sold at once, and their price in coins.</summary>
    public int TicketBuyAmount, TicketBuyCost;
    /// <summary>The tickets for a video, and the minutes until the next video is offered.</summary>
    public int AdTicket, AdCooldownMinutes;

    // ---- the ranking
    /// <summary>
    /// MaxPlayers is the number of real players in a ranking. MaxPlayersInLeaderboard is the number of rows, which
    /// made-up players fill up.
    /// </summary>
    public int MaxPlayers, MaxPlayersInLeaderboard;
    /// <summary>Each prize holds for the ranks down to its own, from where the prize before it ends.</summary>
    public List<RankRewards>? Prizes;

    internal override bool CanBePlayed => Timer > 0 && LivesInLevel > 0 && MaxChanceForFill > 0;
    internal override IEnumerable<IEnumerable<List<Reward>>> PrizeLists => [ToPrizeList(Prizes)];
}
