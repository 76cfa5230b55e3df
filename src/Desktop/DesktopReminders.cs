using Engine;
using Zimoweave;

/// <summary>
/// Reminders on the player's desktop. While the game lies in the background it speaks itself; when it closes, it leaves
/// what is still to come to a timer. All of that happens beside the game, which never waits for it. A desktop without
/// one or the other does without.
/// </summary>
internal sealed class DesktopReminders : INotificationManager, IDisposable
{
    private static readonly TimeSpan mostToQuit = TimeSpan.FromSeconds(.5), look = TimeSpan.FromSeconds(5),
        never = Timeout.InfiniteTimeSpan;

    private readonly DesktopNotices desk;
    private readonly ReminderTimer timer;
    private readonly System.Threading.Timer clock;
    private readonly List<PlannedReminder> planned = [];
    /// <summary>One thing after the other.</summary>
    private Task work = Task.CompletedTask;

    /// <summary>None where no desktop would hear.</summary>
    public static DesktopReminders? Open(App app) => DesktopNotices.CanSpeak ? new DesktopReminders(app) : null;

    private DesktopReminders(App app)
    {
        (desk, timer) = (new(tapped: () => app.WantsToBeSeen = true), new(app.DataFolder));
        clock = new System.Threading.Timer(_ => Beside(ShowWhatIsDue), null, never, never);
    }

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
        Beside(timer.TakeBack);                             // not before: who leaves while the game loads keeps them
        Beside(() => desk.Close(timer.TakeShown()));
    }

    private void Beside(Func<Task> act)
    {
        lock (planned) work = work.ContinueWith(async _ =>
        {
            try { await act(); }
            catch (Exception e) { Log.Info($"reminders: {e.GetType().Name}: {e.Message}"); }
        }, TaskScheduler.Default).Unwrap();
    }

    private async Task ShowWhatIsDue()
    {
        PlannedReminder[] due;
        lock (planned) due = PlannedReminder.TakeDue(planned, DateTime.UtcNow);
        foreach (var one in due) await desk.Show(one.Title, one.Message);
    }

    public void Dispose()
    {
        clock.Dispose();
        PlannedReminder[] left;
        lock (planned) left = [.. planned];
        Beside(() => timer.Leave(left));
        work.Wait(mostToQuit);
        desk.Dispose();
    }
}
