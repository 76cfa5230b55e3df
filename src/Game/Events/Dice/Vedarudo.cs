namespace Zimoweave;

/// <summary>Some days of a board game: won levels give dice, and banked points count among rivals.</summary>
public sealed class Vedarudo : ZimoEventConfig
{
    public int MaxPlayersInLeaderboard;
    public List<RankRewards>? RankRewards;
    /// <summary>In the order of the board, from the start.</summary>
    public List<TileData> VedarudoTileBases = [];
    /// <summary>The numbers grow with each lap, up to so many times.</summary>
    public int MaxLapsMultiplier;
    /// <summary>Dice for a level that allows no mistake; any other gives one for each life that is left.</summary>
    public int NoMistakeBonusDice;
    /// <summary>Dice for a film.</summary>
    public int AdWatchDiceRolls;

    internal override IEnumerable<IEnumerable<List<Reward>>> PrizeLists => [Row(RankRewards)];
    /// <summary>Each tile of the board gives something.</summary>
    internal override bool CanBePlayed => VedarudoTileBases is { Count: >= DiceBoard.Count };
    public override KillType IsEventKilled => KillSwitch;
}

/// <summary>What a tile gives: points, and maybe one of some gifts.</summary>
public sealed record TileData(int BaseScore, List<Reward>? Rewards = null);
