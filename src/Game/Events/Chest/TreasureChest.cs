namespace Zimoweave;

public enum TreasureChestChoiceOption { PlayerChoose = 0, ForceTeam = 1, ForceSolo = 2 }

/// <summary>A chest for each of some days, filled by wins: alone or in a team.</summary>
public sealed class TreasureChest : ZimoEventConfig
{
    /// <summary>Hours that it lasts for each player.</summary>
    public int Duration;
    /// <summary>One for each day; the rank is the number of wins that fills it.</summary>
    public List<RankRewards> soloChests = [], teamChests = [];
    public int MaxPlayersInLeaderboard;
    public TreasureChestChoiceOption ChoiceOption;

    internal override IEnumerable<IEnumerable<List<Reward>>> PrizeLists => [Row(soloChests), Row(teamChests)];
    public List<RankRewards> GetChests(bool isSolo) => isSolo ? soloChests : teamChests;

    internal override bool CanBePlayed => soloChests.Count > 0 && soloChests.Count == teamChests.Count
        && soloChests.Concat(teamChests).All(chest => chest is { RequiredRank: > 0, Rewards.Count: > 0 });
}
