namespace Zimoweave;

/// <summary>One of the player's accounts, in short.</summary>
/// <param name="levels">Passed levels.</param>
/// <param name="installDate">Ticks.</param>
public readonly record struct AccountModel(string uniqueID, int coins, int levels, long installDate);

/// <summary>
/// Signs the player in with the service that knows them on all their devices. On a desktop that is the device itself.
/// </summary>
public sealed class AccountManager : PersistentSingleton<AccountManager>
{
    private const string TempPlatformIDKey = "tempPlatformID";

    /// <summary>Says who has signed in; none: it failed.</summary>
    public Func<string?> SignIn { get; set; } = () => "desktop-" + Player.deviceID;

    /// <summary>What the server last said. None: it has not answered. Empty: there is nothing to choose.</summary>
    public List<AccountModel>? tempAccounts { get; internal set; }

    /// <summary>Who signed in last. It becomes the player's only when the server has linked it.</summary>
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
