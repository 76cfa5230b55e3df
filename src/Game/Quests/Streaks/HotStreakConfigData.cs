namespace Zimoweave;

/// <summary>What a hot streak pays. The server sends it, and the player keeps it for days without a network.</summary>
public sealed class HotStreakConfigData : SaveData<HotStreakConfigData>
{
    /// <summary>More steps, wins a step or coins than these can't be shown.</summary>
    public const int MostWins = 20, MostSteps = 12, MostCoins = 1000;

    public int streakBaseCoinValue;
    /// <summary>So many wins lift the streak by one step.</summary>
    public int streakLevelStep;
    /// <summary>By how much each step multiplies the bonus.</summary>
    public List<int>? streakLevelRewards;
    public List<List<string>>? wordsOfEncouragementKeys;

    /// <summary>Steps without wins, or none at all, can't be climbed.</summary>
    public bool IsPlayable => streakLevelStep is >= 1 and <= MostWins && streakBaseCoinValue is >= 0 and <= MostCoins
        && streakLevelRewards is { Count: > 0 and <= MostSteps } && streakLevelRewards.TrueForAll(by => by is >= 0 and <= 100);

    public static HotStreakConfigData GetLocalConfigData() => new()
    {
        streakLevelStep = ConfigVariables.streakLevelStep,
        streakLevelRewards = ConfigVariables.streakLevelRewards,
        wordsOfEncouragementKeys = ConfigVariables.wordsOfEncouragementKeys,
    };
}
