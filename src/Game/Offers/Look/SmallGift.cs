namespace Zimoweave;

/// <summary>A small picture of a reward with its amount, used where several lie side by side.</summary>
public sealed class SmallGift : Node
{
    public SmallGift(Reward reward, float size)
    {
        (string icon, string text) = reward.GetIconAndText();
        Width = size;
        Height = size * 1.14f;
        Touchable = false;
        Children =
        [
            reward.MakePicture(size * .76f, Palette.Paper) is { } picture ? MakeFrame(picture, size * .92f)
                : new Icon(icon, size * .9f) { Anchor = Place.Top },
            .. When(text != "", () => new Box
            {
                Anchor = Place.Bottom, Height = size * .36f, Radius = size * .13f, Fill = Palette.Glass, Shadow = 7,
                ShadowColour = Palette.Shade, Padding = new(size * .1f, size * .02f, size * .1f, 0),
                Children = [new Label(text) { FontSize = size * .31f, Weight = 800 }],
            }),
        ];
    }

    /// <summary>Returns a frame around the picture of a look.</summary>
    internal static Box MakeFrame(Node picture, float size) => new()
    {
        Anchor = Place.Top, Size = size, Radius = size * .2f, Fill = Palette.Paper, Shadow = 9,
        ShadowColour = Palette.Shade, Children = [picture],
    };
}

/// <summary>
/// Several rewards side by side. More than five lie in two rows, because they would be too small in one.
/// </summary>
public sealed class SmallGifts : Node
{
    private const int MaxInOneRow = 5;

    /// <param name="getScale">How much larger than the others a reward is.</param>
    public SmallGifts(IReadOnlyList<Reward> rewards, float width, float maxSize, float gap,
        Func<Reward, float>? getScale = null)
    {
        int rowCount = rewards.Count > MaxInOneRow ? 2 : 1;
        int countInRow = Math.Max(1, (rewards.Count + rowCount - 1) / rowCount);
        float size = MathF.Min(maxSize / rowCount, width / countInRow);
        Layout = Layout.Column();
        Children = [.. rewards.Chunk(countInRow).Select(row => new Node
        {
            Layout = Layout.Row(gap),
            Children = [.. row.Select(reward =>
                new SmallGift(reward, size * (getScale?.Invoke(reward) ?? 1)) { Anchor = Place.Bottom })],
        })];
    }
}
