using System.Text.RegularExpressions;

namespace Zimoweave;

/// <summary>A time that nobody has seen pass: the player was away, or the clock was put on.</summary>
public sealed record Leap(DateTime From, DateTime To)
{
    internal TimeSpan Length => To - From;

    /// <summary>A clock that comes back to its beginning had been put on, and is right again.</summary>
    internal bool Explains(DateTime device) =>
        device >= From && device < To && device < From + SteadyClock.patience;
}

/// <summary>
/// What time it is, whatever the device's clock says. Time that has passed can't come again: a clock that has gone back
/// is behind, and the game's time goes on without it. Only if it comes back to where a leap began it was ahead, and the
/// game goes back with it: records take back what was lost meanwhile (<see cref="Lapsed"/>).
/// </summary>
public sealed class SteadyClock : SaveData<SteadyClock>
{
    /// <summary>The game is newer: a clock that says less, as after an empty battery, is behind.</summary>
    private static readonly DateTime earliest = new(2026, 1, 1, 0, 0, 0, DateTimeKind.Utc);
    /// <summary>Travellers and two systems on one machine change it by less: they are followed, to and fro.</summary>
    private static readonly TimeSpan hours = TimeSpan.FromHours(20);
    /// <summary>A clock that has stayed back for so long is believed.</summary>
    internal static readonly TimeSpan patience = TimeSpan.FromDays(30);

    /// <summary>The first and the latest moment, as the game counts the time.</summary>
    public DateTime Begun, Seen;
    /// <summary>Those that are longer than the time since then: a clock can't come back into others.</summary>
    public List<Leap> Unseen = [];
    /// <summary>So much is added to a clock that is behind.</summary>
    public TimeSpan Behind;
    /// <summary>When it was last put wrong or right: days may have passed that the game doesn't know.</summary>
    public DateTime Doubted;

    private bool hasGoneBack;

    /// <summary>So far the game may still go back.</summary>
    internal DateTime Reach => Unseen.Count > 0 ? Unseen[0].From : Begun;

    internal DateTime Read(DateTime device)
    {
        if (Begun == default || Seen == default) Begin(device);
        bool isRight = device > Seen - hours || device > earliest && IsBelieved(device);
        var behind = isRight ? default : device + Behind < Seen - hours ? Seen - device : Behind;
        if (behind != Behind) (Behind, Doubted) = (behind, Seen);

        var now = device + Behind;
        if (now - Seen > hours) Unseen = [.. Unseen.Where(leap => Seen - leap.To < leap.Length), new(Seen, now)];
        if (now < Seen.AddMinutes(-30)) GoBack(now);                        // time servers correct it by less
        return Seen = now;
    }

    /// <summary>A new game, or an earlier version's save: that kept less, and its clock may have been ahead.</summary>
    private void Begin(DateTime device)
    {
        if (Seen == default) Seen = LastCounted ?? default;
        if (Seen == default) Begun = Seen = device > earliest ? device : earliest;
        else (Begun, Unseen) = (earliest, [new(Seen - patience, Seen)]);
        if (Behind != default) Doubted = Seen;
    }

    /// <summary>It has gone back by days, and is right all the same.</summary>
    private bool IsBelieved(DateTime device)
    {
        bool isNew = (Seen - Begun).Duration() < hours;
        bool hasStayed = Behind != default && device + Behind > Doubted + patience;
        return isNew || hasStayed || Unseen.Exists(leap => leap.Explains(device));
    }

    private void GoBack(DateTime now)
    {
        (Doubted, hasGoneBack) = (now, true);
        Unseen = [.. Unseen.Where(leap => leap.From < now)
            .Select(leap => leap.To < now ? leap : leap with { To = now })];
    }

    /// <summary>A save of an earlier version at least tells when the energy was counted last.</summary>
    private static DateTime? LastCounted =>
        Regex.Match(Preferences.Current.GetString(nameof(CurrenciesSave)),
            $@"(?<=""{nameof(CurrenciesSave.lastTimeEnergyReceived)}"": *)[1-9]\d{{0,10}}\b") is { Success: true } seconds
            ? Util.GetDateLocalFromTimestamp(long.Parse(seconds.Value)).ToUniversalTime() : null;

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
