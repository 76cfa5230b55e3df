using System.Diagnostics;
using System.Security.Cryptography;
using System.Text;

/// <summary>
/// Shows reminders while the game is closed: the user's systemd starts the game for a moment whenever one is due. The
/// timer is kept in a file, so it survives a night in which the computer is off. It is deleted with the last reminder.
/// </summary>
internal sealed class ReminderTimer
{
    private readonly string folder, name, plan, units, shown;

    public ReminderTimer(string folder)
    {
        this.folder = Path.GetFullPath(folder);
        // Each save folder has reminders of its own.
        byte[] hash = SHA256.HashData(Encoding.UTF8.GetBytes(this.folder));
        name = "zimoweave-reminders-" + Convert.ToHexStringLower(hash.AsSpan(0, 6));
        plan = Path.Combine(folder, "reminders");
        units = Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.ApplicationData,
            Environment.SpecialFolderOption.DoNotVerify), "systemd", "user");
        // The desktop's numbers are valid until the player logs out. The files in this folder are deleted then, too.
        shown = Path.Combine(Environment.GetEnvironmentVariable("XDG_RUNTIME_DIR") ?? Path.GetTempPath(), name);
    }

    private string Timer => Path.Combine(units, name + ".timer");
    private string Service => Path.Combine(units, name + ".service");

    /// <summary>Sets a timer for these reminders.</summary>
    public async Task Schedule(IReadOnlyList<PlannedReminder> left)
    {
        if (left.Count == 0 || !Directory.Exists("/run/systemd/system")) return;
        File.WriteAllLines(plan, left.Select(one => one.ToString()));
        Directory.CreateDirectory(units);
        File.WriteAllText(Service, $"""
            [Unit]
            Description=Says what Zimoweave has planned

            [Service]
            Type=oneshot
            ExecStart={Quoted(Environment.ProcessPath!)} --remind --data {Quoted(folder)}

            """);
        File.WriteAllText(Timer, $"""
            [Unit]
            Description=Reminders of Zimoweave

            [Timer]
            {string.Join('\n', left.Select(one => $"OnCalendar={one.At.AddSeconds(1):yyyy-MM-dd HH:mm:ss} UTC"))}

            [Install]
            WantedBy=timers.target

            """);
        await Control("enable");
    }

    private static string Quoted(string word) =>
        $"\"{word.Replace(@"\", @"\\").Replace("\"", "\\\"").Replace("%", "%%").Replace("$", "$$")}\"";

    /// <summary>Removes the timer and its files.</summary>
    public async Task Cancel()
    {
        if (!File.Exists(Timer)) return;
        await Control("disable");
        foreach (string file in (string[])[Timer, Service, plan]) File.Delete(file);
    }

    /// <summary>Returns the numbers of the notifications that were shown while the game was closed.</summary>
    public uint[] TakeShown()
    {
        if (!File.Exists(shown)) return [];
        var numbers = File.ReadLines(shown).Select(uint.Parse).ToArray();
        File.Delete(shown);
        return numbers;
    }

    /// <summary>Shows the reminders that are due. This is what the timer starts the game for.</summary>
    public async Task ShowDue()
    {
        if (!File.Exists(plan) || !DesktopNotifications.IsAvailable) return;
        var planned = File.ReadLines(plan).Select(PlannedReminder.Read).ToList();
        var due = PlannedReminder.TakeDue(planned, DateTime.UtcNow);
        if (planned.Count > 0) File.WriteAllLines(plan, planned.Select(one => one.ToString()));
        else await Cancel();
        using var desk = new DesktopNotifications();
        foreach (var one in due) File.AppendAllLines(shown, [$"{await desk.Show(one.Title, one.Message)}"]);
    }

    private async Task Control(string what)
    {
        var start = new ProcessStartInfo("systemctl", ["--user", "--now", "--quiet", what, name + ".timer"])
        {
            RedirectStandardError = true, RedirectStandardOutput = true,
        };
        using var one = Process.Start(start)!;
        await one.WaitForExitAsync();
    }
}
