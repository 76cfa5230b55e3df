namespace Zimoweave;

/// <summary>What the machine does for the game. The desktop fills it in; in a test nothing leaves the game.</summary>
public sealed class Device
{
    public static Device Instance => App.One<Device>();

    /// <summary>The machine's own id for this player: the same again when everything of the game's was lost.</summary>
    public Func<string> Id { get; set; } = static () => Guid.NewGuid().ToString("N");
    /// <summary>Players have their friends on it: nobody at a desk is asked to like or to follow.</summary>
    public bool IsPhone { get; set; }
    public Func<bool> IsOnline { get; set; } = static () => true;
    /// <summary>Shows an address, or begins a mail to it. False: nothing here can.</summary>
    public Func<string, bool> Open { get; set; } = static address =>
    {
        Log.Info($"open {address}");
        return true;
    };
    /// <summary>Puts a text on the clipboard.</summary>
    public Action<string> Copy { get; set; } = static text => Log.Info($"copy {text}");
    /// <summary>The player's own languages, the dearest first, with their countries, such as "pt" and "BR".</summary>
    public (string Language, string Country)[] Locales { get; set; } = [("en", "")];
}
