namespace Zimoweave;

public enum PlatformStore { UnknownStore = -1, GooglePlay = 0, AppStore = 1, Editor = 2 }

/// <summary>What the game knows of the machine it runs on, and of its own version.</summary>
public static partial class Util
{
    /// <summary>The key under which the player's id travels in requests.</summary>
    public const string UniqueIdHandle = "GUID";

    public static string GetAppVersion => "10.10.00";
    /// <summary>
    /// On every device, the game presents itself as the Android version: to servers, to analytics and to the conditions
    /// of offers.
    /// </summary>
    public static PlatformStore GetStore => PlatformStore.GooglePlay;
    public static bool IsAndroid => true;
    public static bool IsIOS => false;
    public static bool IsEditor => false;
    /// <summary>The key under which the device's id travels in requests.</summary>
    public static string GetDeviceHandle => "AND";

    public static bool IsInternetEnabled => Device.Instance.IsOnline();

    /// <summary>
    /// Opens a web page, or begins an e-mail. All other addresses are refused, because they could start programs.
    /// </summary>
    public static void OpenURL(string address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var uri) || uri.Scheme is not ("https" or "http" or "mailto"))
            Log.Warn($"Not opened: {address}");
        else if (!Device.Instance.Open(address)) Notice.Show(Text.Shop("something_went_wrong"));
    }

    public static void SendEmail(string address, string subject, string body) =>
        OpenURL($"mailto:{address}?subject={MyEscapeURL(subject)}&body={MyEscapeURL(body)}");

    public static string MyEscapeURL(string text) => Uri.EscapeDataString(text);

    public static void QuitGame() => App.Current.WantsToQuit = true;

    /// <summary>
    /// Returns the version as a number, without its dots: 1.10.2 becomes 1102. Each part gets at least as many digits
    /// as the first one: so 11.0.1 becomes 110001, which is later than 10.10.00. Returns -1 if the text isn't a
    /// version.
    /// </summary>
    public static int ParseVersionString(string? version) => ParseVersion(version, omittedDigits: 0) ?? -1;

    /// <summary>
    /// Returns the version without its last two digits, which are the patch: 10.10.00 becomes 1010, and 1.2.34 becomes
    /// 12. A version with fewer than three digits stays whole.
    /// </summary>
    public static int ConvertAppVersionWithoutPatch(string? version) =>
        ParseVersion(version, omittedDigits: 2) ?? ParseVersionString(version);

    private static int? ParseVersion(string? version, int omittedDigits)
    {
        try
        {
            string[] numbers = (version ?? "").Split('.');
            int width = numbers[0].Length;
            string digits = string.Concat(numbers.Select(number => number.PadLeft(width, '0')));
            return int.Parse(digits[..^omittedDigits]);
        }
        catch (Exception e)
        {
            Log.Error(e, $"version '{version}'");
            return null;
        }
    }
}
