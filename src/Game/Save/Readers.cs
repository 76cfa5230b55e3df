/*
 * Resolves the JSON contracts of the saved records, the configurations and the server's answers
 * ahead of their first use, because a resolver keeps each contract that it has built. The public
 * Learn gathers the root types and starts three tasks; the private one walks from the roots to the
 * types of their members and entries.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace Zimoweave;

/// <summary>
/// Whoever reads or writes a text learns each class when it first meets one, and that takes long. So they learn while
/// the window is being made, on other threads.
/// </summary>
public static class Readers
{
    public static Task Learn()
    {
        // Without other default settings this is the library's shared resolver, so later
        // JsonConvert calls find the contracts learned here.
        var plain = JsonSerializer.CreateDefault().ContractResolver;
        Type[] records = [.. Kinds.Of<SaveData>()], others =
        [
            .. Kinds.Of<ZimoEventConfig>(), typeof(ChapterModel), typeof(LevelModel), typeof(EventConfigData),
            typeof(Dictionary<string, List<string>>), typeof(QueuedPopup[]), typeof(List<Reward>),
            typeof(ABTestData), typeof(RemoteConfigData), typeof(NewUserCohortPlayerData), typeof(DebugSettings),
            typeof(TutorialSettings), typeof(LevelDifficultyList), typeof(GameConstants.Settings),
            typeof(AchievementsSettings.Table), typeof(DailyPrizeConfig.DailyPrizeSettings), typeof(AvatarConfig),
            typeof(List<TileSet>), typeof(List<Scenery>), typeof(CosmeticsSave.Selection),
            typeof(List<Dictionary<string, ZimoDynamoDBDocument>>), typeof(ABTestCustomConditions),
            typeof(WebServiceController.CountryCodeResponse), typeof(RadizIvadureCurrencyTask), typeof(string[]),
        ];
        // Records are learned twice, because each resolver keeps its own contracts. The returned
        // task fails if one of the three does.
        return Task.WhenAll(
            Task.Run(() => Learn(RecordText.Contracts, records)), Task.Run(() => Learn(plain, others)),
            Task.Run(() => Learn(plain, records)));
    }

    private static void Learn(IContractResolver by, IEnumerable<Type> types)
    {
        // Types already seen are skipped, so classes that refer to each other don't keep the loop
        // running.
        HashSet<Type> known = [];
        var open = new Stack<Type?>(types);
        while (open.TryPop(out var type))
        {
            // Null comes from a collection whose contract names no entry type.
            if (type == null || !known.Add(type)) continue;
            var contract = by.ResolveContract(type);
            if (contract is JsonObjectContract whole)
                foreach (var part in whole.Properties) if (!part.Ignored) open.Push(part.PropertyType);
            if (contract is JsonArrayContract list) open.Push(list.CollectionItemType);
            // Only values are followed, not keys: Dictionary<string, List<string>> leads to
            // List<string>, that to string, and there the path ends.
            if (contract is JsonDictionaryContract map) open.Push(map.DictionaryValueType);
        }
    }
}
