/*
 * Turns a key and named values into a text in the player's language, with one method per table
 * that hands its table to Get. LanguageController reads a table's file at its first use and keeps
 * it for later calls. Until a language is set, texts come in English, the first value of Language.
 */
using Table = Zimoweave.LocalizationTable;

namespace Zimoweave;

/// <summary>The short way to a text: Text.Misc("no_energy"), Text.Levels("level", ("number", 12)).</summary>
public static class Text
{
    public static string Achievements(string key, params NamedValues values) => Get(Table.Achievements, key, values);
    public static string Boosters(string key, params NamedValues values) => Get(Table.Boosters, key, values);
    public static string Chapters(string key, params NamedValues values) => Get(Table.Chapters, key, values);
    public static string DailyGift(string key, params NamedValues values) => Get(Table.DailyGift, key, values);
    public static string Levels(string key, params NamedValues values) => Get(Table.Levels, key, values);
    public static string LiveOps(string key, params NamedValues values) => Get(Table.LiveOps, key, values);
    public static string Mechanics(string key, params NamedValues values) => Get(Table.Mechanics, key, values);
    /// <summary>
    /// Numbers.FormatDay splits "months_short" at single spaces and takes entry Month - 1, so that
    /// text needs twelve names in order, with March at index 2.
    /// </summary>
    public static string Misc(string key, params NamedValues values) => Get(Table.Misc, key, values);
    public static string Notifications(string key, params NamedValues values) => Get(Table.Notifications, key, values);
    public static string Quests(string key, params NamedValues values) => Get(Table.Quests, key, values);
    public static string Shop(string key, params NamedValues values) => Get(Table.Shop, key, values);
    public static string Tutorials(string key, params NamedValues values) => Get(Table.Tutorials, key, values);
    public static string Features(string key, params NamedValues values) => Get(Table.Features, key, values);

    /// <summary>
    /// Must run on the game's thread, since the lookup asks for LanguageController's instance.
    /// </summary>
    private static string Get(Table table, string key, NamedValues values) =>
        LanguageController.GetLocalizedString(table, key, values);
}
