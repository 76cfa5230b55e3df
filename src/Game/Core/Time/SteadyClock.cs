using System.Text.RegularExpressions;

namespace Zimoweave;

/// <summary>
/// A span of time in which the game didn't run or the clock was set forward. The game can't tell which of the two.
/// </summary>
public sealed record ClockLeap(DateTime From, DateTime To)
{
    internal TimeSpan Length => To - From;

    /// <summary>
    /// True if the device's clock has returned to the beginning of this span: then it had been set forward, and is
    /// right again.
    /// </summary>
    internal bool Explains(DateTime deviceTime) =>
        deviceTime >= From && deviceTime < To && deviceTime < From + SteadyClock.timeUntilTrusted;
}

/// <summary>
/// Tells the time even if the device's clock is wrong. Time that has passed can't come again: if the clock goes back it
/// is taken to be behind, and the game's time goes on regardless. There is one exception. If the clock goes back to
/// where a leap began, it had been ahead: the game's time goes back, too, and records get back what they have lost
/// meanwhile (<see cref="Lapsed"/>).
/// </summary>
public sealed class SteadyClock : SaveData<SteadyClock>
{
    /// <summary>
    /// Older than the game itself. A clock that shows an earlier time is behind, as after an empty battery.
    /// </summary>
    private static readonly DateTime earliest = new(2026, 1, 1, 0, 0, 0, DateTimeKind.Utc);
    /// <summary>
    /// Smaller changes of the clock are simply followed, in both directions: they come from travelling, or from two
    /// systems on one computer.
    /// </summary>
    private static readonly TimeSpan toleratedChange = TimeSpan.FromHours(20);
    /// <summary>A clock that has stayed behind for so long is believed.</summary>
    internal static readonly TimeSpan timeUntilTrusted = TimeSpan.FromDays(30);

    /// <summary>The first moment of the game, and the latest one that it has seen, in its own time.</summary>
    public DateTime Begun, Seen;
    /// <summary>
    /// The leaps from which the clock may still return. One is dropped when more time has passed since then than it
    /// lasted.
    /// </summary>
    public List<ClockLeap> Unseen = [];
    /// <summary>How much is added to the device's clock, because it is behind.</summary>
    public TimeSpan Behind;
    /// <summary>
    /// When the clock was last found to be wrong, or right again. Days may have passed then that the game doesn't know
    /// of.
    /// </summary>
    public DateTime Doubted;

    private bool hasGoneBack;

    /// <summary>The earliest time to which the game can still go back.</summary>
    internal DateTime EarliestReturn => Unseen.Count > 0 ? Unseen[0].From : Begun;

    /// <summary>Returns the game's time for what the device's clock shows.</summary>
    internal DateTime CorrectTime(DateTime deviceTime)
    {
        if (Begun == default || Seen == default) Begin(deviceTime);
        var behind = FindDelay(deviceTime);
        if (behind != Behind)
        {
            Behind = behind;
            Doubted = Seen;
        }

        var now = deviceTime + Behind;
        if (now - Seen > toleratedChange) AddLeap(now);
        if (now < Seen.AddMinutes(-30)) GoBack(now);  // time servers correct the clock by less
        Seen = now;
        return now;
    }

    /// <summary>
    /// Called for a new game, or for one that an earlier version has saved. That version stored less, and the clock may
    /// have been ahead then.
    /// </summary>
    private void Begin(DateTime deviceTime)
    {
        if (Seen == default) Seen = LastEnergyTime ?? default;
        if (Seen == default)
        {
            Seen = deviceTime > earliest ? deviceTime : earliest;
            Begun = Seen;
        }
        else
        {
            Begun = earliest;
            Unseen = [new(Seen - timeUntilTrusted, Seen)];
        }
        if (Behind != default) Doubted = Seen;
    }

    /// <summary>Returns by how much the device's clock is behind now.</summary>
    private TimeSpan FindDelay(DateTime deviceTime)
    {
        bool isRight = deviceTime > Seen - toleratedChange || deviceTime > earliest && IsTrusted(deviceTime);
        if (isRight) return default;
        bool hasGoneBackFurther = deviceTime + Behind < Seen - toleratedChange;
        return hasGoneBackFurther ? Seen - deviceTime : Behind;
    }

    /// <summary>True if the device's clock is right, although it has gone back by days.</summary>
    private bool IsTrusted(DateTime deviceTime)
    {
        bool isNew = (Seen - Begun).Duration() < toleratedChange;
        bool hasStayed = Behind != default && deviceTime + Behind > Doubted + timeUntilTrusted;
        return isNew || hasStayed || Unseen.Exists(leap => leap.Explains(deviceTime));
    }

    private void AddLeap(DateTime now) =>
        Unseen = [.. Unseen.Where(leap => Seen - leap.To < leap.Length), new(Seen, now)];

    private void GoBack(DateTime now)
    {
        // After a small change, either time may be right. The later one counts, because a new day may have begun by it.
        Doubted = Seen - now < toleratedChange ? Seen : now;
        hasGoneBack = true;
        Unseen = [.. Unseen.Where(leap => leap.From < now)
            .Select(leap => leap.To < now ? leap : leap with { To = now })];
    }

    /// <summary>The only time in the saved game of an earlier version: when the energy was last counted.</summary>
    private static DateTime? LastEnergyTime
    {
        get
        {
            const string timeField = nameof(CurrenciesSave.lastTimeEnergyReceived);
            string record = Preferences.Current.GetString(nameof(CurrenciesSave));
            var seconds = Regex.Match(record, $@"(?<=""{timeField}"": *)[1-9]\d{{0,10}}\b");
            if (!seconds.Success) return null;
            return Util.GetDateLocalFromTimestamp(long.Parse(seconds.Value)).ToUniversalTime();
        }
    }

    /// <summary>
    /// Called when a server tells the time. If the device's clock is behind, this shows by how much. A server that only
    /// repeats the game's own time changes nothing.
    /// </summary>
    public void SyncWithServer(DateTime serverTime)
    {
        var now = App.Current.UtcNow;
        if (Behind == default || (serverTime - now).Duration() < TimeSpan.FromHours(1)) return;
        hasGoneBack |= serverTime < now;
        Seen = serverTime;
        Behind = Behind + (serverTime - now);
    }

    /// <summary>
    /// Called at the end of each frame. If the game's time has gone back, gives the player back what was lost by
    /// mistake.
    /// </summary>
    internal void RestoreLosses()
    {
        _ = App.Current.UtcNow;  // calls CorrectTime, which notices that the clock went back
        if (!hasGoneBack) return;
        hasGoneBack = false;
        Player.ForgetWrongServerTime();
        Lapsed.GiveBack();
    }
}
