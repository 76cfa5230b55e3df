namespace Zimoweave;

/// <summary>Finds the tile sets and board themes by their ids. What isn't there looks like the game's own.</summary>
public static class CosmeticLoader
{
    private sealed class Assets
    {
        public readonly Dictionary<string, TileSet> Tiles = Read<TileSet>("Cosmetics/Tiles", t => t.id);
        public readonly Dictionary<string, Scenery> Themes = Read<Scenery>("Cosmetics/Themes", t => t.id);

        private static Dictionary<string, T> Read<T>(string path, Func<T, string> id) =>
            (ChapterAssets.Read<List<T>>(path) ?? []).ToDictionary(id);
    }

    private static CosmeticsSave Save => GameManager.Instance.playerInfo.CosmeticsSave;

    public static TileSet GetThemeTiles(string tileSet) => Of(App.One<Assets>().Tiles, tileSet);
    /// <summary>The game's own theme changes with the season.</summary>
    public static Scenery GetThemePreview(string theme)
    {
        var found = Of(App.One<Assets>().Themes, theme);
        if (found.id != CosmeticsSave.Default) return found;
        return SkinableResourceProvider.AssetFetch<Scenery>("scenery") ?? found;
    }

    public static TileSet SelectedTiles => GetThemeTiles(Save.cosmeticTile);
    public static Scenery SelectedTheme => GetThemePreview(Save.cosmeticTheme);

    private static T Of<T>(Dictionary<string, T> all, string? id) =>
        all.GetValueOrDefault(id ?? "") ?? all[CosmeticsSave.Default];
}
