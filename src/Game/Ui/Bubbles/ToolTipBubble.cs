namespace Zimoweave;

/// <summary>A short tip that points at something and goes by itself. A new one takes the place of the last.</summary>
public sealed class ToolTipBubble : Bubble
{
    private const float Life = 2.4f;
    private Action? tempAction;

    /// <summary>It tells of what one presses, and stays as long as the finger does.</summary>
    public bool IsHeld { private get; set; }

    private sealed class Current { public ToolTipBubble? Tip; }

    private ToolTipBubble(string message, Vector2 position, Action? closed, bool below)
        : base(message, position, .5f, below, 620) => tempAction = closed;

    /// <summary>Shows a tip over a place on the screen; the action runs when it has gone.</summary>
    public static ToolTipBubble ShowToolTip(string message, Vector2 position, Action? onTooltipClose = null)
    {
        Dismiss();
        return App.One<Current>().Tip = App.Current.Root.Add(new ToolTipBubble(message, position, onTooltipClose, false));
    }

    /// <summary>What it told of moves away.</summary>
    public static void Dismiss() => App.One<Current>().Tip?.DestroyMe();

    /// <summary>The same under a place, beside any other tip.</summary>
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
        yield return Appear();
        yield return Wait.Seconds(Life);
        yield return Wait.Until(() => !IsHeld || !App.Current.Input.IsHolding);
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
