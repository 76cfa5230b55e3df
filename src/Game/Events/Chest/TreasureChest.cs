namespace Zimoweave;

public enum TreasureChestChoiceOption { PlayerChoose = 0, ForceTeam = 1, ForceSolo = 2 }

/// <summary>
/// The configuration of the treasure chests: one chest for each of some days, filled by won levels, alone or in a team.
/// </summary>
public sealed class TreasureChest : ZimoEventConfig
{
    /// <summary>How many hours the event lasts for each player.</summary>
    public int Duration;
    /// <summary>
    /// The chests, one for each day. <see cref="RankRewards.RequiredRank"/> is the number of wins that fills a chest.
    /// </summary>
    public List<RankRewards> soloChests = [], teamChests = [];
    /// <summary>The number of players in a team.</summary>
    public int MaxPlayersInLeaderboard;
    public TreasureChestChoiceOption ChoiceOption;

    internal override IEnumerable<IEnumerable<List<Reward>>> PrizeLists =>
        [ToPrizeList(soloChests), ToPrizeList(teamChests)];
    public List<RankRewards> GetChests(bool isSolo) => isSolo ? soloChests : teamChests;

    internal override bool CanBePlayed => soloChests.Count > 0 && soloChests.Count == teamChests.Count
        && soloChests.Concat(teamChests).All(chest => chest is { RequiredRank: > 0, Rewards.Count: > 0 });
}
