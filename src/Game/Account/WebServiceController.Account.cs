using Newtonsoft.Json;

namespace Zimoweave;

// Requests about the player's account.
public sealed partial class WebServiceController
{
    /// <summary>Asks the server for the account that belongs to this device.</summary>
    public Steps GetUniqueID()
    {
        (string Name, string? Id)[] ids =
        [
            (Util.GetDeviceHandle, Player.deviceID), ("GPS", Player.PlatformID),
            (Util.UniqueIdHandle, Player.UniqueID),
        ];
        var call = new WebCall("getUniqueID", [.. ids.Where(id => !string.IsNullOrEmpty(id.Id))])
        {
            IsAnonymous = true, IsSecret = true,
        };
        return Send(call, text => AdoptAccount(JsonConvert.DeserializeObject<string[]>(text) ?? []));
    }

    private sealed record Account(int coins, int levels, long installDate);

    /// <summary>
    /// Asks for the accounts of the player who has signed in. Without an answer, the list stays null.
    /// </summary>
    public Steps SyncSignInAccounts()
    {
        string platform = AccountManager.TempPlatformID;
        AccountManager.Instance.tempAccounts = null;
        if (lockWebRequest) yield return Start(CheckDatabaseAvailability());
        var call = new WebCall("syncSignInAccounts", ("platform", platform), ("unique", Player.UniqueID),
            ("store", "GPS")) { IsSecret = true };
        yield return Start(Send(call, text => AccountManager.Instance.tempAccounts = ReadAccounts(text)));
    }

    private static List<AccountModel> ReadAccounts(string text)
    {
        var accounts = new List<AccountModel>();
        foreach (var (id, json) in JsonConvert.DeserializeObject<Dictionary<string, string?>>(text)!)
        {
            var account = JsonConvert.DeserializeObject<Account>(json ?? "") ?? new(0, 0, 0);
            accounts.Add(new(id, account.coins, account.levels, account.installDate));
        }
        return accounts;
    }

    /// <summary>Tells the server which of two accounts the player keeps.</summary>
    public Steps UpdatePlayersMapUniqueIDs(string keep, string remove, Action done)
    {
        var call = new WebCall("updatePlayersMapUniqueIDs", ("unique", keep), ("remove", remove))
            { IgnoresLock = true };
        return SendAndApply(call, done, "UpdatePlayersMapUniqueIDs successful!", "Online save error: ");
    }

    /// <summary>
    /// Takes over the account from the server. If there are several, takes the one that this device remembers.
    /// </summary>
    private static void AdoptAccount(string[] ids)
    {
        ids = [.. ids.Where(id => !string.IsNullOrEmpty(id))];
        if (ids.Length == 0) return;
        string id = ids.Contains(IdentityVault.SessionRecoveredGuid) ? IdentityVault.SessionRecoveredGuid! : ids[0];
        if (ids.Length > 1)
            Log.Error($"getUniqueID returned {ids.Length} accounts "
                + $"({string.Join(", ", ids.Select(MyPlayer.ShortenId))}); adopting {MyPlayer.ShortenId(id)}");
        if (id == Player.UniqueID) return;
        if (Player.UniqueID is { Length: > 0 })
        {
            Instance.ForgetAccount();
            AllMarks.BelongToOtherAccount = true;
            AllMarks.Save();
        }
        Player.UniqueID = id;
    }

    /// <summary>
    /// Forgets everything about the server's copy, because it belongs to another account. The new account's copy must
    /// be checked before anything is sent.
    /// </summary>
    public void ForgetAccount()
    {
        ServerPullCompleted = false;
        SetSyncState(SyncState.Unknown);
        pullRoutine?.End();
        loadedCopies.Clear();
        foreach (var bucket in Buckets.All) bucket.ForceReload();
    }
}
