/*
 * Opens the same level 30 under each listed theme and then in each season, so that the
 * surroundings are what differs between pictures. The theme or season is set before OpenLevel, so
 * it is in force when the level is built. Seasons come from the enum and follow it by themselves,
 * while a new theme has to be added to the list by hand.
 */
namespace Zimoweave.Gallery;

/// <summary>The backgrounds of levels, for each theme and each season.</summary>
public sealed class LevelBackgrounds : Page
{
    private static readonly string[] themes =
    [
        CosmeticsSave.Default, "Evening", "Beach", "Snow", "ZuzaZovav", "Lava", "Harbour", "Greenhouse", "Kitchen",
        "Reef", "SnowFair", "Fireside", "SeasonPassKaraoke", "SeasonPassSubmarine", "SeasonPassFarming",
        "SeasonPassHalloween", "SeasonPassEgypt", "SeasonPassValentines",
        "SeasonPassSpring", "SeasonPassCookoff", "SeasonPassBeach", "SeasonPassAutumn", "SeasonPassArcade",
        "SeasonPassChristmas", "Toyshop", "WinterWood",
    ];

    public LevelBackgrounds()
    {
        foreach (string theme in themes)
            Play($"place {theme}", host =>
            {
                Player.CosmeticsSave.cosmeticTheme = theme;
                OpenLevel(host, 30);
                host.Run(1.5f);
            });
        foreach (var season in Enum.GetValues<ActiveSeasonality>())
            Play($"place in {season}", host =>
            {
                SkinableResourceProvider.ActiveSeasonality = season;
                OpenLevel(host, 30);
                host.Run(1.5f);
            });
    }
}
