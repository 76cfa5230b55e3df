using System.Globalization;
using System.Runtime.CompilerServices;

namespace Zimoweave;

/// <summary>The timestamps of the player's copy on the server, and the server's clock.</summary>
public sealed partial class MyPlayer
{
    /// <summary>Server times from this date on are ignored, because the server's clock must be wrong.</summary>
    internal static readonly DateTime MaxServerTime = new(2100, 1, 1);

    // The server's timestamp of each bucket, and of the lottery. 0 makes the game load that part again.
    public long LastProgressUpdate { get => GetTimestamp(); set => SetTimestamp(value); }
    public long LastStashUpdate { get => GetTimestamp(); set => SetTimestamp(value); }
    public long LastEventDataUpdate { get => GetTimestamp(); set => SetTimestamp(value); }
    public long LastNonTimedEventDataUpdate { get => GetTimestamp(); set => SetTimestamp(value); }
    public long LastSettingsUpdate { get => GetTimestamp(); set => SetTimestamp(value); }
    public long LastStatsUpdate { get => GetTimestamp(); set => SetTimestamp(value); }
    public long LastLotteryUpdate { get => GetTimestamp(); set => SetTimestamp(value); }

    // The stored name begins with a small letter, as in "lastStashUpdate".
    private static string GetStoredName(string name) => "l" + name[1..];

    public long GetTimestamp([CallerMemberName] string name = "")
    {
        string text = Preferences.Current.GetString(GetStoredName(name));
        return long.TryParse(text, CultureInfo.InvariantCulture, out long timestamp) ? timestamp : 0;
    }

    // Saving the settings brings the timestamp to the disk together with the record that was loaded or sent.
    public void SetTimestamp(long timestamp, [CallerMemberName] string name = "")
    {
        Preferences.Current.Set(GetStoredName(name), timestamp.ToString(CultureInfo.InvariantCulture));
        Settings.Save();
    }

    /// <summary>The server's time when it was last told. DateTime's default if it never was.</summary>
    public DateTime LastServerTimeUpdate { get; set; }
    /// <summary>When the server's time was received, in seconds since the start.</summary>
    public double TimeSinceLastServerUpdate { get; set; }

    /// <summary>Raised when the server has told its time.</summary>
    public static Signal<DateTime> ServerTimeReceived => Events<MyPlayer>.Get<Signal<DateTime>>();

    public void UpdateServerTime(DateTime serverTime)
    {
        if (serverTime >= MaxServerTime) return;
        LastServerTimeUpdate = serverTime;
        TimeSinceLastServerUpdate = App.Current.TotalTime;
        SaveSystem.GetData<SteadyClock>().SyncWithServer(serverTime);
        ServerTimeReceived.Raise(serverTime);
    }

    /// <summary>
    /// Returns the server's time. It also goes on while the device sleeps, and doesn't depend on the device's clock.
    /// </summary>
    public DateTime GetServerTime()
    {
        double passed = App.Current.TotalTime - TimeSinceLastServerUpdate;
        if (LastServerTimeUpdate != default) return LastServerTimeUpdate.AddSeconds(passed);
        Log.Warn("Server time not set, falling back to UTC time.");
        return Util.DateUtcNow;
    }

    /// <summary>
    /// Forgets a server time that is far ahead of the corrected clock. A server without a clock of its own took it from
    /// the device, and tells the right one when it is asked again.
    /// </summary>
    internal void ForgetWrongServerTime()
    {
        if (LastServerTimeUpdate != default && (GetServerTime() - Util.DateUtcNow).TotalHours > 20)
            LastServerTimeUpdate = default;
    }
}
