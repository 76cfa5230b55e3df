/*
 * Draws a tray with three hollows and holds the shapes dealt into them. A nested painted node
 * draws the wood, while an empty node over each hollow carries its shape. Both take their geometry
 * from AreaOfSlot, so picture and shapes stay aligned when the tray is turned.
 */
namespace Zimoweave;

/// <summary>The tray with three hollows, each for one shape.</summary>
public sealed class BlockTray : Node
{
    public const int Slots = 3;
    /// <summary>The length and the width of the tray.</summary>
    public const float LongSide = 1044, ShortSide = 348;
    private const float SlotPitch = 334;

    private readonly Node[] slots = [.. Enumerable.Range(0, Slots).Select(_ => new Node { Anchor = Place.TopLeft })];
    private readonly Wood wood = new();

    /// <summary>
    /// Assigning IsUpright runs its setter, which gives the tray and its slots their first size.
    /// </summary>
    public BlockTray()
    {
        Children = [wood, .. slots];
        IsUpright = false;
    }

    /// <summary>Turns the tray upright, so that its hollows lie one below the other.</summary>
    public bool IsUpright
    {
        set
        {
            wood.IsUpright = value;
            Width = value ? ShortSide : LongSide;
            Height = value ? LongSide : ShortSide;
            foreach (var (i, slot) in slots.Index())
            {
                var hollow = AreaOfSlot(i, value);
                slot.Offset = V(hollow.Left, hollow.Top);
                slot.Width = hollow.Width;
                slot.Height = hollow.Height;
            }
        }
    }

    /// <summary>
    /// Lying, hollow 2 starts at 22 + 2 * 334 = 690 and is 332 wide, so it ends at 1022, 22 short
    /// of the long side. Upright, the step is 332 and hollow 2 spans 684 to 1010.
    /// </summary>
    private static Rect AreaOfSlot(int i, bool isUpright) => isUpright
        ? Rect.Create(22, 20 + i * (SlotPitch - 2), ShortSide - 44, SlotPitch - 8)
        : Rect.Create(22 + i * SlotPitch, 20, SlotPitch - 2, ShortSide - 48);

    /// <summary>Puts a shape into a hollow; it rises out of the tray.</summary>
    public void Deal(int slot, BlockShape shape, float delay = 0)
    {
        slots[slot].Add(shape);
        // Ease.Back overshoots, so the shape grows slightly past full size before it settles. The
        // opacity is full from t = 1/3 and capped there.
        shape.Tween(.42f, t =>
        {
            shape.Scale = .3f + .7f * t;
            shape.Opacity = MathF.Min(1, 3 * t);
        }, Ease.Back(2), delay);
        shape.Arrive(V(0, 70), .42f, delay);
    }

    private sealed class Wood : ClayPicture
    {
        private static readonly Color wood = new(0xFFF0B472), felt = new(0xFFFFF1DC);

        public bool IsUpright { get; set { if (Change(ref field, value)) Repaint(); } }

        protected override object? PaintKey => IsUpright;
        protected override void Paint(ClayPen c)
        {
            float w = ActualSize.X, h = ActualSize.Y;
            c.Blur(RoundRect(10, 36, w - 14, h - 8, 60), 22, new Color(0xFF9A5B3C).Fade(.5f));
            c.Shape(RoundRect(0, 16, w, h - 2, 64), new(0xFFCF8346), 16);
            c.Shape(RoundRect(0, 0, w, h - 8, 64), wood, 14, .8f, .25f);
            for (int i = 0; i < Slots; i++)
            {
                var area = AreaOfSlot(i, IsUpright);
                var hollow = RoundRect(area.Left, area.Top, area.Width, area.Height, 46);
                c.Flat(hollow.Moved(0, 4), wood.Lighter());
                c.Flat(hollow, felt);
                // Everything outside the shifted hollow is blurred but clipped to the hollow, so
                // the shadow falls along its upper and left edges.
                c.DrawInside(hollow, () => c.Blur(RoundRect(0, -40, w, h + 80).Without(hollow.Moved(4, 12)), 9,
                    new Color(0xFFC98B4F).Fade(.6f)));
            }
        }
    }
}
