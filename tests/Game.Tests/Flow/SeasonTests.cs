public class SeasonTests : GameTest
{
    public SeasonTests() => Now = new(2026, 12, 22, 12, 0, 0, DateTimeKind.Utc);

    [Theory]
    [InlineData(-1, 1, 0, ActiveSeasonality.Christmas)]
    [InlineData(0, 1, 0, ActiveSeasonality.Standard)]           // the moment of the start is not yet in it
    [InlineData(-2, -1, 0, ActiveSeasonality.Standard)]
    [InlineData(-1, 1, 999999, ActiveSeasonality.Standard)]
    public void A_season_shows_in_its_days_and_from_its_version_on(int from, int to, int version,
        ActiveSeasonality expected)
    {
        var save = new SeasonalitySave
        {
            skin = ActiveSeasonality.Christmas, startDate = Now.AddDays(from), endDate = Now.AddDays(to),
            minVersion = version,
        };
        Assert.Equal(expected, save.ServerSeasonality());
    }

    [Fact]
    public void What_a_season_doesnt_name_stays_as_it_is()
    {
        SkinableResourceProvider.ActiveSeasonality = ActiveSeasonality.Christmas;
        Assert.Equal(("snowman", "trophy"), (SkinableResourceProvider.Icon("desert-island"),
            SkinableResourceProvider.Icon("trophy")));
        Assert.Equal(("rewards_christmas", "play"), (Key("rewards"), Key("play")));
        Assert.Equal(("Christmas", "Beach"), (CosmeticLoader.GetThemePreview("Default").id,
            CosmeticLoader.GetThemePreview("Beach").id));
        ((Dictionary<string, string>)LanguageController.Instance.Table(Language.German, LocalizationTable.Misc).Texts)
            .Remove("welcome_christmas");
        LanguageController.Instance.ChangeLanguage(Language.German);            // no English words among German ones
        Assert.Equal("welcome", Key("welcome"));
        SkinableResourceProvider.ActiveSeasonality = ActiveSeasonality.Standard;
        Assert.Equal(("rewards", "Default"), (Key("rewards"), CosmeticLoader.GetThemePreview("Default").id));
        static string Key(string key) => SkinableResourceProvider.TextKey(LocalizationTable.Misc, key);
    }

    [Fact]
    public void Zimo_greets_once_in_a_season_and_beside_the_buttons_of_the_map()
    {
        var said = Visit()!;
        Assert.InRange(said.Bounds.Left, 170, App.Extent.X - 170 - said.Extent.X);
        StartAgain();
        Assert.Null(Visit());

        SpeechBubble? Visit()
        {
            Player.SetLevelAndChapter(40, false);
            SkinableResourceProvider.ActiveSeasonality = ActiveSeasonality.Christmas;
            ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
            CloseWhatWaits();
            Host.Run(1);
            return App.Root.Find<SpeechBubble>();
        }
    }
}
