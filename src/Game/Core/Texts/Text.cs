namespace Zimoweave;

/// <summary>The short way to a text: Text.Misc("no_energy"), Text.Levels("level", ("number", 12)).</summary>
public static class Text
{
    public static string Achievements(string key, params Variables with) =>
        Of(LocalizationTable.Achievements, key, with);
    public static string Boosters(string key, params Variables with) => Of(LocalizationTable.Boosters, key, with);
    public static string Chapters(string key, params Variables with) => Of(LocalizationTable.Chapters, key, with);
    public static string DailyGift(string key, params Variables with) => Of(LocalizationTable.DailyGift, key, with);
    public static string Levels(string key, params Variables with) => Of(LocalizationTable.Levels, key, with);
    public static string LiveOps(string key, params Variables with) => Of(LocalizationTable.LiveOps, key, with);
    public static string Mechanics(string key, params Variables with) => Of(LocalizationTable.Mechanics, key, with);
    public static string Misc(string key, params Variables with) => Of(LocalizationTable.Misc, key, with);
    public static string Notifications(string key, params Variables with) =>
        Of(LocalizationTable.Notifications, key, with);
    public static string Quests(string key, params Variables with) => Of(LocalizationTable.Quests, key, with);
    public static string Shop(string key, params Variables with) => Of(LocalizationTable.Shop, key, with);
    public static string Tutorials(string key, params Variables with) => Of(LocalizationTable.Tutorials, key, with);
    public static string Features(string key, params Variables with) => Of(LocalizationTable.Features, key, with);

    private static string Of(LocalizationTable table, string key, Variables with) =>
        LanguageController.GetLocalizedString(table, key, with);
}
