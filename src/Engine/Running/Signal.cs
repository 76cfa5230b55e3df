namespace Engine;

/// <summary>
/// An event. Calls its listeners in the order in which they subscribed. If one fails, the error is logged and the next
/// one is called. Listeners may come and go while the event runs. A method that the same owner subscribes twice is
/// called once.
/// </summary>
public abstract class SignalBase<THear> where THear : Delegate
{
    private Ear[] ears = [];

    public bool IsHeard => ears.Length > 0;

    private sealed class Ear(SignalBase<THear> signal, THear hear) : Thing
    {
        internal readonly THear Hear = hear;
        internal override bool EndsWhenHidden => false;
        protected override void OnEnd() => signal.ears = [.. signal.ears.Where(e => e != this)];
    }

    internal void Add(Owner owner, THear hear)
    {
        if (ears.Any(e => e.Owner == owner && e.Hear == hear)) return;
        var ear = owner.Hold(new Ear(this, hear));
        if (!ear.Ended) ears = [.. ears, ear];
    }

    /// <summary>Ends the subscription of a method, before its owner ends.</summary>
    public void Drop(THear hear) => ears.FirstOrDefault(e => e.Hear == hear)?.End();

    protected void Tell<T>(T value, Action<THear, T> call)
    {
        foreach (var ear in ears)
        {
            if (ear.Ended) continue;
            try { call(ear.Hear, value); }
            catch (Exception e) { Log.Error(e, $"{ear.Owner} hearing {ear.Hear.Method.Name}"); }
        }
    }
}

public sealed class Signal : SignalBase<Action>
{
    public void Raise() => Tell(0, static (hear, _) => hear());
}

public sealed class Signal<T> : SignalBase<Action<T>>
{
    public void Raise(T value) => Tell(value, static (hear, v) => hear(v));
}

public sealed class Signal<T1, T2> : SignalBase<Action<T1, T2>>
{
    public void Raise(T1 a, T2 b) => Tell((a, b), static (hear, v) => hear(v.a, v.b));
}

public sealed class Signal<T1, T2, T3> : SignalBase<Action<T1, T2, T3>>
{
    public void Raise(T1 a, T2 b, T3 c) => Tell((a, b, c), static (hear, v) => hear(v.a, v.b, v.c));
}
