namespace Zimoweave;

/// <summary>
/// A finger that is busy with something else must not answer what comes by itself: that may cost coins, or a level.
/// </summary>
public abstract partial class PopupBase
{
    /// <summary>So long one looks at it before one chooses.</summary>
    internal const float LookTime = .5f;
    /// <summary>Seconds for which keys can put it off: one may be stuck.</summary>
    private const float Patience = 5;

    /// <summary>No touch of the player has opened it.</summary>
    internal bool CameByItself { get; private set; }

    /// <summary>A wrong tap would cost something: what has a price does, and where more is at stake, it says so.</summary>
    protected virtual bool IsCostly => All<BigButton>().Any(button => button.Costs);

    /// <summary>
    /// Nothing can be touched, nor does the back key answer, until it has stood still for a moment, and the other keys
    /// have rested: who plays on by them hasn't seen it yet.
    /// </summary>
    protected Steps StandStill()
    {
        using var deaf = BlockInput("it has just come");
        yield return Wait.Until(() => !popuper.IsTransitioning);
        yield return Wait.RealSeconds(LookTime);
        double end = App.Current.RealTime + Patience;
        yield return Wait.Until(() => App.Current.RealTime >= Math.Min(App.Current.Input.KeyedAt + LookTime, end));
    }
}
