/*
 * Plays an endless scene without input. InWindow is the way in, because the constructor is
 * private: it hands the jar to the window separately, so the jar isn't among the scene's children.
 * When the scene is shown, OnShow starts Gather. Each round empties the jar, lets the flowers
 * grow, and then sends the bee from one flower after another to the jar.
 */
namespace Zimoweave;

/// <summary>
/// Explains the harvest in a loop: the cells of a lit line bloom, and a bee carries what they give to the jar.
/// </summary>
public sealed class HarvestDemo : Node
{
    private const float SceneHeight = 470, CellScale = 1.55f, CellPitch = BoardView.CellSize * CellScale;
    private const int CellCount = 4;

    /// <summary>
    /// Flowers and cells go in pairs: the same index means the same place in the line.
    /// </summary>
    private readonly RadizIvadureTile[] flowers;
    private readonly Box[] cells;
    /// <summary>The jar is too large for the window, so it stands in front of the frame.</summary>
    private readonly HoneyJar jar = new(250, 372, HarvestTheme.Current.Filling)
    {
        Anchor = Place.BottomRight, Offset = new(44, 34), Origin = Place.Bottom,
    };
    private readonly Icon bee = new(HarvestTheme.Current.Bee, 120) { Touchable = false, Opacity = 0 };

    /// <summary>Creates the explanation in the window of a popup.</summary>
    public static Node InWindow()
    {
        var scene = new HarvestDemo();
        return new PictureWindow(SceneHeight, new CombWall(), scene)
        {
            LeaningOut = scene.jar, ContentAnchor = Place.Center,
        };
    }

    private HarvestDemo()
    {
        Size = Length.Fill;
        Touchable = false;
        flowers = [.. Enumerable.Range(0, CellCount).Select(i => new RadizIvadureTile
        {
            Anchor = Place.Left, Pivot = Place.Center, Offset = new(44 + CellPitch * (i + .5f), 50), Scale = CellScale,
        })];
        cells = [.. flowers.Select(flower => new Box
        {
            Anchor = Place.Left, Pivot = Place.Center, Offset = flower.Offset, Size = CellPitch - 16, Radius = 18,
        })];
        Children =
        [
            new Box
            {
                // The frame leaves 14 on each side: the cells begin at 44 = 30 + 14, and the width
                // adds 28 to theirs.
                Anchor = Place.Left, Offset = new(30, 50),
                Width = CellPitch * CellCount + 28, Height = CellPitch + 28, Radius = 36,
                Fill = Palette.Grid, Shadow = 14,
            },
            .. cells, .. flowers, bee,
        ];
    }

    protected override void OnShow() => Start(Gather());

    private Steps Gather()
    {
        while (true)
        {
            // Read before the tween starts, because the tween overwrites the level that it counts
            // down from.
            float lastLevel = jar.Fill;
            jar.Tween(.3f, t => jar.Fill = lastLevel * (1 - t));
            foreach (var cell in cells) cell.Fill = Palette.OpenCell;
            foreach (var flower in flowers) flower.Tween(.3f, t => flower.Scale = CellScale * t, Ease.Back(2));
            // Longer than the .3 seconds of the tweens above, so the jar is empty and the flowers
            // are full-sized before the first flight.
            yield return Wait.Seconds(.9f);
            foreach (var (i, flower) in flowers.Index())
            {
                // The bee is put at both ends just to read its translation there. Nothing is
                // yielded in between, so these jumps aren't seen.
                bee.Center = flower.Center;
                var from = bee.Translation;
                bee.Center = jar.Center;
                var path = bee.Translation - from;
                flower.Tween(.25f, t => flower.Scale = CellScale * (1 - t));
                cells[i].Fill = Palette.Sea;
                yield return bee.Tween(.7f, t =>
                {
                    // The sine lifts the path by 150 in the middle and by nothing at the ends.
                    bee.Translation = from + path * t - new Vector2(0, 150 * MathF.Sin(t * MathF.PI));
                    // Fades in during the first eighth of the flight and out during the last: at t
                    // = .0625 the opacity is .5.
                    bee.Opacity = MathF.Min(1, 8 * MathF.Min(t, 1 - t));
                }, Ease.InOut);
                float level = jar.Fill;
                // Each flower adds a quarter, so four fill the jar. This runs beside the next
                // flight, which takes .7 seconds, so it's done before the level is read again.
                jar.Tween(.3f, t => jar.Fill = level + t / CellCount);
                jar.Pulse(.3f, growth: .05f);
            }
            yield return Wait.LoopPause(1.2f);
        }
    }
}
