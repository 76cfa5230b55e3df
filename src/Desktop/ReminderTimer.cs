using System.Diagnostics;
using System.Security.Cryptography;
using System.Text;

/// <summary>
/// Shows reminders while the game is closed: the user's systemd starts the game for a moment whenever one is due. The
/// timer is kept in a file, so it survives a night in which the computer is off. It is deleted with the last reminder.
/// </summary>
internal sealed class ReminderTimer
{
    private readonly string folder, name, planFile, unitFolder, shownFile;

    public ReminderTimer(string folder)
    {
        this.folder = Path.GetFullPath(folder);
        // Each save folder has reminders of its own.
        byte[] hash = SHA256.HashData(Encoding.UTF8.GetBytes(this.folder));
        name = "zimoweave-reminders-" + Convert.ToHexStringLower(hash.AsSpan(0, 6));
        planFile = Path.Combine(folder, "reminders");
        unitFolder = Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.ApplicationData,
            Environment.SpecialFolderOption.DoNotVerify), "systemd", "user");
        // The desktop's ids are valid until the player logs out. The files in this folder are deleted then, too.
        shownFile = Path.Combine(Environment.GetEnvironmentVariable("XDG_RUNTIME_DIR") ?? Path.GetTempPath(), name);
    }

    private string TimerFile => Path.Combine(unitFolder, name + ".timer");
    private string ServiceFile => Path.Combine(unitFolder, name + ".service");

    /// <summary>Sets a timer for these reminders.</summary>
    public async Task Schedule(IReadOnlyList<PlannedReminder> reminders)
    {
        if (reminders.Count == 0 || !Directory.Exists("/run/systemd/system")) return;
        File.WriteAllLines(planFile, reminders.Select(reminder => reminder.ToString()));
        Directory.CreateDirectory(unitFolder);
        File.WriteAllText(ServiceFile, $"""
            [Unit]
            Description=Says what Zimoweave has planned

            [Service]
            Type=oneshot
            ExecStart={Quote(Environment.ProcessPath!)} --remind --data {Quote(folder)}

            """);
        // A second later, because the fractions of a second are cut off: the reminder must be due by then.
        var times = reminders.Select(reminder => $"OnCalendar={reminder.Time.AddSeconds(1):yyyy-MM-dd HH:mm:ss} UTC");
        File.WriteAllText(TimerFile, $"""
            [Unit]
            Description=Reminders of Zimoweave

            [Timer]
            {string.Join('\n', times)}

            [Install]
            WantedBy=timers.target

            """);
        await RunSystemctl("enable");
    }

    /// <summary>Writes an argument of a command as systemd wants it.</summary>
    private static string Quote(string argument) =>
        $"\"{argument.Replace(@"\", @"\\").Replace("\"", "\\\"").Replace("%", "%%").Replace("$", "$$")}\"";

    /// <summary>Removes the timer and its files.</summary>
    public async Task Cancel()
    {
        if (!File.Exists(TimerFile)) return;
        await RunSystemctl("disable");
        foreach (string file in (string[])[TimerFile, ServiceFile, planFile]) File.Delete(file);
    }

    /// <summary>Returns the ids of the notifications that were shown while the game was closed.</summary>
    public uint[] TakeShown()
    {
        if (!File.Exists(shownFile)) return [];
        var ids = File.ReadLines(shownFile).Select(uint.Parse).ToArray();
        File.Delete(shownFile);
        return ids;
    }

    /// <summary>Shows the reminders that are due. This is what the timer starts the game for.</summary>
    public async Task ShowDue()
    {
        if (!File.Exists(planFile) || !DesktopNotifications.IsAvailable) return;
        var planned = File.ReadLines(planFile).Select(PlannedReminder.Read).ToList();
        var due = PlannedReminder.TakeDue(planned, DateTime.UtcNow);
        if (planned.Count > 0) File.WriteAllLines(planFile, planned.Select(reminder => reminder.ToString()));
        else await Cancel();
        using var notifications = new DesktopNotifications();
        foreach (var reminder in due)
        {
            uint id = await notifications.Show(reminder.Title, reminder.Message);
            File.AppendAllLines(shownFile, [$"{id}"]);
        }
    }

    private async Task RunSystemctl(string command)
    {
        var start = new ProcessStartInfo("systemctl", ["--user", "--now", "--quiet", command, name + ".timer"])
        {
            RedirectStandardError = true, RedirectStandardOutput = true,
        };
        using var process = Process.Start(start)!;
        await process.WaitForExitAsync();
    }
}
