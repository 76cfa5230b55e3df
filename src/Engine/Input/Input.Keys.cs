namespace Engine;

/// <summary>Keys and written text.</summary>
public sealed partial class Input
{
    /// <summary>
    /// The shortest time, in seconds, between two steps of an arrow key that is held down: so the player can stop where
    /// they want to.
    /// </summary>
    private const float MinArrowInterval = .07f;

    private readonly HashSet<Key> heldKeys = [];
    private TextBox? focusedBox;
    /// <summary>
    /// When a key last tapped a node, in seconds since the start; -1 if the next tap counts however soon it comes.
    /// </summary>
    private double lastKeyTapTime = -1;

    public readonly Signal<Key> KeyPressed = new();
    public readonly Signal<Key> KeyReleased = new();
    /// <summary>Raised by Escape on a desktop, and by the back button on a phone.</summary>
    public readonly Signal BackKey = new();

    /// <summary>
    /// When a key was last pressed or repeated, in seconds since the start. The back key doesn't count.
    /// </summary>
    public double LastKeyTime { get; private set; }
    /// <summary>True if the key that is reported is held down, and the system repeats it.</summary>
    public bool IsRepeating { get; private set; }
    public bool IsHeld(Key key) => heldKeys.Contains(key);

    /// <param name="withControl">True if Ctrl is held down, or Cmd on a Mac.</param>
    public void Press(Key key, bool withShift = false, bool withControl = false)
    {
        if (key == Key.None) return;  // a key that the game doesn't know, such as Alt or Shift
        LastInputTime = app.TotalTime;
        IsRepeating = !heldKeys.Add(key);
        if (IsRepeating && FocusedTextBox == null && !CanRepeat(key)) return;
        PreviousPressTime = app.RealTime < LastKeyTime + DoubleClickTime ? LastKeyTime : null;
        if (key != Key.Escape) LastKeyTime = app.RealTime;
        if (IsArrow(key)) lastKeyTapTime = -1;  // the player looks at what the arrows select, so the next tap counts
        if (FocusedTextBox is { } box) Log.Guard(() => box.HandleKey(key, withShift, withControl), box);
        else if (key == Key.Escape) BackKey.Raise();
        else
        {
            UsesKeyboard = true;
            KeyPressed.Raise(key);
        }
        PreviousPressTime = null;
    }

    /// <summary>
    /// True if a key that is held down may act again. Only arrows do: they just move something, while others would tap
    /// or close things by mistake.
    /// </summary>
    private bool CanRepeat(Key key) => IsArrow(key) && app.RealTime >= LastKeyTime + MinArrowInterval;
    private static bool IsArrow(Key key) => key is Key.Left or Key.Right or Key.Up or Key.Down;

    public void Release(Key key)
    {
        if (heldKeys.Remove(key)) KeyReleased.Raise(key);
    }

    /// <summary>
    /// Taps the middle of the node because a key was pressed. Does nothing if a finger couldn't reach the node there.
    /// </summary>
    public void Tap(Node node)
    {
        if (!Reaches(node, node.Center)) return;
        bool isQuick = app.RealTime < lastKeyTapTime + DoubleClickTime;
        lastKeyTapTime = app.RealTime;
        if (!CheckPress(node, isQuick)) return;
        SendTouch(node, TouchPhase.Press, node.Center, isKey: true);
        if (node.IsVisible) SendTouch(node, TouchPhase.Release, node.Center, isKey: true);
    }

    /// <summary>
    /// Called when a key has only selected something. If the player presses that key again at once, they can't have
    /// seen the selection yet, and the press is ignored.
    /// </summary>
    public void IgnoreQuickPress()
    {
        lastKeyTapTime = app.RealTime;
        pressTarget = default;
    }

    // ---- text

    /// <summary>
    /// The text box in which the player writes. Null while that box is paused, because something covers it; afterwards
    /// the player can go on writing.
    /// </summary>
    public TextBox? FocusedTextBox => focusedBox is { IsInTree: true, IsPaused: true } ? null : focusedBox;

    internal void Focus(TextBox? box)
    {
        if (focusedBox == box) return;
        var oldBox = focusedBox;
        focusedBox = box;
        oldBox?.OnFocusLost();
    }

    public void Type(string text) => Log.Guard(() => FocusedTextBox?.Insert(text), FocusedTextBox);
    /// <summary>
    /// Called while the system puts a word together from several keys, as for Japanese. With an empty text, it has
    /// stopped.
    /// </summary>
    public void Compose(string unfinishedWord) =>
        Log.Guard(() => FocusedTextBox?.Compose(unfinishedWord), FocusedTextBox);
}
