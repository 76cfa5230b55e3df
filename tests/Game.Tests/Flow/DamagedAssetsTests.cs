public class DamagedAssetsTests
{
    [Theory]
    [InlineData("Chapters/Configs/Chapter1", 9), InlineData("Chapters/Configs/Chapter2", 40)]
    [InlineData("Chapters/Configs/Chapter3", 40), InlineData("Chapters/Configs/Chapter16", 499)]
    [InlineData("Cosmetics/Themes", 40), InlineData("Cosmetics/Tiles", 40)]
    public void A_damaged_asset_file_is_logged_and_the_map_still_opens(string file, int level)
    {
        string assets = CopyWith(file + ".json", "[{ \"id\": ");
        Log.RecentLines.Clear();
        using var host = new HeadlessHost(new App(assets, seed: 1));
        var player = Player;
        player.AcceptTC();
        player.SetLevelAndChapter(level, showUpgradeAnimation: false);
        ZimoweaveGame.Start(host.App);
        Assert.True(host.RunUntil(() => ZimoSceneManager.Instance.IsActiveScene(Scenes.LevelSelect)
            && host.App.Root.Find<ScreenTransitionFader>() is not { IsClosed: true }, 20));
        host.Run(2);
        Assert.NotEmpty(host.App.Root.All<MissionObject>());
        Assert.Equal(("Default", "Default"),
            (CosmeticLoader.GetThemeTiles("gone").id, CosmeticLoader.GetThemePreview("gone").id));
        Assert.Contains(Log.RecentLines, line => line.Contains(file));
        Game.StartLevel(player.GetCurrentLevel());
        Assert.NotNull(Game.LevelModel);
    }

    /// <summary>Makes a folder with the game's own files, in which one file holds this text.</summary>
    internal static string CopyWith(string file, string text)
    {
        string from = Files.FindAssets(), to = Files.NewTempFolder(), damaged = file.Split('/')[0];
        Directory.CreateDirectory(to);
        foreach (string folder in Directory.GetDirectories(from).Where(f => Path.GetFileName(f) != damaged))
            Directory.CreateSymbolicLink(Path.Combine(to, Path.GetFileName(folder)), folder);
        foreach (string one in Directory.GetFiles(Path.Combine(from, damaged), "*", SearchOption.AllDirectories))
        {
            string copy = Path.Combine(to, Path.GetRelativePath(from, one));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(one, copy);
        }
        File.WriteAllText(Path.Combine(to, file), text);
        return to;
    }
}
