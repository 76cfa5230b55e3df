using System.Collections.Concurrent;
using Engine;
using Tmds.DBus.Protocol;

/// <summary>
/// Shows notifications on the player's desktop. <paramref name="onTap"/> is called on another thread when the player
/// taps one. If it is null, notifications stay when the program ends.
/// </summary>
internal sealed class DesktopNotifications(Action? onTap = null) : IDisposable
{
    private const string ServiceName = "org.freedesktop.Notifications", ServicePath = "/org/freedesktop/Notifications";

    private readonly string smallIcon = IconPath("notify_icon_small"), largeIcon = IconPath("notify_icon_big");
    /// <summary>The ids that the desktop has given to the notifications that are shown.</summary>
    private readonly ConcurrentDictionary<uint, bool> shownIds = [];
    private DBusConnection? bus;
    private bool readsMarkup;

    /// <summary>True if there is a desktop that can show notifications.</summary>
    public static bool IsAvailable => OperatingSystem.IsLinux() && DBusAddress.Session != null;

    public static string IconPath(string name) => Path.Combine(Files.FindAssets(), "art", name + ".png");

    /// <summary>Shows a notification. Returns its id.</summary>
    public async Task<uint> Show(string title, string message)
    {
        var connection = await Connect();
        uint id = await connection.CallMethodAsync(MakeNotifyCall(connection, title, message), ReadId);
        shownIds[id] = true;
        return id;
    }

    /// <summary>Removes all notifications that this object has shown, and the given ones.</summary>
    public async Task Close(params uint[] otherIds)
    {
        uint[] ids = [.. shownIds.Keys, .. otherIds];
        shownIds.Clear();
        if (ids.Length == 0) return;
        var connection = await Connect();
        foreach (uint id in ids) await connection.CallMethodAsync(MakeCloseCall(connection, id));
    }

    private async Task<DBusConnection> Connect()
    {
        if (bus != null) return bus;
        var connection = new DBusConnection(DBusAddress.Session!);
        await connection.ConnectAsync();
        string[] capabilities = await connection.CallMethodAsync(MakeCall(connection, "GetCapabilities"),
            static (message, _) => message.GetBodyReader().ReadArrayOfString());
        readsMarkup = capabilities.Contains("body-markup");
        if (onTap != null)
        {
            await connection.WatchSignalAsync<uint>(ServiceName, ServicePath, ServiceName, "ActionInvoked", ReadId,
                notification =>
                {
                    if (notification.HasValue && shownIds.ContainsKey(notification.Value)) onTap();
                }, 0);
        }
        bus = connection;
        return connection;
    }

    /// <summary>
    /// Escapes special characters if the desktop reads the text as markup. Other desktops would show the escapes.
    /// </summary>
    private string EscapeMarkup(string text) =>
        readsMarkup ? text.Replace("&", "&amp;").Replace("<", "&lt;").Replace(">", "&gt;") : text;

    private MessageBuffer MakeNotifyCall(DBusConnection connection, string title, string message)
    {
        using var writer = connection.GetMessageWriter();
        const string argumentTypes = "susssasa{sv}i";  // texts (s), numbers (u, i), an array (as) and a dictionary
        writer.WriteMethodCallHeader(ServiceName, ServicePath, ServiceName, "Notify", argumentTypes);
        writer.WriteString("Zimoweave");
        writer.WriteUInt32(0);  // replaces no earlier notification
        writer.WriteString(smallIcon);
        writer.WriteString(title);
        writer.WriteString(EscapeMarkup(message));
        writer.WriteArray(onTap != null ? new[] { "default", "" } : []);  // a tap anywhere on the notification
        var hints = new Dictionary<string, VariantValue> { ["image-path"] = largeIcon, ["category"] = "presence" };
        // With this hint, some desktops remove a notification when its program ends.
        if (onTap != null) hints["desktop-entry"] = "zimoweave";
        writer.WriteDictionary(hints);
        writer.WriteInt32(-1);  // the desktop decides how long it stays
        return writer.CreateMessage();
    }

    private static MessageBuffer MakeCall(DBusConnection connection, string method)
    {
        using var writer = connection.GetMessageWriter();
        writer.WriteMethodCallHeader(ServiceName, ServicePath, ServiceName, method);
        return writer.CreateMessage();
    }

    private static MessageBuffer MakeCloseCall(DBusConnection connection, uint id)
    {
        using var writer = connection.GetMessageWriter();
        writer.WriteMethodCallHeader(ServiceName, ServicePath, ServiceName, "CloseNotification", "u");
        writer.WriteUInt32(id);
        return writer.CreateMessage();
    }

    private static uint ReadId(Message message, object? _) => message.GetBodyReader().ReadUInt32();

    public void Dispose() => bus?.Dispose();
}
