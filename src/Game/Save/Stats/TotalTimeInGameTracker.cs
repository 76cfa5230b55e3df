namespace Zimoweave;

/// <summary>
/// Counts the seconds in which the game has the player's attention: its window is in front, and no advert covers it.
/// </summary>
public sealed class TotalTimeInGameTracker : Owner
{
    private const int Day0EngagementSeconds = 2400, Day0WindowHours = 24;
    private const float Day0RetrySeconds = 60;

    private bool hasFocus = true, isAdShowing, isCounting;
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

    private void OnAppFocusChanged(bool has)
    {
        hasFocus = has;
        UpdateCounting();
        if (!has) Commit();
    }

    private void UpdateCounting()
    {
        bool counts = hasFocus && !isAdShowing;
        if (counts == isCounting) return;
        if (counts) countingSince = Now;
        else pendingSeconds += CurrentCountingSeconds;
        isCounting = counts;
        day0EngagementRoutine?.End();
        if (counts) day0EngagementRoutine = Start(WatchDay0Engagement());
    }

    /// <summary>
    /// Adds whole seconds to the statistics and saves them at once, because the game may be closed next.
    /// </summary>
    private void Commit()
    {
        int whole = (int)pendingSeconds;
        if (whole < 1 || Player.Stats.LifetimeStats is not { } stats) return;
        stats.totalTimeInGame += whole;
        pendingSeconds -= whole;
        Player.Stats.ForceSave();
        SaveSystem.ForceFlaggedSaves();
        Log.Info($"[TotalTime] saved {whole}s | total={stats.totalTimeInGame}s");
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
            double windowLeft = (Player.InstallDateTime.AddHours(Day0WindowHours) - Util.DateNow).TotalSeconds;
            if (stats.day0EngagementLogged || windowLeft <= 0) yield break;
            int missing = Day0EngagementSeconds - TotalSeconds;
            if (missing <= 0)
            {
                stats.day0EngagementLogged = true;
                Player.Stats.ForceSave();
                AttributionManager.LogDay0Engagement();
                yield break;
            }
            yield return Wait.RealSeconds((float)Math.Min(missing, windowLeft));
        }
    }
}
