namespace Zimoweave;

public enum AdKind { rewarded, interstitial }

/// <summary>
/// A service that brings the films of others. It answers on the game's thread: at once, later, or never. On a machine
/// without one the game shows its own.
/// </summary>
public interface IAdNetwork
{
    /// <summary>As analytics calls it.</summary>
    string Name { get; }
    /// <param name="user">Tells players apart, and doesn't say who they are.</param>
    /// <param name="hasConsent">The player has agreed to films that are chosen for them.</param>
    void Start(string user, bool hasConsent, IAdNetworkListener hears);
    /// <summary>Fetches the next film. One is enough.</summary>
    void Load(AdKind kind);
    bool IsReady(AdKind kind);
    void Show(AdKind kind, string placement);
}

public interface IAdNetworkListener
{
    /// <param name="userGroup">The network tries something out, and has put the player there.</param>
    void OnInitialized(string userGroup);
    /// <summary>A film is ready, perhaps in the place of one that had become too old.</summary>
    void OnLoaded(AdKind kind, NetworkAd ad);
    void OnLoadFailed(AdKind kind, AdError error);
    void OnDisplayed(AdKind kind);
    /// <summary>It can't be shown after all: nothing else will be heard of it.</summary>
    void OnDisplayFailed(AdKind kind, AdError error);
    void OnClicked(NetworkAd ad);
    void OnRevenuePaid(AdKind kind, NetworkAd ad);
    /// <summary>The player has earned the gift. It may come a little after the end.</summary>
    void OnRewarded(NetworkAd ad);
    void OnHidden(AdKind kind);
}

/// <summary>A film of the network.</summary>
/// <param name="Revenue">Dollars for one view, if that is known.</param>
/// <param name="Precision">How well it is known.</param>
public sealed record NetworkAd(string Network, double? Revenue = null, string Unit = "", string Placement = "",
    string Format = "", string? CreativeId = null, string Precision = "")
{
    /// <summary>What kind of film it really is.</summary>
    public string? ServedAdType =>
        Format == "" ? null
        : Format.Contains("INTER", StringComparison.OrdinalIgnoreCase) ? "interstitial"
        : Format.Contains("REWARD", StringComparison.OrdinalIgnoreCase) ? "rewarded"
        : Format.ToLowerInvariant();
}

/// <summary>What went wrong, as the service says, and as the network behind it says.</summary>
public sealed record AdError(string Message = "", int? Own = null, int? Behind = null, string MessageBehind = "")
{
    public int Code => Own ?? Behind ?? 0;
    public string Description => MessageBehind == "" ? Message : $"{Message} | {MessageBehind}";
}
