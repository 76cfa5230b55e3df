using System.Collections.Concurrent;
using System.Diagnostics;
using System.Security.Cryptography;
using System.Text;
using Engine;
using Tmds.DBus.Protocol;
using Zimoweave;

/// <summary>
/// Reminders on the player's desktop. While the game lies in the background it speaks itself; when it closes, it leaves
/// what is still to come to the user's own systemd. All of that happens beside the game, which never waits for it. A
/// desktop without one or the other does without.
/// </summary>
internal sealed class DesktopReminders : INotificationManager, IDisposable
{
    private const string Desk = "org.freedesktop.Notifications", DeskPath = "/org/freedesktop/Notifications";
    private const string Call = "susssasa{sv}i";
    private static readonly TimeSpan mostToQuit = TimeSpan.FromSeconds(.5), look = TimeSpan.FromSeconds(5),
        never = Timeout.InfiniteTimeSpan;

    private sealed record Planned(int Id, string Title, string Message, DateTime At);

    private readonly App app;
    private readonly string unit, small, big;
    private readonly System.Threading.Timer clock;
    private readonly List<Planned> planned = [];
    /// <summary>By their numbers. A tap on one is heard on another thread.</summary>
    private readonly ConcurrentDictionary<uint, Planned> shown = [];
    private DBusConnection? bus;
    private bool isMarkup;
    /// <summary>One thing after the other.</summary>
    private Task work = Task.CompletedTask;

    /// <summary>None where no desktop would hear.</summary>
    public static DesktopReminders? Open(App app) =>
        OperatingSystem.IsLinux() && DBusAddress.Session != null ? new DesktopReminders(app) : null;

    private DesktopReminders(App app)
    {
        this.app = app;
        // Each player's folder has reminders of its own.
        byte[] folder = SHA256.HashData(Encoding.UTF8.GetBytes(Path.GetFullPath(app.DataFolder)));
        unit = $"zimoweave-reminder-{Convert.ToHexStringLower(folder.AsSpan(0, 6))}-";
        (small, big) = (IconPath("notify_icon_small"), IconPath("notify_icon_big"));
        clock = new System.Threading.Timer(_ => Beside(ShowWhatIsDue), null, never, never);
        Beside(() => Run("systemctl", "--user", "stop", unit + "*.timer"));
    }

    public static string IconPath(string name) => Path.Combine(Files.FindAssets(), "art", name + ".png");

    public void ScheduleNotification(string title, string message, int delay, int id)
    {
        lock (planned) planned.Add(new(id, title, message, DateTime.UtcNow.AddSeconds(delay)));
        clock.Change(look, look);                           // not one long wait: a laptop may sleep meanwhile
    }

    public void CancelNotification(int id)
    {
        lock (planned) planned.RemoveAll(one => one.Id == id);
    }

    public void CancelAllNotifications()
    {
        lock (planned) planned.Clear();
        clock.Change(never, never);
        Beside(TakeBack);
    }

    private void Beside(Func<Task> act)
    {
        lock (planned) work = work.ContinueWith(async _ =>
        {
            try { await act(); }
            catch (Exception e) { Log.Info($"reminders: {e.GetType().Name}: {e.Message}"); }
        }, TaskScheduler.Default).Unwrap();
    }

    // ---- while the game runs
    private async Task ShowWhatIsDue()
    {
        Planned[] due;
        lock (planned)
        {
            due = [.. planned.Where(one => one.At <= DateTime.UtcNow)];
            planned.RemoveAll(due.Contains);
        }
        foreach (var one in due) await Show(one);
    }

    private async Task Show(Planned one)
    {
        var line = await Connect();
        shown[await line.CallMethodAsync(Notify(line, one), Number)] = one;
    }

    private async Task TakeBack()
    {
        uint[] old = [.. shown.Keys];
        shown.Clear();
        foreach (uint id in old) await bus!.CallMethodAsync(Close(bus, id));
    }

    private async Task<DBusConnection> Connect()
    {
        if (bus != null) return bus;
        var line = new DBusConnection(DBusAddress.Session!);
        await line.ConnectAsync();
        isMarkup = (await line.CallMethodAsync(Ask(line, "GetCapabilities"), static (message, _) =>
            message.GetBodyReader().ReadArrayOfString())).Contains("body-markup");
        await line.WatchSignalAsync<uint>(Desk, DeskPath, Desk, "ActionInvoked", Number, one =>
        {
            if (one.HasValue && shown.ContainsKey(one.Value)) app.WantsToBeSeen = true;
        }, 0);
        return bus = line;
    }

    /// <summary>Some desktops read signs in the words, and some show them as they are.</summary>
    private string Written(string words) =>
        isMarkup ? words.Replace("&", "&amp;").Replace("<", "&lt;").Replace(">", "&gt;") : words;

    private MessageBuffer Notify(DBusConnection line, Planned one)
    {
        using var to = line.GetMessageWriter();
        to.WriteMethodCallHeader(Desk, DeskPath, Desk, "Notify", Call);
        to.WriteString("Zimoweave");
        to.WriteUInt32(0);                                  // replaces none
        to.WriteString(small);
        to.WriteString(one.Title);
        to.WriteString(Written(one.Message));
        to.WriteArray(new[] { "default", "" });             // a tap anywhere on it
        to.WriteDictionary(new Dictionary<string, VariantValue>
        {
            ["image-path"] = big, ["category"] = "presence", ["desktop-entry"] = "zimoweave",
        });
        to.WriteInt32(-1);                                  // stays as long as the desktop likes
        return to.CreateMessage();
    }

    private static MessageBuffer Ask(DBusConnection line, string what)
    {
        using var to = line.GetMessageWriter();
        to.WriteMethodCallHeader(Desk, DeskPath, Desk, what);
        return to.CreateMessage();
    }

    private static MessageBuffer Close(DBusConnection line, uint id)
    {
        using var to = line.GetMessageWriter();
        to.WriteMethodCallHeader(Desk, DeskPath, Desk, "CloseNotification", "u");
        to.WriteUInt32(id);
        return to.CreateMessage();
    }

    private static uint Number(Message message, object? _) => message.GetBodyReader().ReadUInt32();

    // ---- when the game closes
    /// <summary>What is still to come is left to systemd: no file is written, each is gone once it has spoken.</summary>
    public void Dispose()
    {
        clock.Dispose();
        Planned[] left;
        lock (planned) left = [.. planned];
        if (left.Length > 0)
            Beside(async () =>
            {
                await Connect();                            // it says how words have to be written
                await Task.WhenAll(left.Select(Leave));
            });
        work.Wait(mostToQuit);
        bus?.Dispose();
    }

    private Task Leave(Planned one) => Run("systemd-run", "--user", "--quiet", "--collect", $"--unit={unit}{one.Id}",
        $"--on-calendar={one.At:yyyy-MM-dd HH:mm:ss} UTC", "--timer-property=AccuracySec=1s",
        "busctl", "--user", "call", Desk, DeskPath, Desk, "Notify", Call, "--",
        "Zimoweave", "0", small, one.Title, Written(one.Message), "0", "1", "image-path", "s", big, "-1");

    private static async Task Run(string program, params string[] with)
    {
        var start = new ProcessStartInfo(program, with) { RedirectStandardError = true, RedirectStandardOutput = true };
        using var one = Process.Start(start)!;
        await one.WaitForExitAsync();
    }
}
