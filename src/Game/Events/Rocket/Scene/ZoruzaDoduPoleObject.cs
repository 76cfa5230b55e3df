using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>A pole of the tower: a lamp for each level, and on its platform a safe.</summary>
public sealed class ZoruzaDoduPoleObject : Node
{
    public const float Wide = 380;
    private const float Beam = 74, Deck = 52;
    private readonly Lamps lamps;
    private readonly SafeBoxSkin safeBoxSkin;

    /// <summary>Press it to see what is in it.</summary>
    public ZimoButton safeBoxButton { get; }

    public ZoruzaDoduPoleObject(RocketColumn column, ZoruzaDodu config, int index)
    {
        bool isLast = index == column.Poles - 1;
        (Width, Height, Anchor) = (Wide, RocketColumn.Pole, Place.TopLeft);
        Children =
        [
            new Steel(index == 0), lamps = new Lamps(column.LevelsOf(index)),
            safeBoxButton = new ZimoButton
            {
                Name = $"safe{index}", Width = SafeBoxSkin.Side, Height = SafeBoxSkin.Side, Anchor = Place.Top,
                Pivot = Place.Bottom, Offset = V(0, 8), Scale = isLast ? 1.15f : 1, Origin = Place.Bottom,
                Children = [safeBoxSkin = new SafeBoxSkin(config.TierOf(index))],
            },
            .. When(isLast, () => new Icon("triangular-flag", 190)
            {
                Anchor = Place.Top, Pivot = Place.Bottom, Offset = V(-120, 10),
            }),
            new Box
            {
                Anchor = Place.Top, Offset = V(0, Deck / 2 - 38), Width = 128, Height = 76, Radius = 38,
                Fill = Palette.Paper,
                Children = [new Label($"{config.rewardsMilestones[index]}") { FontSize = 56, Weight = 800 }],
            },
        ];
    }

    /// <summary>Such a part of its lamps burns.</summary>
    public float Progress { set => lamps.Lit = value; }

    public void ShowRewardAlreadyOpened()
    {
        safeBoxSkin.Opened = 1;
        safeBoxButton.Touchable = false;
    }

    public Clip PlayRewardOpenAnimation() => new Clip("a safe opens")
        .Track(0, .4f, t => safeBoxButton.Turn = .05f * MathF.Sin(t * 25) * (1 - t), Ease.Linear)
        .Track(.4f, 1, t => safeBoxSkin.Opened = t, Ease.Out)
        .Rule(1, ShowRewardAlreadyOpened);

    private sealed class Lamps : Node
    {
        private static readonly Color dark = new(0xFF4B4390), warm = new(0xFFFFE27A);
        private readonly int levels;

        public Lamps(int levels) => (this.levels, Width, Height) = (levels, Length.Fill, Length.Fill);

        public float Lit
        {
            private get;
            set
            {
                if (field == value) return;
                field = value;
                Redraw();
            }
        }

        protected override void Draw(Pen pen)
        {
            float room = (RocketColumn.Pole - 130) / levels, size = MathF.Min(22, room * .38f);
            for (int i = 0; i < levels; i++)
            {
                var at = V(Wide / 2, RocketColumn.Pole - 30 - room * (i + .5f));
                float on = Math.Clamp(Lit * levels - i, 0, 1);
                pen.Circle(at, size, dark);
                if (on == 0) continue;
                pen.Circle(at, size * 1.6f, warm.Fade(.35f * on));
                pen.Circle(at, size, warm.Fade(on));
            }
        }
    }

    private sealed class Steel : Node
    {
        private static readonly Color steel = new(0xFF8D83DA), deck = new(0xFFF48FA6);
        private readonly bool isFirst;

        public Steel(bool isFirst) => (this.isFirst, Width, Anchor, Height) = (isFirst, Length.Fill, Place.Top,
            RocketColumn.Pole + (isFirst ? RocketColumn.Floor + 60 : 0));

        protected override bool CanComeLate => true;
        protected override object? PaintKey => isFirst;
        protected override void Paint(Pen pen)
        {
            float middle = Extent.X / 2, foot = Extent.Y;
            var clay = new Clay(pen, Light.Noon);
            clay.Block(middle - Beam / 2, Deck - 10, Beam, foot - Deck + 10, 18, steel, 12);
            clay.Block(20, 0, Extent.X - 40, Deck, 24, deck, 12);
            foreach (int side in new[] { -1, 1 })
                clay.Line(Zigzag(V(middle + side * 20, Deck + 90), V(middle + side * 130, Deck - 4)), 18, steel.Deep());
        }
    }
}
