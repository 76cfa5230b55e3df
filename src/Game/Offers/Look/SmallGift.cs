namespace Zimoweave;

/// <summary>A small picture of a reward with its amount below, used where several lie side by side.</summary>
public sealed class SmallGift : Node
{
    /// <summary>Icons have an empty margin at their lower edge, over which the amount may lie.</summary>
    private const float IconMargin = .06f;

    public SmallGift(Reward reward, float iconSize, float amountSize)
    {
        (string icon, string text) = reward.GetIconAndText();
        bool hasAmount = text != "";
        float pictureSize = hasAmount ? iconSize : iconSize * 1.08f;
        var look = reward.MakePicture(pictureSize * .84f, Palette.Paper);
        Node picture = look != null ? MakeFrame(look, pictureSize) : new Icon(icon, pictureSize);
        picture.Anchor = hasAmount ? Place.Top : new(.5f, .35f);
        Height = iconSize * (1 - IconMargin) + amountSize * GiftLabel.RelativeHeight;
        Touchable = false;
        Children = [picture, .. When(hasAmount, () => new GiftLabel(text, amountSize))];
    }

    /// <summary>Returns a frame around the picture of a look.</summary>
    internal static Box MakeFrame(Node picture, float size) => new()
    {
        Anchor = Place.Top, Size = size, Radius = size * .2f, Fill = Palette.Paper, Shadow = 9,
        ShadowColour = Palette.Shade, Children = [picture],
    };
}

/// <summary>
/// Several rewards side by side, or in more rows if there are many. All amounts have the same size. If the rewards
/// don't fit, first the icons are smaller, and then everything.
/// </summary>
public sealed class SmallGifts : Node
{
    private const float Gap = 8;
    private readonly Vector2 maxSize;

    public SmallGifts(IReadOnlyList<Reward> rewards, Vector2 maxSize, float maxIconSize, float amountSize,
        int maxInRow = 5)
    {
        this.maxSize = maxSize;
        int rowCount = Math.Max(1, (rewards.Count + maxInRow - 1) / maxInRow);
        int countInRow = Math.Max(1, (rewards.Count + rowCount - 1) / rowCount);
        float freeWidth = maxSize.X / countInRow - Gap;
        float freeHeight = maxSize.Y / rowCount - amountSize * GiftLabel.RelativeHeight;
        float iconSize = Math.Clamp(MathF.Min(freeWidth, freeHeight), amountSize * 1.5f, maxIconSize);
        Origin = Place.Bottom;
        PaintsAtScale = true;
        Layout = Layout.Column();
        Children = [.. rewards.Chunk(countInRow).Select(row => new Node
        {
            Layout = Layout.Row(Gap),
            Children = [.. row.Select(reward => new SmallGift(reward, iconSize, amountSize))],
        })];
    }

    /// <summary>Ignores the available width, because only the long amounts would shrink to fit into it.</summary>
    protected override Vector2 MeasureContent(Vector2 available) =>
        base.MeasureContent(new(float.PositiveInfinity, available.Y));

    protected override void OnArranged() =>
        Scale = MathF.Min(1, MathF.Min(maxSize.X / ActualSize.X, maxSize.Y / ActualSize.Y));
}
