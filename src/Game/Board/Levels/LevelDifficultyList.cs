using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>
/// The numbers of all levels by difficulty, including those outside the campaign. The raffle draws from them.
/// </summary>
public sealed class LevelDifficultyList
{
    public List<int> veryEasyLevels = [], easyLevels = [], funLevels = [], challengingLevels = [], hardLevels = [],
        veryHardLevels = [], superHardLevels = [];

    public static LevelDifficultyList? Load(string path) =>
        TextAsset.Load(path) is { } asset ? JsonConvert.DeserializeObject<LevelDifficultyList>(asset.Text) : null;

    /// <summary>Returns the levels of a difficulty such as "fun", or null if there is no such difficulty.</summary>
    public List<int>? this[string difficulty] => difficulty switch
    {
        "very easy" => veryEasyLevels,
        "easy" => easyLevels,
        "fun" => funLevels,
        "challenging" => challengingLevels,
        "hard" => hardLevels,
        "very hard" => veryHardLevels,
        "super hard" => superHardLevels,
        _ => null,
    };

    /// <summary>Returns the number of all levels, including those before the first mission.</summary>
    public int GetTotalAmountOfLevels() => ConfigVariables.OnboardingMissionsUnlock
        + LevelRating.DifficultyNames.Sum(difficulty => this[difficulty.Name]!.Count);
}
