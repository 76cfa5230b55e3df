using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>A pole of the tower, and on its platform a safe. On the last one lies a gem, in the light.</summary>
public sealed class ZoruzaDoduPoleObject : ClimbPole
{
    public const float Wide = 380, Tall = 720;
    private readonly Lamps lamps;
    private readonly SafeBoxSkin safeBoxSkin;
    private readonly Icon gem = new("gem-stone", 120)
    {
        Anchor = Place.Top, Pivot = Place.Bottom, Offset = V(0, 34), Order = 1,
    };

    /// <summary>Press it to see what is in it.</summary>
    public ZimoButton safeBoxButton { get; }

    public ZoruzaDoduPoleObject(ZoruzaDodu config, int index) : base(Wide, Tall)
    {
        var column = config.Column;
        bool isLast = index == column.Poles - 1;
        safeBoxSkin = new SafeBoxSkin(config.TierOf(index));
        Children =
        [
            .. When(isLast, () => new Spotlight()), new Steel(index == 0), lamps = new Lamps(column.LevelsOf(index)),
            .. When(isLast, () => new Box
            {
                Anchor = Place.Top, Pivot = Place.Bottom, Offset = V(-155, 10), Width = 20, Height = 320, Radius = 8,
                Fill = new Color(0xFFF3AD61),
            }),
            .. When(isLast, () => Flag(V(-95, -270))),
            safeBoxButton = new ZimoButton
            {
                Name = $"safe{index}", Width = SafeBoxSkin.Side, Height = SafeBoxSkin.Side, Anchor = Place.Top,
                Pivot = Place.Bottom, Offset = V(0, 8), Scale = isLast ? 1.15f : 1, Origin = Place.Bottom,
                Children = [safeBoxSkin, .. When(isLast, () => gem)],
            },
            Number(config.rewardsMilestones[index], -12),
        ];
    }

    public override float Progress { set => lamps.Lit = value; }

    public ToolTipBubble PeekMilestoneRewards(List<Reward> rewards) =>
        RewardPeek.Show(gem.Shown ? gem : safeBoxButton, rewards);

    public void ShowRewardAlreadyOpened()
    {
        (safeBoxSkin.Opened, gem.Active) = (1, false);
        safeBoxButton.Touchable = false;
    }

    public Clip PlayRewardOpenAnimation() => new Clip("a safe opens")
        .Track(0, .4f, t => safeBoxButton.Turn = .05f * MathF.Sin(t * 25) * (1 - t), Ease.Linear)
        .Track(.3f, .9f, t => (gem.Shift, gem.Opacity) = (V(0, -170 * t), MathF.Min(1, 3 - 3 * t)), Ease.Out)
        .Track(.4f, 1, t => safeBoxSkin.Opened = t, Ease.Out)
        .Mark(1, ShowRewardAlreadyOpened);

    private sealed class Lamps(int levels) : LevelLights(levels)
    {
        private static readonly Color dark = new(0xFF4B4390), warm = new(0xFFFFE27A);

        protected override void Draw(Pen pen, int level, float on)
        {
            float room = (Tall - 130) / Levels, size = MathF.Min(22, room * .38f);
            var at = V(Wide / 2, Tall - 30 - room * (level + .5f));
            pen.Circle(at, size, dark);
            if (on == 0) return;
            pen.Circle(at, size * 1.6f, warm.Fade(.35f * on));
            pen.Circle(at, size, warm.Fade(on));
        }
    }

    private sealed class Steel : ClayPicture
    {
        private const float Beam = 74, Deck = 52;
        private static readonly Color steel = new(0xFF8D83DA), deck = new(0xFFF48FA6);
        private readonly bool isFirst;

        public Steel(bool isFirst) => (this.isFirst, Width, Anchor, Height) = (isFirst, Length.Fill, Place.Top,
            Tall + (isFirst ? ClimbColumn.Floor + 60 : 0));

        protected override bool CanComeLate => true;
        protected override object? PaintKey => isFirst;
        protected override void Paint(Clay clay)
        {
            float middle = Extent.X / 2, foot = Extent.Y;
            clay.Block(middle - Beam / 2, Deck - 10, Beam, foot - Deck + 10, 18, steel, 12);
            clay.Block(20, 0, Extent.X - 40, Deck, 24, deck, 12);
            foreach (int side in new[] { -1, 1 })
                clay.Line(Zigzag(V(middle + side * 20, Deck + 90), V(middle + side * 130, Deck - 4)), 18, steel.Deep());
        }
    }

    /// <summary>Two beams that cross behind the safe.</summary>
    private sealed class Spotlight : Node
    {
        private const float High = 780;

        public Spotlight() => (Width, Height, Anchor, Pivot, Offset) =
            (Wide, High, Place.Top, Place.Bottom, V(0, 20));

        protected override bool CanComeLate => true;
        protected override object? PaintKey => typeof(Spotlight);
        protected override void Paint(Pen pen)
        {
            foreach (int side in new[] { -1, 1 })
            {
                float lamp = Wide / 2 + side * 150, far = Wide / 2 - side * 190;
                using var beam = Cut(4, V(lamp - 16, High), V(far - 130, 0), V(far + 130, 0), V(lamp + 16, High));
                pen.Path(beam, new Fill(new(0x00FFE88A), new(0x50FFE88A), new(0x90FFE88A)));
            }
        }
    }
}
