namespace Zimoweave;

/// <summary>One chapter of the campaign: authored content that nothing changes at run time.</summary>
public sealed class ChapterModel
{
    public int number;
    public string chapterName = "";
    /// <summary>The chapter's picture in the chapters popup.</summary>
    public string chapterSectionImage = "";
    /// <summary>The missions in order: the one at index i has number i.</summary>
    public List<MissionModel> missions = [];

    /// <summary>The number of levels in all missions together.</summary>
    public int LevelCount => missions.Sum(m => m.scoreRequired);
}

/// <summary>
/// A part of a chapter. The player wins a number of new levels, and can then complete the mission's place on the map.
/// </summary>
public sealed class MissionModel
{
    public int number;
    public string name = "Mission";
    public string missionBannerImage = "";
    /// <summary>The number of new levels to win.</summary>
    public int scoreRequired = 10;
    /// <summary>
    /// Numbers of earlier missions. This mission opens as soon as one of them is solved; if the list is empty, it is
    /// open from the start.
    /// </summary>
    public List<int> missionsRequired = [];
    public List<MissionMessage> endMissionMessages = [];
    /// <summary>
    /// Not empty if Zimo has words of its own for the mission's place: the first list until the mission is completed,
    /// the second one afterwards. The words themselves are in the localization table Chapters.
    /// </summary>
    public List<MissionZimoComment> missionZimoComments = [];
    public List<MissionZimoComment> postMissionZimoComments = [];
    public List<Reward> missionRewards = [];
    /// <summary>Which levels of the mission are hard, counted from 1.</summary>
    public List<int> hardLevels = [];
    /// <summary>Not used: the levels themselves tell whether they have only one heart.</summary>
    public List<int> bombLevels = [];
}

/// <summary>A text with a picture for the mission-completed popup.</summary>
public sealed class MissionMessage
{
    /// <summary>A key in the localization table Chapters.</summary>
    public string missionMessage = "";
    public string missionImage = "";
    public LocalizedMessage missionTitle = new();
}

public sealed class LocalizedMessage
{
    public LocalizationTable table;
    public string key = "";

    /// <summary>The text in the player's language; empty when no text is named.</summary>
    public string Text => table == LocalizationTable.None || key == "" ? ""
        : LanguageController.GetLocalizedString(table, key);
}

/// <summary>A comment as it was written. The game shows the translated text instead, for a fixed time.</summary>
public sealed class MissionZimoComment
{
    public string message = "";
    public float messageTime = 4;
}
