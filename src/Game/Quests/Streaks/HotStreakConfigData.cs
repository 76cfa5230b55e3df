namespace Zimoweave;

/// <summary>
/// What a hot streak pays. The values come from the server, and are stored for times without a network.
/// </summary>
public sealed class HotStreakConfigData : SaveData<HotStreakConfigData>
{
    /// <summary>The greatest values that the screen can show: wins per step, steps, and coins.</summary>
    public const int MaxWins = 20, MaxSteps = 12, MaxCoins = 1000;

    /// <summary>The coins for each won level, before they are multiplied.</summary>
    public int streakBaseCoinValue;
    /// <summary>How many wins lead to the next step.</summary>
    public int streakLevelStep;
    /// <summary>The factor by which each step multiplies the bonus.</summary>
    public List<int>? streakLevelRewards;
    /// <summary>Sent by the server and stored, but not shown by the game.</summary>
    public List<List<string>>? wordsOfEncouragementKeys;

    /// <summary>
    /// True if the streak works with these values: there is at least one step, each step needs a win, and nothing is
    /// too large to be shown.
    /// </summary>
    public bool IsPlayable => streakLevelStep is >= 1 and <= MaxWins && streakBaseCoinValue is >= 0 and <= MaxCoins
        && streakLevelRewards is { Count: > 0 and <= MaxSteps }
        && streakLevelRewards.TrueForAll(factor => factor is >= 0 and <= 100);

    /// <summary>Returns the game's own values. They pay no coins, because only the server sets how many.</summary>
    public static HotStreakConfigData GetLocalConfigData() => new()
    {
        streakLevelStep = ConfigVariables.streakLevelStep,
        streakLevelRewards = ConfigVariables.streakLevelRewards,
        wordsOfEncouragementKeys = ConfigVariables.wordsOfEncouragementKeys,
    };
}
