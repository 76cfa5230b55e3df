/*
 * Names the languages and text tables; these names are also folder and file names, and the save
 * stores the language's name.
 */
namespace Zimoweave;

public enum Language
{
    English, German, Spanish, French, Japanese, Italian, Korean, Portuguese, Dutch, Polish, Czech, ChineseTraditional,
    ChineseSimplified,
}

/// <summary>The tables of texts: assets/texts/(language)/(table).txt.</summary>
public enum LocalizationTable
{
    None, Achievements, Boosters, Chapters, DailyGift, Levels, LiveOps, Mechanics, Misc, Notifications, Quests, Shop,
    Tutorials, Features,
}
