namespace Zimoweave;

/// <summary>Reminds the player of the game while it is closed.</summary>
public static class NotificationController
{
    [NotBuiltYet("local notifications")] public static bool IsAvailable => false;

    /// <summary>What there is to remind of, if the player leaves now.</summary>
    public static IEnumerable<Reminder> Due => EventsManager.Instance.All.SelectMany(one => one.Reminders)
        .Where(reminder => reminder.At > Util.DateUtcNow).OrderBy(reminder => reminder.Id);
}
