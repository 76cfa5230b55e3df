using Newtonsoft.Json;

namespace Zimoweave;

public enum TutorialPosition { MapProgress = 1, LevelStart = 2 }

/// <summary>A tutorial that the game has, and the level to which it belongs.</summary>
public sealed record TutorialModel(TutorialType tutorialType, TutorialPosition tutorialPosition, int level);

/// <summary>The tutorials of one order of levels. A tutorial without a row never plays.</summary>
public sealed record TutorialSettings(List<TutorialModel> allTutorials)
{
    private const string OriginalLevels = "Tutorials/TutorialSettingsOriginalLevels";

    /// <summary>The settings that belong to the levels which the player plays.</summary>
    public static string PathForPlayer() =>
        ConfigVariables.ForceOriginalOnboardingLevels ? OriginalLevels
        : ConfigVariables.UseOldTutorials ? "Tutorials/TutorialSettingsOld"
        : ConfigVariables.PlaysOnboardingNewLevels ? "Tutorials/TutorialSettings" : OriginalLevels;

    public static List<TutorialModel> Load(string path) => TextAsset.Load(path) is { } file
        ? JsonConvert.DeserializeObject<TutorialSettings>(file.Text)!.allTutorials
        : [];

    /// <summary>Where a mechanic first appears in the original order of levels.</summary>
    public static int? OriginalFeatureLevel(TutorialType type) => Lessons.Instance.Of(type).IsAboutObstacle
        ? Load(OriginalLevels).Find(row => row.tutorialType == type)?.level
        : null;
}
