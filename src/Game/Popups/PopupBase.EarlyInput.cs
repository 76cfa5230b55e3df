namespace Zimoweave;

// Protects the player from popups that open by themselves. A tap that was meant for something else must not answer
// them, because that may cost coins or a level.
public abstract partial class PopupBase
{
    /// <summary>The time that a player needs to look at a new popup, in seconds.</summary>
    internal const float LookTime = .5f;
    /// <summary>
    /// The longest time for which pressed keys can keep the popup blocked, in seconds. There is a limit because a key
    /// may be stuck.
    /// </summary>
    private const float MaxBlockSeconds = 5;

    /// <summary>True if the popup didn't open because of a touch.</summary>
    internal bool OpenedByItself { get; private set; }

    /// <summary>
    /// True if a wrong tap would cost something. Buttons with a price are found by this; popups with something else at
    /// stake override it.
    /// </summary>
    protected virtual bool IsCostly => All<BigButton>().Any(button => button.IsCostly);

    /// <summary>
    /// Blocks touches and the back key until the popup has stood still for a moment, and no other key has been pressed
    /// for as long: somebody who still plays by keyboard hasn't noticed the popup yet.
    /// </summary>
    protected Steps BlockEarlyInput()
    {
        using var inputBlock = BlockInput("it has just come");
        yield return ArrivalAround(this);
        yield return Wait.RealSeconds(LookTime);
        double latestEnd = App.Current.RealTime + MaxBlockSeconds;
        yield return Wait.Until(() =>
            App.Current.RealTime >= Math.Min(App.Current.Input.LastKeyTime + LookTime, latestEnd));
    }
}
