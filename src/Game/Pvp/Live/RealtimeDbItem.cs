using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Zimoweave;

/// <summary>
/// One node of the live tree with values of the game's. Who listens to it hears the value that is there first, and
/// nothing of the type where there is none. With the node ends all that it was asked for.
/// </summary>
public sealed class RealtimeDbItem<T>(string dbItemPath) : Owner
{
    private static LiveTree Tree => RealtimeDatabaseController.Instance.Tree;

    public void SetValue(T value) => Tree.Set(dbItemPath, Write(value));
    public void DeleteItem() => Tree.Remove(dbItemPath);
    public void GetValue(Action<T?> onValueLoaded) => Tree.Get(dbItemPath, value => onValueLoaded(Read(value)));
    /// <summary>Only if nobody else has set another meanwhile.</summary>
    public void SetValueTransaction(T oldValue, T newValue) =>
        Tree.Swap(dbItemPath, Write(oldValue), Write(newValue)!);

    public void AddValueChangeListener(Action<T?> onValueChange) =>
        Tree.Watch(dbItemPath, value => { if (!Ended) onValueChange(Read(value)); });

    /// <summary>Is written when this player is gone, however that comes.</summary>
    public void SetValueOnDisconnect(T value) => Tree.AtEnd(dbItemPath, Write(value));
    public void DestroyOnDisconnect() => Tree.AtEnd(dbItemPath, null);

    // ---- children
    public void UpdateChild(string key, object value) => Tree.Set($"{dbItemPath}/{key}", JToken.FromObject(value));

    /// <summary>Calls with the new child's name when the keeper has it.</summary>
    public void AddAsChildWithUniqueKey(object value, Action<string> onValueAdded)
    {
        string key = Tree.NewKey();
        UpdateChild(key, value);
        Tree.Get($"{dbItemPath}/{key}", _ => onValueAdded(key));
    }

    // ---- values
    private static JToken? Write(T value) => value is null ? null : JToken.FromObject(value);

    /// <summary>A record may also lie there as its text.</summary>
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

    protected override void OnEnd()
    {
        base.OnEnd();
        Tree.Let(dbItemPath);
    }
}
