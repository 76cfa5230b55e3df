namespace Zimoweave;

/// <summary>
/// A short tip that points at something. After a tap it goes by itself; whoever holds that sees the tip until they let
/// go. A new one takes the place of the last.
/// </summary>
public sealed class ToolTipBubble : Bubble
{
    private const float Life = 2.4f, Tap = .5f;
    private Action? tempAction;

    private ToolTipBubble(string message, Vector2 position, Action? closed, bool below)
        : base(message, position, .5f, below, 620) => tempAction = closed;

    /// <summary>Shows a tip over a place on the screen; the action runs when it has gone.</summary>
    public static ToolTipBubble ShowToolTip(string message, Vector2 position, Action? onTooltipClose = null)
    {
        Dismiss();
        return App.Current.Root.Add(new ToolTipBubble(message, position, onTooltipClose, false));
    }

    /// <summary>What it told of moves away.</summary>
    public static void Dismiss()
    {
        foreach (var tip in App.Current.Root.Children.OfType<ToolTipBubble>().ToArray()) tip.DestroyMe();
    }

    /// <summary>The same under a place. It leaves another tip where it is.</summary>
    public static ToolTipBubble ShowToolTipUp(string message, Vector2 position) =>
        App.Current.Root.Add(new ToolTipBubble(message, position, null, true));

    protected override void OnEnter()
    {
        base.OnEnter();
        AudioManager.Instance.PlaySound(AudioType.UI_ButtonClick);      // also where no button has answered the touch
        Start(Living());
    }

    protected override void Leave() => DestroyMe();

    private Steps Living()
    {
        double begun = App.Current.Time;
        yield return Appear();
        while (App.Current.Input.IsHolding) yield return null;
        float held = (float)(App.Current.Time - begun);
        if (held < Tap) yield return Wait.Seconds(Life);
        yield return Vanish();
        DestroyMe();
    }

    public void DestroyMe()
    {
        var closed = tempAction;
        tempAction = null;
        Remove();
        closed?.Invoke();
    }
}
