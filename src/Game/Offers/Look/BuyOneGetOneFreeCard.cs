namespace Zimoweave;

/// <summary>
/// The card of the offer with a free bundle: the bought things lie in one pan of the scales, and the free ones in the
/// other. There are four looks.
/// </summary>
public sealed class BuyOneGetOneFreeCard(string title, IReadOnlyList<Reward> paid, IReadOnlyList<Reward> free,
    string paidText, string freeText, Node payButton, Label time, int look = 0)
    : OfferCard(GetLook(look).Card, title,
        [
            StackLayers(GetLook(look).MakeWall(), new Tablecloth(GetLook(look).Front, 626, 742)),
            new GiftScales(paid, free, paidText, freeText),
        ], payButton, time: time)
{
    private static readonly OfferLook[] looks =
    [
        new(CardColours.Meadow, new(0xFF7AD79A), new(0xFFD3F5C4), new(0xFF4FBB5E)),
        new(CardColours.Ice, new(0xFF74BFF8), new(0xFFD5F0FF), new(0xFF4FA6F2)),
        new(CardColours.Honey, new(0xFFFFB45E), new(0xFFFFEBB8), new(0xFFFF9A3D)),
        new(CardColours.Night, new(0xFF2F2670), new(0xFF6A4FC0), new(0xFF7A5CE0)),
    ];

    public static CardColours ColoursOf(int look) => GetLook(look).Card;

    private static OfferLook GetLook(int number) => OfferLook.Choose(looks, number);
}
