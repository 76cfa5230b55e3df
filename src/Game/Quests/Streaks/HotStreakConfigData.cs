namespace Zimoweave;

/// <summary>What a hot streak pays. The server sends it, and the player keeps it for days without a network.</summary>
public sealed class HotStreakConfigData : SaveData<HotStreakConfigData>
{
    public int streakBaseCoinValue;
    /// <summary>So many wins lift the streak by one step.</summary>
    public int streakLevelStep;
    /// <summary>By how much each step multiplies the bonus.</summary>
    public List<int>? streakLevelRewards;
    public List<List<string>>? wordsOfEncouragementKeys;

    /// <summary>Steps without wins, or none at all, can't be climbed.</summary>
    public bool IsPlayable => streakLevelStep >= 1 && streakLevelRewards is { Count: > 0 };

    public static HotStreakConfigData GetLocalConfigData() => new()
    {
        streakLevelStep = ConfigVariables.streakLevelStep,
        streakLevelRewards = ConfigVariables.streakLevelRewards,
        wordsOfEncouragementKeys = ConfigVariables.wordsOfEncouragementKeys,
    };
}
