namespace Zimoweave;

/// <summary>
/// Reminds the player of the game while they are away. All is planned when they leave, and taken back when they return.
/// </summary>
public sealed class NotificationController : PersistentSingleton<NotificationController>
{
    public static bool IsAvailable => NotificationManager.Manager is not EditorNotificationManager;

    /// <summary>What there is to remind of, if the player leaves now; without a moment: not this time.</summary>
    public IEnumerable<Reminder> All =>
        PlayerReminders.All.Concat(EventsManager.Instance.All.SelectMany(OfEvent)).OrderBy(reminder => reminder.Id);

    protected override void OnInstanceSet()
    {
        Listen(AppFocusManager.Instance.onAppFocusLost, ScheduleNotifications);
        Listen(AppFocusManager.Instance.onAppFocusBack, NotificationManager.CancelAllNotification);
        Listen(AppFocusManager.Instance.onAppQuit, ScheduleNotifications);
    }

    /// <summary>The player is here: nothing that was left the last time has to be said any more.</summary>
    public void Init() => NotificationManager.CancelAllNotification();

    public void ScheduleNotifications()
    {
        NotificationManager.CancelAllNotification();
        if (Player.DisableNotifications) return;
        foreach (var reminder in All) Log.Guard(() => Schedule(reminder), reminder.Id);
    }

    private static void Schedule(Reminder one)
    {
        if (one.At is not { } moment)
        {
            DebugLogger.Log(LoggingTopic.Notifications, $"{one.Id} notification ignored!");
            return;
        }
        string title = Text.Notifications(one.Title), message = Text.Notifications(one.Message);
        DebugLogger.Log(LoggingTopic.Notifications, $"{one.Id} @{moment:u} [{title}]=>[{message}]");
        int delay = (int)Math.Round((moment - Util.DateUtcNow).TotalSeconds);
        NotificationManager.ScheduleNotification(title, message, delay, one.Id);
    }

    private static IEnumerable<Reminder> OfEvent(LiveEvent one)
    {
        IEnumerable<Reminder> found = [];
        Log.Guard(() => found = [.. one.Reminders], one.Name);
        return found;
    }
}
