using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>
/// Where a tutorial belongs: on the map or in a level. The settings name it, but the game doesn't use it.
/// </summary>
public enum TutorialPosition { MapProgress = 1, LevelStart = 2 }

/// <summary>A tutorial that the game has, and the level to which it belongs, counted from 1.</summary>
public sealed record TutorialModel(TutorialType tutorialType, TutorialPosition tutorialPosition, int level);

/// <summary>
/// The tutorials for one order of levels. A tutorial that isn't in the list is never due in a level of the campaign.
/// </summary>
public sealed record TutorialSettings(List<TutorialModel> allTutorials)
{
    private const string OriginalLevels = "Tutorials/TutorialSettingsOriginalLevels";

    /// <summary>Returns the path of the settings for the levels that this player has.</summary>
    public static string GetPathForPlayer()
    {
        if (ConfigVariables.ForceOriginalOnboardingLevels) return OriginalLevels;
        if (ConfigVariables.UseOldTutorials) return "Tutorials/TutorialSettingsOld";
        return ConfigVariables.PlaysOnboardingNewLevels ? "Tutorials/TutorialSettings" : OriginalLevels;
    }

    public static List<TutorialModel> Load(string path) => TextAsset.Load(path) is { } file
        ? JsonConvert.DeserializeObject<TutorialSettings>(file.Text)!.allTutorials
        : [];

    /// <summary>
    /// Returns the level at which an obstacle first appears in the original order of levels; null for other tutorials.
    /// </summary>
    public static int? GetOriginalFeatureLevel(TutorialType type)
    {
        if (!TutorialRules.Instance.GetRule(type).IsAboutObstacle) return null;
        return Load(OriginalLevels).Find(entry => entry.tutorialType == type)?.level;
    }
}
