namespace Zimoweave;

/// <summary>The numbers that the server wants changed. The last ones are kept for a start without it.</summary>
public sealed class RemoteConfigData
{
    /// <summary>Values of <see cref="ConfigVariables"/> by name; of two, the later one holds.</summary>
    public List<Dictionary<string, string?>> variables = [];
    // Each of these takes the place of a whole list, if there is anything in it.
    public List<RankRewards>? leaderboardVariables = [], lotteryVariables = [];
    public List<OfferItem>? welcomePackItems = [];
    public DailyPrizesConfig? dailyPrizes = new();
}
