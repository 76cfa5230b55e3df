using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>
/// The ranking of the endless board. Made-up players fill it and keep their scores for the whole event. Real players
/// climb past them and push them off the end; a made-up player with the same name as a real one leaves at once.
/// </summary>
public sealed class EndlessLeaderboardSave() : EventLeaderboard<LeaderboardEntry>(EventName.NonStop)
{
    public List<LeaderboardEntry> bots = [];

    private static EndlessEventController Endless => EventsManager.Get<EndlessEventController>();
    private static int RowCount => Math.Clamp(Endless.EventData?.MaxPlayersInLeaderboard ?? 1, 1, PlayerLimit);

    protected override Tie TieRule => Tie.MeLast;
    protected override bool KeepsPlayersIfEmpty => true;
    /// <summary>
    /// Analytics counts the ranks of this event from 0. For a player who has just joined, it gets rank 1.
    /// </summary>
    protected override Report AdaptReport(Report usual) =>
        usual with { Rank = usual.Step == "start" ? 1 : usual.Rank - 1 };

    protected override string SerializePlayerEntry()
    {
        var myRow = GetPlayerEntry();
        return JsonConvert.SerializeObject(
            new { name = Me.SafePlayerName(Endless.PlayerData.fakeName), myRow.score, myRow.avatar });
    }

    protected override IEnumerable<LeaderboardEntry> GetOthers()
    {
        if (bots.Count == 0) GenerateBots();
        var players = EntriesList.Where(row => row.ID != Me.playerID).ToArray();
        var takenNames = players.Select(row => row.name).ToHashSet(StringComparer.OrdinalIgnoreCase);
        return bots.Where(bot => !takenNames.Contains(bot.name)).Concat(players)
            .OrderByDescending(row => row.score).Take(RowCount - 1);
    }

    /// <summary>Makes up players. If there are too few names, some players share one.</summary>
    private void GenerateBots()
    {
        var random = RivalRandom;
        string[] names = GameConstants.BotNames;
        random.Shuffle(names);
        bots = [.. Enumerable.Range(1, Math.Max(0, RowCount - 1)).Select(i => new LeaderboardEntry
        {
            ID = $"bot{i}", name = names[i % names.Length], score = 10 * random.Next(15), avatar = random.Next(1, 6),
            fake = true,
        })];
        Save();
    }
}
