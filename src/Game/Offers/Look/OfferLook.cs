namespace Zimoweave;

/// <summary>
/// The colours of an offer that has several looks: its card, the wall in its picture, and the thing in front of it.
/// </summary>
internal sealed record OfferLook(CardColours Card, Color WallTop, Color WallBottom, Color Front)
{
    /// <summary>Returns a look by its number. An unknown number gives the first look.</summary>
    public static OfferLook Choose(OfferLook[] looks, int number) =>
        looks[number >= 0 && number < looks.Length ? number : 0];

    public CellWall MakeWall() => new(WallTop, WallBottom);
}
