namespace Zimoweave;

/// <summary>Reminds the player of the game while it is closed.</summary>
public static class NotificationController
{
    [NotBuiltYet("local notifications")] public static bool IsAvailable => false;
}
