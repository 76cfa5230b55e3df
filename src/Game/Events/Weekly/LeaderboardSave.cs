namespace Zimoweave;

/// <summary>
/// The weekly leaderboard as older versions of the game saved it. It is read once and moved to the new save format.
/// </summary>
public sealed class LeaderboardSave : SaveData<LeaderboardSave>
{
    public sealed class OldBoard
    {
        public List<LeaderboardEntry> others = [];
        public int maxPlayers;
    }

    public sealed class LeaderboardStats
    {
        public Dictionary<string, int> Stats = [];
        public DateTime resetCooldown;
    }

    public OldBoard? WeeklyLeaderboard;
    public LeaderboardStats? WeeklyStats;
}
