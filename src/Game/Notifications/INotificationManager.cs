namespace Zimoweave;

/// <summary>Where the desktop shows what the game wants to say while it is away.</summary>
public interface INotificationManager
{
    /// <param name="delay">Seconds from now.</param>
    void ScheduleNotification(string title, string message, int delay, int id);
    void CancelNotification(int id);
    /// <summary>What is still to come, and what is shown.</summary>
    void CancelAllNotifications();
}

/// <summary>This desktop has none.</summary>
public sealed class EditorNotificationManager : INotificationManager
{
    public void ScheduleNotification(string title, string message, int delay, int id) { }
    public void CancelNotification(int id) { }
    public void CancelAllNotifications() { }
}

/// <summary>The way to the desktop, which fills it in.</summary>
public static class NotificationManager
{
    private sealed class Door { public INotificationManager Way = new EditorNotificationManager(); }

    public static INotificationManager Manager
    {
        get => App.One<Door>().Way;
        set => App.One<Door>().Way = value;
    }

    public static void ScheduleNotification(string title, string message, int delay, int id)
    {
        if (delay >= 1) Manager.ScheduleNotification(title, message, delay, id);
    }

    public static void CancelAllNotification() => Manager.CancelAllNotifications();
}
