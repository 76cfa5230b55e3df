using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>
/// The board that the raffle had of its own. Today its levels count on the week's board; who comes with an older save
/// still finds the rivals of then, and the prize that waits.
/// </summary>
public sealed class ChampionsLotteryLeaderboardSave : SaveData<ChampionsLotteryLeaderboardSave>
{
    public List<LeaderboardEntry> bots = [];
    /// <summary>Won, but not yet given.</summary>
    public RankRewards? prizeToClaim;
    [JsonConverter(typeof(NotAhead))] public DateTime lastBotUpdate;

    /// <summary>The best first; the player stands before their equals.</summary>
    public List<Standing> Standings => [.. bots.Select(row => new Standing(row.name, row.avatar, row.score))
        .Prepend(new(Player.PlayerNameForShowing, Player.PlayerAvatar, Player.ChampionsLotteryPlayerData.Score, true))
        .OrderByDescending(one => one.Score)];

    public static List<Reward>? PrizeAt(int rank) =>
        ConfigVariables.ChampionsLotteryPrizes.Find(prize => prize.RequiredRank >= rank)?.Rewards;

    /// <summary>Gives the prize, once.</summary>
    public List<Reward> Claim()
    {
        if (prizeToClaim is not { } won) return [];
        using var together = SaveSystem.Hold(Game, "the raffle's prize");
        Player.Currencies.Increase(won.Rewards, "reward_champions_lottery", "leaderboard_popup");
        prizeToClaim = null;
        Save();
        return won.Rewards;
    }
}
