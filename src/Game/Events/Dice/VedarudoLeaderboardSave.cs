namespace Zimoweave;

public sealed class VedarudoLeaderboardEntry : LeaderboardEntry
{
    /// <summary>Where the token stands.</summary>
    public int boardPosition;
}

/// <summary>Who plays along, with banked points, and where everybody stands on the board.</summary>
public sealed class VedarudoLeaderboardSave() : EventLeaderboard<VedarudoLeaderboardEntry>(EventName.Vedarudo)
{
    protected override Report Adapt(Report usual) => usual.Step switch
    {
        "start" => base.Adapt(usual) with { Name = "vedarudo" },
        "finish" => usual with { Context = $"lap_{EventsManager.Get<VedarudoController>().PlayerData.LapCount}" },
        _ => usual,
    };

    public override VedarudoLeaderboardEntry GetPlayerEntry()
    {
        var mine = base.GetPlayerEntry();
        mine.boardPosition = EventsManager.VedarudoController.PlayerData.CurrentTileIndex;
        return mine;
    }

    /// <summary>The player's place, if they had so many points.</summary>
    public int CalculateFutureRank(int points) => 1 + GetSortedEntries().Count(row => !row.me && row.score > points);
}
