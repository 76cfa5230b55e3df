using System.Globalization;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Zimoweave;

/// <summary>The conditions for joining a test.</summary>
public sealed class ABTestCustomConditions : SegmentationConditions
{
    /// <summary>A player can be in only one test of each exclusion group.</summary>
    public string? ExclusionGroup;
    /// <summary>True if the group comes from <see cref="SegmentationMonetizationSave"/>.</summary>
    public bool UseSegmentationMonetizationGroup;
}

/// <summary>A test as the server describes it.</summary>
public sealed class ABTestConfig
{
    /// <summary>Without this, a text that looks like a date would be converted.</summary>
    private static readonly JsonSerializerSettings keepDatesAsText =
        new() { DateParseHandling = DateParseHandling.None };

    /// <summary>The fields of the test. Lists and objects are packed as JSON texts.</summary>
    private readonly Dictionary<string, string?> texts;

    /// <summary>The test's data for the player's record. Group and variables are set when the player joins.</summary>
    public ABTestData Data { get; }

    /// <summary>Reads a test from JSON. Throws if that is impossible.</summary>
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
    public bool IsInState(ABTestData.State state) => Data.IsInState(state);

    public ABTestCustomConditions? CustomConditions => Read<ABTestCustomConditions>("customConditions");

    /// <summary>The player's tier by the revenue (eCPM) of their first rewarded ad; −1 if it is unknown.</summary>
    public int EcpmTier
    {
        get
        {
            if (Player.FirstRewardedEcpm is not { } first) return -1;
            return Read<List<float>>("ecpmTiers")?.Count(tier => first.ECPM >= tier) ?? -1;
        }
    }

    /// <summary>The group for the player's eCPM tier, or else the one that the server suggests.</summary>
    public int SuggestedGroup
    {
        get
        {
            int tier = EcpmTier;
            if (tier >= 0 && Read<List<int>>("tierGroups") is { } groups && tier < groups.Count) return groups[tier];
            return int.Parse(texts["group"] ?? "0", CultureInfo.InvariantCulture);
        }
    }

    /// <summary>
    /// Returns the variables of each group, from "groupAParam", "groupBParam" and so on, up to the first one missing.
    /// </summary>
    public List<Dictionary<string, string?>> ReadVariables() =>
    [
        .. Enumerable.Range('A', 26).Select(letter => $"group{(char)letter}Param").TakeWhile(texts.ContainsKey)
            .Select(key => ParseGroupParams(texts[key])),
    ];

    public static Dictionary<string, string?> ParseGroupParams(string? json)
    {
        var variables = JsonConvert.DeserializeObject<Dictionary<string, JToken?>>(json ?? "", keepDatesAsText) ?? [];
        return variables.ToDictionary(variable => variable.Key, variable => AsText(variable.Value));
    }

    private static string? AsText(JToken? value) => value switch
    {
        null or { Type: JTokenType.Null } => null,
        { Type: JTokenType.String } => (string?)value,
        _ => value.ToString(Formatting.None),
    };

    private T? Read<T>(string key) where T : class =>
        texts.GetValueOrDefault(key) is { Length: > 0 } text ? JsonConvert.DeserializeObject<T>(text) : null;
}
