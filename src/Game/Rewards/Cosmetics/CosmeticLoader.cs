namespace Zimoweave;

/// <summary>Finds tile sets and board themes by their ids. An unknown id gives the default look.</summary>
public static class CosmeticLoader
{
    private sealed class Assets
    {
        public readonly Dictionary<string, TileSet> Tiles = Read("Cosmetics/Tiles", t => t.id, defaultTiles);
        public readonly Dictionary<string, Scenery> Themes = Read("Cosmetics/Themes", t => t.id, defaultTheme);

        private static Dictionary<string, T> Read<T>(string path, Func<T, string> id, T defaultItem) =>
            (ChapterAssets.Read<List<T>>(path) ?? []).Prepend(defaultItem).DistinctBy(id).ToDictionary(id);
    }

    // The default looks are defined here, so that the game still works if the files are damaged.
    private static readonly TileSet defaultTiles = new(CosmeticsSave.Default, ["#6FB0FF", "#3D7BF0"], emblem: null);
    private static readonly Scenery defaultTheme = new(CosmeticsSave.Default, "meadow", "58B7F0 9BDCFA E3F6FB FFF1D6",
        "C9EEC0 9EDDA6", "A6E19B 6CC68A", "FFFFFF", "isle-1-5 isle-2-5", "tree#74CE74#FFD564 sunflower mushroom",
        "tree#FFB3CB#FF7FA0 mushroom hedgehog", "cloud cloud cloud");

    private static CosmeticsSave Cosmetics => Player.CosmeticsSave;

    public static bool HasTiles(string? id) => App.Get<Assets>().Tiles.ContainsKey(id ?? "");
    public static bool HasTheme(string? id) => App.Get<Assets>().Themes.ContainsKey(id ?? "");

    public static TileSet GetThemeTiles(string tileSet) => FindOrDefault(App.Get<Assets>().Tiles, tileSet);
    /// <summary>Returns a theme. The default theme changes with the season.</summary>
    public static Scenery GetThemePreview(string theme)
    {
        var found = FindOrDefault(App.Get<Assets>().Themes, theme);
        if (found.id != CosmeticsSave.Default) return found;
        return SkinableResourceProvider.AssetFetch<Scenery>("scenery") ?? found;
    }

    public static TileSet SelectedTiles => GetThemeTiles(Cosmetics.cosmeticTile);
    public static Scenery SelectedTheme => GetThemePreview(Cosmetics.cosmeticTheme);
    public static TileSet LevelTiles => GetThemeTiles(Cosmetics.TileInLevel);
    /// <summary>The scenery behind the board. The endless mode and the lava event have their own.</summary>
    public static Scenery LevelScenery
    {
        get
        {
            if (Game.IsEndlessMode) return GetThemePreview("Nonstop");
            bool isLavaLevel = !Game.IsTutorial && EventsManager.Get<LavaEventController>().LoadLavaGameSkin;
            return GetThemePreview(isLavaLevel ? "Lava" : Cosmetics.ThemeInLevel);
        }
    }
    /// <summary>The scenery of levels against the clock, which are never part of a run over the lava.</summary>
    public static Scenery TimedScenery => GetThemePreview(Cosmetics.ThemeInLevel);

    private static T FindOrDefault<T>(Dictionary<string, T> items, string? id) =>
        items.GetValueOrDefault(id ?? "") ?? items[CosmeticsSave.Default];
}
