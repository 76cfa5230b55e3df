namespace Zimoweave;

/// <summary>
/// The values that the server changes. They are stored, so that they also apply when the game starts offline.
/// </summary>
public sealed class RemoteConfigData
{
    /// <summary>
    /// Values of <see cref="ConfigVariables"/> by name. If a name occurs twice, the later value applies.
    /// </summary>
    public List<Dictionary<string, string?>> variables = [];
    // Each of the following lists replaces the game's own one, unless it is empty.
    public List<RankRewards>? leaderboardVariables = [], lotteryVariables = [];
    public List<OfferItem>? welcomePackItems = [];
    public DailyPrizesConfig? dailyPrizes = new();
}
