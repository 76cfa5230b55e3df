namespace Zimoweave;

/// <summary>A reward on a tile, with a gleam that runs over it.</summary>
public sealed class MainRewardIcon : Node
{
    public const float FullWidth = 140;

    /// <param name="index">The tile's place in the row. The gleam runs over one tile after the other.</param>
    public MainRewardIcon(Reward reward, int index)
    {
        Width = FullWidth;
        Height = 156;
        Touchable = false;
        var tile = Add(new OfferItemUI(reward) { Shadow = 12 });
        tile.Add(new RewardShine(index, tile.Radius) { IgnoresLayout = true });
    }

    /// <summary>
    /// Draws turning rays behind a tile. The rays reach the neighbouring tiles, so a row must draw all rays before the
    /// first tile.
    /// </summary>
    public sealed class Shine : AmbientNode
    {
        public const float FullWidth = 250;
        private const int RayCount = 9;

        public Shine()
        {
            Size = FullWidth;
            Touchable = false;
            Time = App.Current.Random.NextSingle() * 12;
        }

        protected override void Animate()
        {
            Rotation = Time * .52f;
            Opacity = .3f + .7f * MathF.Abs(Time % 2 - 1);
        }

        protected override object? PaintKey => typeof(Shine);
        protected override void Paint(Pen pen)
        {
            var middle = ActualSize / 2;
            using var rays = Outlines.Build(path =>
            {
                for (int i = 0; i < RayCount; i++)
                    path.AddPoly([GetPoint(i, 0, 0), GetPoint(i, -.16f, 124), GetPoint(i, .16f, 124)], true);
            });
            pen.Path(rays, Palette.Sun.Fade(.5f));

            SKPoint GetPoint(int ray, float angle, float distance)
            {
                var (sin, cos) = MathF.SinCos(ray * MathF.Tau / RayCount + angle);
                return new(middle.X + cos * distance, middle.Y + sin * distance);
            }
        }
    }
}
