using System.Net.NetworkInformation;
using System.Runtime.InteropServices;
using System.Security.Cryptography;
using System.Text;
using Engine;
using Zimoweave;
using static SDL.SDL3;

/// <summary>Connects the game with the player's computer: its language, network and browser.</summary>
public static unsafe class DesktopDevice
{
    public static void Connect(Device device)
    {
        device.IsOnline = NetworkInterface.GetIsNetworkAvailable;
        device.Open = address => SDL_OpenURL(ResolveAddress(address));
        var createRandomId = device.Id;
        device.Id = () => GetPlayerId() ?? createRandomId();
        if (OperatingSystem.IsLinux()) SDL_SetHint(SDL_HINT_PREFERRED_LOCALES, GetLanguages());
        using var locales = SDL_GetPreferredLocales();
        if (locales is not { Count: > 0 }) return;
        device.Locales = [.. Enumerable.Range(0, locales.Count)
            .Select(i => (Read(locales[i].language) ?? "en", Read(locales[i].country) ?? ""))];
    }

    /// <summary>Shows a message box, for when the game has no window of its own.</summary>
    public static void ShowMessage(string text) =>
        SDL_ShowSimpleMessageBox(SDL.SDL_MessageBoxFlags.SDL_MESSAGEBOX_WARNING, "Zimoweave", text, null);

    /// <summary>
    /// Returns the player's languages, the preferred one first. Does what other programs do: reads the list in
    /// LANGUAGE, then the language for texts. SDL alone would begin with LANG.
    /// </summary>
    private static string GetLanguages()
    {
        string[] localeVariables = ["LC_ALL", "LC_MESSAGES", "LANG"];
        string? locale = localeVariables.Select(Environment.GetEnvironmentVariable)
            .FirstOrDefault(value => !string.IsNullOrEmpty(value));
        string all = $"{Environment.GetEnvironmentVariable("LANGUAGE")}:{locale}";
        var languages = all.Split(':').Select(name => name.Split('.', '@')[0]);
        return string.Join(',', languages.Except(["", "C"]));
    }

    /// <summary>
    /// Returns the address to open. Those that end in .example don't exist: until there are real ones, the game opens a
    /// page of its own instead.
    /// </summary>
    private static string ResolveAddress(string address)
    {
        if (!new Uri(address).Host.EndsWith(".example", StringComparison.Ordinal)) return address;
        return new Uri(Path.Combine(Files.FindAssets(), "texts", "HouseRules.html")).AbsoluteUri;
    }

    /// <summary>
    /// Returns an id for the player, made from the computer's id and the save folder, so that each folder has a player
    /// of its own. The computer's id itself is secret and never leaves this method. Null if the computer has none.
    /// </summary>
    private static string? GetPlayerId()
    {
        string[] idFiles = ["/etc/machine-id", "/var/lib/dbus/machine-id"];
        string? idFile = idFiles.FirstOrDefault(File.Exists);
        string computerId = idFile == null ? "" : File.ReadAllText(idFile).Trim();
        if (computerId == "") return null;
        string player = "Zimoweave:" + Path.GetFullPath(App.Current.DataFolder);
        byte[] hash = HMACSHA256.HashData(Encoding.UTF8.GetBytes(computerId), Encoding.UTF8.GetBytes(player));
        return Convert.ToHexStringLower(hash.AsSpan(0, 16));
    }

    private static string? Read(byte* text) => Marshal.PtrToStringUTF8((nint)text);
}
