namespace Zimoweave;

/// <summary>
/// The barter corner, where the player gets packs for coins, for a video, or for real money. A player who has got one
/// returns to the table and opens it.
/// </summary>
public sealed class JigsawBarterCornerPopup : PopupBase
{
    private static JigsawEventController Jigsaw => EventsManager.Get<JigsawEventController>();

    protected override Node Build()
    {
        Jigsaw.VisitBarterCorner();
        return new PopupCard(Text.LiveOps("jigsaw_barter"))
        {
            Width = 940, Padding = new(50, 128, 50, 56), Layout = Layout.Column(24), CardColours = Jigsaw.CardColours,
            Children =
            [
                new PictureWindow(400, new PackStall()),
                .. When(Jigsaw.CanBuyBundle, () => new BarterBundle(Jigsaw.EventData!.barterCornerOffer!, this)),
                .. Jigsaw.BarterItems.Where(BarterItem.IsOffered).Select(item => new BarterItem(item, this)),
            ],
        };
    }

    /// <summary>Closes the barter corner when the run ends.</summary>
    protected override void OnEnter() => Listen(Jigsaw.stateChanged, () => { if (!Jigsaw.IsInProgress) Close(); });
}
