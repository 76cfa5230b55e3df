namespace Zimoweave;

/// <summary>When the next timed level is due, and which one it will be.</summary>
public sealed class TimedLevelsSave : SaveData<TimedLevelsSave>
{
    private const string LevelPath = "Levels/Islands/TimedLevels/Level";

    /// <summary>The levels won since the last timed level.</summary>
    public int levelsTillTimedCounter;
    /// <summary>The levels chosen in this round, even if skipped, see <see cref="GetUnplayedLevel"/>.</summary>
    public List<int>? playedLevels;
    /// <summary>The timed level that was chosen last, even if the player skipped it.</summary>
    public int lastLevelPlayed;
    /// <summary>The booster in the last default rewards, see <see cref="GetDefaultRewards"/>.</summary>
    public Consumable lastRewardClaimed;
    /// <summary>
    /// The timed level that was chosen for the player, who has neither started nor skipped it yet; 0 if there is none.
    /// </summary>
    public int lastLevelLoadedBeforePlaying;

    public static TextAsset? LoadFile(int level) => TextAsset.Load(LevelPath + level);

    /// <summary>
    /// True if a timed level is due. There are never two in a row, whatever the server says, because the campaign has
    /// to go on.
    /// </summary>
    public bool TimeForATimedLevel() => !ConfigVariables.TimedLevelKillswitch
        && levelsTillTimedCounter >= Math.Max(1, ConfigVariables.TimedLevelTreshold)
        && Game.currentLevel > ConfigVariables.TimedLevelUnlock;

    /// <summary>
    /// Counts a level that was won. The first timed level is due as soon as timed levels are unlocked.
    /// </summary>
    public void CountLevel(LevelStats stats)
    {
        if (ConfigVariables.TimedLevelKillswitch || Game.IsTutorial || !stats.passed) return;
        if (!stats.Mode.PaysCoins) return;
        if (Game.currentLevel > ConfigVariables.TimedLevelUnlock)
        {
            levelsTillTimedCounter++;
            DebugLogger.Log(LoggingTopic.GamePlay, "LEVEL COUNTED FOR TIME");
        }
        else levelsTillTimedCounter = ConfigVariables.TimedLevelTreshold;
        Save();
    }

    public void ResetTimedCounter()
    {
        levelsTillTimedCounter = 0;
        Save();
    }

    /// <summary>Makes a timed level due, for the debug menu.</summary>
    public void ForceTimedLevelLoad() => levelsTillTimedCounter = ConfigVariables.TimedLevelTreshold;

    /// <summary>Forgets the chosen level, because the player has started or skipped it.</summary>
    public void LevelStarted()
    {
        lastLevelLoadedBeforePlaying = 0;
        Save();
    }

    /// <summary>Forgets a chosen level that the game no longer has.</summary>
    public void CheckTimedLevelValidity()
    {
        if (lastLevelLoadedBeforePlaying <= 0 || LoadFile(lastLevelLoadedBeforePlaying) != null) return;
        Log.Error("Timed level is invalid, resetting to 0");
        lastLevelLoadedBeforePlaying = 0;
    }

    /// <summary>
    /// Returns the level that waits for the player, or chooses one that wasn't played in this round. When all were
    /// played, a new round begins, but not with the level that was played last.
    /// </summary>
    public int GetUnplayedLevel()
    {
        if (lastLevelLoadedBeforePlaying > 0) return lastLevelLoadedBeforePlaying;
        playedLevels ??= [];
        var allLevels = TimedModelList.Load();
        List<int> candidates = [.. allLevels.Except(playedLevels)];
        if (candidates.Count == 0)
        {
            playedLevels = [];
            candidates = allLevels.Count == 1 ? allLevels : [.. allLevels.Where(level => level != lastLevelPlayed)];
        }
        int level = candidates[App.Current.Random.Next(candidates.Count)];
        playedLevels.Add(level);
        lastLevelLoadedBeforePlaying = level;
        lastLevelPlayed = level;
        Save();
        return level;
    }

    /// <summary>
    /// Returns the rewards for a level that has none of its own: energy, and alternately a shovel or a rocket.
    /// </summary>
    public List<Reward> GetDefaultRewards()
    {
        lastRewardClaimed = lastRewardClaimed == Consumable.BoosterShovel
            ? Consumable.BoosterRocket
            : Consumable.BoosterShovel;
        Save();
        return [new(Consumable.Energy, 30), new(lastRewardClaimed, 1)];
    }
}
