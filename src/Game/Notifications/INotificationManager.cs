namespace Zimoweave;

/// <summary>Shows notifications on the desktop while the player is away from the game.</summary>
public interface INotificationManager
{
    /// <param name="delay">The time until the notification, in seconds.</param>
    void ScheduleNotification(string title, string message, int delay, int id);
    void CancelNotification(int id);
    /// <summary>Removes the notifications that are planned and those that are still shown.</summary>
    void CancelAllNotifications();
}

/// <summary>Used on desktops without notifications. Does nothing.</summary>
public sealed class EditorNotificationManager : INotificationManager
{
    public void ScheduleNotification(string title, string message, int delay, int id) { }
    public void CancelNotification(int id) { }
    public void CancelAllNotifications() { }
}

/// <summary>Gives access to the desktop's notifications. The desktop program sets the manager when it starts.</summary>
public static class NotificationManager
{
    private sealed class ManagerSlot { public INotificationManager Manager = new EditorNotificationManager(); }

    public static INotificationManager Manager
    {
        get => App.Get<ManagerSlot>().Manager;
        set => App.Get<ManagerSlot>().Manager = value;
    }

    public static void ScheduleNotification(string title, string message, int delay, int id)
    {
        if (delay >= 1) Manager.ScheduleNotification(title, message, delay, id);
    }

    public static void CancelAllNotification() => Manager.CancelAllNotifications();
}
