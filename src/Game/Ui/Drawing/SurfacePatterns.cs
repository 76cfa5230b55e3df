/*
 * Covers an area with rows of bricks, boards, stones or waves. Each method first fills the whole
 * area with a ground colour, then steps through its bounding box and paints the single pieces over
 * it. The pieces may reach past the outline, since they are all drawn within DrawInside.
 * Differences between pieces are computed from their row and column or their index, not from
 * random numbers, so the same arguments give the same pattern. Sizes that serve as a step must be
 * above zero, or the loops don't end.
 */
namespace Zimoweave;

/// <summary>Fills an outline with the pattern of a wall or a floor.</summary>
public static class SurfacePatterns
{
    /// <summary>Draws rows of bricks, stones or tiles, no two quite alike in colour.</summary>
    /// <param name="shift">How far every second row is moved, as a fraction of the width: .5 for bricks, 0 for
    /// tiles.</param>
    /// <param name="other">The second colour of a checked floor.</param>
    public static void Bricks(this ClayPen c, SKPath area, Color stone, float width, float height, float shift = .5f,
        Color? other = null, float gap = 6) => c.DrawInside(area, () =>
    {
        var bounds = area.Bounds;
        // This darker ground stays visible between the bricks as mortar.
        c.Flat(area, stone.Mix(stone.Darker(), .5f));
        int row = 0;
        for (float y = bounds.Top; y < bounds.Bottom; y += height, row++)
        {
            int column = 0;
            // Odd rows begin further left, not right, so that no hole is left at the edge: with
            // width 60 and shift .5 they start 30 units before it.
            for (float x = bounds.Left - row % 2 * shift * width; x < bounds.Right; x += width, column++)
            {
                var colour = other is { } second && (row + column) % 2 == 1 ? second : stone;
                // Runs from 0 to 1. A higher value strengthens both ends of the gradient below: at
                // 1 the light end is mixed by .65 and the dark end by .25, at 0 by .25 and 0.
                float brightness = .5f + .5f * MathF.Sin(row * 7.3f + column * 4.1f);
                var brick = RoundRect(x + gap / 2, y + gap / 2, width - gap, height - gap,
                    MathF.Min(width, height) * .16f);
                c.Gradient(brick, colour.Mix(colour.Lighter(), .25f + .4f * brightness),
                    colour.Mix(colour.Darker(), .25f * brightness));
            }
        }
    });

    /// <summary>Draws boards side by side, with their grain.</summary>
    public static void Planks(this ClayPen c, SKPath area, Color wood, float width, bool upright = false) =>
        c.DrawInside(area, () =>
    {
        var bounds = area.Bounds;
        c.Flat(area, wood.Darker().Darker());
        float length = upright ? bounds.Height : bounds.Width;
        float start = upright ? bounds.Left : bounds.Top, end = upright ? bounds.Right : bounds.Bottom;
        int i = 0;
        for (float position = start; position < end; position += width, i++)
        {
            // The amount goes through .12, .26, .40 and .54, and every third board is lightened
            // instead of darkened. Together the colours repeat only after 12 boards.
            var colour = wood.Mix(i % 3 == 1 ? wood.Lighter() : wood.Darker(), .12f + .14f * (i * 5 % 4));
            // A board is 3 units narrower than its step, so the dark ground shows as a joint.
            var board = upright
                ? RoundRect(position, bounds.Top, width - 3, length)
                : RoundRect(bounds.Left, position, length, width - 3);
            c.Gradient(board, colour.Mix(colour.Lighter(), .35f), colour);
            for (int k = 0; k < 3; k++)
            {
                // Scatters the three strokes along the board: for length 400, board 1 has them at
                // 317, 40 and 163. Across it they lie at 28, 50 and 72 percent of the width.
                float along = (i * 317 + k * 523) % length, sideways = position + width * (.28f + .22f * k);
                var from = upright ? V(sideways, bounds.Top + along) : V(bounds.Left + along, sideways);
                c.Line(from, from + (upright ? V(0, 90) : V(90, 0)), 3, colour.Darker().Fade(.55f));
            }
        }
    });

    /// <summary>Draws round stones, as in an old street.</summary>
    public static void Cobbles(this ClayPen c, SKPath area, Color stone, Color other, float size) =>
        c.DrawInside(area, () =>
        {
            var bounds = area.Bounds;
            c.Gradient(area, stone.Mix(stone.Darker(), .6f), other.Mix(other.Darker(), .6f));
            int row = 0;
            // Here y is the middle of a stone, so the rows continue past the lower edge to leave
            // no gap there.
            for (float y = bounds.Top; y < bounds.Bottom + size; y += size * .62f, row++)
                for (int column = 0; column * size < bounds.Width + size; column++)
                {
                    // Odd rows are moved by half a stone, and the sine moves each stone by up to 8
                    // units, whatever the size.
                    float x = bounds.Left + (column + row % 2 * .5f) * size + 8 * MathF.Sin(row * 3.7f + column * 2.3f);
                    // Turns from stone at the top to other at the bottom, uneven by up to .2:
                    // halfway down it lies between .3 and .7. The clamp is needed because both the
                    // sine and the rows below the edge can leave 0 to 1.
                    float mix = (y - bounds.Top) / bounds.Height + .2f * MathF.Sin(column * 5 + row);
                    var colour = stone.Mix(other, Math.Clamp(mix, 0, 1));
                    c.Gradient(Oval(x, y, size * .46f, size * .27f), colour.Mix(colour.Lighter(), .5f), colour);
                }
        });

    /// <summary>Draws rows of soft waves, one above the other.</summary>
    public static void Waves(this ClayPen c, SKPath area, Color water, Color deep, float size) =>
        c.DrawInside(area, () =>
    {
        var bounds = area.Bounds;
        c.Gradient(area, water, deep);
        int row = 0;
        for (float y = bounds.Top + size * .4f; y < bounds.Bottom + size; y += size * .62f, row++)
        {
            var colour = water.Mix(deep, Math.Clamp((y - bounds.Top) / bounds.Height, 0, 1));
            // A crest is as wide as this step, so neighbours touch. Odd rows begin half a crest
            // earlier, which puts their middles below the joints of the row above.
            for (float x = bounds.Left - (row % 2 == 0 ? 0 : size * .8f); x < bounds.Right + size; x += size * 1.6f)
            {
                var crest = Blob(V(x - size * .8f, y), V(x - size * .3f, y - size * .28f),
                    V(x + size * .2f, y - size * .2f), V(x + size * .8f, y), V(x + size * .2f, y + size * .1f));
                // The crests are translucent, so the gradient of the water shows through.
                c.Gradient(crest, colour.Lighter().Fade(.55f), colour.Fade(.2f));
            }
        }
    });
}
