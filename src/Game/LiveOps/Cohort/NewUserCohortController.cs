using System.Globalization;
using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>Knows whether the server counts this player among its new ones, and what is different for them.</summary>
public sealed class NewUserCohortController
{
    public static NewUserCohortController Instance => App.One<NewUserCohortController>();

    public NewUserCohortConfig? NewUserCohortConfig => Player.EventConfigData.NewUserCohortConfig;

    public bool IsNewUserCohort => DebugSave.Now?.NewUserCohortOverride ?? IsOnServer;

    /// <summary>What was said of another account doesn't count.</summary>
    private bool IsOnServer => NewUserCohortConfig is not { KillSwitch: not 0 }
        && Player.Settings.NewUserCohortPlayerData is { IsNewUserCohort: true, UniqueId: { Length: > 0 } id }
        && id == Player.UniqueID;

    /// <summary>The price of going on in a level, if it is another one for them.</summary>
    public int? GetRewindPrice(int used)
    {
        if (!IsNewUserCohort || NewUserCohortConfig?.RewindCoinPrices is not { Count: > 0 } prices) return null;
        return used < prices.Count ? prices[used]
            : prices[^1] + NewUserCohortConfig.RewindCoinPriceIncrement * (used - prices.Count + 1);
    }

    /// <summary>The shop follows whatever has changed.</summary>
    public void CheckNewUserCohortConfig()
    {
        try
        {
            if (IsNewUserCohort) PurchaseController.Instance.ApplyNewUserCohortGoldPackages();
        }
        catch (Exception e)
        {
            Log.Error("Error Check New User Cohort Config " + e.Message);
        }
    }

    /// <summary>Takes over what the server said of this account: all, or, when it can't be read, nothing.</summary>
    public void ApplyServerResponse(string uniqueId, IReadOnlyDictionary<string, string> reply)
    {
        var data = JsonConvert.DeserializeObject<NewUserCohortPlayerData>(reply["newUserCohort"]) ?? new();
        data.UniqueId = uniqueId;
        long created = TryParseTicks(reply.GetValueOrDefault("installTimestampUtc"), out long ticks) ? ticks : 0;
        long? installed = ServerInstallTimestamp(reply);

        var settings = Player.Settings;
        settings.NewUserCohortPlayerData = data;
        settings.createdAtUtc = created;
        if (installed <= Util.DateNow.Ticks) settings.installTimestamp = installed.Value;   // else the clock was wrong
        settings.Save();
    }

    /// <summary>The ticks of a date that there is.</summary>
    public static bool TryParseTicks(string? text, out long ticks) =>
        long.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out ticks)
        && ticks > 0 && ticks <= DateTime.MaxValue.Ticks;

    /// <summary>When the game was installed, by the device's clock.</summary>
    public static long? ServerInstallTimestamp(IReadOnlyDictionary<string, string> reply) =>
        TryParseTicks(reply.GetValueOrDefault("installTimestampUtc"), out long utc)
            ? new DateTime(utc, DateTimeKind.Utc).ToLocalTime().Ticks
            : TryParseTicks(reply.GetValueOrDefault("installTimestamp"), out long local) ? local : null;
}
