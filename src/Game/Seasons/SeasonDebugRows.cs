/*
 * Adds a dropdown that overrides the active season. Its first entry, "Server", clears the override
 * and returns to the server's season.
 */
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
            // "Server" shifts the seasons by one: entry 2 is seasons[1], Halloween. The
            // preselected entry adds the 1 back.
            ActiveSeasonality? season = chosen == 0 ? null : seasons[chosen - 1];
            DebugTool.Instance.PersistentData.SetSeasonOverride(season);
            SkinableResourceProvider.ActiveSeasonality = season ?? Player.SeasonalitySave.ServerSeasonality();
            SkinableResourceProvider.ForceLoadActiveSkin.Raise();
        }, save.SeasonOverride is { } current ? Array.IndexOf(seasons, current) + 1 : 0);
    }
}
