namespace Zimoweave;

/// <summary>
/// Keyboard control of popups and of the map. Arrow keys move a frame from button to button; Enter and Space press the
/// framed button. Without a frame they press the button that continues, but never one with a price: the player can pay
/// only after moving the frame there. Boards have keys of their own; Tab leads from a board to the buttons around it,
/// and back.
/// </summary>
public sealed partial class KeyboardFocus : Owner
{
    private static readonly IReadOnlyDictionary<Key, Vector2> directions = new Dictionary<Key, Vector2>
    {
        [Key.Up] = -Vector2.UnitY, [Key.Down] = Vector2.UnitY, [Key.Left] = -Vector2.UnitX, [Key.Right] = Vector2.UnitX,
    };

    /// <summary>The node that was pressed or framed last by keyboard. Arrow keys start from it.</summary>
    private Node? lastNode;
    /// <summary>The screen that was in front at that time (see <see cref="FrontScreen" />).</summary>
    private Node? lastScreen;
    /// <summary>True if the last node has the frame; false if it was only pressed.</summary>
    private bool isFramed;
    /// <summary>
    /// The last node and its state for each popup that newer ones cover, so that the frame can return there.
    /// </summary>
    private readonly Stack<(Node Last, Node? Screen, bool IsFramed)> coveredFocus = [];
    /// <summary>The frame exists only while the player chooses by keyboard.</summary>
    private Frame? frame;

    /// <summary>
    /// Raised with true when Tab leads from the board to the buttons around it, and with false when it leads back.
    /// </summary>
    public readonly Signal<bool> WentBesideBoard = new();
    /// <summary>The button beside the board to which Tab has led. Null while the keys play the board.</summary>
    private Button? boardButton;
    public bool IsBesideBoard => boardButton is { IsInTree: true };

    public KeyboardFocus()
    {
        Listen(Input.KeyPressed, OnKeyPressed);
        Listen(Input.AnyPress, _ =>  // the player uses the mouse again
        {
            Forget();
            boardButton = null;
        });
        Listen(TileManager.BoosterActivated, _ => ReturnToBoard());
        Listen(GameManager.OnPause, isPaused => { if (!isPaused) ReturnToBoard(); });
    }

    private static Input Input => App.Current.Input;
    private static Node Root => App.Current.Root;
    private static PopupBase? Popup => PopupManager.Instance.popupStack.Front;
    /// <summary>The topmost screen: a cover or video, the popup in front, or the scene.</summary>
    private static Node FrontScreen =>
        Root.Children.LastOrDefault(node => node is ScreenCover or FilmTheatre) ?? Popup ?? Root;

    /// <summary>The framed button, as long as a tap could reach it.</summary>
    private Button? FramedButton => isFramed && lastNode is Button button && lastScreen == FrontScreen
        && (CanBeTapped(button) || IsOpenTab(button)) ? button : null;

    private static bool HasPrice(Node? button) => button is BigButton { HasPrice: true };

    /// <summary>
    /// Removes the frame from a button with a price whenever a popup opens or closes. Without this, a player who
    /// presses Enter several times in a row could pay by accident.
    /// </summary>
    internal void UnframePrice()
    {
        if (HasPrice(lastNode)) isFramed = false;
    }

    private void Forget()
    {
        frame?.Remove();
        frame = null;
        lastNode = null;
        lastScreen = null;
        isFramed = false;
        coveredFocus.Clear();
    }

    /// <summary>
    /// True if the last node has been removed, or the screen to which it belonged. (A button of the bottom bar belongs
    /// to the screen above the bar.)
    /// </summary>
    private bool IsLastGone => lastNode is not { IsInTree: true } || lastScreen is not { IsInTree: true };

    private void RestoreFocus()
    {
        while (IsLastGone && coveredFocus.TryPop(out var covered)) (lastNode, lastScreen, isFramed) = covered;
        if (IsLastGone) Forget();
    }

    private void SetLast(Node? next, bool isFramed)
    {
        if (lastNode is { IsInTree: true } && lastScreen != FrontScreen)
            coveredFocus.Push((lastNode, lastScreen, this.isFramed));
        lastNode = next;
        lastScreen = FrontScreen;
        this.isFramed = isFramed;
    }

    private void OnKeyPressed(Key key)
    {
        if (PopupManager.TransitionsInProgress > 0) return;
        if (lastNode != null && IsLastGone) RestoreFocus();
        if (directions.TryGetValue(key, out var direction)) Move(direction);
        else if (key == Key.Tab && FrontScreen == Root && !GameManager.IsOnMap) LeaveBoard();
        // A key that is pressed twice must not close a popup that has only just opened.
        else if (key is Key.Enter or Key.Space && Popup?.popuper.IsOpenFor(PopupBase.LookTime) != false) Press(key);
    }

    private void Press(Key key)
    {
        if (FramedButton == null && TutorialTarget is { } position)
        {
            Input.Send(TouchPhase.Press, position, isKey: true);
            Input.Send(TouchPhase.Release, position, isKey: true);
            return;
        }
        if ((FramedButton ?? DefaultTarget) is { } target)
        {
            Press(target);
            return;
        }
        // The cases below are for Enter only, since Space may be meant for the board. While an animation runs that keys
        // can speed up, Enter does no more than that.
        if (key != Key.Enter || FastForward.IsPossible) return;
        if (DecisionButton is { } decision) Show(decision);
        else if (CloseButton is { } close) Press(close);
        else if (Popup is { ClosesOnOutsideTap: true } popup && FrontScreen == popup) popup.Close();
        else if (CanChoose) Show(FallbackButton);
    }

    /// <summary>
    /// Frames a button. The next Enter presses it, unless it follows at once. If there is no button, the key counts as
    /// a tap beside the popup.
    /// </summary>
    private void Show(Button? button)
    {
        Choose(button);
        if (button != null) Input.IgnoreQuickPress();
        else if (Popup == FrontScreen) Popup?.HandleOutsideTap();
    }

    private void Press(Node target)
    {
        if (target != lastNode) SetLast(target, isFramed: false);
        Start(Tap(target));
    }

    private static Steps Tap(Node target)
    {
        yield return null;  // the board receives the key, too, so the popup has to cover it for one more frame
        Input.Tap(target);
    }

    // ---- beside a board

    /// <summary>
    /// Moves the frame from the board to its menu button, or to the skip button of a tutorial that blocks the menu. All
    /// other buttons there have keys of their own. The same key leads back to the board, even from the open menu.
    /// </summary>
    private void LeaveBoard()
    {
        if (Game.isIngameOptionsShowing) Root.Find<InGameOptionsUi>()!.CloseOptions();
        else if (IsBesideBoard) ReturnToBoard();
        else if (Choices.Where(button => button.Name is "pause" or "skip").MinBy(button => button.Name) is { } next)
        {
            boardButton = next;  // "pause" if there are both, because it is the first by name
            WentBesideBoard.Raise(true);
            Choose(next);
        }
    }

    internal void ReturnToBoard()
    {
        if (!IsBesideBoard) return;
        Forget();
        boardButton = null;
        WentBesideBoard.Raise(false);
    }
}
