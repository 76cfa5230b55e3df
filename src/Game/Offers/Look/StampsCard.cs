/*
 * Hands OfferCard the scene of the offer as a list of nodes: a painted shop counter, a cloth, the
 * stamp card passed in by the caller, and a gift label with its text.
 */
using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>The counter of a shop, with the card that fills with stamps.</summary>
public sealed class StampsCard(string title, string says, StampCard card, Node play, Label time)
    : OfferCard(Livery.Of(new(0xFFB46BE0)), title,
        [
            new Counter(), new Cloth(new(0xFFB46BE0), 440, 742),
            new Node { Anchor = Place.TopLeft, Pivot = Place.Center, Offset = V(420, 498), Children = [card] },
            new GiftLabel(says, 200) { Anchor = Place.Bottom, Offset = V(0, -16) },
        ], play, time: time)
{
    private sealed class Counter : ClayPicture
    {
        protected override void Paint(Clay clay)
        {
            clay.Fall(Slab(0, 0, Extent.X, 600), new(0xFFE9C9FA), new(0xFFFFE9DC));
            clay.Form(Slab(40, 252, 760, 20, 8), new(0xFFD99A5E), 6);
            string[] wares = ["jar", "teapot", "cupcake", "hot-beverage", "potted-plant", "honey-pot"];
            // The wares stand 124 apart, from x = 110 to 110 + 5 * 124 = 730. A seventh would land
            // at 854, past the shelf, which ends at 40 + 760 = 800.
            foreach (var (i, icon) in wares.Index()) clay.Icon(icon, 110 + i * 124, 256, 96, shadow: 22);
            clay.Awning(-60, -40, Extent.X + 120, 150, new(0xFFB46BE0), Palette.Paper);
        }
    }
}
