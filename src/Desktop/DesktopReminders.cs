using Engine;
using Zimoweave;

/// <summary>
/// Shows the game's reminders as notifications on the desktop. While the game is in the background it shows them
/// itself; when it closes, it leaves the rest to a timer (see ReminderTimer). All of this runs on other threads, so the
/// game never waits for it. A desktop without notifications or timers just shows no reminders.
/// </summary>
internal sealed class DesktopReminders : INotificationManager, IDisposable
{
    private static readonly TimeSpan maxQuitWait = TimeSpan.FromSeconds(.5), checkInterval = TimeSpan.FromSeconds(5),
        never = Timeout.InfiniteTimeSpan;

    private readonly DesktopNotifications notifications;
    /// <summary>The system's timer, which shows reminders while the game is closed.</summary>
    private readonly ReminderTimer closedGameTimer;
    /// <summary>Shows reminders while the game is running.</summary>
    private readonly System.Threading.Timer checkTimer;
    private readonly List<PlannedReminder> planned = [];
    /// <summary>The last task that was started. Each one begins when the one before has ended.</summary>
    private Task lastTask = Task.CompletedTask;

    /// <summary>Returns null if the desktop can't show notifications.</summary>
    public static DesktopReminders? Open(App app) =>
        DesktopNotifications.IsAvailable ? new DesktopReminders(app) : null;

    private DesktopReminders(App app)
    {
        notifications = new(onTap: () => app.WantsToComeToFront = true);
        closedGameTimer = new(app.DataFolder);
        checkTimer = new System.Threading.Timer(_ => Enqueue(ShowDueReminders), null, never, never);
    }

    public void ScheduleNotification(string title, string message, int delay, int id)
    {
        lock (planned) planned.Add(new(id, title, message, DateTime.UtcNow.AddSeconds(delay)));
        // Checks at short intervals, because a long wait would stand still while a laptop sleeps.
        checkTimer.Change(checkInterval, checkInterval);
    }

    public void CancelNotification(int id)
    {
        lock (planned) planned.RemoveAll(reminder => reminder.Id == id);
    }

    public void CancelAllNotifications()
    {
        lock (planned) planned.Clear();
        checkTimer.Change(never, never);
        // The reminders of the last run are removed here and not in the constructor, so that a player who quits
        // while the game loads keeps them.
        Enqueue(closedGameTimer.Cancel);
        Enqueue(() => notifications.Close(closedGameTimer.TakeShown()));
    }

    private void Enqueue(Func<Task> action)
    {
        lock (planned) lastTask = lastTask.ContinueWith(_ => RunGuarded(action), TaskScheduler.Default).Unwrap();
    }

    private static async Task RunGuarded(Func<Task> action)
    {
        try { await action(); }
        catch (Exception e) { Log.Info($"reminders: {e.GetType().Name}: {e.Message}"); }
    }

    private async Task ShowDueReminders()
    {
        PlannedReminder[] dueReminders;
        lock (planned) dueReminders = PlannedReminder.TakeDue(planned, DateTime.UtcNow);
        foreach (var reminder in dueReminders) await notifications.Show(reminder.Title, reminder.Message);
    }

    public void Dispose()
    {
        checkTimer.Dispose();
        PlannedReminder[] remaining;
        lock (planned) remaining = [.. planned];
        Enqueue(() => closedGameTimer.Schedule(remaining));
        lastTask.Wait(maxQuitWait);
        notifications.Dispose();
    }
}
