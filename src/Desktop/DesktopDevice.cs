using System.Net.NetworkInformation;
using System.Runtime.InteropServices;
using System.Security.Cryptography;
using System.Text;
using Engine;
using Zimoweave;
using static SDL.SDL3;

/// <summary>The player's own machine: its language, its network, its browser.</summary>
public static unsafe class DesktopDevice
{
    public static void Connect(Device device)
    {
        device.IsOnline = NetworkInterface.GetIsNetworkAvailable;
        device.Open = address => SDL_OpenURL(PageOf(address));
        device.Copy = text => SDL_SetClipboardText(text);
        var random = device.Id;
        device.Id = () => OwnId() ?? random();
        if (OperatingSystem.IsLinux()) SDL_SetHint(SDL_HINT_PREFERRED_LOCALES, Languages());
        using var locales = SDL_GetPreferredLocales();
        if (locales is { Count: > 0 }) device.Locales = [.. Enumerable.Range(0, locales.Count)
            .Select(i => (Read(locales[i].language) ?? "en", Read(locales[i].country) ?? ""))];
    }

    /// <summary>Where the game has no window to say it in.</summary>
    public static void Say(string text) =>
        SDL_ShowSimpleMessageBox(SDL.SDL_MessageBoxFlags.SDL_MESSAGEBOX_WARNING, "Zimoweave", text, null);

    /// <summary>SDL begins with LANG. Other programs read a list of languages, then the one for texts.</summary>
    private static string Languages()
    {
        string?[] set = [.. ((string[])["LANGUAGE", "LC_ALL", "LC_MESSAGES", "LANG"])
            .Select(Environment.GetEnvironmentVariable)];
        string all = set[0] + ':' + set.Skip(1).FirstOrDefault(one => !string.IsNullOrEmpty(one));
        return string.Join(',', all.Split(':').Select(one => one.Split('.', '@')[0]).Except(["", "C"]));
    }

    /// <summary>Such names lead nowhere: until there are real ones, the game brings a page along.</summary>
    private static string PageOf(string address) =>
        new Uri(address).Host.EndsWith(".example", StringComparison.Ordinal)
            ? new Uri(Path.Combine(Files.FindAssets(), "texts", "HouseRules.html")).AbsoluteUri : address;

    /// <summary>
    /// Each folder of the game's has a player of its own. The machine's id itself is a secret, and stays here.
    /// </summary>
    private static string? OwnId()
    {
        string? machine = ((string[])["/etc/machine-id", "/var/lib/dbus/machine-id"]).FirstOrDefault(File.Exists);
        if (machine == null || File.ReadAllText(machine).Trim() is not { Length: > 0 } secret) return null;
        string player = "Zimoweave:" + Path.GetFullPath(App.Current.DataFolder);
        byte[] hash = HMACSHA256.HashData(Encoding.UTF8.GetBytes(secret), Encoding.UTF8.GetBytes(player));
        return Convert.ToHexStringLower(hash.AsSpan(0, 16));
    }

    private static string? Read(byte* text) => Marshal.PtrToStringUTF8((nint)text);
}
