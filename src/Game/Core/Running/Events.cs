using System.Runtime.CompilerServices;

namespace Zimoweave;

/// <summary>
/// Holds the static events of a class. They belong to the running app, so a new app starts without listeners: <c>public
/// static Signal OnBoardSolved => Events&lt;TileManager&gt;.Get&lt;Signal&gt;();</c>
/// </summary>
public static class Events<TClass>
{
    private sealed class Signals { public readonly Dictionary<string, object> ByName = []; }

    public static TSignal Get<TSignal>([CallerMemberName] string name = "") where TSignal : new()
    {
        var signals = App.Get<Signals>().ByName;
        if (signals.TryGetValue(name, out var existing)) return (TSignal)existing;
        var signal = new TSignal();
        signals[name] = signal;
        return signal;
    }
}
