namespace Engine;

/// <summary>
/// An event. Calls its listeners in the order in which they subscribed. If one fails, the error is logged and the next
/// one is called. Listeners may come and go while the event runs. A method that the same owner subscribes twice is
/// called once.
/// </summary>
public abstract class SignalBase<THear> where THear : Delegate
{
    private Subscription[] subscriptions = [];

    public bool HasListeners => subscriptions.Length > 0;

    private sealed class Subscription(SignalBase<THear> signal, THear hear) : OwnedObject
    {
        internal readonly THear Handler = hear;
        internal override bool EndsWhenHidden => false;
        protected override void OnEnd() => signal.subscriptions = [.. signal.subscriptions.Where(e => e != this)];
    }

    internal void Add(Owner owner, THear hear)
    {
        if (subscriptions.Any(e => e.Owner == owner && e.Handler == hear)) return;
        var ear = owner.Attach(new Subscription(this, hear));
        if (!ear.Ended) subscriptions = [.. subscriptions, ear];
    }

    /// <summary>Ends the subscription of a method, before its owner ends.</summary>
    public void Drop(THear hear) => subscriptions.FirstOrDefault(e => e.Handler == hear)?.End();

    protected void Notify<T>(T value, Action<THear, T> call)
    {
        foreach (var ear in subscriptions)
        {
            if (ear.Ended) continue;
            try { call(ear.Handler, value); }
            catch (Exception e) { Log.Error(e, $"{ear.Owner} hearing {ear.Handler.Method.Name}"); }
        }
    }
}

public sealed class Signal : SignalBase<Action>
{
    public void Raise() => Notify(0, static (hear, _) => hear());
}

public sealed class Signal<T> : SignalBase<Action<T>>
{
    public void Raise(T value) => Notify(value, static (hear, v) => hear(v));
}

public sealed class Signal<T1, T2> : SignalBase<Action<T1, T2>>
{
    public void Raise(T1 a, T2 b) => Notify((a, b), static (hear, v) => hear(v.a, v.b));
}

public sealed class Signal<T1, T2, T3> : SignalBase<Action<T1, T2, T3>>
{
    public void Raise(T1 a, T2 b, T3 c) => Notify((a, b, c), static (hear, v) => hear(v.a, v.b, v.c));
}
