/// <summary>
/// Checks what a season changes: icons, texts, themes, the greeting on the map and the loading
/// screen. The constructor sets the clock to a day in December, and the dates of the first test are
/// counted from there. The other tests don't go through dates; they set
/// SkinableResourceProvider.ActiveSeasonality, on which the lookups depend. VisitMap does so too,
/// then loads the map and returns Zimo's speech bubble, or null if he says nothing.
/// </summary>
public class SeasonTests : GameTestBase
{
    public SeasonTests() => Now = new(2026, 12, 22, 12, 0, 0, DateTimeKind.Utc);

    /// <summary>
    /// The first two numbers are days from Now: -1 and 1 reach from yesterday to tomorrow, while -2
    /// and -1 were over yesterday. The last row has fitting dates, but a minimum version that the
    /// game doesn't reach.
    /// </summary>
    [Theory]
    [InlineData(-1, 1, 0, ActiveSeasonality.Christmas)]
    [InlineData(0, 1, 0, ActiveSeasonality.Standard)]  // the moment of the start doesn't belong to the season yet
    [InlineData(-2, -1, 0, ActiveSeasonality.Standard)]
    [InlineData(-1, 1, 999999, ActiveSeasonality.Standard)]
    public void A_season_is_shown_only_within_its_dates_and_from_its_minimum_version(int from, int to, int version,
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
    public void Assets_and_texts_without_a_seasonal_variant_stay_the_usual_ones()
    {
        SkinableResourceProvider.ActiveSeasonality = ActiveSeasonality.Christmas;
        // The island has a variant for Christmas and the trophy has none, so the trophy's own name
        // comes back.
        Assert.Equal(("snowman", "trophy"), (SkinableResourceProvider.Icon("desert-island"),
            SkinableResourceProvider.Icon("trophy")));
        Assert.Equal(("rewards_christmas", "play"), (FindTextKey("rewards"), FindTextKey("play")));
        // The season replaces only the default theme here; another one, such as Beach, is left
        // alone.
        Assert.Equal(("Christmas", "Beach"), (CosmeticLoader.GetThemePreview("Default").id,
            CosmeticLoader.GetThemePreview("Beach").id));
        ((Dictionary<string, string>)LanguageController.Instance.Table(Language.German, LocalizationTable.Misc).Texts)
            .Remove("welcome_christmas");
        // without a German text for the season, the usual German one stays
        LanguageController.Instance.ChangeLanguage(Language.German);
        Assert.Equal("welcome", FindTextKey("welcome"));
        SkinableResourceProvider.ActiveSeasonality = ActiveSeasonality.Standard;
        Assert.Equal(("rewards", "Default"), (FindTextKey("rewards"), CosmeticLoader.GetThemePreview("Default").id));
        static string FindTextKey(string key) => SkinableResourceProvider.TextKey(LocalizationTable.Misc, key);
    }

    [Fact]
    public void Zimo_greets_once_per_season_without_covering_the_map_buttons()
    {
        var greeting = VisitMap(40)!;
        // Keeps 170 free on both sides. On a screen 1000 wide, a bubble of 300 may begin between
        // 170 and 530.
        Assert.InRange(greeting.Bounds.Left, 170, App.ScreenSize.X - 170 - greeting.ActualSize.X);
        QuitAndRestart();
        // The greeting must be remembered across the restart, or a second bubble would appear.
        Assert.Null(VisitMap(40));
    }

    /// <summary>
    /// An event's button that has made way for the place being built hangs nearer to the middle, where Zimo speaks.
    /// </summary>
    [Theory, InlineData(101), InlineData(301)]
    public void Zimo_does_not_speak_over_event_buttons_that_have_moved(int level)
    {
        // Offers and other events alternate, four of each, to crowd the rails.
        for (int i = 0; i < 8; i++) EventsManager.Instance.Add(new TestEvent(900 + i, isOffer: i % 2 == 0));
        var said = VisitMap(level)!;
        var buttons = App.Root.All<EventRail>().SelectMany(rail => rail.Children).ToArray();
        Assert.Equal(6, buttons.Length);
        // Without a button that has moved, the check for overlaps would miss the case it is meant
        // for.
        Assert.Contains(buttons, button => button.Offset != default);
        Assert.All(buttons.Concat(buttons.SelectMany(button => button.All<EventButtonTag>())),
            thing => Assert.False(thing.Bounds.IntersectsWith(said.Bounds)));
    }

    [Fact]
    public void The_loading_screen_keeps_one_horizon_when_the_window_changes()
    {
        App.Root.Add(new SplashPicture());
        SkinableResourceProvider.ActiveSeasonality = ActiveSeasonality.Halloween;
        // The picture is already there when the season changes, so it has to be told to load the
        // new skin. The step after this lays it out at the old size, before the window changes.
        SkinableResourceProvider.ForceLoadActiveSkin.Raise();
        Host.Step();
        App.Resize(1366, 768);
        Host.Step();
        float[] horizons = [.. App.Root.All<Sea>().Select(sea => sea.Horizon)];
        Assert.Equal(2, horizons.Length);
        Assert.Equal(horizons[0], horizons[1]);
    }

    private SpeechBubble? VisitMap(int level)
    {
        Player.SetLevelAndChapter(level, false);
        SkinableResourceProvider.ActiveSeasonality = ActiveSeasonality.Christmas;
        ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
        CloseMapPopups();
        Host.Run(1);
        return App.Root.Find<SpeechBubble>();
    }

    private sealed class TestEvent(int name, bool isOffer) : LiveEvent((EventName)name, "", "balloon")
    {
        /// <summary>
        /// Set once, when the event is created: a day after the clock of that moment.
        /// </summary>
        public override DateTime EndTime { get; } = App.Current.Clock().AddDays(1);
        public override bool IsOffer => isOffer;
        public override void UpdateRun() => EnableEvent();
        protected override void OnEnabled(Owner subscriptions) { }
    }
}
