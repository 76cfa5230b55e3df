using System.Runtime.CompilerServices;

namespace Zimoweave;

/// <summary>
/// The static events of a class, held by the running app: <c>public static Signal OnBoardSolved =>
/// Events&lt;TileManager&gt;.Get&lt;Signal&gt;();</c>
/// </summary>
public static class Events<TClass>
{
    private sealed class Signals { public readonly Dictionary<string, object> ByName = []; }

    public static TSignal Get<TSignal>([CallerMemberName] string name = "") where TSignal : new()
    {
        var signals = App.One<Signals>().ByName;
        if (!signals.TryGetValue(name, out var signal)) signals[name] = signal = new TSignal();
        return (TSignal)signal;
    }
}
