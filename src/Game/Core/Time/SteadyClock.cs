using System.Text.RegularExpressions;

namespace Zimoweave;

/// <summary>
/// What time it is, whatever the device's clock says. Time that has passed can't come again: a clock that has gone back
/// is behind, and the game's time goes on without it. Only if it had leapt ahead before, by about as much, it was ahead
/// then, and the game goes back with it: records take back what was lost meanwhile (<see cref="Lapsed"/>).
/// </summary>
public sealed class SteadyClock : SaveData<SteadyClock>
{
    /// <summary>Travellers and two systems on one machine change it by less: they are followed, to and fro.</summary>
    private static readonly TimeSpan hours = TimeSpan.FromHours(20);
    /// <summary>A clock that has stayed back for so long is believed.</summary>
    private static readonly TimeSpan patience = TimeSpan.FromDays(30);
    private const int LeapsKept = 20;

    /// <summary>The latest moment, as the game counts the time.</summary>
    public DateTime Seen;
    /// <summary>The last times that nobody has seen pass: the player was away, or the clock was put on.</summary>
    public List<TimeSpan> Leaps = [];
    /// <summary>So much is added to a clock that is behind.</summary>
    public TimeSpan Behind;
    public DateTime BehindSince;

    private bool hasGoneBack;

    internal DateTime Read(DateTime device)
    {
        if (Seen == default) Seen = LastCounted ?? device;
        var back = Seen - device;
        bool hasStayed = Behind != default && device + Behind > BehindSince + patience;
        if (hasStayed || back > TimeSpan.Zero && WasAhead(back)) (Seen, Behind, hasGoneBack) = (device, default, true);
        else if (back < hours) Behind = default;
        else if (Behind == default) (Behind, BehindSince) = (back, Seen);
        else if (device + Behind < Seen - hours) Behind = back;                     // once more

        var now = device + Behind;
        if ((now - Seen).TotalHours > 1) Leaps = [.. Leaps.TakeLast(LeapsKept - 1), now - Seen];
        if (now > Seen) Seen = now;
        return now;
    }

    /// <summary>A save of an earlier version at least tells when the energy was counted last.</summary>
    private static DateTime? LastCounted =>
        Regex.Match(Preferences.Current.GetString(nameof(CurrenciesSave)),
            $@"(?<=""{nameof(CurrenciesSave.lastTimeEnergyReceived)}"": *)[1-9]\d{{0,10}}\b") is { Success: true } seconds
            ? Util.GetDateLocalFromTimestamp(long.Parse(seconds.Value)).ToUniversalTime() : null;

    /// <summary>The player may have been away, too, before it leapt.</summary>
    private bool WasAhead(TimeSpan back) => Leaps.Exists(leap => back > leap * .45 && back < leap * 1.1);

    /// <summary>A server tells the time. That settles a doubt, unless it only repeats what the game has told it.</summary>
    public void Hear(DateTime server)
    {
        var now = App.Current.UtcNow;
        if (Behind == default || (server - now).Duration() < TimeSpan.FromHours(1)) return;
        hasGoneBack |= server < now;
        (Seen, Behind) = (server, Behind + (server - now));
    }

    /// <summary>At the end of each frame, and so of the first one.</summary>
    internal void PutRight()
    {
        _ = App.Current.UtcNow;
        if (!hasGoneBack) return;
        hasGoneBack = false;
        Player.ForgetWrongServerTime();
        Lapsed.GiveBack();
    }
}
