using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>The popup's card for the stamp event: a shop counter with the stamp card on it.</summary>
public sealed class StampsCard : OfferCard
{
    private static readonly Color lilac = new(0xFFB46BE0);
    public static readonly Livery Lilac = Livery.Of(lilac);

    private readonly Node lies;
    private readonly GiftLabel asks;

    /// <param name="says">The text that tells which booster gives a stamp.</param>
    public StampsCard(string title, string says, StampCard card, Node play, Label time)
        : this(title, new Node { Anchor = Place.TopLeft, Pivot = Place.Center, Offset = V(420, 498) },
            new GiftLabel(says, 200) { Anchor = Place.Bottom, Offset = V(0, -16) }, play, time) => lies.Add(card);

    private StampsCard(string title, Node lies, GiftLabel asks, Node play, Label time)
        : base(Lilac, title, [InLayers(new Counter(), new Cloth(lilac, 440, 742)), lies, asks], play, time: time) =>
        (this.lies, this.asks) = (lies, asks);

    public StampCard Card => (StampCard)lies.Children[^1];

    /// <summary>Slides the full card out to the left, and the next one in from the right.</summary>
    public Steps Deal(StampCard next, string says)
    {
        using var haste = new Haste(this);
        var full = Card;
        lies.Add(next);
        asks.Says = says;
        full.Tween(.4f, t => full.Shift = V(-900 * t, 0), Ease.In);
        yield return next.Tween(.6f, t => next.Shift = V(900 * (1 - t), 0), Ease.Back(.8f), .15f);
        full.Remove();
    }

    private sealed class Counter : Panorama
    {
        protected override void PaintPart(Clay clay)
        {
            clay.Fall(Slab(0, 0, Wide, 600), new(0xFFE9C9FA), new(0xFFFFE9DC));
            clay.Form(Slab(40, 252, 760, 20, 8), new(0xFFD99A5E), 6);
            string[] wares = ["jar", "teapot", "cupcake", "hot-beverage", "potted-plant", "honey-pot"];
            foreach (var (i, icon) in wares.Index()) clay.Icon(icon, 110 + i * 124, 256, 96, shadow: 22);
            clay.Awning(-60, -40, Wide + 120, 150, new(0xFFB46BE0), Palette.Paper);
        }
    }
}
