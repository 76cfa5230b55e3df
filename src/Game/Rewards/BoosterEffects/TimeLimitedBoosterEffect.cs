using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>How often in a level a booster is free, and for how long. It runs on the device's own clock.</summary>
public struct TimeLimitedBoosterEffect
{
    /// <summary>Free uses in each level.</summary>
    public int count;
    /// <summary>Minutes.</summary>
    public int duration;
    /// <summary>It may lie ahead: two systems on one machine don't always agree, and a clock may be behind.</summary>
    [JsonConverter(typeof(NotAhead), NotAhead.Month)] public DateTime activationTimeUtc;

    private static DateTime Now => App.Current.UtcNow;
    private readonly TimeSpan Left =>
        TimeSpan.FromMinutes(duration) - (activationTimeUtc < Now ? Now - activationTimeUtc : default);

    public readonly bool IsActivated() => activationTimeUtc != DateTime.MinValue;
    public readonly bool IsValid() => !IsActivated() || Left >= TimeSpan.Zero;
    public void Activate() => activationTimeUtc = Now;

    /// <summary>Minutes, rounded up.</summary>
    public readonly int GetDurationLeft() =>
        IsActivated() ? Math.Max(0, (int)Math.Ceiling(Left.TotalMinutes)) : duration;
    public readonly double GetSecondsLeft() => IsActivated() ? Math.Max(0, Left.TotalSeconds) : 0;

    /// <summary>In its largest unit: "59 S", "1 M", "1 H".</summary>
    public readonly string GetTimeLeftString() => !IsValid() ? "Over" : Left switch
    {
        { TotalMinutes: < 1 } left => $"{left.Seconds} {Unit("secunde")}",
        { TotalHours: < 1 } left => $"{left.Minutes} {Unit("minute")}",
        var left => $"{(int)left.TotalHours} {Unit("hour")}",
    };

    /// <summary>A capital letter, where the player's language has one.</summary>
    public static string Unit(string name) => Text.Misc("date_format_" + name).ToUpperInvariant();
}
