/*
 * Gives each text table but None a method of its own, so that callers pass only a key and the
 * values for its {variables}. The methods go through Of to LanguageController, which looks in the
 * player's language and then, outside debug mode, in English. The string is finished at the time
 * of the call, so after a change of language it has to be asked for again.
 */
namespace Zimoweave;

/// <summary>The short way to a text: Text.Misc("no_energy"), Text.Levels("level", ("number", 12)).</summary>
public static class Text
{
    public static string Achievements(string key, params (string, object?)[] variables) => Of(LocalizationTable.Achievements, key, variables);
    public static string Boosters(string key, params (string, object?)[] variables) => Of(LocalizationTable.Boosters, key, variables);
    public static string Chapters(string key, params (string, object?)[] variables) => Of(LocalizationTable.Chapters, key, variables);
    public static string DailyGift(string key, params (string, object?)[] variables) => Of(LocalizationTable.DailyGift, key, variables);
    /// <summary>
    /// With ("number", 12), {number} in the text becomes 12, and in English {number|cell|cells}
    /// becomes cells.
    /// </summary>
    public static string Levels(string key, params (string, object?)[] variables) => Of(LocalizationTable.Levels, key, variables);
    public static string LiveOps(string key, params (string, object?)[] variables) => Of(LocalizationTable.LiveOps, key, variables);
    public static string Mechanics(string key, params (string, object?)[] variables) => Of(LocalizationTable.Mechanics, key, variables);
    public static string Misc(string key, params (string, object?)[] variables) => Of(LocalizationTable.Misc, key, variables);
    public static string Notifications(string key, params (string, object?)[] variables) => Of(LocalizationTable.Notifications, key, variables);
    public static string Quests(string key, params (string, object?)[] variables) => Of(LocalizationTable.Quests, key, variables);
    public static string Shop(string key, params (string, object?)[] variables) => Of(LocalizationTable.Shop, key, variables);
    public static string Tutorials(string key, params (string, object?)[] variables) => Of(LocalizationTable.Tutorials, key, variables);
    public static string Features(string key, params (string, object?)[] variables) => Of(LocalizationTable.Features, key, variables);

    /// <summary>
    /// A missing key doesn't throw: the caller gets a message naming key and table, which would
    /// then be shown to the player.
    /// </summary>
    private static string Of(LocalizationTable table, string key, (string, object?)[] variables) =>
        LanguageController.GetLocalizedString(table, key, variables);
}
