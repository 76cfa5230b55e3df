namespace Zimoweave;

/// <summary>Collects what the support team sees of the player's game beside each conversation.</summary>
public static class SupportIssueFields
{
    /// <summary>
    /// Returns the "custom issue fields". Each has a type: date, n (number), b (yes or no), sl (a line of text), or dd
    /// (one of several choices). The first five are sample values, the same for every player.
    /// </summary>
    public static Dictionary<string, Dictionary<string, string>> GetCifs()
    {
        var levels = LoadLevels();
        (string Key, string Type, string Value)[] fields =
        [
            ("joining_date", "date", "1505927361535"),
            ("stock_level", "n", "1505"),
            ("employee_name", "sl", "Zimo"),
            ("is_pro", "b", "true"),
            ("orientation", "sl", "portrait"),
            ("current_level_zimo", "sl", $"{Game.currentLevel + 1}"),
            ("last_level_played_zimo", "sl", $"{Game.currentLevel}"),
            ("level_type_zimo", "dd", $"{Game.levelStats.levelType}"),
            ("game_mode_zimo1", "dd", Game.LastGameModePlayed),
            ("level_ingredient_zimo", "sl", string.Join(", ", levels.SelectMany(level => level.GetIngredients()))),
            ("level_boss_zimo", "sl", string.Join(", ", levels.SelectMany(level => level.GetBosses()))),
            ("no_mistake_zimo", "b", Game.LevelModel?.IsNoMistake == true ? "true" : "false"),
            ("segmentation_zimo", "n", $"{Player.SegmentationLevel}"),
            ("unique_id_zimo", "sl", Player.UniqueID ?? ""),
        ];
        return fields.ToDictionary(field => field.Key,
            field => new Dictionary<string, string> { ["type"] = field.Type, ["value"] = field.Value });
    }

    /// <summary>Returns the loaded level or, if it has several layers, all of them.</summary>
    private static List<LevelModel> LoadLevels() => Game.LevelModel switch
    {
        null => [],
        { levelType: LevelType.Multilayered } => MultilayerComponent.LoadLayers(Game.CurrentContentLevel),
        var level => [level],
    };
}
