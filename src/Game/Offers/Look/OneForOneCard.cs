namespace Zimoweave;

/// <summary>
/// The card of the offer with a free bundle: the bought things lie in one pan of the scales, and the free ones in the
/// other. There are four looks.
/// </summary>
public sealed class OneForOneCard(string title, IReadOnlyList<Reward> paid, IReadOnlyList<Reward> free,
    string paidText, string freeText, Node payButton, Label time, int look = 0)
    : OfferCard(Look.Of(look).Livery, title,
        [
            StackLayers(new CellWall(Look.Of(look).Above, Look.Of(look).Below),
                new Tablecloth(Look.Of(look).Cloth, 626, 742)),
            new GiftScales(paid, free, paidText, freeText),
        ], payButton, time: time)
{
    public static CardColours Colours(int look) => Look.Of(look).Livery;

    private sealed record Look(CardColours Livery, Color Above, Color Below, Color Cloth)
    {
        private static readonly Look[] all =
        [
            new(CardColours.Meadow, new(0xFF7AD79A), new(0xFFD3F5C4), new(0xFF4FBB5E)),
            new(CardColours.Ice, new(0xFF74BFF8), new(0xFFD5F0FF), new(0xFF4FA6F2)),
            new(CardColours.Honey, new(0xFFFFB45E), new(0xFFFFEBB8), new(0xFFFF9A3D)),
            new(CardColours.Night, new(0xFF2F2670), new(0xFF6A4FC0), new(0xFF7A5CE0)),
        ];

        /// <summary>Returns a look by its number. An unknown number gives the first look.</summary>
        public static Look Of(int look) => all[look >= 0 && look < all.Length ? look : 0];
    }
}
