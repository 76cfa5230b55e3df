namespace Zimoweave;

/// <summary>
/// Everything that is seen of the block puzzle, in any window. The hamster sits behind the toy box; the tray lies below
/// the box, or beside it if the window fills half a screen. In a wide window the box takes the whole height, with the
/// hamster on its left and the tray on its right.
/// </summary>
public sealed class BlockTable : Node
{
    /// <summary>
    /// In a wide window: the free space above and below the box, and the least space at each of its sides.
    /// </summary>
    private const float BoxMargin = 64, MinSideSpace = 400;
    /// <summary>In a wide window: the free space above the tray, for the settings button.</summary>
    private const float SettingsButtonSpace = 134;
    /// <summary>In half a screen: the space around the box and the tray.</summary>
    private const float HalfScreenMargin = 36;

    public readonly BlockBox Box = new() { Origin = Place.Top, PaintsAtScale = true };
    public readonly BlockTray Tray = new() { Origin = Place.Top, PaintsAtScale = true };
    public readonly Hamster Hamster = new() { Pivot = Hamster.SeatPivot };

    public BlockTable()
    {
        Size = Length.Fill;
        Children = [new BlockRoom(), Hamster, Box, Tray];
    }

    /// <summary>The top edge of the box in a window of this height.</summary>
    internal static float GetBoxTop(float height) => 405 + (height - 1920) * .68f;

    protected override void OnArranged()
    {
        bool isWide = ActualSize.IsWide(), isHalf = ActualSize.IsHalfScreen();
        Tray.IsUpright = isWide || isHalf;
        Box.Anchor = Tray.Anchor = Hamster.Anchor = Place.Top;
        float scale = 1;
        if (isWide) scale = WideScale;
        else if (isHalf) scale = HalfScreenScale;
        Box.Scale = Tray.Scale = scale;
        if (isWide) LayOutWide(scale);
        else if (isHalf) LayOutHalf(scale);
        else LayOutNarrow();
    }

    /// <summary>The largest scale at which the box fits between the hamster and the tray.</summary>
    private float WideScale => MathF.Min((ActualSize.Y - 2 * BoxMargin) / BlockBox.FullHeight,
        ActualSize.X / (BlockBox.FullWidth + 2 * MinSideSpace));
    /// <summary>The largest scale at which the box fits under the hamster, with the tray beside it.</summary>
    private float HalfScreenScale => MathF.Min(
        (ActualSize.Y - GetBoxTop(ActualSize.Y) - HalfScreenMargin) / BlockBox.FullHeight,
        (ActualSize.X - 3 * HalfScreenMargin) / (BlockBox.FullWidth + BlockTray.ShortSide));

    private void LayOutHalf(float scale)
    {
        float boxWidth = BlockBox.FullWidth * scale, trayWidth = BlockTray.ShortSide * scale;
        float minTop = GetBoxTop(ActualSize.Y), maxTop = ActualSize.Y - HalfScreenMargin - BlockBox.FullHeight * scale;
        float top = minTop + (maxTop - minTop) * .7f;
        Box.Offset = V((trayWidth + HalfScreenMargin) / -2, top);
        Tray.Offset = V((boxWidth + HalfScreenMargin) / 2, top);
        SeatHamster(top);
    }

    private void LayOutWide(float scale)
    {
        // This is the distance from the middle of the window to the middle of the space at each side of the box.
        float sideDistance = (ActualSize.X / 2 + BlockBox.FullWidth * scale / 2) / 2;
        Box.Offset = V(0, (ActualSize.Y - BlockBox.FullHeight * scale) / 2);
        Tray.Offset = V(sideDistance, SettingsButtonSpace);
        Hamster.Offset = V(-sideDistance, ActualSize.Y * .8f);
        Hamster.Size = MathF.Min(760, ActualSize.X - 2 * sideDistance);
    }

    private void LayOutNarrow()
    {
        float top = GetBoxTop(ActualSize.Y);
        float trayTop = top + BlockBox.FullHeight + 42 + (ActualSize.Y - 1920) * .08f;
        Box.Offset = V(0, top);
        Tray.Offset = V(0, trayTop);
        SeatHamster(top);
    }

    /// <summary>Places the hamster behind the box.</summary>
    /// <param name="top">The top edge of the box.</param>
    private void SeatHamster(float top)
    {
        Hamster.Offset = V(Box.Offset.X, top + 34);
        Hamster.Size = MathF.Min(520, top + 42);
    }

    /// <summary>
    /// Puts a shape into the tray, from where the player can drag it into the box. Over a place where it fits, the
    /// cells under it light up, and the lines that it would fill. When the player lets go there, it turns into blocks.
    /// All callbacks get the cell under the shape's lower left corner.
    /// </summary>
    public void Offer(int slot, BlockShape shape, Func<int, int, bool> fits, Action<int, int> onPlaced, float delay = 0,
        Func<int, int, IEnumerable<(int Row, int Column)>>? findFullLines = null)
    {
        (int Row, int Column)? hintedCell = null;
        void ShowHint((int Row, int Column)? cell)
        {
            if (hintedCell == cell) return;
            hintedCell = cell;
            if (cell is not { } corner)
            {
                Box.Hint(shape.Kind, []);
                Box.Glow([]);
                return;
            }
            Box.Hint(shape.Kind, shape.Cells.Select(block => (corner.Row + block.Row, corner.Column + block.Column)));
            Box.Glow(findFullLines?.Invoke(corner.Row, corner.Column) ?? []);
        }
        shape.FindDropPlace = center =>
        {
            var cell = Box.CellAt(center + shape.CornerOffset);
            if (!fits(cell.Row, cell.Column))
            {
                ShowHint(null);
                return null;
            }
            ShowHint(cell);
            return Box.CenterOf(cell.Row, cell.Column) - shape.CornerOffset;
        };
        shape.Returned = () => ShowHint(null);
        shape.Dropped = center =>
        {
            var (row, column) = Box.CellAt(center + shape.CornerOffset);
            ShowHint(null);
            if (!fits(row, column))  // another shape was laid there first
            {
                shape.GoHome();
                return;
            }
            shape.Remove();
            foreach (var block in shape.Cells)
                Box.Put(row + block.Row, column + block.Column, shape.Kind, knocks: true);
            onPlaced(row, column);
        };
        Tray.Deal(slot, shape, delay);
    }

    /// <summary>Turns full cells into sweets, which fly to the hamster and are eaten.</summary>
    /// <param name="onEaten">Called with the number of each sweet when it is eaten.</param>
    public void Feed(IEnumerable<(int Row, int Column)> cells, Action<int>? onEaten = null)
    {
        Hamster.Feel(HamsterMood.Eating);
        Box.Melt(cells, () => Hamster.Mouth, i =>
        {
            Hamster.Eat();
            onEaten?.Invoke(i);
        });
    }
}
