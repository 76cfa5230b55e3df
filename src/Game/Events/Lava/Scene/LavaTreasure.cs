namespace Zimoweave;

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
