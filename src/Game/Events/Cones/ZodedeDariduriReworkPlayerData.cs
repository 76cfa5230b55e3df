namespace Zimoweave;

/// <summary>The player's progress in the event with melting cones.</summary>
[Stored("ZodedeDariduriRework")]
public sealed class ZodedeDariduriReworkPlayerData : EventBaseDataLeaderboard
{
    /// <summary>The player's points, and the number of levels won in a row.</summary>
    public int Score, WinStreak;
    /// <summary>The points that the last won level has brought, after multiplying.</summary>
    public int LastLevelBankedPoints;

    internal override long RunProgress => Score;
    internal override string Revision => $"{base.Revision} {WinStreak}";
}
