namespace Zimoweave;

/// <summary>
/// Without a network the players can't be compared. Nothing counts on leaderboards then, unless the server has allowed
/// it.
/// </summary>
public static class LeaderboardOfflinePolicy
{
    public static bool LeaderboardActionsAllowed =>
        Util.IsInternetEnabled || ConfigVariables.LeaderboardEventsAvailableOffline;
}
