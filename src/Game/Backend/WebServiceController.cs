namespace Zimoweave;

/// <summary>Talks to the game's server. A request ends whether it succeeded or not: nobody waits for a network.</summary>
public sealed class WebServiceController : PersistentSingleton<WebServiceController>
{
    /// <summary>Runs a request, and calls back when it has ended.</summary>
    public void Request(Steps request, Action? callback = null)
    {
        Start(Run());
        Steps Run()
        {
            yield return Start(request);
            callback?.Invoke();
        }
    }

    // ---- asked at the start of the game
    [NotBuiltYet("the server's client")] public Steps GetConfig() { yield break; }
    [NotBuiltYet("the server's client")] public Steps GetUniqueID() { yield break; }
    [NotBuiltYet("the server's client")] public Steps LoadNewUserCohort() { yield break; }
    [NotBuiltYet("the server's client")] public Steps LoadAbTestsData() { yield break; }
    [NotBuiltYet("the server's client")] public Steps CheckDataDeletion() { yield break; }
    [NotBuiltYet("the server's client")] public Steps SyncFullPlayer() { yield break; }
    [NotBuiltYet("the server's client")] public Steps GetLiveEvents() { yield break; }
    [NotBuiltYet("the server's client")] public Steps GetInGameMessages() { yield break; }
    [NotBuiltYet("the server's client")] public Steps UpdateCompetitiveData() { yield break; }

    // ---- told after levels
    [NotBuiltYet("the server's client")] public Steps SavePlayerProgress(bool levels, bool chapters = false, bool tutorials = false) { yield break; }
    [NotBuiltYet("the server's client")] public Steps SavePlayerStats(bool quests, bool achievements, bool leaderboards, bool dailyWinStreak = false) { yield break; }
}
