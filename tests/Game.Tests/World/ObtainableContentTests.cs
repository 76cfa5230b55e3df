using System.Text.RegularExpressions;
using Newtonsoft.Json.Linq;

public sealed class ObtainableContentTests : WorldTestBase
{
    /// <summary>
    /// Whatever the game contains is worth nothing if the server never hands it out. Four years bring everything that
    /// comes in turn, and each feast on different days of the week.
    /// </summary>
    [Fact]
    public void Everything_in_the_game_can_be_obtained_within_four_years()
    {
        SendRequest(Web.GetConfig());
        var runs = ListCalendarRuns(weeks: 4 * 52 + 2, weekStep: 2);
        JArray allRuns = [.. runs.Values];
        object[] missing =
        [
            .. AvatarConfig.All.Where(avatar => avatar.price > 0).Select(avatar => avatar.avatarType)
                .Except(ListAvatars(allRuns)),
            // only events use these two looks
            .. CosmeticIds.Except(["Lava", "Nonstop"]).Where(IsNotIn(allRuns)),
            .. Enum.GetValues<RavudadePetType>().Select(pet => $"{pet}").Except(ListValues("$..petType")),
            .. new[]
            {
                Consumable.Energy, Consumable.Coin, Consumable.BoosterShovel, Consumable.BoosterRocket,
                Consumable.BoosterPaint, Consumable.TimeLimitedBooster, Consumable.StoryPictureTicket,
                Consumable.jigsaw_pack_common, Consumable.jigsaw_pack_rare, Consumable.jigsaw_pack_epic,
                Consumable.jigsaw_joker,
            }.Where(kind => !ListValues("$..type").Concat(ListValues("$..rewardType")).Contains($"{(int)kind}")),
            .. MissingVariants("BuyOneGetOneFree", 4), .. MissingVariants("BiggerBetter", 3),
            .. MissingVariants("ChainOffer", 2),
            .. new[] { "Ravudade", "ZimoClash" }.Where(kind => !runs.Any(run => run.Key.Kind == kind
                && (int?)run.Value["CustomConditions"]!["TeaserLevelsBefore"] > 0)).Select(kind => kind + " early"),
            .. ConfigVariables.TimedLevelKillswitch ? new[] { "timed levels" } : [],
        ];
        Assert.True(missing.Length == 0, "Nobody gets " + string.Join(", ", missing));
        Assert.Equal(6, runs.Where(run => run.Key.Kind == "RadizIvadure").Select(HarvestThemeOf).Distinct().Count());

        IEnumerable<string> ListValues(string path) => allRuns.SelectTokens(path).Select(value => $"{value}");
        IEnumerable<string> MissingVariants(string sale, int count) => Enumerable.Range(0, count)
            .Except(runs.Where(run => run.Key.Kind == sale).Select(run => (int?)run.Value["variant"] ?? 0))
            .Select(variant => $"{sale} {variant}");
    }

    /// <summary>
    /// Each of these events shows a popup after every level. If two of them ran together, two popups would come. Extra
    /// runs on feast days count as well.
    /// </summary>
    [Fact]
    public void Events_with_a_popup_after_each_level_never_overlap()
    {
        string[] kinds = ["RaceEvent", "RadizIvadure", "LavaEvent", "DavurezizEzir"];
        var dates = ListCalendarRuns(weeks: 52, weekStep: 2).Where(run => kinds.Contains(run.Key.Kind))
            .Select(run => (run.Key.Kind, From: (DateTime)run.Value["CustomConditions"]!["DateStart"]!,
                To: (DateTime)run.Value["CustomConditions"]!["DateEnd"]!)).OrderBy(run => run.From).ToArray();
        Assert.DoesNotContain(dates.Zip(dates.Skip(1)), pair => pair.Second.From < pair.First.To);
    }

    /// <summary>
    /// Such an event has to know how much a player plays, by the last days or the last weeks. Otherwise everybody would
    /// meet the weakest rivals.
    /// </summary>
    [Fact]
    public void Events_with_rivals_of_several_strengths_know_how_to_match_them()
    {
        var boards = JObject.Parse(App.Assets.ReadText("world/boards.json")!);
        var byRuns = JObject.Parse(App.Assets.ReadText("world/documents.json")!)
            .SelectTokens("MatchmakingConfig.Events[*].Event");
        var byDays = JArray.Parse(App.Assets.ReadText("world/calendar.json")!)
            .Where(line => line.SelectToken("config.CategoryConditions") != null).Select(line => line["kind"]);
        Assert.Empty(boards.Properties()
            .Where(board => board.Value["WinsPerDay"]!.Count() > 1 && board.Value["ByWeeks"] == null)
            .Select(board => board.Name).Except(["other", .. byRuns.Concat(byDays).Select(kind => $"{kind}")]));
    }

    private static IEnumerable<AvatarType> ListAvatars(JArray runs) =>
        runs.SelectTokens($"$..[?(@.type == {(int)Consumable.Avatar})].amount")
            .Concat(runs.SelectTokens("$..avatarType")).Concat(runs.SelectTokens("$..petGhostAvatar"))
            .Select(avatar => (AvatarType)(int)avatar)
            .Concat(runs.SelectTokens("$..AvatarPool[*]").Select(avatar => Enum.Parse<AvatarType>($"{avatar}")));

    /// <summary>All tile sets and places to play in.</summary>
    private IEnumerable<string> CosmeticIds => new[] { "Tiles", "Themes" }.SelectMany(list =>
        Regex.Matches(File.ReadAllText(App.Assets.PathOf($"Cosmetics/{list}.json")), "(?<=\"id\": \")[^\"]+"))
        .Select(id => id.Value);

    /// <summary>True for a look that neither the calendar nor a place on the map gives.</summary>
    private static Func<string, bool> IsNotIn(JArray runs)
    {
        var places = Player.ChapterModelCache.Values.SelectMany(chapter => chapter.missions)
            .SelectMany(place => place.missionRewards).Select(reward => reward.descriptionData).ToHashSet();
        string text = runs.ToString();
        return cosmeticId => !places.Contains(cosmeticId) && !text.Contains($"\"{cosmeticId}\"");
    }

    /// <summary>The look of a harvest, which changes with the season.</summary>
    private HarvestTheme HarvestThemeOf(KeyValuePair<(string Kind, int Version), JObject> run)
    {
        Now = (DateTime)run.Value["CustomConditions"]!["DateStart"]! + TimeSpan.FromHours(12);
        var season =
            JObject.Parse((string)JObject.Parse(World.HandleRequest("core/settings", "")!)["currentSeasonality"]!);
        SkinableResourceProvider.ActiveSeasonality = season.ToObject<SeasonalitySave>()!.ServerSeasonality();
        return HarvestTheme.Current;
    }
}
