using System.Net.NetworkInformation;
using System.Runtime.InteropServices;
using SDL;
using Zimoweave;
using static SDL.SDL3;

/// <summary>The player's own machine: its language, its network, its browser.</summary>
public static unsafe class DesktopDevice
{
    public static void Connect(Device device)
    {
        device.IsOnline = NetworkInterface.GetIsNetworkAvailable;
        device.Open = address => SDL_OpenURL(address);
        device.Copy = text => SDL_SetClipboardText(text);
        using var locales = SDL_GetPreferredLocales();
        if (locales is { Count: > 0 }) device.Locale = (Read(locales[0].language) ?? "en",
            Read(locales[0].country) ?? "");
    }

    private static string? Read(byte* text) => Marshal.PtrToStringUTF8((nint)text);
}
