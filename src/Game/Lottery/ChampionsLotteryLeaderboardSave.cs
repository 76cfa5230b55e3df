using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>
/// The leaderboard that the raffle used to have. The raffle's levels now count for the weekly leaderboard. Players with
/// an older save still find their former rivals, and a prize that they have not claimed.
/// </summary>
public sealed class ChampionsLotteryLeaderboardSave : SaveData<ChampionsLotteryLeaderboardSave>
{
    public List<LeaderboardEntry> bots = [];
    /// <summary>The prize that was won but not given yet.</summary>
    public RankRewards? prizeToClaim;
    /// <summary>When the rivals' points were last updated. Kept only for the format of the save file.</summary>
    [JsonConverter(typeof(PastTimeConverter))] public DateTime lastBotUpdate;

    /// <summary>The ranking, with the best first. Among equal scores, the player comes first.</summary>
    public List<Standing> Standings => [.. bots.Select(row => new Standing(row.name, row.avatar, row.score))
        .Prepend(new(Player.PlayerNameForShowing, Player.PlayerAvatar, Player.ChampionsLotteryPlayerData.Score, true))
        .OrderByDescending(standing => standing.Score)];

    public static List<Reward>? PrizeAt(int rank) =>
        ConfigVariables.ChampionsLotteryPrizes.Find(prize => prize.RequiredRank >= rank)?.Rewards;

    /// <summary>Gives the prize, once.</summary>
    public List<Reward> Claim()
    {
        if (prizeToClaim is not { } prize) return [];
        using var together = SaveSystem.DelaySaving(Game, "the raffle's prize");
        Player.Currencies.Increase(prize.Rewards, "reward_champions_lottery", "leaderboard_popup");
        prizeToClaim = null;
        Save();
        return prize.Rewards;
    }
}
