namespace Zimoweave;

/// <summary>
/// One day of the week in the daily gift: a pot in which the prize grows, and a tag that shows the prize.
/// </summary>
public sealed class DailyPrizeItem : Node
{
    /// <summary>The height of a shelf with the space above it, and the tops of its pots and of its board.</summary>
    internal const float ShelfHeight = 312, PotTop = 134, ShelfBoardTop = PotTop + 88;

    /// <summary>How much larger today's pot is than the others.</summary>
    private const float TodayExtraScale = .28f;

    private const float FlowerSize = 132;

    private static readonly string[] flowers =
        ["tulip", "lotus", "rose", "blossom", "hibiscus", "cherry-blossom", "sunflower"];

    private readonly string flower;
    private readonly Icon plant;
    private readonly Box tag;

    public readonly DailyPrizeState Prize;

    /// <param name="isJustClaimed">True if the prize was claimed just now: the flower opens only with <see
    /// cref="Grow"/>.</param>
    public DailyPrizeItem(DailyPrizeState prize, bool isJustClaimed)
    {
        Prize = prize;
        flower = flowers[prize.day % flowers.Length];
        bool isToday = isJustClaimed || prize.available;
        bool isInBloom = prize.claimed && !isJustClaimed;
        float seedlingSize = isToday ? 108 : 84;
        float soilTop = PotTop + (isToday ? 14 - TodayExtraScale * 90 : 14);
        Width = 204;
        Height = ShelfHeight;
        Children =
        [
            plant = new Icon(isInBloom ? flower : "seedling", isInBloom ? FlowerSize : seedlingSize)
            {
                Anchor = Place.TopLeft, Pivot = Place.Bottom, Offset = new(Width.Value / 2, soilTop),
                Origin = Place.Bottom,
            },
            new Pot(isToday)
            {
                Width = 150, Height = 90, Anchor = Place.Top, Offset = new(0, PotTop), Origin = Place.Bottom,
                Scale = isToday ? 1 + TodayExtraScale : 1,
            },
            new Label(isToday ? Text.DailyGift("today") : Text.DailyGift("day_number", ("NUMBER", prize.day + 1)))
            {
                Anchor = Place.Top, Offset = new(0, PotTop + 32), Width = 124, FontSize = 34, Weight = 800,
                Colour = Palette.Paper, OutlineColour = new(0x80803010), OutlineWidth = 5,
            },
            tag = new Box
            {
                Anchor = Place.Bottom, Height = 78, Radius = 26, Padding = (14, 0), Layout = Layout.Row(10),
                Fill = isToday ? Palette.Cream : Palette.Paper, Shadow = 8, Children = [.. MakeTagContent(isInBloom)],
            },
        ];
    }

    /// <summary>
    /// Returns the content of the tag. A prize that was claimed earlier stays visible, but pale and ticked off.
    /// </summary>
    private IEnumerable<Node> MakeTagContent(bool isTickedOff) =>
    [
        .. Prize.rewards.Select(reward => new Label(reward.ToInlineText())
        {
            FontSize = Prize.rewards.Count > 1 ? 34 : 42, Weight = 800, Opacity = isTickedOff ? .7f : 1,
        }),
        .. When(isTickedOff, () => new Icon("check-mark-button", 44)
        {
            IgnoresLayout = true, Anchor = Place.TopRight, Offset = new(20, -18),
        }),
    ];

    /// <summary>Lets the flower open.</summary>
    public Steps Grow()
    {
        yield return plant.Shake(.35f, angle: .2f);
        plant.IconName = flower;
        plant.Size = FlowerSize;
        AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_ShellOpen);
        yield return plant.Tween(.45f, t => plant.Scale = .3f + .7f * t, Ease.Back(2.6f));
    }

    /// <summary>Ticks the prize off after it has been shown.</summary>
    public void TickOff()
    {
        tag.ReplaceChildren(MakeTagContent(true));
        tag.Pulse(.3f, growth: .2f);
    }

    private sealed class Pot(bool isToday) : ClayPicture
    {
        protected override object? PaintKey => (typeof(Pot), isToday);
        protected override void Paint(ClayPen clay)
        {
            Color colour = isToday ? new(0xFFFF9F3D) : new(0xFFD98A5F);
            clay.Blur(Oval(75, 88, 62, 8), 6, Light.Noon.Shade.Fade(.3f));
            clay.Shape(Polygon(12, V(14, 14), V(136, 14), V(122, 88), V(28, 88)), colour, 9);
            clay.Shape(RoundRect(4, 0, 142, 28, 12), colour.Lighter(), 6);
        }
    }
}
