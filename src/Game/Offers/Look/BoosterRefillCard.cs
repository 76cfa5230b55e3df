namespace Zimoweave;

/// <summary>
/// The card that opens when a booster has run out during a level. It sells more of the booster in two bundles.
/// </summary>
public sealed class BoosterRefillCard(string title, Consumable booster, Bundle smallBundle, Bundle largeBundle)
    : OfferCard(BoosterBackdrop.ColoursOf(booster), title,
        [StackLayers(new BoosterBackdrop(booster), PictureWindow.MakeMiddle(Length.Fill, MakeBoosterPicture(booster)))],
        new Node
        {
            Width = Length.Fill, Layout = Layout.Row(24),
            Children = [MakeSheet(smallBundle, Tone.Green), MakeSheet(largeBundle, Tone.Warm)],
        }, pictureHeight: BoosterBackdrop.StandardHeight)
{
    private static Box MakeSheet(Bundle bundle, Tone tone) => new()
    {
        Width = Length.Fill, Radius = 56, Fill = Palette.Cream, Padding = new(20, 20, 20, 22),
        Layout = Layout.Column(18),
        Children =
        [
            new Node
            {
                Layout = Layout.Row(12),
                Children = [.. bundle.Rewards.Select(reward => new OfferItemUI(reward, "{0}x", width: 178))],
            },
            new BuyButton(bundle.Price, bundle.Buy) { Name = "buy", Width = Length.Fill, Height = 136, Tone = tone },
        ],
    };

    /// <summary>Returns the booster's picture, which moves as if it were at work.</summary>
    private static PicturePart MakeBoosterPicture(Consumable booster) => booster switch
    {
        Consumable.BoosterRocket => MakeTool("rocket", Moves.Bob(16, 3)),
        Consumable.BoosterPaint => MakeTool("paint-roller", t => new(V(150 * MathF.Sin(t * 1.1f), 0))),
        _ => MakeTool("shovel",
            t => new(V(-14, 14) * MathF.Max(0, MathF.Sin(t * 2.2f)), .07f * MathF.Sin(t * 2.2f))),
    };

    private static PicturePart MakeTool(string icon, Motion move) =>
        new(0, -28, Light.Noon, c => c.Icon(icon, 0, 190, 380, shadow: 0), move) { Anchor = Place.Center };
}
