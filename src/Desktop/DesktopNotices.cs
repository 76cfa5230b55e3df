using System.Collections.Concurrent;
using Engine;
using Tmds.DBus.Protocol;

/// <summary>
/// What the game says on the player's desktop. A tap on one is heard on another thread; who doesn't wait for it leaves
/// once all is said.
/// </summary>
internal sealed class DesktopNotices(Action? tapped = null) : IDisposable
{
    private const string Desk = "org.freedesktop.Notifications", DeskPath = "/org/freedesktop/Notifications";

    private readonly string small = IconPath("notify_icon_small"), big = IconPath("notify_icon_big");
    /// <summary>Their numbers.</summary>
    private readonly ConcurrentDictionary<uint, bool> shown = [];
    private DBusConnection? bus;
    private bool isMarkup;

    /// <summary>Somebody may hear.</summary>
    public static bool CanSpeak => OperatingSystem.IsLinux() && DBusAddress.Session != null;

    public static string IconPath(string name) => Path.Combine(Files.FindAssets(), "art", name + ".png");

    public async Task<uint> Show(string title, string message)
    {
        var line = await Connect();
        uint id = await line.CallMethodAsync(Notify(line, title, message), Number);
        shown[id] = true;
        return id;
    }

    /// <summary>Takes back all that it has shown, and what was shown for it.</summary>
    public async Task Close(params uint[] others)
    {
        uint[] old = [.. shown.Keys, .. others];
        shown.Clear();
        if (old.Length == 0) return;
        var line = await Connect();
        foreach (uint id in old) await line.CallMethodAsync(Close(line, id));
    }

    private async Task<DBusConnection> Connect()
    {
        if (bus != null) return bus;
        var line = new DBusConnection(DBusAddress.Session!);
        await line.ConnectAsync();
        isMarkup = (await line.CallMethodAsync(Ask(line, "GetCapabilities"), static (message, _) =>
            message.GetBodyReader().ReadArrayOfString())).Contains("body-markup");
        if (tapped != null)
            await line.WatchSignalAsync<uint>(Desk, DeskPath, Desk, "ActionInvoked", Number, one =>
            {
                if (one.HasValue && shown.ContainsKey(one.Value)) tapped();
            }, 0);
        return bus = line;
    }

    /// <summary>Some desktops read signs in the words, and some show them as they are.</summary>
    private string Written(string words) =>
        isMarkup ? words.Replace("&", "&amp;").Replace("<", "&lt;").Replace(">", "&gt;") : words;

    private MessageBuffer Notify(DBusConnection line, string title, string message)
    {
        using var to = line.GetMessageWriter();
        to.WriteMethodCallHeader(Desk, DeskPath, Desk, "Notify", "susssasa{sv}i");
        to.WriteString("Zimoweave");
        to.WriteUInt32(0);                                  // replaces none
        to.WriteString(small);
        to.WriteString(title);
        to.WriteString(Written(message));
        to.WriteArray(tapped != null ? new[] { "default", "" } : []);       // a tap anywhere on it
        var hints = new Dictionary<string, VariantValue> { ["image-path"] = big, ["category"] = "presence" };
        // Some desktops take back what a program has said when that program ends.
        if (tapped != null) hints["desktop-entry"] = "zimoweave";
        to.WriteDictionary(hints);
        to.WriteInt32(-1);                                  // stays as long as the desktop likes
        return to.CreateMessage();
    }

    private static MessageBuffer Ask(DBusConnection line, string what)
    {
        using var to = line.GetMessageWriter();
        to.WriteMethodCallHeader(Desk, DeskPath, Desk, what);
        return to.CreateMessage();
    }

    private static MessageBuffer Close(DBusConnection line, uint id)
    {
        using var to = line.GetMessageWriter();
        to.WriteMethodCallHeader(Desk, DeskPath, Desk, "CloseNotification", "u");
        to.WriteUInt32(id);
        return to.CreateMessage();
    }

    private static uint Number(Message message, object? _) => message.GetBodyReader().ReadUInt32();

    public void Dispose() => bus?.Dispose();
}
