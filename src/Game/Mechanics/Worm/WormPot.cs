/*
 * Builds a picture in layers: the back row of worms, then the front row, then the pot that covers
 * their lower ends.
 */
namespace Zimoweave;

/// <summary>A flower pot from which the found worms look out, in two rows.</summary>
public sealed class WormPot : Node
{
    private const float Side = 490, HeadsWidth = 340;

    public WormPot(int wormCount)
    {
        Size = Side;
        // Up to 4 worms keep the full size of 124. From 5 on they shrink so that neighbours in a
        // row just touch: 5 worms get 680 / 6 = 113.3 and a step of 56.7, half of that.
        float size = Math.Min(124, 2 * HeadsWidth / (wormCount + 1));
        float step = wormCount > 1 ? (HeadsWidth - size) / (wormCount - 1) : 0;
        for (int row = 0; row < 2; row++)  // the back row first
            for (int i = row; i < wormCount; i += 2)
            {
                // Rows take alternate steps: of 5 worms, the back row stands at -2, 0 and 2 steps
                // from the middle, the front row at -1 and 1.
                float x = (i - (wormCount - 1) / 2f) * step, top = 28 + row * 84;
                Add(CreateWorm(i, size, x, top));
            }
        Add(new Pot());
    }

    private static Box CreateWorm(int number, float size, float x, float top)
    {
        var head = new WormView.Head(number, size) { Anchor = Place.Top, Pivot = new(.5f, .2f) };
        return new()
        {
            Width = size * .76f, Height = 256 - top, Radius = size * .38f, Fill = head.Skin, Anchor = Place.Top,
            Offset = new(x, top), Children = [head],
        };
    }

    private sealed class Pot : ClayPicture
    {
        private static readonly Color terracotta = new(0xFFE58A5C);

        protected override void Paint(ClayPen c)
        {
            c.Shape(Polygon(26, V(80, 250), V(410, 250), V(362, 470), V(128, 470)), terracotta, 22);
            c.Shape(RoundRect(58, 214, 374, 76, 26), terracotta.Lighter(), 16);
        }
    }
}
