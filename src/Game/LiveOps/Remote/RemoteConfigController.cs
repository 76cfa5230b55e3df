using System.Reflection;
using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>
/// Replaces the game's numbers with the server's, once at each start. Pending purchases are delivered only after that,
/// so that they contain the current rewards.
/// </summary>
public sealed class RemoteConfigController : PersistentSingleton<RemoteConfigController>
{
    /// <summary>Raised once, when the server's numbers have been applied.</summary>
    public readonly Signal Applied = new();
    public bool IsApplied { get; private set; }

    /// <summary>Stores the server's configuration, unless it cannot be read.</summary>
    public void LoadFromDatabase(string? dbJson)
    {
        if (string.IsNullOrEmpty(dbJson)) return;
        Log.Guard(() =>
        {
            if (JsonConvert.DeserializeObject<RemoteConfigData>(dbJson) is not { } config) return;
            Player.Settings.currentRemoteConfig = config;
            Player.Settings.Save();
        }, "remoteConfig");
    }

    public void Init()
    {
        try
        {
            if (Player.Settings.currentRemoteConfig is { } config) SetupVariables(config);
        }
        finally
        {
            if (!IsApplied)
            {
                IsApplied = true;
                Applied.Raise();
            }
        }
    }

    /// <summary>Applies the configuration. A value that cannot be read is logged and skipped.</summary>
    private static void SetupVariables(RemoteConfigData config)
    {
        var properties = TunableValue.GetProperties(typeof(ConfigVariables)).ToDictionary(property => property.Name);
        foreach (var (name, text) in (config.variables ?? []).SelectMany(set => set))
            Log.Guard(() => SetVariable(name, properties.GetValueOrDefault(name), text),
                $"remoteConfig: {name} = {text}");

        if (config.leaderboardVariables is { Count: > 0 } leaderboardRewards)
            ConfigVariables.WeeklyLeaderboardRewards = [.. leaderboardRewards];
        if (config.lotteryVariables is { Count: > 0 } lotteryPrizes)
            ConfigVariables.ChampionsLotteryPrizes = [.. lotteryPrizes];
        if (config.welcomePackItems is not { Count: > 0 } packs) return;
        ConfigVariables.WelcomePackSegments = [.. packs];
        if (packs.ElementAtOrDefault(Player.WelcomePackSave.SegmentationLevel) is { } pack)
            PurchaseController.Instance.UpdateProductData(pack.name, pack.rewards);
    }

    /// <summary>
    /// Sets a variable by its name. Only int and bool variables can be set this way; all others are ignored.
    /// </summary>
    private static void SetVariable(string name, PropertyInfo? property, string? text)
    {
        if (typeof(ConfigVariables).GetField(name) is { IsLiteral: true })
            throw new FieldAccessException("Cannot set a constant field");
        if (property?.PropertyType is { } type && (type == typeof(int) || type == typeof(bool)))
            property.SetValue(null, TunableValue.Parse(text, type));
    }
}
