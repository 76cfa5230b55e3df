using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>
/// Remembers the support team's changes that were made here but not yet confirmed to the server, so that none is made
/// twice.
/// </summary>
public sealed class SupportChangesSave : SaveData<SupportChangesSave>
{
    public Dictionary<string, string> Done = [];
}

// Calls for the support team, and for the player's country.
public sealed partial class WebServiceController
{
    private static Dictionary<string, string> DoneChanges => SaveSystem.GetData<SupportChangesSave>().Done;
    /// <summary>How many changes the server has confirmed as made in this run.</summary>
    private int confirmedChanges;

    /// <summary>
    /// Loads the support team's changes for this player, and passes them to GameManager.SetSupportToolChanges.
    /// </summary>
    public Steps GetSupportToolChanges()
    {
        int confirmedBefore = confirmedChanges;
        return Send(new WebCall("getSupportToolChanges", ("id", Player.UniqueID)) { IgnoresLock = true }, text =>
        {
            var changes = JsonConvert.DeserializeObject<Dictionary<string, string>>(text) ?? [];
            foreach (string key in DoneChanges.Keys.Except(changes.Keys).ToArray()) ForgetDoneChange(key);
            MakeSupportChanges(changes, confirmedBefore);
        });
    }

    /// <summary>
    /// Makes the changes in a reply, unless one was confirmed after the request: a slow reply may still contain it, and
    /// the player would get the gift twice.
    /// </summary>
    /// <param name="confirmedBefore">The number of confirmed changes at the time of the request.</param>
    private void MakeSupportChanges(IReadOnlyDictionary<string, string> changes, int confirmedBefore)
    {
        if (confirmedChanges == confirmedBefore) Game.SetSupportToolChanges(changes);
    }

    /// <summary>Tells the server that a change was made.</summary>
    public Steps SupportToolChangeDone(string key)
    {
        var call = new WebCall("supportToolChangeDone", ("id", Player.UniqueID), (key, null)) { IgnoresLock = true };
        return SendAndApply(call, () =>
        {
            confirmedChanges++;
            ForgetDoneChange(key);
        }, "ClaimCustomReward save successfull!", "ClaimCustomRewards error: ");
    }

    private static void ForgetDoneChange(string change)
    {
        DoneChanges.Remove(change);
        SaveSystem.GetData<SupportChangesSave>().Save();
    }

    /// <summary>Sends all saved data of the player, to help with the search for an error.</summary>
    public Steps SavePlayerCustomError(Dictionary<string, string> data)
    {
        var call = new WebCall("savePlayerCustomError", ("id", Player.UniqueID),
            ("errorData", JsonConvert.SerializeObject(data))) { LogsBadReply = true };
        if (CheckCanSend(call)) LogDebug("CUSTOM ERROR SAVE");
        return SendAndApply(call, _ => Log.Error("Custom Error RECEIVED."));
    }

    internal sealed record CountryCodeResponse(string? status, string? countryCode);

    /// <summary>Finds out the player's country, unless it is already known.</summary>
    private Steps SetupCountryCode()
    {
        if (Player.Settings.CountryCode is null or "" or "none")
        {
            Player.Settings.CountryCode = "none";
            var (server, key) = ExternalServices.Instance.CountryService;
            var call = new WebCall("json", Body: null)
            {
                Server = server, Path = $"json/?fields=status,countryCode&key={Uri.EscapeDataString(key)}",
                IgnoresLock = true, IsAnonymous = true, LocksOnFailure = false, IsOptional = true,
            };
            yield return Start(Send(call, text =>
            {
                var reply = JsonConvert.DeserializeObject<CountryCodeResponse>(text);
                if (reply is { status: "success", countryCode: { Length: > 0 } code })
                    Player.Settings.CountryCode = code;
            }));
            Player.Settings.Save();
        }
        AbTests.RecheckEnrollment();
    }
}
