namespace Zimoweave;

/// <summary>A prize, with light that turns and breathes behind it.</summary>
public sealed class MainRewardIcon : Node
{
    private readonly Shine shine = new();

    public MainRewardIcon(Reward reward)
    {
        (Width, Height, Touchable) = (130, 120, false);
        Children =
        [
            shine, new Icon(GameConstants.GetIconFor(reward.type, reward.amount), 96) { Offset = new(0, -8) },
            new Label(reward.amount > 1 ? Numbers.Written(reward.amount) : "")
            {
                Anchor = Place.Bottom, Offset = new(0, 6), FontSize = 44, Weight = 800, Color = Palette.Paper,
                Outline = new(0xFFA8521A), OutlineWidth = 8,
            },
        ];
    }

    private sealed class Shine : Node
    {
        private const int Rays = 9;
        private float time = App.Current.Random.NextSingle() * 12;

        public Shine() => (Width, Height) = (150, 150);

        protected override void Update(float delta)
        {
            time += delta;
            (Turn, Opacity) = (time * .52f, .3f + .7f * MathF.Abs(time % 2 - 1));
        }

        protected override object? PaintKey => typeof(Shine);
        protected override void Paint(Pen pen)
        {
            var middle = Extent / 2;
            using var rays = Outlines.Build(path =>
            {
                for (int i = 0; i < Rays; i++) path.AddPoly([At(i, 0, 0), At(i, -.16f, 74), At(i, .16f, 74)], true);
            });
            pen.Path(rays, Palette.Sun.Fade(.5f));

            SKPoint At(int ray, float aside, float far)
            {
                var (sin, cos) = MathF.SinCos(ray * MathF.Tau / Rays + aside);
                return new(middle.X + cos * far, middle.Y + sin * far);
            }
        }
    }
}
