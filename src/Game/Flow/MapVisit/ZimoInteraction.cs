namespace Zimoweave;

/// <summary>
/// One thing that happens between levels while everything else waits: a popup, a reward or a step of the start-up. When
/// it is done, it starts the next one.
/// </summary>
public abstract class ZimoInteraction
{
    /// <summary>The highest priority runs first.</summary>
    public int priority = 100;
    /// <summary>The placement of the opened popup, for analytics.</summary>
    public PopupPlacement popupPlacement;

    /// <summary>Identifies the kind. Only one interaction of each kind can wait in a queue.</summary>
    public virtual object Kind => GetType();

    public virtual int GetPriority() => priority;
    public abstract void Run();
}

/// <summary>A step of the start-up. It calls <see cref="onFinish"/> once, when the next step may begin.</summary>
/// <param name="text">The key of the caption that is shown meanwhile, in the Misc table.</param>
public abstract class ZimoLoadingInteraction(string? text = null) : ZimoInteraction
{
    public readonly string? text = text;
    public Action onFinish = () => { };

    /// <summary>
    /// Starts a service: <c>TryInit(() => Service.Instance.Init)</c>. If that fails, the error is reported and the
    /// start-up continues. The argument returns the method to call, because already the creation of the service may
    /// fail.
    /// </summary>
    public static void TryInit(Func<Action> service)
    {
        Action? init = null;
        try
        {
            init = service();
            init();
        }
        catch (Exception e)
        {
            var method = (init ?? (Delegate)service).Method;
            AnalyticsController.ReportInitError($"{method.DeclaringType?.Name}.{method.Name}", e);
        }
    }
}
