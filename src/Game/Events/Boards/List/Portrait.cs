/*
 * Builds an avatar as an icon in a round box; the constructor for a standing chains to the basic
 * one and then changes the colour, face and crown.
 */
namespace Zimoweave;

/// <summary>A player's avatar in a round frame, with a crown for the first.</summary>
public sealed class Portrait : Box
{
    private static readonly Color gold = new(0xFFFFD45E);

    public Portrait(string face, float size)
    {
        (Width, Height, Radius, Fill) = (size, size, size / 2, Palette.Mist);
        Add(new Icon(face, size * .76f));
    }

    public Portrait(Standing one, float size, bool crowned = false)
        : this(one.IsFree ? "bust-in-silhouette" : GameConstants.GetAvatarIcon(one.Avatar), size)
    {
        if (one.IsMe) Fill = gold;
        // The first child is the face, because the chained constructor has already added it.
        if (one.IsFree) Children[0].Opacity = .25f;
        if (crowned)
            Add(new Icon("crown", size * .6f)
            {
                Loose = true, Anchor = Place.Top, Pivot = Place.Center, Turn = .3f,
                Offset = new(size * .22f, size * .02f),
            });
    }
}
