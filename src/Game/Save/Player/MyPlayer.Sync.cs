using System.Globalization;
using System.Runtime.CompilerServices;

namespace Zimoweave;

/// <summary>What the player's copy on the server was when it was last seen, and what time it is there.</summary>
public sealed partial class MyPlayer
{
    // The server's times of each part; 0 has it loaded again.
    public long LastProgressUpdate { get => Stamp(); set => SetStamp(value); }
    public long LastStashUpdate { get => Stamp(); set => SetStamp(value); }
    public long LastEventDataUpdate { get => Stamp(); set => SetStamp(value); }
    public long LastNonTimedEventDataUpdate { get => Stamp(); set => SetStamp(value); }
    public long LastSettingsUpdate { get => Stamp(); set => SetStamp(value); }
    public long LastStatsUpdate { get => Stamp(); set => SetStamp(value); }
    public long LastLotteryUpdate { get => Stamp(); set => SetStamp(value); }

    // Stored as "lastStashUpdate", a text.
    private static string Key(string name) => "l" + name[1..];

    public long Stamp([CallerMemberName] string name = "") =>
        long.TryParse(Preferences.Current.GetString(Key(name)), CultureInfo.InvariantCulture, out long stamp)
            ? stamp : 0;

    // It reaches the disk together with the record that was loaded or sent.
    public void SetStamp(long stamp, [CallerMemberName] string name = "")
    {
        Preferences.Current.Set(Key(name), stamp.ToString(CultureInfo.InvariantCulture));
        Settings.Save();
    }

    /// <summary>A server that says so is broken.</summary>
    internal static readonly DateTime Unbelievable = new(2100, 1, 1);

    public DateTime LastServerTimeUpdate { get; set; }
    /// <summary>When it was heard, in seconds since the start.</summary>
    public double TimeSinceLastServerUpdate { get; set; }

    /// <summary>What time it is there.</summary>
    public static Signal<DateTime> ServerTimeHeard => Events<MyPlayer>.Get<Signal<DateTime>>();

    public void UpdateServerTime(DateTime serverTime)
    {
        if (serverTime >= Unbelievable) return;
        LastServerTimeUpdate = serverTime;
        TimeSinceLastServerUpdate = App.Current.SinceStart;
        SaveSystem.GetData<SteadyClock>().Hear(serverTime);
        ServerTimeHeard.Raise(serverTime);
    }

    /// <summary>The server's clock: whatever is done to the device's, it goes on, and while that sleeps.</summary>
    public DateTime GetServerTime()
    {
        double passed = App.Current.SinceStart - TimeSinceLastServerUpdate;
        if (LastServerTimeUpdate != default) return LastServerTimeUpdate.AddSeconds(passed);
        Log.Warn("Server time not set, falling back to UTC time.");
        return Util.DateUtcNow;
    }

    /// <summary>The clock had been ahead, and the server has no other: it says so anew when it is asked.</summary>
    internal void ForgetWrongServerTime()
    {
        if (LastServerTimeUpdate != default && (GetServerTime() - Util.DateUtcNow).TotalHours > 20)
            LastServerTimeUpdate = default;
    }
}
