namespace Zimoweave;

/// <summary>The kinds of ads. Analytics uses these names.</summary>
public enum AdKind { rewarded, interstitial }

/// <summary>
/// A service that delivers ads. It answers on the game's thread: at once, later, or never. Without such a service the
/// game shows its own films.
/// </summary>
public interface IAdNetwork
{
    /// <summary>The network's name in analytics.</summary>
    string Name { get; }
    /// <param name="user">An anonymous id that distinguishes players.</param>
    /// <param name="hasConsent">True if the player has agreed to personalised ads.</param>
    void Start(string user, bool hasConsent, IAdNetworkListener listener);
    /// <summary>Loads the next ad. The network needs to keep only one of each kind ready.</summary>
    void Load(AdKind kind);
    bool IsReady(AdKind kind);
    void Show(AdKind kind, string placement);
}

public interface IAdNetworkListener
{
    /// <param name="userGroup">The group into which the network has put the player, for tests of its own.</param>
    void OnInitialized(string userGroup);
    /// <summary>An ad is ready. It may replace an earlier one that has expired.</summary>
    void OnLoaded(AdKind kind, NetworkAd ad);
    void OnLoadFailed(AdKind kind, AdError error);
    void OnDisplayed(AdKind kind);
    /// <summary>The ad could not be shown. No other event about it follows.</summary>
    void OnDisplayFailed(AdKind kind, AdError error);
    void OnClicked(NetworkAd ad);
    void OnRevenuePaid(AdKind kind, NetworkAd ad);
    /// <summary>The player has earned the reward. This may arrive shortly after the end of the ad.</summary>
    void OnRewarded(NetworkAd ad);
    /// <summary>The ad has left the screen, because it is over or was closed.</summary>
    void OnHidden(AdKind kind);
}

/// <summary>An ad from the network.</summary>
/// <param name="Revenue">The revenue for one view in dollars, if known.</param>
/// <param name="Precision">How exact the revenue is.</param>
public sealed record NetworkAd(string Network, double? Revenue = null, string Unit = "", string Placement = "",
    string Format = "", string? CreativeId = null, string Precision = "")
{
    /// <summary>
    /// The kind of ad that the network really showed, taken from its format. Null if that is unknown.
    /// </summary>
    public string? ServedAdType
    {
        get
        {
            if (Format == "") return null;
            if (Format.Contains("INTER", StringComparison.OrdinalIgnoreCase)) return "interstitial";
            if (Format.Contains("REWARD", StringComparison.OrdinalIgnoreCase)) return "rewarded";
            return Format.ToLowerInvariant();
        }
    }
}

/// <summary>An error, with code and message of the ad service itself and of the network behind it.</summary>
public sealed record AdError(string Message = "", int? ServiceCode = null, int? NetworkCode = null,
    string NetworkMessage = "")
{
    public int Code => ServiceCode ?? NetworkCode ?? 0;
    public string Description => NetworkMessage == "" ? Message : $"{Message} | {NetworkMessage}";
}
