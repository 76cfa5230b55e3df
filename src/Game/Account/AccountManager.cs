namespace Zimoweave;

/// <summary>A summary of one of the player's accounts.</summary>
/// <param name="levels">The number of passed levels.</param>
/// <param name="installDate">The date of the installation, in ticks.</param>
public readonly record struct AccountModel(string uniqueID, int coins, int levels, long installDate);

/// <summary>
/// Signs the player in with a service that recognises them on all their devices. On a desktop, the device itself stands
/// for the player.
/// </summary>
public sealed class AccountManager : PersistentSingleton<AccountManager>
{
    private const string TempPlatformIDKey = "tempPlatformID";

    /// <summary>Returns the id of the player who has signed in, or null if that failed.</summary>
    public Func<string?> SignIn { get; set; } = () => "desktop-" + Player.deviceID;

    /// <summary>
    /// The accounts in the server's last answer. Null if there was no answer, empty if there is nothing to choose from.
    /// </summary>
    public List<AccountModel>? tempAccounts { get; internal set; }

    /// <summary>
    /// The id from the last sign-in. It becomes the player's own only when the server has linked it to the account.
    /// </summary>
    public static string TempPlatformID
    {
        get => Preferences.Current.GetString(TempPlatformIDKey, "0");
        set => Preferences.Current.Set(TempPlatformIDKey, value);
    }

    public void Login(Action? success = null, Action? failure = null)
    {
        if (SignIn() is { Length: > 0 } id)
        {
            TempPlatformID = id;
            success?.Invoke();
        }
        else failure?.Invoke();
    }
}
