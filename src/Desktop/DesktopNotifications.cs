using System.Collections.Concurrent;
using Engine;
using Tmds.DBus.Protocol;

/// <summary>
/// Shows notifications on the player's desktop. <paramref name="tapped"/> is called on another thread when the player
/// taps one. If it is null, notifications stay when the program ends.
/// </summary>
internal sealed class DesktopNotifications(Action? tapped = null) : IDisposable
{
    private const string ServiceName = "org.freedesktop.Notifications", ServicePath = "/org/freedesktop/Notifications";

    private readonly string smallIcon = IconPath("notify_icon_small"), largeIcon = IconPath("notify_icon_big");
    /// <summary>The desktop's numbers of the notifications that are shown.</summary>
    private readonly ConcurrentDictionary<uint, bool> shownIds = [];
    private DBusConnection? bus;
    private bool readsMarkup;

    /// <summary>True if there is a desktop that can show notifications.</summary>
    public static bool IsAvailable => OperatingSystem.IsLinux() && DBusAddress.Session != null;

    public static string IconPath(string name) => Path.Combine(Files.FindAssets(), "art", name + ".png");

    public async Task<uint> Show(string title, string message)
    {
        var connection = await Connect();
        uint id = await connection.CallMethodAsync(Notify(connection, title, message), ReadNumber);
        shownIds[id] = true;
        return id;
    }

    /// <summary>Removes all notifications that this object has shown, and the given ones.</summary>
    public async Task Close(params uint[] others)
    {
        uint[] old = [.. shownIds.Keys, .. others];
        shownIds.Clear();
        if (old.Length == 0) return;
        var connection = await Connect();
        foreach (uint id in old) await connection.CallMethodAsync(Close(connection, id));
    }

    private async Task<DBusConnection> Connect()
    {
        if (bus != null) return bus;
        var connection = new DBusConnection(DBusAddress.Session!);
        await connection.ConnectAsync();
        string[] capabilities = await connection.CallMethodAsync(MakeCall(connection, "GetCapabilities"),
            static (message, _) => message.GetBodyReader().ReadArrayOfString());
        readsMarkup = capabilities.Contains("body-markup");
        if (tapped != null)
        {
            await connection.WatchSignalAsync<uint>(ServiceName, ServicePath, ServiceName, "ActionInvoked", ReadNumber,
                notification =>
                {
                    if (notification.HasValue && shownIds.ContainsKey(notification.Value)) tapped();
                }, 0);
        }
        bus = connection;
        return connection;
    }

    /// <summary>
    /// Escapes special characters if the desktop reads the text as markup. Other desktops would show the escapes.
    /// </summary>
    private string EscapeMarkup(string words) =>
        readsMarkup ? words.Replace("&", "&amp;").Replace("<", "&lt;").Replace(">", "&gt;") : words;

    private MessageBuffer Notify(DBusConnection connection, string title, string message)
    {
        using var to = connection.GetMessageWriter();
        to.WriteMethodCallHeader(ServiceName, ServicePath, ServiceName, "Notify", "susssasa{sv}i");
        to.WriteString("Zimoweave");
        to.WriteUInt32(0);                                  // replaces no earlier notification
        to.WriteString(smallIcon);
        to.WriteString(title);
        to.WriteString(EscapeMarkup(message));
        to.WriteArray(tapped != null ? new[] { "default", "" } : []);       // a tap anywhere on the notification
        var hints = new Dictionary<string, VariantValue> { ["image-path"] = largeIcon, ["category"] = "presence" };
        // With this hint, some desktops remove a notification when its program ends.
        if (tapped != null) hints["desktop-entry"] = "zimoweave";
        to.WriteDictionary(hints);
        to.WriteInt32(-1);                                  // the desktop decides how long it stays
        return to.CreateMessage();
    }

    private static MessageBuffer MakeCall(DBusConnection connection, string method)
    {
        using var to = connection.GetMessageWriter();
        to.WriteMethodCallHeader(ServiceName, ServicePath, ServiceName, method);
        return to.CreateMessage();
    }

    private static MessageBuffer Close(DBusConnection connection, uint id)
    {
        using var to = connection.GetMessageWriter();
        to.WriteMethodCallHeader(ServiceName, ServicePath, ServiceName, "CloseNotification", "u");
        to.WriteUInt32(id);
        return to.CreateMessage();
    }

    private static uint ReadNumber(Message message, object? _) => message.GetBodyReader().ReadUInt32();

    public void Dispose() => bus?.Dispose();
}
