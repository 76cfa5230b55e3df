namespace Engine;

/// <summary>Runs a method over several frames, from one yield to the next (a coroutine).</summary>
public sealed class Routine(Steps steps) : Job
{
    private Wait? currentWait;
    private bool isAdvancing;

    internal override bool AfterLayout => currentWait == Wait.Layout;

    internal override void Step(float delta)
    {
        if (currentWait?.IsOver() == false) return;
        bool hasNext = Advance();
        while (hasNext && !Ended && CanContinueAtOnce) hasNext = Advance();
        if (Ended) OnEnd();  // the method ended its own routine: only now can its finally blocks run
        else if (!hasNext) End();
        else WaitFor(steps.Current);
    }

    private bool CanContinueAtOnce => Host.ContinuesAtOnce && steps.Current is Routine { Ended: true };

    /// <summary>Runs the method to its next yield. Returns false if it has ended.</summary>
    private bool Advance()
    {
        var app = App.Current;
        var outerRoutine = app.CurrentRoutine;
        app.CurrentRoutine = this;
        isAdvancing = true;
        currentWait = null;
        try
        {
            return steps.MoveNext();
        }
        catch (Exception e)
        {
            Log.Error(e, this);
            return false;
        }
        finally
        {
            app.CurrentRoutine = outerRoutine;
            isAdvancing = false;
        }
    }

    private void WaitFor(Wait? next)
    {
        currentWait = next;
        if (next is not Routine { Ended: false } inner || inner.Owner != Host) return;
        Host.Detach(inner);
        Attach(inner);  // a routine that this one waits for ends with it
    }

    protected override void OnEnd()
    {
        if (isAdvancing) return;  // a running method can't be disposed; Step calls this again afterwards
        Log.Guard(steps.Dispose, this);
        base.OnEnd();
    }

    public override string ToString() => steps.GetType().Name;
}
