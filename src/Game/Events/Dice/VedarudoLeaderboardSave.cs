namespace Zimoweave;

public sealed class VedarudoLeaderboardEntry : LeaderboardEntry
{
    /// <summary>The tile on which the player's token stands.</summary>
    public int boardPosition;
}

/// <summary>The ranking of the dice game, with everybody's banked points and place on the board.</summary>
public sealed class VedarudoLeaderboardSave() : EventLeaderboard<VedarudoLeaderboardEntry>(EventName.Vedarudo)
{
    protected override Report AdaptReport(Report usual) => usual.Step switch
    {
        "start" => base.AdaptReport(usual) with { Name = "vedarudo" },
        "finish" => usual with { Context = $"lap_{EventsManager.Get<VedarudoController>().PlayerData.LapCount}" },
        _ => usual,
    };

    public override VedarudoLeaderboardEntry GetPlayerEntry()
    {
        var mine = base.GetPlayerEntry();
        mine.boardPosition = EventsManager.VedarudoController.PlayerData.CurrentTileIndex;
        return mine;
    }

    /// <summary>Returns the rank that the player would have with so many points.</summary>
    public int CalculateFutureRank(int points) => 1 + GetSortedEntries().Count(row => !row.me && row.score > points);
}
