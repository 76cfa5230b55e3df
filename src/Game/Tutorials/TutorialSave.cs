using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>The tutorials that the player has had, and those that are due in the level that is being set up.</summary>
public sealed partial class TutorialSave : SaveData<TutorialSave>
{
    public List<TutorialType> completedTutorialsIds = [];

    private readonly List<TutorialType> availableTutorialIds = [];
    private List<TutorialModel> config = [];
    private string? configPath;

    [JsonIgnore]
    public List<TutorialType> CompletedTutorialsIds
    {
        get => completedTutorialsIds;
        set
        {
            completedTutorialsIds = value;
            Save();
        }
    }

    public bool IsTutorialFinished(TutorialType type) => completedTutorialsIds.Contains(type);
    public void AddFinishedTutorialType(TutorialType type) => completedTutorialsIds.Add(type);
    public void RemoveFinishedTutorialType(TutorialType type) => completedTutorialsIds.Remove(type);

    /// <summary>Makes a finished tutorial due again, because it has something new to say.</summary>
    public void MakeDueAgain(TutorialType type)
    {
        if (!IsTutorialFinished(type)) return;
        RemoveFinishedTutorialType(type);
        SaveAndUpload();
        RefreshAvailableTutorials();
    }

    /// <summary>True if the player hasn't finished this tutorial. It need not be due yet.</summary>
    public bool IsTutorialAvailable(TutorialType type)
    {
        if (availableTutorialIds.Count == 0) RefreshAvailableTutorials();
        return availableTutorialIds.Contains(type);
    }

    /// <summary>Lists all tutorials that the player hasn't finished, in the order of their numbers.</summary>
    public void RefreshAvailableTutorials()
    {
        availableTutorialIds.Clear();
        availableTutorialIds.AddRange(Enum.GetValues<TutorialType>().Except(completedTutorialsIds));
    }

    /// <summary>Prepares the tutorials when the game starts. Before that, none is due.</summary>
    public void Init()
    {
        bool hadIntro = MarkOldFinished(TutorialType.IntroOld, TutorialType.Intro);
        bool hadCross = MarkOldFinished(TutorialType.CrossOld, TutorialType.Cross, TutorialType.First10X10);
        if (hadIntro || hadCross) SaveAndUpload();
        // An old save file from before there were tutorials: a player who has come so far needs no introduction.
        if (completedTutorialsIds.Count == 0 && Game.currentLevel > 0)
            MarkTutorialsCompletedUpToLevel(Game.currentLevel);
        ResetCurrentTutorials();
        RefreshAvailableTutorials();
    }

    /// <summary>Marks the first version of a tutorial as finished if the player has finished a later version.</summary>
    private bool MarkOldFinished(TutorialType oldVersion, params TutorialType[] laterVersions)
    {
        if (IsTutorialFinished(oldVersion) || !laterVersions.Any(IsTutorialFinished)) return false;
        AddFinishedTutorialType(oldVersion);
        return true;
    }

    /// <summary>Returns the tutorials that this player's levels can have.</summary>
    public List<TutorialModel> GetConfig()
    {
        string path = TutorialSettings.GetPathForPlayer();
        if (path != configPath)
        {
            config = TutorialSettings.Load(path);
            configPath = path;
        }
        return config;
    }

    // ---- progress that came without playing
    /// <summary>Returns the level at which this player gets the tutorial.</summary>
    public static int GetTutorialLevel(TutorialModel tutorial)
    {
        var rule = TutorialRules.Instance.GetRule(tutorial.tutorialType);
        if (rule.GetUnlockLevel != null) return rule.GetUnlockLevel();
        if (ConfigVariables.PlaysOnboardingNewLevels) return tutorial.level;
        return TutorialSettings.GetOriginalFeatureLevel(tutorial.tutorialType) ?? tutorial.level;
    }

    /// <summary>
    /// Marks the tutorials of earlier levels as finished, because the player was moved to this level.
    /// </summary>
    public void MarkTutorialsCompletedUpToLevel(int maxLevel)
    {
        var finishedTypes = GetConfig().Where(entry => GetTutorialLevel(entry) <= maxLevel)
            .Select(entry => entry.tutorialType);
        if (maxLevel >= ConfigVariables.LevelsBeforeAvatars) finishedTypes = finishedTypes.Append(TutorialType.Avatar);
        if (maxLevel >= ConfigVariables.ZimoClubActivationLevel)
        {
            finishedTypes = finishedTypes.Append(TutorialType.ZimoClub);
            SaveSystem.GetData<ZimoClubSave>().SetTutorialSeen();
        }
        CompletedTutorialsIds = [.. completedTutorialsIds.Union(finishedTypes)];
        ResetCurrentTutorials();
        RefreshAvailableTutorials();
    }

    // ---- the server's copy: the list is a JSON text within the JSON
    public string ToDatabaseFormat() => ServerCopy.Write((nameof(completedTutorialsIds), completedTutorialsIds));

    /// <summary>Adds the tutorials that were finished on another device. It never removes any.</summary>
    public void FromDatabaseFormat(string json)
    {
        var received = new ServerCopy(json).Read(nameof(completedTutorialsIds), completedTutorialsIds) ?? [];
        CompletedTutorialsIds = [.. completedTutorialsIds.Union(received)];
        if (IsTutorialFinished(TutorialType.ZimoClub)) SaveSystem.GetData<ZimoClubSave>().SetTutorialSeen();
        if (availableTutorialIds.Count > 0) RefreshAvailableTutorials();
    }

    private void SaveAndUpload()
    {
        Save();
        WebServiceController.Instance.Upload(this);
    }
}
