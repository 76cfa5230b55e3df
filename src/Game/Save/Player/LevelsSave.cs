using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>How far the player has come.</summary>
public sealed class LevelsSave : SaveData<LevelsSave>
{
    private const int MostLevels = 1_000_000;

    /// <summary>The highest level passed; the next one to play is one more.</summary>
    public int currentLevel { get; set => field = Math.Clamp(value, 0, MostLevels); }
    /// <summary>Attempts at the next level since the last pass.</summary>
    public int currentLevelTries;
    /// <summary>Uses of the hint helper that are left today.</summary>
    public int HardLevelHelpersLeft, OtherLevelHelpersLeft;
    /// <summary>Levels passed in a row without failing.</summary>
    public int hotStreakLevelsPassedCount;
    /// <summary>The player runs the new set of first levels.</summary>
    public bool onboardingNewLevels;
    /// <summary>How often the support team has set the level: a copy with more of it may have a lower one.</summary>
    public int timesSet;

    public void AddPassedLevel(int level)
    {
        currentLevel = Math.Max(currentLevel, level);
        currentLevelTries = 0;
    }

    public bool isLevelPlayed(int level) => currentLevel >= level;
    public int GetPassedLevelsCount() => currentLevel;

    /// <summary>At the start: a streak doesn't survive the loss of the local save.</summary>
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
        WebServiceController.Instance.Changed(this);
    }

    internal override long RunNumber => timesSet;
    internal override long Reached => currentLevel;
    /// <summary>A lost streak is a step, too.</summary>
    internal override string Stand => $"{base.Stand} {hotStreakLevelsPassedCount}";

    /// <summary>The server's copy: every value is a JSON text of its own.</summary>
    public string ToDatabaseFormat() => ServerCopy.Write(
        (nameof(currentLevel), currentLevel),
        (nameof(currentLevelTries), currentLevelTries),
        (nameof(hotStreakLevelsPassedCount), hotStreakLevelsPassedCount),
        (nameof(onboardingNewLevels), onboardingNewLevels),
        (nameof(timesSet), timesSet));

    /// <summary>
    /// Takes over a server's copy, after all of it could be read. An older one lists the passed levels.
    /// </summary>
    public void FromDatabaseFormat(string json)
    {
        var copy = new ServerCopy(json);
        int level = copy.Has("levels")
            ? Highest(copy.Text("levels")) : copy.Read(nameof(currentLevel), currentLevel);
        int tries = copy.Read(nameof(currentLevelTries), currentLevelTries);
        int streak = copy.Read(nameof(hotStreakLevelsPassedCount), hotStreakLevelsPassedCount);
        bool newLevels = copy.Read(nameof(onboardingNewLevels), onboardingNewLevels);
        if (!copy.Has("levels") && !copy.Has(nameof(currentLevel)))
            Log.Warn("No levels found in new save format, keeping the local level." + OfPlayer);
        timesSet = copy.Read(nameof(timesSet), timesSet);
        (currentLevel, currentLevelTries) = (level, tries);
        (hotStreakLevelsPassedCount, onboardingNewLevels) = (streak, newLevels);
    }

    private static int Highest(string? passed)
    {
        var levels = passed == null ? null : JsonConvert.DeserializeObject<List<int>>(passed);
        if (levels is { Count: > 0 }) return levels.Max();
        Log.Warn("No levels found in old save format, setting currentLevel to 0." + OfPlayer);
        return 0;
    }

    private static string OfPlayer => MyPlayer.Shortened(Player.UniqueID);
}
