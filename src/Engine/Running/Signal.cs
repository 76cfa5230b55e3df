namespace Engine;

/// <summary>
/// An event. Calls its listeners in the order in which they subscribed. If one fails, the error is logged and the next
/// one is called. Listeners may come and go while the event runs. A method that the same owner subscribes twice is
/// called once.
/// </summary>
public abstract class SignalBase<THandler> where THandler : Delegate
{
    private Subscription[] subscriptions = [];

    public bool HasListeners => subscriptions.Length > 0;

    private sealed class Subscription(SignalBase<THandler> signal, THandler handler) : OwnedObject
    {
        internal readonly THandler Handler = handler;
        internal override bool EndsWhenHidden => false;
        protected override void OnEnd() => signal.subscriptions = [.. signal.subscriptions.Where(e => e != this)];
    }

    internal void Add(Owner owner, THandler handler)
    {
        if (subscriptions.Any(e => e.Owner == owner && e.Handler == handler)) return;
        var subscription = owner.Attach(new Subscription(this, handler));
        if (!subscription.Ended) subscriptions = [.. subscriptions, subscription];
    }

    /// <summary>Ends the subscription of a method, before its owner ends.</summary>
    public void Unsubscribe(THandler handler) => subscriptions.FirstOrDefault(e => e.Handler == handler)?.End();

    protected void Notify<T>(T value, Action<THandler, T> invoke)
    {
        foreach (var subscription in subscriptions)
        {
            if (subscription.Ended) continue;
            try { invoke(subscription.Handler, value); }
            catch (Exception e) { Log.Error(e, $"{subscription.Owner} hearing {subscription.Handler.Method.Name}"); }
        }
    }
}

public sealed class Signal : SignalBase<Action>
{
    public void Raise() => Notify(0, static (handler, _) => handler());
}

public sealed class Signal<T> : SignalBase<Action<T>>
{
    public void Raise(T value) => Notify(value, static (handler, argument) => handler(argument));
}

public sealed class Signal<T1, T2> : SignalBase<Action<T1, T2>>
{
    public void Raise(T1 a, T2 b) =>
        Notify((a, b), static (handler, arguments) => handler(arguments.a, arguments.b));
}

public sealed class Signal<T1, T2, T3> : SignalBase<Action<T1, T2, T3>>
{
    public void Raise(T1 a, T2 b, T3 c) =>
        Notify((a, b, c), static (handler, arguments) => handler(arguments.a, arguments.b, arguments.c));
}
