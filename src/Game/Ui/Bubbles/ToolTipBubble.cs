namespace Zimoweave;

/// <summary>
/// A short tip that points at something. After a tap it closes by itself; if the player holds the finger down, it stays
/// until the finger is lifted.
/// </summary>
public sealed class ToolTipBubble : Bubble
{
    private const float ShownSeconds = 2.4f, MaxTapTime = .5f;
    /// <summary>Called when the bubble disappears.</summary>
    private Action? tempAction;

    private ToolTipBubble(string message, Vector2 position, Action? onClosed, bool isBelow)
        : base(message, position, .5f, isBelow, 620) => tempAction = onClosed;

    /// <summary>
    /// Shows a tip above a place on the screen, and closes any other tip. The action runs when the tip has closed.
    /// </summary>
    public static ToolTipBubble ShowToolTip(string message, Vector2 position, Action? onTooltipClose = null)
    {
        Dismiss();
        return App.Current.Root.Add(new ToolTipBubble(message, position, onTooltipClose, false));
    }

    /// <summary>Closes all tips, for example because what they point at moves away.</summary>
    public static void Dismiss()
    {
        foreach (var tip in App.Current.Root.Children.OfType<ToolTipBubble>().ToArray()) tip.DestroyMe();
    }

    /// <summary>Shows a tip below a place on the screen, so that its tail points up. Other tips stay open.</summary>
    public static ToolTipBubble ShowToolTipUp(string message, Vector2 position) =>
        App.Current.Root.Add(new ToolTipBubble(message, position, null, true));

    protected override void OnEnter()
    {
        base.OnEnter();
        // the click sound, even if the touch didn't hit a button; a tip that shows by itself is silent
        if (App.Current.Input.IsUserAction) AudioManager.Instance.PlaySound(AudioType.UI_ButtonClick);
        Start(RunLifetime());
    }

    protected override void Disappear() => DestroyMe();

    private Steps RunLifetime()
    {
        double startTime = App.Current.Time;
        yield return Appear(this);
        while (App.Current.Input.IsHolding) yield return null;
        float holdTime = (float)(App.Current.Time - startTime);
        if (holdTime < MaxTapTime) yield return Wait.Seconds(ShownSeconds);
        yield return Vanish(this);
        DestroyMe();
    }

    /// <summary>Removes the tip, and runs the action that waits for this.</summary>
    public void DestroyMe()
    {
        var callback = tempAction;
        tempAction = null;
        Remove();
        callback?.Invoke();
    }
}
