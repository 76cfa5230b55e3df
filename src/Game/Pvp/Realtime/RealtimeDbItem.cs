using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Zimoweave;

/// <summary>
/// One node of the realtime database, with values of type T. A listener first hears the current value (the type's
/// default if there is none), and then every change. When this object ends, all listeners to the node's path end, and
/// the value left for a disconnect is cancelled.
/// </summary>
public sealed class RealtimeDbItem<T>(string dbItemPath) : Owner
{
    private static RealtimeClient Client => RealtimeDatabaseController.Instance.Client;

    public void SetValue(T value) => Client.Set(dbItemPath, Write(value));
    public void DeleteItem() => Client.Remove(dbItemPath);
    /// <summary>Asks for the value. The action is always called; an invalid value counts as none.</summary>
    public void GetValue(Action<T?> onValueLoaded) => Client.Get(dbItemPath, value => onValueLoaded(TryRead(value)));
    /// <summary>Sets the new value only if nobody else has changed the old one meanwhile.</summary>
    public void SetValueTransaction(T oldValue, T newValue) =>
        Client.SetIfUnchanged(dbItemPath, Write(oldValue), Write(newValue)!);

    public void AddValueChangeListener(Action<T?> onValueChange) =>
        Client.Watch(dbItemPath, value =>
        {
            if (!Ended) onValueChange(Read(value));
        });

    /// <summary>Tells the server to write a value when this player disconnects, for whatever reason.</summary>
    public void SetValueOnDisconnect(T value) => Client.SetOnDisconnect(dbItemPath, Write(value));
    public void DestroyOnDisconnect() => Client.SetOnDisconnect(dbItemPath, null);

    // ---- children
    public void UpdateChild(string key, object value) => Client.Set($"{dbItemPath}/{key}", JToken.FromObject(value));

    /// <summary>Adds a child, and calls back with its name when the server has received it.</summary>
    public void AddAsChildWithUniqueKey(object value, Action<string> onValueAdded)
    {
        string key = Client.NewKey();
        UpdateChild(key, value);
        Client.Get($"{dbItemPath}/{key}", _ => onValueAdded(key));
    }

    // ---- values
    private static JToken? Write(T value) => value is null ? null : JToken.FromObject(value);

    /// <summary>Converts a stored value to the type. A record may also be stored as JSON text.</summary>
    private T? Read(JToken? value)
    {
        if (value == null) Log.Warn($"{dbItemPath} Item doesnt exist");
        return value switch
        {
            null => default,
            { Type: JTokenType.String } when typeof(T) != typeof(string) =>
                JsonConvert.DeserializeObject<T>($"{value}"),
            _ => value.ToObject<T>(),
        };
    }

    private T? TryRead(JToken? value)
    {
        try
        {
            return Read(value);
        }
        catch (JsonException e)
        {
            Log.Warn($"{dbItemPath} is invalid: {e.Message}");
            return default;
        }
    }

    protected override void OnEnd()
    {
        base.OnEnd();
        Client.Unwatch(dbItemPath);
    }
}
