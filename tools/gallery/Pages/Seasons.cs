namespace Zimoweave.Gallery;

/// <summary>The map in every season, and what Zimo wears.</summary>
public sealed class Seasons : Page
{
    private static readonly ZimoPose[] poses =
        [ZimoPose.Stand, ZimoPose.Cheer, ZimoPose.Sorry, ZimoPose.Point, ZimoPose.Sleep, ZimoPose.Wave];

    public Seasons()
    {
        Show("gifts of seasons", () => new Backdrop
        {
            Layout = Layout.Grid(4, 20), Children = [.. Enum.GetValues<ActiveSeasonality>().Select(season =>
            {
                SkinableResourceProvider.ActiveSeasonality = season;
                return RewardBoxSkin.OfSeason(240);
            })],
        });
        foreach (var season in Enum.GetValues<ActiveSeasonality>())
        {
            Play($"season {season}", host =>
            {
                SkinableResourceProvider.ActiveSeasonality = season;
                Player.SetLevelAndChapter(30 + 32 * ((int)season % 5), false);
                Player.Settings.claimedInstagramFollowReward = true;
                ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
                host.Run(4);
            });
            Play($"title {season}", host =>
            {
                var save = Player.SeasonalitySave;
                save.skin = season;
                save.startDate = DateTime.MinValue;
                save.endDate = DateTime.MaxValue;
                ZimoweaveGame.Start(host.App);
                host.RunUntil(() => SkinableResourceProvider.ActiveSeasonality == season, 9);
                host.Run(1.6f);
            });
            Play($"wear {season}", host =>
            {
                SkinableResourceProvider.ActiveSeasonality = season;
                host.App.Root.Add(new Backdrop());
                host.App.Root.Add(new Node
                {
                    Layout = Layout.Grid(2, 20), Children = [.. poses.Select(pose => new Zimo(500, pose))],
                });
                host.Run(1);
            });
        }
    }
}
