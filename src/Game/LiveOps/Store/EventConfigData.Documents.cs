using System.Collections;
using System.Reflection;
using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>A value in a document of the server.</summary>
public sealed class ZimoDynamoDBDocument
{
    public string? Value;
    /// <summary>Sent by the server, but not used.</summary>
    public int Type;

    public override string? ToString() => Value;
    public static implicit operator string?(ZimoDynamoDBDocument? document) => document?.Value;
}

/// <summary>
/// Reads the documents from the server. Each one replaces a whole field, or a whole entry of a dictionary.
/// </summary>
public sealed partial class EventConfigData
{
    private static readonly FieldInfo[] fields = typeof(EventConfigData).GetFields();

    // The names of some fields on the server. All others have the same name there, but without "Configs".
    private static readonly Dictionary<string, string> documentNames = new()
    {
        [nameof(SegmentedWelcomePacks)] = "WelcomePackSegmentation",
        [nameof(SegmentedWelcomePacksElevated)] = "WelcomePackSegmentationElevated",
        [nameof(SegmentedDailyOffers)] = "DailyOfferSegmentation",
        [nameof(OnboardingTreasureChestEvent)] = "TreasureChest",
        [nameof(OnboardingDavurezizEzirEvent)] = "DavurezizEzir",
        [nameof(OnboardingAfterTheStormEvent)] = "AfterTheStorm",
        [nameof(OnboardingLavaEvent)] = "LavaEvent",
        [nameof(OnboardingRaceEvent)] = "RaceEvent",
        [nameof(ZimoClubVipBundle)] = "ZimoClubVIPBundle",
    };

    // Fields that the server cannot set.
    private static readonly string[] unsettableFields =
    [
        nameof(Version), nameof(DatabaseVersion), nameof(AppVersionOnPreviousUpdate), nameof(LegacyShopConfig),
        nameof(SegmentedContextualRewindOffers), nameof(SegmentedContextualRewindOffersElevated),
        nameof(OnboardingLavaEventEloTest), nameof(OnboardingRaceEventEloTest),
    ];

    private static readonly Dictionary<string, FieldInfo> fieldsByDocument = fields
        .Where(field => !unsettableFields.Contains(field.Name))
        .ToDictionary(field => documentNames.GetValueOrDefault(field.Name) ?? field.Name.Replace("Configs", ""));

    private static readonly JsonSerializerSettings readSettings =
        new() { NullValueHandling = NullValueHandling.Ignore };

    /// <summary>
    /// True if the server has newer documents, or if the game was updated since they were last loaded.
    /// </summary>
    public bool ShouldLoadFromDatabase() =>
        Version < DatabaseVersion || AppVersionOnPreviousUpdate != Util.GetAppVersion;

    /// <summary>Stores the documents. If one cannot be read, the old value stays.</summary>
    public void SetEvents(List<Dictionary<string, ZimoDynamoDBDocument>> documents)
    {
        foreach (var document in documents)
            Log.Guard(() => AddConfig(document["eventConfigId"], document["eventType"], document["eventConfig"]),
                $"document {document?.GetValueOrDefault("eventType")}");
        Version = DatabaseVersion;
        AppVersionOnPreviousUpdate = Util.GetAppVersion;
        Save();
    }

    private void AddConfig(string? id, string? type, string? text)
    {
        if (type == null || !fieldsByDocument.TryGetValue(type, out var field)) return;
        bool isKeyed = field.FieldType.IsAssignableTo(typeof(IDictionary));
        var configType = isKeyed ? field.FieldType.GetGenericArguments()[1] : field.FieldType;
        object config = JsonConvert.DeserializeObject(text ?? "", configType, readSettings)
            ?? throw new JsonException("There is nothing in it");
        bool isFirstEvent = !isKeyed && field.Name.StartsWith("Onboarding");
        if (isFirstEvent && config is ZimoEventConfig eventConfig) Prepare(eventConfig, field);
        (config as GeosAdPlacementConfig)?.SetUpdateRequired();
        if (isKeyed) AddEntry(field, id ?? throw new JsonException("It has no id"), config);
        else field.SetValue(this, config);
    }

    /// <summary>
    /// Adds an entry to a dictionary. Fills a new dictionary for it, because the old one may be the game's own, which
    /// must not change.
    /// </summary>
    private void AddEntry(FieldInfo field, string id, object config)
    {
        var entries = (IDictionary)Activator.CreateInstance(field.FieldType)!;
        if (field.GetValue(this) is IDictionary oldEntries)
        {
            foreach (DictionaryEntry entry in oldEntries) entries[entry.Key] = entry.Value;
        }
        entries[id] = config;
        field.SetValue(this, entries);
    }

    /// <summary>
    /// Prepares the configuration of a new player's first event. If the event is already running, its end stays the
    /// same.
    /// </summary>
    private void Prepare(ZimoEventConfig config, FieldInfo field)
    {
        var conditions = config.CustomConditions ?? throw new JsonException("It has no conditions");
        conditions.DateEnd = ((ZimoEventConfig?)field.GetValue(this))?.CustomConditions?.DateEnd ?? default;
        if (config is RaceEvent) conditions.RequiredLevel = ConfigVariables.OnboardingRaceEventRequiredLevel;
    }
}
