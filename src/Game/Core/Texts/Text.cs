namespace Zimoweave;

/// <summary>The short way to a text: Text.Misc("no_energy"), Text.Levels("level", ("number", 12)).</summary>
public static class Text
{
    public static string Achievements(string key, params Variables values) =>
        Get(LocalizationTable.Achievements, key, values);
    public static string Boosters(string key, params Variables values) => Get(LocalizationTable.Boosters, key, values);
    public static string Chapters(string key, params Variables values) => Get(LocalizationTable.Chapters, key, values);
    public static string DailyGift(string key, params Variables values) => Get(LocalizationTable.DailyGift, key, values);
    public static string Levels(string key, params Variables values) => Get(LocalizationTable.Levels, key, values);
    public static string LiveOps(string key, params Variables values) => Get(LocalizationTable.LiveOps, key, values);
    public static string Mechanics(string key, params Variables values) => Get(LocalizationTable.Mechanics, key, values);
    public static string Misc(string key, params Variables values) => Get(LocalizationTable.Misc, key, values);
    public static string Notifications(string key, params Variables values) =>
        Get(LocalizationTable.Notifications, key, values);
    public static string Quests(string key, params Variables values) => Get(LocalizationTable.Quests, key, values);
    public static string Shop(string key, params Variables values) => Get(LocalizationTable.Shop, key, values);
    public static string Tutorials(string key, params Variables values) => Get(LocalizationTable.Tutorials, key, values);
    public static string Features(string key, params Variables values) => Get(LocalizationTable.Features, key, values);

    private static string Get(LocalizationTable table, string key, Variables values) =>
        LanguageController.GetLocalizedString(table, key, values);
}
