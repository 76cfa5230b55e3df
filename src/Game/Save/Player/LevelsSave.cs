using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>The player's progress in the levels.</summary>
public sealed class LevelsSave : SaveData<LevelsSave>
{
    private const int MaxLevel = 1_000_000;

    /// <summary>The highest level passed; the next one to play is one more.</summary>
    public int currentLevel { get; set => field = Math.Clamp(value, 0, MaxLevel); }
    /// <summary>Attempts at the next level since the last pass.</summary>
    public int currentLevelTries;
    /// <summary>The number of levels in which hints may still appear today.</summary>
    public int HardLevelHelpersLeft, OtherLevelHelpersLeft;
    /// <summary>Levels passed in a row without failing.</summary>
    public int hotStreakLevelsPassedCount;
    /// <summary>True if the player plays the new set of first levels.</summary>
    public bool onboardingNewLevels;
    /// <summary>
    /// How often the support team has set the level. A copy with a higher number is newer, even if its level is lower.
    /// </summary>
    public int timesSet;

    public void AddPassedLevel(int level)
    {
        currentLevel = Math.Max(currentLevel, level);
        currentLevelTries = 0;
    }

    public bool isLevelPlayed(int level) => currentLevel >= level;
    public int GetPassedLevelsCount() => currentLevel;

    /// <summary>Called at the start. Ends the streak if the local save was lost.</summary>
    public void CheckHotStreakReset()
    {
        if (Player.Settings.emptyLocalSaveOnGameStart && hotStreakLevelsPassedCount > 0)
            ResetHotStreakFields(true);
    }

    public void ResetHotStreakFields(bool resetOnServer)
    {
        hotStreakLevelsPassedCount = 0;
        Save();
        if (!resetOnServer) return;
        Log.Error("Resetting hotstreak progress");
        WebServiceController.Instance.Upload(this);
    }

    internal override long RunNumber => timesSet;
    internal override long RunProgress => currentLevel;
    /// <summary>Contains the streak, too, because losing it is also a change.</summary>
    internal override string Revision => $"{base.Revision} {hotStreakLevelsPassedCount}";

    /// <summary>Returns the text for the server. Every value in it is a JSON text of its own.</summary>
    public string ToDatabaseFormat() => ServerCopy.Write(
        (nameof(currentLevel), currentLevel),
        (nameof(currentLevelTries), currentLevelTries),
        (nameof(hotStreakLevelsPassedCount), hotStreakLevelsPassedCount),
        (nameof(onboardingNewLevels), onboardingNewLevels),
        (nameof(timesSet), timesSet));

    /// <summary>
    /// Takes over the server's copy, after all of it could be read. Older copies contain a list of the passed levels.
    /// </summary>
    public void FromDatabaseFormat(string json)
    {
        var copy = new ServerCopy(json);
        int level = copy.Contains("levels")
            ? ReadHighestLevel(copy.GetText("levels")) : copy.Read(nameof(currentLevel), currentLevel);
        int tries = copy.Read(nameof(currentLevelTries), currentLevelTries);
        int streak = copy.Read(nameof(hotStreakLevelsPassedCount), hotStreakLevelsPassedCount);
        bool newLevels = copy.Read(nameof(onboardingNewLevels), onboardingNewLevels);
        if (!copy.Contains("levels") && !copy.Contains(nameof(currentLevel)))
            Log.Warn("No levels found in new save format, keeping the local level." + PlayerLogId);
        timesSet = copy.Read(nameof(timesSet), timesSet);
        currentLevel = level;
        currentLevelTries = tries;
        hotStreakLevelsPassedCount = streak;
        onboardingNewLevels = newLevels;
    }

    private static int ReadHighestLevel(string? json)
    {
        var levels = json == null ? null : JsonConvert.DeserializeObject<List<int>>(json);
        if (levels is { Count: > 0 }) return levels.Max();
        Log.Warn("No levels found in old save format, setting currentLevel to 0." + PlayerLogId);
        return 0;
    }

    private static string PlayerLogId => MyPlayer.ShortenId(Player.UniqueID);
}
