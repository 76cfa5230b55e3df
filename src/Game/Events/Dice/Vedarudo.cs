namespace Zimoweave;

/// <summary>
/// The settings of the dice game, an event of some days: won levels give dice, and banked points count in a ranking.
/// </summary>
public sealed class Vedarudo : ZimoEventConfig
{
    public int MaxPlayersInLeaderboard;
    public List<RankRewards>? RankRewards;
    /// <summary>The tiles in the order of the board, from the start.</summary>
    public List<TileData> VedarudoTileBases = [];
    /// <summary>The points of all tiles are multiplied by the number of the lap, up to this factor.</summary>
    public int MaxLapsMultiplier;
    /// <summary>
    /// The dice for a level that allows no mistake. Any other level gives one for each life that is left.
    /// </summary>
    public int NoMistakeBonusDice;
    /// <summary>The dice for watching an advert.</summary>
    public int AdWatchDiceRolls;

    internal override IEnumerable<IEnumerable<List<Reward>>> PrizeLists => [ToPrizeList(RankRewards)];
    /// <summary>True if the settings describe every tile of the board.</summary>
    internal override bool CanBePlayed => VedarudoTileBases is { Count: >= DiceBoard.TileCount };
    public override KillType IsEventKilled => KillSwitch;
}

/// <summary>The content of a tile: points, and on a gift tile one of these rewards, chosen at random.</summary>
public sealed record TileData(int BaseScore, List<Reward>? Rewards = null);
