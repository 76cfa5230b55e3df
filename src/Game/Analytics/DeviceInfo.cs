/*
 * Gathers a table of values from the runtime, the app and the device, which ClientTracker takes at
 * Init and attaches to its registration and login events. Some entries are fixed as empty texts or
 * "Unknown".
 */
using System.Runtime.InteropServices;

namespace Zimoweave;

/// <summary>
/// Describes the machine for the collector, without anything that identifies it. The device id is a random one.
/// </summary>
public static class DeviceInfo
{
    /// <summary>
    /// The position is the number in the Architecture enum: X86 is 0, X64 is 1, Arm is 2 and Arm64
    /// is 3. Keep this order; higher numbers give an empty text.
    /// </summary>
    private static readonly string[] processors = ["x86", "x86_64", "ARM", "ARM64"];

    public static string Platform => Device.Instance.IsPhone ? "android" : "desktop";

    public static NamedValues Describe()
    {
        var screen = App.Current.Root.ActualSize * App.Current.PixelScale;
        var zone = TimeZoneInfo.Local.GetUtcOffset(App.Current.UtcNow);
        // The format of the time zone drops the sign of a TimeSpan, so it is put in front
        // separately: minus three and a half hours gives -03:30. Shifting the bytes by 20 bits
        // gives mebibytes, so 8 GiB becomes 8192.
        return
        [
            ("advertising_id", ""), ("build_version", Util.GetAppVersion), ("campaign", ""),
            ("cpu_type", processors.ElementAtOrDefault((int)RuntimeInformation.ProcessArchitecture) ?? ""),
            ("device_category", Device.Instance.IsPhone ? "mobile" : "desktop"),
            ("device_id", ClientTracker.InstallationId), ("device_language", Device.Instance.Locales[0].Language),
            ("device_manufacturer", "Unknown"), ("model", ""),
            ("device_timezone", $"{(zone < TimeSpan.Zero ? '-' : '+')}{zone:hh\\:mm}"), ("gpu", ""), ("idfa", ""),
            ("idfv", ""), ("is_hacked", "Unknown"), ("medium", ""), ("os_version", RuntimeInformation.OSDescription),
            ("ram_size", (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20)),
            ("screen_resolution", $"{screen.X:F0}x{screen.Y:F0}"), ("source", ""),
        ];
    }
}
