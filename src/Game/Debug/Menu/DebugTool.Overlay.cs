namespace Zimoweave;

// The numbers that the testers' overlay shows, also while the menu is closed.
public sealed partial class DebugTool
{
    internal bool showFps, showLevelStats;
    internal float statsOpacity = .6f;

    public void ToggleShowFps() => showFps = !showFps;

    public void ToggleShowLevelStats()
    {
        showLevelStats = !showLevelStats;
        if (showLevelStats) App.Current.Root.Find<DebugOverlay>()?.Refresh();
        // The menu closes, because it would hide the statistics.
        ToggleTestingTools();
    }

    public void IncreaseLevelStatsOpacity() => statsOpacity += .1f;
    public void DecreaseLevelStatsOpacity() => statsOpacity -= .1f;
}
