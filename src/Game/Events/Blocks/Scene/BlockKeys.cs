namespace Zimoweave;

/// <summary>
/// Lets players use the keyboard for the block puzzle. The arrow keys take a shape and move it from cell to cell, space
/// or enter lays it down, and X takes the next shape. The keys send the same input as a finger would.
/// </summary>
public sealed class BlockKeys(BlockTable table, ShapeShifterUi shapes) : Node
{
    private Vector2Int at = new(ZimodokuBoard.GridSize / 2, ZimodokuBoard.GridSize / 2);
    private BlockShape? carried;

    private static Input Input => App.Current.Input;
    private static KeyboardFocus Buttons => PopupManager.Instance.Keys;

    protected override void OnEnter()
    {
        table.Box.Add(new KeyCap(Key.Space) { Anchor = Place.Bottom, Pivot = Place.Center });
        table.Tray.Add(new KeyCap(Key.X)
        {
            Anchor = Place.Bottom, Pivot = Place.Center,
            Works = () => shapes.Held is not { } held || shapes.NextFitting(held) != held,
        });
        Listen(Input.KeyPressed, Press);
        Listen(Buttons.WentBesideBoard, isAway =>
        {
            // the held shape flies back to the tray
            if (isAway && shapes.Held != null) Input.Send(Phase.Release, default);
        });
    }

    private void Press(Key key)
    {
        if (Buttons.IsBesideBoard) return;
        bool moves = BoardKeys.Directions.TryGetValue(key, out var way);
        if (shapes.Held is not { } held)
        {
            if (moves || key is Key.Space or Key.Enter or Key.X) Take(shapes.NextFitting(null));
        }
        else if (held != carried) return;                                   // the mouse holds the shape
        else if (key is Key.Space or Key.Enter) Lay(held);
        else if (key == Key.X) Take(shapes.NextFitting(held));
        else if (moves) Carry(held, way);
    }

    private void Take(BlockShape? shape)
    {
        if (shape == null || !Input.Reaches(shape, shape.Center)) return;
        carried = shape;
        Input.Send(Phase.Press, shape.Center, isKey: true);
        Carry(shape, default);
    }

    private void Carry(BlockShape shape, Vector2Int way)
    {
        at += way;
        at = new(Math.Clamp(at.x, 0, ZimodokuBoard.GridSize - 1 - shape.Cells.Max(cell => cell.Row)),
            Math.Clamp(at.y, 0, ZimodokuBoard.GridSize - 1 - shape.Cells.Max(cell => cell.Column)));
        Input.Send(Phase.Drag, Over(shape));
    }

    /// <summary>Lays the shape down. If it doesn't fit there, it stays in the hand.</summary>
    private void Lay(BlockShape shape)
    {
        var finger = Over(shape);
        if (shape.FindDropPlace(finger - new Vector2(0, shape.High)) == null) shape.Refuse();
        else Input.Send(Phase.Release, finger);
    }

    /// <summary>The point at which a finger would hold the shape over the current cell.</summary>
    private Vector2 Over(BlockShape shape) =>
        table.Box.Middle(at.x, at.y) - shape.CornerOffset + new Vector2(0, shape.High);
}
