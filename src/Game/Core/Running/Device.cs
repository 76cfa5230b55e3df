namespace Zimoweave;

/// <summary>
/// What the player's device does for the game. The desktop program connects these functions; in a test they do nothing
/// outside the game.
/// </summary>
public sealed class Device
{
    public static Device Instance => App.Get<Device>();

    /// <summary>
    /// Returns the device's id for this player. It stays the same even if all data of the game is lost.
    /// </summary>
    public Func<string> Id { get; set; } = static () => Guid.NewGuid().ToString("N");
    /// <summary>
    /// True on a phone, where players have their social networks. On a desktop, nobody is asked to like or follow the
    /// game.
    /// </summary>
    public bool IsPhone { get; set; }
    public Func<bool> IsOnline { get; set; } = static () => true;
    /// <summary>Opens a web page, or begins an e-mail. Returns false if the device can't do that.</summary>
    public Func<string, bool> Open { get; set; } = static address =>
    {
        Log.Info($"open {address}");
        return true;
    };
    /// <summary>
    /// The player's languages, the preferred one first, each with its country, such as "pt" and "BR".
    /// </summary>
    public (string Language, string Country)[] Locales { get; set; } = [("en", "")];
}
