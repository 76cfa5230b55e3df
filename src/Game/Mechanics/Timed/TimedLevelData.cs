namespace Zimoweave;

/// <summary>
/// The server's settings for timed levels: the level that unlocks them, how many levels lie between two of them, and
/// whether they are turned off.
/// </summary>
public sealed record TimedLevelData(int TimedLevelUnlock, int TimedLevelTreshold, bool TimedLevelKillswitch)
{
    public void Apply()
    {
        ConfigVariables.TimedLevelUnlock = TimedLevelUnlock;
        ConfigVariables.TimedLevelTreshold = TimedLevelTreshold;
        ConfigVariables.TimedLevelKillswitch = TimedLevelKillswitch;
    }
}
