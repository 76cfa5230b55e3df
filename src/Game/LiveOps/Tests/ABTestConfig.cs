using System.Globalization;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Zimoweave;

/// <summary>For whom a test is.</summary>
public sealed class ABTestCustomConditions : SegmentationConditions
{
    /// <summary>Of the tests with the same word a player is only ever in one.</summary>
    public string? ExclusionGroup;
    public bool UseSegmentationMonetizationGroup;
}

/// <summary>A test as the server tells it: texts by name.</summary>
public sealed class ABTestConfig
{
    private readonly Dictionary<string, string?> texts;

    /// <summary>As the player would hold it; group and variables come when they join.</summary>
    public ABTestData Data { get; }

    /// <summary>Throws when it can't be read.</summary>
    public ABTestConfig(string json)
    {
        texts = JsonConvert.DeserializeObject<Dictionary<string, string?>>(json) ?? [];
        Data = JsonConvert.DeserializeObject<ABTestData>(json) ?? new();
        try
        {
            Data.UsesSegmentationMonetizationGroup = CustomConditions?.UseSegmentationMonetizationGroup == true;
        }
        catch (JsonException e)
        {
            Log.Error("AB test customConditions failed to parse: " + e.Message);
        }
    }

    public string Name => Data.name;
    public bool Is(ABTestData.State state) => Data.Is(state);

    public ABTestCustomConditions? CustomConditions => Read<ABTestCustomConditions>("customConditions");

    /// <summary>The band in which the worth of the player's first video lies; -1 when it isn't known.</summary>
    public int EcpmTier =>
        Player.FirstRewardedEcpm is { } first && Read<List<float>>("ecpmTiers") is { } tiers
            ? tiers.Count(tier => first.ECPM >= tier) : -1;

    /// <summary>The group for the player's band, or else the one that the server proposes.</summary>
    public int SuggestedGroup =>
        EcpmTier is >= 0 and var tier && Read<List<int>>("tierGroups") is { } groups && tier < groups.Count
            ? groups[tier] : int.Parse(texts["group"] ?? "0", CultureInfo.InvariantCulture);

    /// <summary>The variables of each group: "groupAParam", "groupBParam", and so on until one is missing.</summary>
    public List<Dictionary<string, string?>> ReadVariables() =>
    [
        .. Enumerable.Range('A', 26).Select(letter => $"group{(char)letter}Param").TakeWhile(texts.ContainsKey)
            .Select(key => ParseGroupParams(texts[key])),
    ];

    public static Dictionary<string, string?> ParseGroupParams(string? json) =>
        (JsonConvert.DeserializeObject<Dictionary<string, JToken?>>(json ?? "", asWritten) ?? []).ToDictionary(
            one => one.Key, one => one.Value switch
            {
                null or { Type: JTokenType.Null } => null,
                { Type: JTokenType.String } text => (string?)text,
                var other => other.ToString(Formatting.None),
            });

    // A text that looks like a date stays a text.
    private static readonly JsonSerializerSettings asWritten = new() { DateParseHandling = DateParseHandling.None };

    private T? Read<T>(string key) where T : class =>
        texts.GetValueOrDefault(key) is { Length: > 0 } text ? JsonConvert.DeserializeObject<T>(text) : null;
}
