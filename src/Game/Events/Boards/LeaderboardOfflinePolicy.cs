namespace Zimoweave;

/// <summary>Without a network nobody could compare: then nothing counts, unless the server has allowed it.</summary>
public static class LeaderboardOfflinePolicy
{
    public static bool LeaderboardActionsAllowed =>
        Util.IsInternetEnabled || ConfigVariables.LeaderboardEventsAvailableOffline;
}
