namespace Zimoweave;

/// <summary>When the next timed level is due, and which one it will be.</summary>
public sealed class TimedLevelsSave : SaveData<TimedLevelsSave>
{
    private const string LevelPath = "Levels/Islands/TimedLevels/Level";

    public int levelsTillTimedCounter;
    public List<int>? playedLevels;
    public int lastLevelPlayed;
    public Consumable lastRewardClaimed;
    /// <summary>Chosen for the player, who has neither started nor skipped it yet; 0 if none is.</summary>
    public int lastLevelLoadedBeforePlaying;

    public static TextAsset? File(int level) => TextAsset.Load(LevelPath + level);

    /// <summary>Never twice in a row, whatever the server says: the campaign has to go on.</summary>
    public bool TimeForATimedLevel() => !ConfigVariables.TimedLevelKillswitch
        && levelsTillTimedCounter >= Math.Max(1, ConfigVariables.TimedLevelTreshold)
        && Game.currentLevel > ConfigVariables.TimedLevelUnlock;

    /// <summary>Counts a level that has ended. The first timed level is due as soon as they are unlocked.</summary>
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

    /// <summary>For the debug menu: the next one is due.</summary>
    public void ForceTimedLevelLoad() => levelsTillTimedCounter = ConfigVariables.TimedLevelTreshold;

    /// <summary>The chosen level was started or skipped.</summary>
    public void LevelStarted()
    {
        lastLevelLoadedBeforePlaying = 0;
        Save();
    }

    /// <summary>Forgets a chosen level that the game no longer has.</summary>
    public void CheckTimedLevelValidity()
    {
        if (lastLevelLoadedBeforePlaying <= 0 || File(lastLevelLoadedBeforePlaying) != null) return;
        Log.Error("Timed level is invalid, resetting to 0");
        lastLevelLoadedBeforePlaying = 0;
    }

    /// <summary>
    /// The level that waits for the player, or one that this round hasn't had. A new round begins with another one.
    /// </summary>
    public int GetUnplayedLevel()
    {
        if (lastLevelLoadedBeforePlaying > 0) return lastLevelLoadedBeforePlaying;
        playedLevels ??= [];
        var all = TimedModelList.Load();
        List<int> candidates = [.. all.Except(playedLevels)];
        if (candidates.Count == 0)
        {
            playedLevels = [];
            candidates = all.Count == 1 ? all : [.. all.Where(level => level != lastLevelPlayed)];
        }
        int pick = candidates[App.Current.Random.Next(candidates.Count)];
        playedLevels.Add(pick);
        lastLevelPlayed = lastLevelLoadedBeforePlaying = pick;
        Save();
        return pick;
    }

    /// <summary>For a level without rewards of its own: energy, and a shovel and a rocket by turns.</summary>
    public List<Reward> GetDefaultRewards()
    {
        lastRewardClaimed = lastRewardClaimed == Consumable.BoosterShovel
            ? Consumable.BoosterRocket
            : Consumable.BoosterShovel;
        Save();
        return [new(Consumable.Energy, 30), new(lastRewardClaimed, 1)];
    }
}
