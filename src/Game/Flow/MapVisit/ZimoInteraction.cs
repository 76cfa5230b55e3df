namespace Zimoweave;

/// <summary>
/// One thing that happens between levels while everything else waits: a popup, a reward, a step of the start-up.
/// When it is done it asks for the next one.
/// </summary>
public abstract class ZimoInteraction
{
    /// <summary>The highest runs first.</summary>
    public int priority = 100;
    /// <summary>Where the popup that it opens is said to stand.</summary>
    public PopupPlacement popupPlacement;

    /// <summary>Of each kind only one waits.</summary>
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
    /// Starts a service: <c>TryInit(() => Service.Instance.Init)</c>. One that can't be made or started is reported,
    /// and the start-up goes on.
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
