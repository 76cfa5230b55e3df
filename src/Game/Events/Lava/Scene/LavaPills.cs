namespace Zimoweave;

/// <summary>A small label with an icon and a number, over the lake.</summary>
public sealed class LavaPill : Box
{
    private readonly Label label = new() { FontSize = 46, Color = Palette.Soft };
    public string Text { set => label.Text = value; }

    public LavaPill(string icon)
    {
        Height = 76;
        Radius = 38;
        Fill = Palette.Mist;
        Padding = new(18, 0, 30, 0);
        Layout = Layout.Row(12);
        Children = [new Icon(icon, 54), label];
    }
}

/// <summary>
/// Shows the treasure that the winners share. If a season adds rewards, everything is a little smaller.
/// </summary>
public sealed class LavaTreasure : Box
{
    private const int FullSizeCount = 3;

    public LavaTreasure(IReadOnlyCollection<Reward> rewards)
    {
        float size = MathF.Min(1, (FullSizeCount + .4f) / rewards.Count);
        Height = 112;
        Radius = 56;
        Fill = Palette.Glass;
        Shadow = 16;
        Padding = (36 * size, 0);
        Layout = Layout.Row(30 * size);
        foreach (var reward in rewards)
            Add(new Node
            {
                Layout = Layout.Row(8),
                Children =
                [
                    new Icon(GameConstants.GetIconFor(reward.type), 82 * size),
                    new Label(Numbers.Format(reward.amount)) { FontSize = 60 * size, Weight = 800 },
                ],
            });
    }
}
