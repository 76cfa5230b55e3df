using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>
/// How often a booster is free in each level, and for how long. The time is measured by the device's own clock.
/// </summary>
public struct TimeLimitedBoosterEffect
{
    /// <summary>Free uses in each level.</summary>
    public int count;
    /// <summary>How long the effect lasts, in minutes.</summary>
    public int duration;
    /// <summary>
    /// When the effect began. This may lie in the future, because a clock may be slow, or because two operating systems
    /// on one machine set it differently.
    /// </summary>
    [JsonConverter(typeof(PastTimeConverter), PastTimeConverter.Month)] public DateTime activationTimeUtc;

    private static DateTime Now => App.Current.UtcNow;
    private readonly TimeSpan TimeLeft =>
        TimeSpan.FromMinutes(duration) - (activationTimeUtc < Now ? Now - activationTimeUtc : default);

    public readonly bool IsActivated() => activationTimeUtc != DateTime.MinValue;
    /// <summary>True if the time isn't over, or hasn't begun yet.</summary>
    public readonly bool IsValid() => !IsActivated() || TimeLeft >= TimeSpan.Zero;
    public void Activate() => activationTimeUtc = Now;

    /// <summary>Returns the minutes left, rounded up.</summary>
    public readonly int GetDurationLeft() =>
        IsActivated() ? Math.Max(0, (int)Math.Ceiling(TimeLeft.TotalMinutes)) : duration;
    /// <summary>Returns the seconds left; 0 if the effect hasn't begun yet.</summary>
    public readonly double GetSecondsLeft() => IsActivated() ? Math.Max(0, TimeLeft.TotalSeconds) : 0;

    /// <summary>Returns the time left in its largest unit: "59 S", "1 M", "1 H".</summary>
    public readonly string GetTimeLeftString()
    {
        if (!IsValid()) return "Over";
        var timeLeft = TimeLeft;
        if (timeLeft.TotalMinutes < 1) return $"{timeLeft.Seconds} {UnitText("secunde")}";
        if (timeLeft.TotalHours < 1) return $"{timeLeft.Minutes} {UnitText("minute")}";
        return $"{(int)timeLeft.TotalHours} {UnitText("hour")}";
    }

    /// <summary>Returns the sign of a unit in the player's language, in capitals if the language has them.</summary>
    public static string UnitText(string name) => Text.Misc("date_format_" + name).ToUpperInvariant();
}
