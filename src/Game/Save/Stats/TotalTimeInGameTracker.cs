namespace Zimoweave;

/// <summary>
/// Counts the seconds in which the game has the player's attention: its window is in front, and no advert covers it.
/// </summary>
public sealed class TotalTimeInGameTracker : Owner
{
    /// <summary>How long a player must play on the first day to be reported, and how long that day lasts.</summary>
    private const int Day0EngagementSeconds = 2400, Day0WindowHours = 24;
    /// <summary>The time between two looks at the statistics while they aren't loaded yet.</summary>
    private const float Day0RetrySeconds = 60;

    private bool hasFocus = true, isAdShowing, isCounting;
    /// <summary>When the current stretch of time began, and the seconds before it that aren't saved yet.</summary>
    private double countingSince, pendingSeconds;
    private Routine? day0EngagementRoutine;

    private static double Now => App.Current.RealTime;

    public TotalTimeInGameTracker()
    {
        Listen(AppFocusManager.Instance.onAppFocusChanged, OnAppFocusChanged);
        Listen(AppFocusManager.Instance.onAppQuit, () => OnAppFocusChanged(false));
        UpdateCounting();
    }

    /// <summary>The player's total time in the game, in seconds.</summary>
    public int TotalSeconds =>
        (Player.Stats.LifetimeStats?.totalTimeInGame ?? 0) + (int)(pendingSeconds + CurrentCountingSeconds);

    private double CurrentCountingSeconds => isCounting ? Math.Max(0, Now - countingSince) : 0;

    public void SetAdShowing(bool showing)
    {
        isAdShowing = showing;
        UpdateCounting();
        Log.Info($"[TotalTime] ad showing={showing} | total={TotalSeconds}s");
    }

    private void OnAppFocusChanged(bool isFocused)
    {
        hasFocus = isFocused;
        UpdateCounting();
        if (!isFocused) Commit();
    }

    private void UpdateCounting()
    {
        bool shouldCount = hasFocus && !isAdShowing;
        if (shouldCount == isCounting) return;
        if (shouldCount) countingSince = Now;
        else pendingSeconds += CurrentCountingSeconds;
        isCounting = shouldCount;
        day0EngagementRoutine?.End();
        if (shouldCount) day0EngagementRoutine = Start(WatchDay0Engagement());
    }

    /// <summary>
    /// Adds whole seconds to the statistics and saves them at once, because the game may be closed next.
    /// </summary>
    private void Commit()
    {
        int seconds = (int)pendingSeconds;
        if (seconds < 1 || Player.Stats.LifetimeStats is not { } stats) return;
        stats.totalTimeInGame += seconds;
        pendingSeconds -= seconds;
        Player.Stats.ForceSave();
        SaveSystem.WriteFlagged();
        Log.Info($"[TotalTime] saved {seconds}s | total={stats.totalTimeInGame}s");
    }

    /// <summary>Reports players who have played for 40 minutes on their first day, once for each player.</summary>
    private Steps WatchDay0Engagement()
    {
        while (true)
        {
            if (Player.Stats.LifetimeStats is not { } stats || Player.Settings.installTimestamp == 0)
            {
                yield return Wait.RealSeconds(Day0RetrySeconds);
                continue;
            }
            double secondsLeft = (Player.InstallDateTime.AddHours(Day0WindowHours) - Util.DateNow).TotalSeconds;
            if (stats.day0EngagementLogged || secondsLeft <= 0) yield break;
            int missingSeconds = Day0EngagementSeconds - TotalSeconds;
            if (missingSeconds <= 0)
            {
                stats.day0EngagementLogged = true;
                Player.Stats.ForceSave();
                AttributionManager.LogDay0Engagement();
                yield break;
            }
            yield return Wait.RealSeconds((float)Math.Min(missingSeconds, secondsLeft));
        }
    }
}
