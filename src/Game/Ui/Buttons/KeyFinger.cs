namespace Zimoweave;

/// <summary>
/// Keys stand for a finger in the popup in front, and on the map: arrows lead a frame from button to button, enter and
/// space press what lies in it. Without it they press what leads on, and never pay: a price is paid only by who has
/// gone to it with an arrow. Boards have keys of their own; Tab leads from there to the buttons around them, and back.
/// </summary>
public sealed partial class KeyFinger : Owner
{
    private static readonly IReadOnlyDictionary<Key, Vector2> ways = new Dictionary<Key, Vector2>
    {
        [Key.Up] = -Vector2.UnitY, [Key.Down] = Vector2.UnitY, [Key.Left] = -Vector2.UnitX, [Key.Right] = Vector2.UnitX,
    };

    /// <summary>What keys have pressed, or chosen, last: from there the arrows go on.</summary>
    private Node? last;
    /// <summary>What the player had before them then.</summary>
    private Node? home;
    /// <summary>The frame is on it.</summary>
    private bool isFramed;
    /// <summary>The same beneath the popups that have come since: there the frame is again after them.</summary>
    private readonly Stack<(Node Last, Node? Home, bool IsFramed)> covered = [];
    /// <summary>Only while keys choose.</summary>
    private Frame? frame;

    /// <summary>They have left the board for the buttons around it, or have come back.</summary>
    public readonly Signal<bool> WentBesideBoard = new();
    /// <summary>That of the board which they have left.</summary>
    private Button? menu;
    public bool IsBesideBoard => menu is { InTree: true };

    public KeyFinger()
    {
        Listen(Finger.KeyPressed, Hear);
        Listen(Finger.AnyPress, _ =>                                                // the mouse plays again
        {
            Forget();
            menu = null;
        });
        Listen(TileManager.BoosterActivated, _ => ComeBack());
        Listen(GameManager.OnPause, isPaused => { if (!isPaused) ComeBack(); });
    }

    private static Input Finger => App.Current.Input;
    private static Node Root => App.Current.Root;
    private static PopupBase? Popup => PopupManager.Instance.popupStack.Front;
    private static bool IsOnMap => ZimoSceneManager.Instance.IsActiveScene(Scenes.LevelSelect);
    /// <summary>What the player has before them.</summary>
    private static Node Front =>
        Root.Children.LastOrDefault(one => one is ScreenCover or FilmTheatre) ?? Popup ?? Root;

    /// <summary>The button in the frame, as long as a finger would reach it.</summary>
    private Button? Chosen => isFramed && last is Button button && home == Front
        && (CanBeTapped(button) || IsOpenTab(button)) ? button : null;

    private static bool HasPrice(Node? button) => button is BigButton { HasPrice: true };

    /// <summary>What came or went in front may have been answered in a row: a price has to be chosen anew.</summary>
    internal void LeavePrice() => isFramed &= !HasPrice(last);

    private void Forget()
    {
        frame?.Remove();
        (frame, last, home, isFramed) = (null, null, null, false);
        covered.Clear();
    }

    /// <summary>What was chosen has gone; or it is in the bar, and the screen above that has gone.</summary>
    private bool IsGone => last is not { InTree: true } || home is not { InTree: true };

    private void StepBack()
    {
        while (IsGone && covered.TryPop(out var before)) (last, home, isFramed) = before;
        if (IsGone) Forget();
    }

    private void Take(Node? next, bool isFramed)
    {
        if (last is { InTree: true } && home != Front) covered.Push((last, home, this.isFramed));
        (last, home, this.isFramed) = (next, Front, isFramed);
    }

    private void Hear(Key key)
    {
        if (PopupManager.TransitionsInProgress > 0) return;
        if (last != null && IsGone) StepBack();
        if (ways.TryGetValue(key, out var way)) Move(way);
        else if (key == Key.Tab && Front == Root && !IsOnMap) LeaveBoard();
        // A key pressed twice closes nothing that has only just come.
        else if (key is Key.Enter or Key.Space && Popup?.popuper.StandsFor(PopupBase.LookTime) != false) Press(key);
    }

    private void Press(Key key)
    {
        if (Chosen == null && Pointed is { } place)
        {
            Finger.Send(Phase.Press, place, isKey: true);
            Finger.Send(Phase.Release, place, isKey: true);
        }
        else if ((Chosen ?? WayOn) is { } way) Press(way);
        // Space may still be meant for the board, and in a show a key only hurries that.
        else if (key != Key.Enter || Haste.IsPossible) return;
        else if (Question is { } question) Show(question);
        else if (WayPast is { } past) Press(past);
        else if (Popup is { IsLeftBeside: true } popup && Front == popup) popup.Close();
        else if (MayChoose) Show(WithoutPrice);
    }

    /// <summary>The next enter presses it, but not one that comes at once.</summary>
    private void Show(Button? button)
    {
        Choose(button);
        if (button != null) Finger.Point();
        else if (Popup == Front) Popup?.TapBeside();
    }

    private void Press(Node way)
    {
        if (way != last) Take(way, isFramed: false);
        Start(Tap(way));
    }

    private static Steps Tap(Node way)
    {
        yield return null;                                  // the board hears the key, too, and is still covered
        Finger.Tap(way);
    }

    // ---- beside a board

    /// <summary>
    /// To its menu first: all else there has keys of its own. While a lesson holds that, to the way out of the lesson.
    /// The same key leads back, out of the menu, too.
    /// </summary>
    private void LeaveBoard()
    {
        if (Game.isIngameOptionsShowing) Root.Find<InGameOptionsUi>()!.CloseOptions();
        else if (IsBesideBoard) ComeBack();
        else if (Choices.Where(button => button.Name is "pause" or "skip").MinBy(button => button.Name) is { } gear)
        {
            menu = gear;
            WentBesideBoard.Raise(true);
            Choose(gear);
        }
    }

    internal void ComeBack()
    {
        if (!IsBesideBoard) return;
        Forget();
        menu = null;
        WentBesideBoard.Raise(false);
    }
}
