namespace Zimoweave;

/// <summary>
/// Lets players use the keyboard for the block puzzle. The arrow keys take a shape and move it from cell to cell, space
/// or enter lays it down, and X takes the next shape. The keys send the same input as a finger would.
/// </summary>
public sealed class BlockKeyboardInput(BlockTable table, ShapeShifterUi shapes) : Node
{
    /// <summary>
    /// The cell over which the keys hold the lower left corner of the shape: x is the row, y is the column.
    /// </summary>
    private Vector2Int currentCell = new(ZimodokuBoard.GridSize / 2, ZimodokuBoard.GridSize / 2);
    private BlockShape? carried;

    private static Input Input => App.Current.Input;
    private static KeyboardFocus ButtonFocus => PopupManager.Instance.Keys;

    protected override void OnEnter()
    {
        table.Box.Add(new KeyCap(Key.Space) { Anchor = Place.Bottom, Pivot = Place.Center });
        table.Tray.Add(new KeyCap(Key.X)
        {
            Anchor = Place.Bottom, Pivot = Place.Center,
            // X has no use while the held shape is the only one that fits.
            Works = () => shapes.HeldShape is not { } held || shapes.NextFitting(held) != held,
        });
        Listen(Input.KeyPressed, OnKeyPressed);
        Listen(ButtonFocus.WentBesideBoard, isAway =>
        {
            // If the player leaves the board, the held shape flies back to the tray.
            if (isAway && shapes.HeldShape != null) Input.Send(TouchPhase.Release, default);
        });
    }

    private void OnKeyPressed(Key key)
    {
        if (ButtonFocus.IsBesideBoard) return;
        bool isArrowKey = BoardKeyboardInput.Directions.TryGetValue(key, out var direction);
        if (shapes.HeldShape is not { } held)
        {
            if (isArrowKey || key is Key.Space or Key.Enter or Key.X) PickUp(shapes.NextFitting(null));
            return;
        }
        if (held != carried) return;  // the mouse holds the shape
        if (key is Key.Space or Key.Enter) PutDown(held);
        else if (key == Key.X) PickUp(shapes.NextFitting(held));
        else if (isArrowKey) Carry(held, direction);
    }

    private void PickUp(BlockShape? shape)
    {
        if (shape == null || !Input.Reaches(shape, shape.Center)) return;
        carried = shape;
        Input.Send(TouchPhase.Press, shape.Center, isKey: true);
        Carry(shape, default);
    }

    private void Carry(BlockShape shape, Vector2Int direction)
    {
        int lastRow = ZimodokuBoard.GridSize - 1 - shape.Cells.Max(cell => cell.Row);
        int lastColumn = ZimodokuBoard.GridSize - 1 - shape.Cells.Max(cell => cell.Column);
        currentCell += direction;
        currentCell = new(Math.Clamp(currentCell.x, 0, lastRow), Math.Clamp(currentCell.y, 0, lastColumn));
        Input.Send(TouchPhase.Drag, FingerPosition(shape));
    }

    /// <summary>Lays the shape down. If it doesn't fit there, it stays in the hand.</summary>
    private void PutDown(BlockShape shape)
    {
        var finger = FingerPosition(shape);
        if (shape.FindDropPlace(finger - new Vector2(0, shape.HeightAboveFinger)) == null) shape.Refuse();
        else Input.Send(TouchPhase.Release, finger);
    }

    /// <summary>The point at which a finger would hold the shape over the current cell.</summary>
    private Vector2 FingerPosition(BlockShape shape) =>
        table.Box.CenterOf(currentCell.x, currentCell.y) - shape.CornerOffset + new Vector2(0, shape.HeightAboveFinger);
}
