/*
 * Builds the JSON contracts of the listed types ahead of their first use. The public WarmUp starts
 * two thread pool tasks, one for each contract resolver, and returns a task that ends when both
 * have ended. Each runs the private WarmUp, which walks from the given types to the types they
 * contain.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace Zimoweave;

/// <summary>
/// Prepares the JSON serializer for all classes that are read or written. Each class takes long the first time, so this
/// is done on other threads while the window is being created.
/// </summary>
public static class Serializers
{
    /// <summary>
    /// Contracts resolved by one resolver don't fill the cache of another, so saved records and all
    /// other types are warmed up separately. An exception in either task shows only when the
    /// returned task is awaited.
    /// </summary>
    public static Task WarmUp() => Task.WhenAll(
        Task.Run(() => WarmUp(RecordText.Contracts, Subclasses.Of<SaveData>())),
        Task.Run(() => WarmUp(JsonSerializer.CreateDefault().ContractResolver,
        [
            typeof(EventConfigData), .. Subclasses.Of<ZimoEventConfig>(), typeof(ChapterModel), typeof(LevelModel),
            typeof(Dictionary<string, List<string>>), typeof(QueuedPopup[]), typeof(List<Reward>),
            typeof(ABTestData), typeof(RemoteConfigData), typeof(NewUserCohortPlayerData), typeof(DebugSettings),
            typeof(TutorialSettings), typeof(LevelDifficultyList), typeof(GameConstants.Settings),
            typeof(AchievementsSettings.Table), typeof(DailyPrizeConfig.DailyPrizeSettings), typeof(AvatarConfig),
            typeof(List<TileSet>), typeof(List<Scenery>), typeof(CosmeticsSave.Selection),
            typeof(List<Dictionary<string, ZimoDynamoDBDocument>>), typeof(ABTestCustomConditions),
            typeof(WebServiceController.CountryCodeResponse), typeof(RadizIvadureCurrencyTask), typeof(string[]),
            typeof(Dictionary<string, ProductData>),
            typeof(SeasonSkyColours), typeof(TrailOrnaments), typeof(List<WeatherEffect>),
            // Parts of records that are sent to the server separately.
            typeof(ChapterState), typeof(PlayerStats), typeof(LeaderboardPlayerStats), typeof(WinStreakRecord),
            typeof(List<Achievement>), typeof(List<BoosterEffect>), typeof(List<CosmeticStruct>),
            typeof(List<DailyQuestState>), typeof(List<MessageData>), typeof(List<PurchaseLogModel>),
            typeof(List<TutorialType>), typeof(Dictionary<EventName, List<int>>),
        ])));

    private static void WarmUp(IContractResolver resolver, IEnumerable<Type> types)
    {
        // Types may contain themselves or each other; without this set, the walk wouldn't end.
        HashSet<Type> visited = [];
        var pending = new Stack<Type?>(types);
        while (pending.TryPop(out var type))
        {
            // The type is null for a collection or dictionary that doesn't declare what it
            // contains.
            if (type == null || !visited.Add(type)) continue;
            // Dictionary<string, List<string>> leads to List<string>, and that to string, whose
            // contract matches no case, so the branch ends. Subclasses of a property's declared
            // type aren't found this way and must be listed.
            switch (resolver.ResolveContract(type))
            {
                case JsonObjectContract contract:
                    var properties = contract.Properties.Where(property => !property.Ignored);
                    foreach (var property in properties) pending.Push(property.PropertyType);
                    break;
                case JsonArrayContract contract:
                    pending.Push(contract.CollectionItemType);
                    break;
                case JsonDictionaryContract contract:
                    pending.Push(contract.DictionaryValueType);
                    break;
            }
        }
    }
}
