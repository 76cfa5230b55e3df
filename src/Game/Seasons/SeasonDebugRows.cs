namespace Zimoweave;

/// <summary>Lets testers choose a season, which lasts until the game is started again.</summary>
public sealed class SeasonDebugRows : DebugRows
{
    public override void Fill(DebugPages pages)
    {
        var seasons = Enum.GetValues<ActiveSeasonality>();
        var save = SaveSystem.GetData<DebugSave>();
        pages.Dev.Dropdown(42, "Set Season", seasons.Select(season => $"{season}").Prepend("Server"), chosen =>
        {
            ActiveSeasonality? wish = chosen == 0 ? null : seasons[chosen - 1];
            DebugTool.Instance.PersistentData.SetSeasonOverride(wish);
            SkinableResourceProvider.ActiveSeasonality = wish ?? Player.SeasonalitySave.ServerSeasonality();
            SkinableResourceProvider.ForceLoadActiveSkin.Raise();
        }, save.SeasonOverride is { } now ? Array.IndexOf(seasons, now) + 1 : 0);
    }
}
