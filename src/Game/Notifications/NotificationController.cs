namespace Zimoweave;

/// <summary>
/// Reminds the player of the game while they are away. All reminders are scheduled when the player leaves, and
/// cancelled when they return.
/// </summary>
public sealed class NotificationController : PersistentSingleton<NotificationController>
{
    public static bool IsAvailable => NotificationManager.Manager is not EditorNotificationManager;

    /// <summary>The reminders for a player who leaves now. Those without a time are not shown this time.</summary>
    public IEnumerable<Reminder> All =>
        PlayerReminders.All.Concat(EventsManager.Instance.All.SelectMany(RemindersOf)).OrderBy(reminder => reminder.Id);

    protected override void OnInstanceSet()
    {
        Listen(AppFocusManager.Instance.onAppFocusLost, ScheduleNotifications);
        Listen(AppFocusManager.Instance.onAppFocusBack, NotificationManager.CancelAllNotification);
        Listen(AppFocusManager.Instance.onAppQuit, ScheduleNotifications);
    }

    /// <summary>Cancels the reminders from the last time, because the player is back.</summary>
    public void Init() => NotificationManager.CancelAllNotification();

    public void ScheduleNotifications()
    {
        NotificationManager.CancelAllNotification();
        if (Player.DisableNotifications) return;
        foreach (var reminder in All) Log.Guard(() => Schedule(reminder), reminder.Id);
    }

    private static void Schedule(Reminder reminder)
    {
        if (reminder.Time is not { } time)
        {
            DebugLogger.Log(LoggingTopic.Notifications, $"{reminder.Id} notification ignored!");
            return;
        }
        string title = Text.Notifications(reminder.Title), message = Text.Notifications(reminder.Message);
        DebugLogger.Log(LoggingTopic.Notifications, $"{reminder.Id} @{time:u} [{title}]=>[{message}]");
        int delay = (int)Math.Round((time - Util.DateUtcNow).TotalSeconds);
        NotificationManager.ScheduleNotification(title, message, delay, reminder.Id);
    }

    private static IEnumerable<Reminder> RemindersOf(LiveEvent liveEvent)
    {
        IEnumerable<Reminder> reminders = [];
        Log.Guard(() => reminders = [.. liveEvent.Reminders], liveEvent.Name);
        return reminders;
    }
}
