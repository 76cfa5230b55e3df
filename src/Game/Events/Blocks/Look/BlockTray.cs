using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>A tray with three hollows, a shape in each.</summary>
public sealed class BlockTray : Node
{
    public const int Slots = 3;
    public const float Wide = 1044, Tall = 348;

    private readonly Node[] slots;

    public BlockTray()
    {
        (Width, Height) = (Wide, Tall);
        slots = [.. Enumerable.Range(0, Slots).Select(i => new Node
        {
            Anchor = Place.TopLeft, Offset = V(24 + i * 332, 14), Width = 332, Height = 320,
        })];
        Children = [new Wood(), .. slots];
    }

    /// <summary>A shape comes up out of the tray.</summary>
    public void Deal(int slot, BlockShape shape, float delay = 0)
    {
        slots[slot].Add(shape);
        shape.Tween(.42f, t => (shape.Scale, shape.Opacity) = (.3f + .7f * t, MathF.Min(1, 3 * t)), Ease.Back(2),
            delay);
        shape.Arrive(V(0, 70), .42f, delay);
    }

    private sealed class Wood : ClayPicture
    {
        private static readonly Color wood = new(0xFFF0B472), felt = new(0xFFFFF1DC);

        protected override void Paint(Clay c)
        {
            c.Blur(Slab(10, 36, Wide - 14, Tall - 8, 60), 22, new Color(0xFF9A5B3C).Fade(.5f));
            c.Form(Slab(0, 16, Wide, Tall - 2, 64), new(0xFFCF8346), 16);
            c.Form(Slab(0, 0, Wide, Tall - 8, 64), wood, 14, .8f, .25f);
            for (int i = 0; i < Slots; i++)
            {
                var hollow = Slab(22 + i * 334, 20, 332, Tall - 48, 46);
                c.Flat(hollow.Moved(0, 4), wood.Bright());
                c.Flat(hollow, felt);
                c.Inside(hollow, () => c.Blur(Slab(0, -40, Wide, Tall + 80).Without(hollow.Moved(4, 12)), 9,
                    new Color(0xFFC98B4F).Fade(.6f)));
            }
        }
    }
}
