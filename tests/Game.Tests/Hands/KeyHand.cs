/// <summary>
/// Plays a board or a tutorial by keys alone. Where a tutorial shows a hand for the finger, this robot does the same
/// with keys.
/// </summary>
public sealed class KeyHand(HeadlessHost host)
{
    private static readonly (Key Key, Vector2Int Direction)[] directions =
        [.. BoardKeyboardInput.Directions.Select(direction => (direction.Key, direction.Value))];

    private static Node Root => App.Current.Root;
    private static Input Input => App.Current.Input;
    private static BoardView View => Root.Find<BoardView>()!;
    private static TileManager Board => Game.tileManager!;

    /// <summary>Plays until the condition holds. False if that takes more than so many seconds.</summary>
    public bool PlayUntil(Func<bool> isOver, float atMost)
    {
        for (double end = App.Current.Time + atMost; App.Current.Time < end && !isOver();)
        {
            host.Run(.1f);
            if (FindVisible<TutorialHandHelper>() is { } hand && CellOf(hand, hand.startPos) is { } from)
                // the tutorial's hand tells which key is meant
                Draw(from, CellOf(hand, hand.endPos) ?? from, KeyHint.CurrentKey);
            else if (PopupManager.Instance.IsAnyPopupOpened() || Player.Tutorials.Showing is { IsBoardFree: false })
                Press(Key.Enter);
            else if (TileManager.boardReadyToPlay && !InputBlockerController.IsInputBlocked(BlockerType.Board))
                Solve();
        }
        return isOver();
    }

    private static T? FindVisible<T>() where T : Node => Root.All<T>().FirstOrDefault(node => node.IsVisible);
    private static Vector2Int? CellOf(TutorialHandHelper hand, Vector2 position) =>
        View.ScreenToCell(hand.ToScreenPosition(position));

    private void Solve()
    {
        var next = Board.Cells.FirstOrDefault(cell =>
            !cell.IsSolved() && cell.IsInteractableType() && !cell.lockFaded);
        if (next != null) Draw(next.TileIndex, next.TileIndex, next.ShouldBeFilled ? Key.Space : Key.X);
    }

    private void Press(Key key)
    {
        host.Press(key);
        host.Run(.05f);
    }

    /// <summary>Draws a line from one cell to another with the key held down.</summary>
    public void Draw(Vector2Int from, Vector2Int to, Key key)
    {
        if (!GoTo(from)) return;
        Input.Press(key);
        host.Step();
        GoTo(to);
        Input.Release(key);
        host.Run(.1f);
    }

    /// <summary>Moves the frame to this cell. False if the frame doesn't get there.</summary>
    public bool GoTo(Vector2Int cell)
    {
        for (int i = 0; i < 40; i++)
        {
            if (Root.Find<BoardKeyboardInput>()?.VisibleCell is not { } currentCell) Press(Key.Up);
            else if (currentCell == cell) return true;
            else Press(directions.MinBy(direction => Distance(currentCell + direction.Direction, cell)).Key);
        }
        return false;
    }

    private static int Distance(Vector2Int a, Vector2Int b) => Math.Abs(a.x - b.x) + Math.Abs(a.y - b.y);
}
