using System.Globalization;
using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>Tells whether the player belongs to the new user cohort, and applies the cohort's prices.</summary>
public sealed class NewUserCohortController
{
    public static NewUserCohortController Instance => App.Get<NewUserCohortController>();

    public NewUserCohortConfig? NewUserCohortConfig => Player.EventConfigData.NewUserCohortConfig;

    /// <summary>True if the player belongs to the cohort. The debug menu can override the server's answer.</summary>
    public bool IsNewUserCohort => DebugSave.Current?.NewUserCohortOverride ?? IsOnServer;

    /// <summary>
    /// True if the server put this account into the cohort. An answer about another account does not count.
    /// </summary>
    private bool IsOnServer => NewUserCohortConfig is not { KillSwitch: not 0 }
        && Player.Settings.NewUserCohortPlayerData is { IsNewUserCohort: true, UniqueId: { Length: > 0 } id }
        && id == Player.UniqueID;

    /// <summary>Returns the cohort's price for continuing a lost level, or null if the usual price applies.</summary>
    /// <param name="timesContinued">How often the player has already continued this level.</param>
    public int? GetRewindPrice(int timesContinued)
    {
        if (!IsNewUserCohort || NewUserCohortConfig?.RewindCoinPrices is not { Count: > 0 } prices) return null;
        if (timesContinued < prices.Count) return prices[timesContinued];
        int timesRaised = timesContinued - prices.Count + 1;
        return prices[^1] + NewUserCohortConfig.RewindCoinPriceIncrement * timesRaised;
    }

    /// <summary>Gives the shop's gold packs the amounts for the cohort.</summary>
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

    /// <summary>Stores the server's answer about this account. If it cannot be read, nothing changes.</summary>
    public void ApplyServerResponse(string uniqueId, IReadOnlyDictionary<string, string> reply)
    {
        var data = JsonConvert.DeserializeObject<NewUserCohortPlayerData>(reply["newUserCohort"]) ?? new();
        data.UniqueId = uniqueId;
        long created = TryParseTicks(reply.GetValueOrDefault("installTimestampUtc"), out long ticks) ? ticks : 0;
        long? installed = ServerInstallTimestamp(reply);

        var settings = Player.Settings;
        settings.NewUserCohortPlayerData = data;
        settings.createdAtUtc = created;
        // Ignores a date in the future, because then one of the clocks is wrong.
        if (installed <= Util.DateNow.Ticks) settings.installTimestamp = installed.Value;
        settings.Save();
    }

    /// <summary>Reads a date as ticks. Returns false if the text is no valid date.</summary>
    public static bool TryParseTicks(string? text, out long ticks) =>
        long.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out ticks)
        && ticks > 0 && ticks <= DateTime.MaxValue.Ticks;

    /// <summary>
    /// Returns when the game was installed, as ticks in local time, or null if the server does not say.
    /// </summary>
    public static long? ServerInstallTimestamp(IReadOnlyDictionary<string, string> reply)
    {
        if (TryParseTicks(reply.GetValueOrDefault("installTimestampUtc"), out long utc))
            return new DateTime(utc, DateTimeKind.Utc).ToLocalTime().Ticks;
        return TryParseTicks(reply.GetValueOrDefault("installTimestamp"), out long local) ? local : null;
    }
}
