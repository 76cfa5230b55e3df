public class DamagedAssetsTests
{
    [Theory]
    [InlineData("Chapters/Configs/Chapter1", 9), InlineData("Chapters/Configs/Chapter2", 40)]
    [InlineData("Chapters/Configs/Chapter3", 40), InlineData("Chapters/Configs/Chapter16", 499)]
    [InlineData("Cosmetics/Themes", 40), InlineData("Cosmetics/Tiles", 40)]
    public void A_damaged_asset_file_is_logged_and_the_map_still_opens(string file, int level)
    {
        string assets = CopyAssetsWith(file + ".json", "[{ \"id\": ");
        Log.RecentLines.Clear();
        using var host = new HeadlessHost(new App(assets, seed: 1));
        var player = Player;
        player.AcceptTC();
        player.SetLevelAndChapter(level, showUpgradeAnimation: false);
        ZimoweaveGame.Start(host.App);
        Assert.True(host.RunUntil(() => ZimoSceneManager.Instance.IsActiveScene(Scenes.LevelSelect)
            && host.App.Root.Find<ScreenTransitionFader>() is not { CoversScreen: true }, 20));
        host.Run(2);
        Assert.NotEmpty(host.App.Root.All<MissionObject>());
        Assert.Equal(("Default", "Default"),
            (CosmeticLoader.GetThemeTiles("gone").id, CosmeticLoader.GetThemePreview("gone").id));
        Assert.Contains(Log.RecentLines, line => line.Contains(file));
        Game.StartLevel(player.GetCurrentLevel());
        Assert.NotNull(Game.LevelModel);
    }

    /// <summary>Makes a folder with the game's own files, in which one file holds this text.</summary>
    internal static string CopyAssetsWith(string file, string text)
    {
        string source = Files.FindAssets(), copyFolder = Files.NewTempFolder(), damagedFolder = file.Split('/')[0];
        Directory.CreateDirectory(copyFolder);
        foreach (string folder in Directory.GetDirectories(source).Where(f => Path.GetFileName(f) != damagedFolder))
            Directory.CreateSymbolicLink(Path.Combine(copyFolder, Path.GetFileName(folder)), folder);
        foreach (string one in Directory.GetFiles(Path.Combine(source, damagedFolder), "*",
            SearchOption.AllDirectories))
        {
            string copy = Path.Combine(copyFolder, Path.GetRelativePath(source, one));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(one, copy);
        }
        File.WriteAllText(Path.Combine(copyFolder, file), text);
        return copyFolder;
    }
}
