using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>
/// All that is seen of the game with blocks, on any screen: the hamster sits behind the toy box, the tray lies before
/// it, or in half a screen beside it. In a wide window the box is as high as that, between the two.
/// </summary>
public sealed class BlockTable : Node
{
    /// <summary>In a wide window: what stays free above and below the box, and at least at each of its sides.</summary>
    private const float Edge = 64, Beside = 400;
    /// <summary>There the gear lies over the tray.</summary>
    private const float Gear = 134;
    /// <summary>Around box and tray, in half a screen.</summary>
    private const float Aside = 36;

    public readonly BlockBox Box = new() { Origin = Place.Top };
    public readonly BlockTray Tray = new() { Origin = Place.Top };
    public readonly Hamster Hamster = new() { Pivot = Hamster.Seat };

    public BlockTable()
    {
        (Width, Height) = (Length.Fill, Length.Fill);
        Children = [new BlockRoom(), Hamster, Box, Tray];
    }

    /// <summary>Where the box begins on a screen of this height.</summary>
    internal static float TopOf(float height) => 405 + (height - 1920) * .68f;

    protected override void OnArranged()
    {
        bool isWide = Extent.IsWide(), isHalf = Extent.IsHalf();
        Tray.IsUpright = isWide || isHalf;
        Box.Anchor = Tray.Anchor = Hamster.Anchor = Place.Top;
        Box.Scale = Tray.Scale = isWide ? InMiddle : isHalf ? WithTrayAside : 1;
        Box.StandsScaled = Tray.StandsScaled = true;
        if (isWide) LieBeside(Box.Scale);
        else if (isHalf) LieAside(Box.Scale);
        else LieAbove();
    }

    /// <summary>So large the box can be between hamster and tray, and with the tray alone at its right.</summary>
    private float InMiddle =>
        MathF.Min((Extent.Y - 2 * Edge) / BlockBox.Tall, Extent.X / (BlockBox.Wide + 2 * Beside));
    private float WithTrayAside => MathF.Min((Extent.Y - TopOf(Extent.Y) - Aside) / BlockBox.Tall,
        (Extent.X - 3 * Aside) / (BlockBox.Wide + BlockTray.Broad));

    private void LieAside(float scale)
    {
        float box = BlockBox.Wide * scale, tray = BlockTray.Broad * scale, least = TopOf(Extent.Y);
        float top = least + (Extent.Y - Aside - BlockBox.Tall * scale - least) * .7f;
        (Box.Offset, Tray.Offset) = (V((tray + Aside) / -2, top), V((box + Aside) / 2, top));
        SeatHamster(top);
    }

    private void LieBeside(float scale)
    {
        float far = (Extent.X / 2 + BlockBox.Wide * scale / 2) / 2, top = (Extent.Y - BlockBox.Tall * scale) / 2;
        (Box.Offset, Tray.Offset) = (V(0, top), V(far, Gear));
        Hamster.Offset = V(-far, Extent.Y * .8f);
        Hamster.Width = Hamster.Height = MathF.Min(760, Extent.X - 2 * far);
    }

    private void LieAbove()
    {
        float top = TopOf(Extent.Y);
        (Box.Offset, Tray.Offset) = (V(0, top), V(0, top + BlockBox.Tall + 42 + (Extent.Y - 1920) * .08f));
        SeatHamster(top);
    }

    /// <summary>Behind the box, which begins there.</summary>
    private void SeatHamster(float top)
    {
        Hamster.Offset = V(Box.Offset.X, top + 34);
        Hamster.Width = Hamster.Height = MathF.Min(520, top + 42);
    }

    /// <summary>
    /// A shape that one may lay into the box. Where it fits the cells under it light up, and the lines that it would
    /// fill; there it stays as blocks. All are told its lowest left cell.
    /// </summary>
    public void Offer(int slot, BlockShape shape, Func<int, int, bool> fits, Action<int, int> laid, float delay = 0,
        Func<int, int, IEnumerable<(int Row, int Column)>>? fills = null)
    {
        (int Row, int Column)? meant = null;
        void Show((int Row, int Column)? cell)
        {
            if (meant == cell) return;
            meant = cell;
            Box.Hint(shape.Dye,
                cell is var (up, aside) ? shape.Cells.Select(c => (up + c.Row, aside + c.Column)) : []);
            Box.Glow(cell is var (row, column) && fills != null ? fills(row, column) : []);
        }
        shape.Fits = at =>
        {
            var cell = Box.CellAt(at + shape.Corner);
            Show(fits(cell.Row, cell.Column) ? cell : null);
            return meant is var (row, column) ? Box.Middle(row, column) - shape.Corner : null;
        };
        shape.Returned = () => Show(null);
        shape.Dropped = at =>
        {
            var (row, column) = Box.CellAt(at + shape.Corner);
            Show(null);
            if (!fits(row, column))                                     // another one was quicker
            {
                shape.GoHome();
                return;
            }
            shape.Remove();
            foreach (var (up, aside) in shape.Cells) Box.Put(row + up, column + aside, shape.Dye, knocks: true);
            laid(row, column);
        };
        Tray.Deal(slot, shape, delay);
    }

    /// <summary>Full cells turn into candy, and the hamster eats all of it.</summary>
    public void Feed(IEnumerable<(int Row, int Column)> cells, Action<int>? eaten = null)
    {
        Hamster.Feel(HamsterMood.Eating);
        Box.Melt(cells, () => Hamster.Mouth, i =>
        {
            Hamster.Eat();
            eaten?.Invoke(i);
        });
    }
}
