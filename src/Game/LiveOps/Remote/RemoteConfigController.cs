using System.Reflection;
using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>
/// Puts the server's numbers in the place of the game's own, once at each start. What was bought is given only after
/// that, with the rewards that hold now.
/// </summary>
public sealed class RemoteConfigController : PersistentSingleton<RemoteConfigController>
{
    /// <summary>Tells once that the numbers hold.</summary>
    public readonly Signal Applied = new();
    public bool IsApplied { get; private set; }

    /// <summary>What the server sends is kept whole, or not at all.</summary>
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

    /// <summary>A value that can't be read costs only itself.</summary>
    private static void SetupVariables(RemoteConfigData config)
    {
        var named = TunableValue.Of(typeof(ConfigVariables)).ToDictionary(one => one.Name);
        foreach (var (name, text) in (config.variables ?? []).SelectMany(set => set))
            Log.Guard(() => SetVariable(name, named.GetValueOrDefault(name), text), $"remoteConfig: {name} = {text}");

        if (config.leaderboardVariables is { Count: > 0 } board) ConfigVariables.WeeklyLeaderboardRewards = [.. board];
        if (config.lotteryVariables is { Count: > 0 } lottery) ConfigVariables.ChampionsLotteryPrizes = [.. lottery];
        if (config.welcomePackItems is not { Count: > 0 } packs) return;
        ConfigVariables.WelcomePackSegments = [.. packs];
        if (packs.ElementAtOrDefault(Player.WelcomePackSave.SegmentationLevel) is { } pack)
            PurchaseController.Instance.UpdateProductData(pack.name, pack.rewards);
    }

    /// <summary>Numbers and switches can be set by name.</summary>
    private static void SetVariable(string name, PropertyInfo? property, string? text)
    {
        if (typeof(ConfigVariables).GetField(name) is { IsLiteral: true })
            throw new FieldAccessException("Cannot set a constant field");
        if (property?.PropertyType is { } type && (type == typeof(int) || type == typeof(bool)))
            property.SetValue(null, TunableValue.Read(text, type));
    }
}
