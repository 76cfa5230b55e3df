using Newtonsoft.Json.Linq;

public sealed class SeasonCalendarTests : WorldTestBase
{
    /// <summary>How often a season pass, the sweets and the pet come in a year: every four weeks.</summary>
    private const int RunsPerYear = 13;

    /// <summary>The season that the game shows on a certain day, all the way from the server's calendar.</summary>
    [Theory]
    [InlineData("2026-12-24", ActiveSeasonality.Christmas), InlineData("2026-10-31", ActiveSeasonality.Halloween)]
    [InlineData("2026-12-31", ActiveSeasonality.NewYear), InlineData("2028-01-01", ActiveSeasonality.NewYear)]
    [InlineData("2027-03-28", ActiveSeasonality.Easter), InlineData("2038-04-25", ActiveSeasonality.Easter)]
    [InlineData("2027-02-06", ActiveSeasonality.ChineseNewYear), InlineData("2027-02-09", ActiveSeasonality.MardiGras)]
    [InlineData("2026-11-26", ActiveSeasonality.Thanksgiving), InlineData("2027-02-14", ActiveSeasonality.Valentines)]
    [InlineData("2028-07-20", ActiveSeasonality.Olympics), InlineData("2027-07-20", ActiveSeasonality.Cookoff)]
    [InlineData("2026-11-12", ActiveSeasonality.Standard), InlineData("2027-05-20", ActiveSeasonality.Standard)]
    [InlineData("2150-05-05", ActiveSeasonality.NewYear)]  // the game's clock stops at 31 December 2099
    public void The_server_names_the_right_season_for_each_day(string day, ActiveSeasonality expected)
    {
        Now = DateTime.SpecifyKind(DateTime.Parse(day), DateTimeKind.Utc).AddHours(15);
        SendRequest(Web.GetConfig());
        Assert.Equal(expected, Player.SeasonalitySave.ServerSeasonality());
    }

    /// <summary>
    /// The season pass and the sweets have a look that fits the time of year, and the pass gives looks of the same
    /// kind.
    /// </summary>
    [Theory]
    [InlineData("2026-12-24", "SnowFair", "SeasonPassChristmas")]
    [InlineData("2027-12-24", "SnowFair", "SeasonPassChristmas")]
    [InlineData("2027-07-20", "Beach", "SeasonPassBeach")]
    public void Season_pass_cosmetics_fit_the_time_of_year(string day, string theme, string reward)
    {
        Now = DateTime.SpecifyKind(DateTime.Parse(day), DateTimeKind.Utc);
        SendRequest(Web.GetLiveEvents());
        var pass = EventsManager.Get<SeasonPassController>();
        pass.UpdateRun();
        Assert.Equal(theme, pass.Look.Theme);
        Assert.Contains(pass.PossibleRewards, prize => prize.descriptionData == reward);
        var sweets = EventsManager.Get<SeasonalCollectionEventController>();
        sweets.UpdateRun();
        Assert.Equal(theme, sweets.Look.Theme);
    }

    /// <summary>
    /// The server names the events of the next six weeks. On a computer that only sleeps, the game never starts again,
    /// and still has to ask for later ones.
    /// </summary>
    /// <param name="keepsFocus">True if the game was in front all the time, so that only the mouse tells of the
    /// player.</param>
    [Theory, InlineData(false), InlineData(true)]
    public void A_game_that_is_never_closed_still_loads_new_events(bool keepsFocus)
    {
        StartOnMap(120);
        int requests = 0;
        World.Line.Asked += path => requests += path == "core/liveEvents" ? 1 : 0;
        foreach (int days in new[] { 0, 60, 0 })
        {
            Now = Now.AddDays(days);
            App.DeviceSleepTime += TimeSpan.FromDays(days).TotalSeconds;
            App.SetFocus(keepsFocus);
            Host.Step();
            App.SetFocus(true);
            App.Input.Wheel(default, 0);
            Host.Run(1);
        }
        Assert.Equal(1, requests);
        var pass = EventsManager.Get<SeasonPassController>();
        Assert.Contains(pass.AnnouncedConfigs,
            config => config.CustomConditions!.DateStart < Now && config.CustomConditions.DateEnd > Now);
    }

    /// <summary>Even a player who has won everything so far must win something new.</summary>
    [Fact]
    public void Every_season_pet_and_advent_calendar_gives_its_own_cosmetics()
    {
        var runs = ListCalendarRuns(weeks: 110);
        string[] passes = ListRewards("SeasonPassNewVersion", RunsPerYear, "$.Rewards..Value"),
            pets = ListRewards("Ravudade", 2 * RunsPerYear,
                $"$.milestones..[?(@.type == {(int)Consumable.Avatar})].amount"),
            calendars = ListRewards("AdventCalendar", 2, "$.FinalDoorReward.descriptionData"),
            others = [.. calendars, .. ListRewards("Jigsaw", 6, "$.boardGrandReward..descriptionData"),
                .. Player.ChapterModelCache.Values.SelectMany(chapter => chapter.missions)
                    .SelectMany(mission => mission.missionRewards)
                .Select(reward => reward.descriptionData)];
        Assert.Equal(3 * RunsPerYear, passes.Length);  // each pass has three looks
        Assert.Equal(12, pets.Length);  // the avatars of the pet repeat after twelve runs
        Assert.Equal(2, calendars.Length);  // one in each year
        string[] sweets = ListRewards("SeasonalCollectionEvent", 2 * RunsPerYear, "$.FinalReward.amount");
        Assert.Equal(2 * RunsPerYear, sweets.Length);
        Assert.Empty(passes.Intersect(others));
        Assert.All(passes.Concat(calendars), look =>
            Assert.True(CosmeticLoader.HasTheme(look) || CosmeticLoader.HasTiles(look), look));

        string[] ListRewards(string kind, int count, string jsonPath) => [.. runs.Where(run => run.Key.Kind == kind)
            .OrderBy(run => run.Key.Version).Take(count).SelectMany(run => run.Value.SelectTokens(jsonPath))
            .Select(look => $"{look}").Distinct()];
    }

    /// <summary>
    /// Sweets count only until the season ends. Every event that promises sweets must have paid them by then.
    /// </summary>
    [Fact]
    public void Season_rewards_can_be_won_in_time_and_avatars_do_not_repeat_in_a_year()
    {
        var runs = ListCalendarRuns(weeks: 60);
        List<int> avatars = [];
        var seasons = runs.Where(run => run.Key.Kind == "SeasonalCollectionEvent").Skip(1).Take(RunsPerYear);
        foreach (var (key, season) in seasons)
        {
            var (begin, end) = Dates(season);
            foreach (var source in season["Sources"]!)
            {
                var name = CollectionSourceKind.Of(CollectionSourceKind.Parse((string?)source["EventName"])).Event;
                Assert.Contains(runs, run => run.Key.Kind.Replace("NewVersion", "") == $"{name}"
                    && Dates(run.Value).End is var eventEnd && begin < eventEnd && eventEnd <= end);
            }
            avatars.Add((int)season["FinalReward"]!["amount"]!);
            avatars.AddRange(runs[("SeasonPassNewVersion", key.Version)].SelectTokens("$.Rewards..classicRewards[*]")
                .Where(one => (int)one["type"]! == (int)Consumable.Avatar).Select(one => (int)one["amount"]!));
        }
        // Each season has one avatar for the sweets and three in the season pass.
        Assert.Equal(4 * RunsPerYear, avatars.Distinct().Count());
        Assert.All(avatars, avatar => Assert.NotNull(AvatarConfig.Find((AvatarType)avatar)));

        static (DateTime Begin, DateTime End) Dates(JObject run) =>
            ((DateTime)run["CustomConditions"]!["DateStart"]!, (DateTime)run["CustomConditions"]!["DateEnd"]!);
    }

    /// <summary>
    /// Each season comes at least once within four years, and has everything with which the game is decorated.
    /// </summary>
    [Fact]
    public void Every_season_occurs_and_has_all_its_decorations()
    {
        var seen = new HashSet<ActiveSeasonality>();
        for (int day = 0; day < 4 * 366; day++, Now = Now.AddDays(1))
        {
            string text = (string)JObject.Parse(World.HandleRequest("core/settings", "")!)["currentSeasonality"]!;
            seen.Add(JObject.Parse(text).ToObject<SeasonalitySave>()!.ServerSeasonality());
        }
        Assert.Equal(Enum.GetValues<ActiveSeasonality>().Length, seen.Count);
        foreach (var season in seen.Where(season => season != ActiveSeasonality.Standard))
        {
            SkinableResourceProvider.ActiveSeasonality = season;
            Assert.True(Hats.Has(SkinableResourceProvider.AssetFetch<string>("hat")!), $"{season}");
            Assert.Equal($"{season}", CosmeticLoader.GetThemePreview("Default").id);
            App.Root.ReplaceChildren(new SeasonWeather(), new Zimo(200), new IslandView(Island.Of((int)season)));
            Host.Run(.3f);
            Assert.NotEmpty(App.Root.Find<SeasonWeather>()!.Children);
        }
        Assert.DoesNotContain(Log.RecentLines, line => line.Contains("no icon"));
    }
}
