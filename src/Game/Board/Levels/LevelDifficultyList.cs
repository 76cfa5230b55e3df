using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>
/// The numbers of all levels by difficulty, also of those beside the campaign. The raffle draws from them.
/// </summary>
public sealed class LevelDifficultyList
{
    public List<int> veryEasyLevels = [], easyLevels = [], funLevels = [], challengingLevels = [], hardLevels = [],
        veryHardLevels = [], superHardLevels = [];

    public static LevelDifficultyList? Load(string path) =>
        TextAsset.Load(path) is { } asset ? JsonConvert.DeserializeObject<LevelDifficultyList>(asset.Text) : null;

    /// <summary>The levels that carry a word such as "fun"; null when no list has that name.</summary>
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

    /// <summary>How many there are, with the first steps before the first mission.</summary>
    public int GetTotalAmountOfLevels() => ConfigVariables.OnboardingMissionsUnlock
        + LevelRating.Words.Sum(word => this[word.Word]!.Count);
}
