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

    /// <summary>There is something new to say: it is due once more.</summary>
    public void TeachAgain(TutorialType type)
    {
        if (!IsTutorialFinished(type)) return;
        RemoveFinishedTutorialType(type);
        SaveAndUpload();
        RefreshAvailableTutorials();
    }

    public bool IsTutorialAvailable(TutorialType type)
    {
        if (availableTutorialIds.Count == 0) RefreshAvailableTutorials();
        return availableTutorialIds.Contains(type);
    }

    /// <summary>Everything that the player hasn't had, in the order of the numbers.</summary>
    public void RefreshAvailableTutorials()
    {
        availableTutorialIds.Clear();
        availableTutorialIds.AddRange(Enum.GetValues<TutorialType>().Except(completedTutorialsIds));
    }

    /// <summary>At the start of the game. Until then no tutorial is due.</summary>
    public void Init()
    {
        bool hadIntro = AddOld(TutorialType.IntroOld, TutorialType.Intro);
        bool hadCross = AddOld(TutorialType.CrossOld, TutorialType.Cross, TutorialType.First10X10);
        if (hadIntro || hadCross) SaveAndUpload();
        // In a save from before there were tutorials: who has come so far needs no introduction.
        if (completedTutorialsIds.Count == 0 && Game.currentLevel > 0)
            MarkTutorialsCompletedUpToLevel(Game.currentLevel);
        Forget();
        RefreshAvailableTutorials();
    }

    /// <summary>Who has had a tutorial needs none of its first version.</summary>
    private bool AddOld(TutorialType old, params TutorialType[] successors)
    {
        if (IsTutorialFinished(old) || !successors.Any(IsTutorialFinished)) return false;
        AddFinishedTutorialType(old);
        return true;
    }

    public List<TutorialModel> GetConfig()
    {
        string path = TutorialSettings.PathForPlayer();
        if (path != configPath) (config, configPath) = (TutorialSettings.Load(path), path);
        return config;
    }

    // ---- progress that came without playing
    public static int GetTutorialLevel(TutorialModel tutorial) =>
        Lessons.Instance.Of(tutorial.tutorialType).Unlocked is { } unlocked ? unlocked()
        : ConfigVariables.PlaysOnboardingNewLevels ? tutorial.level
        : TutorialSettings.OriginalFeatureLevel(tutorial.tutorialType) ?? tutorial.level;

    /// <summary>The player was put to a level: what belongs before it isn't taught any more.</summary>
    public void MarkTutorialsCompletedUpToLevel(int maxLevel)
    {
        var passed = GetConfig().Where(row => GetTutorialLevel(row) <= maxLevel).Select(row => row.tutorialType);
        if (maxLevel >= ConfigVariables.LevelsBeforeAvatars) passed = passed.Append(TutorialType.Avatar);
        if (maxLevel >= ConfigVariables.ZimoClubActivationLevel)
        {
            passed = passed.Append(TutorialType.ZimoClub);
            SaveSystem.GetData<ZimoClubSave>().SetTutorialSeen();
        }
        CompletedTutorialsIds = [.. completedTutorialsIds.Union(passed)];
        Forget();
        RefreshAvailableTutorials();
    }

    // ---- the server's copy: the list is a JSON text within the JSON
    public string ToDatabaseFormat() => ServerCopy.Write((nameof(completedTutorialsIds), completedTutorialsIds));

    /// <summary>Adds what was learnt on another device; nothing is ever taken away.</summary>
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
        WebServiceController.Instance.Changed(this);
    }
}
