/*
 * Stores the event's leaderboard along with the scores last shown to the player. The popup
 * compares each score with the stored one, then marks it as seen; marking doesn't save, so the
 * caller must.
 */
namespace Zimoweave;

public sealed class ZodedeDariduriReworkPlayerEntry : LeaderboardRow
{
    public int score, avatarType;

    public override int Score { get => score; set => score = value; }
    public override int Avatar { get => avatarType; set => avatarType = value; }
}

public sealed class ZodedeDariduriReworkLeaderboardSave()
    : EventLeaderboard<ZodedeDariduriReworkPlayerEntry>(EventName.ZodedeDariduriRework)
{
    /// <summary>
    /// The score of each player as it was last shown. Only the cones of players with a new score grow.
    /// </summary>
    public Dictionary<string, int> lastSeenScores = [];

    protected override Report AdaptReport(Report usual) => base.AdaptReport(usual) with { Name = "zodede_dariduri_v2" };
    protected override Tie TieRule => Tie.ById;

    protected override void Merge(Dictionary<string, string> players)
    {
        base.Merge(players);
        // Forgets players who have left the group, but keeps the player's own entry even if the
        // list lacks it.
        foreach (string id in lastSeenScores.Keys.Where(id => id != Me.playerID && !players.ContainsKey(id)).ToArray())
            lastSeenScores.Remove(id);
    }

    /// <summary>
    /// Unknown players count as -1, so even a first score of 0 is a change.
    /// </summary>
    public bool ScoreChangedSinceLastSeen(string id, int score) => lastSeenScores.GetValueOrDefault(id, -1) != score;
    public void MarkScoreSeen(string id, int score) => lastSeenScores[id] = score;
}
