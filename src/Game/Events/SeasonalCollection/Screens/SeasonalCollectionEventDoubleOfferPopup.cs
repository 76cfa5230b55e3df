namespace Zimoweave;

/// <summary>
/// Offers twice the sweets in every prize until the end of the season. The popup closes when the season ends, unless a
/// purchase is still running. Afterwards the popup with the jar always opens again.
/// </summary>
public sealed class SeasonalCollectionEventDoubleOfferPopup : PopupBase
{
    private const string ProductId = SeasonalCollectionEventController.DoubleRewardsProductId;
    private static SeasonalCollectionEventController Season => EventsManager.Get<SeasonalCollectionEventController>();

    private bool isBuying;

    public override string Spec => SeasonalCollectionEventAnalytics.SeasonSpec;

    protected override Node Build()
    {
        var config = Season.EventData!;
        whenClosed = ShowJar;
        Listen(Season.stateChanged, CloseIfOver);
        return new OfferCard(Season.CardColours, Text.LiveOps("seasonal_collection_event_double_title"),
            [
                new SeasonView(Season.Look), new Halo(760),
                new Node
                {
                    Layout = Layout.Row(-20), Offset = new(0, 60),
                    Children = [MakeJar(config, -.07f), MakeJar(config, .07f)],
                },
            ],
            new Node
            {
                Layout = Layout.Column(24),
                Children =
                [
                    new PopupText(Text.LiveOps("seasonal_collection_event_double_desc")) { Width = Length.Fill },
                    new BuyButton(PurchaseController.Instance.GetDisplayPrice(ProductId), Buy)
                    {
                        Name = "buy", Tone = Tone.Green,
                    },
                ],
            }, time: new TimeLeft(Season), saves: "x2");
    }

    /// <summary>
    /// Opens the popup with the jar. If there is newer data from another device, the popup opens with that data.
    /// </summary>
    private static void ShowJar()
    {
        if (Server.MayPay() == PayAnswer.NewerDataLoaded) Game.AddMapInteraction(new InteractionOpenEvent(Season));
        else if (Season.IsOnMap) Season.Open();
    }

    /// <summary>Runs when the popup opens, and again after the player has read why a purchase failed.</summary>
    public override void Open()
    {
        base.Open();
        isBuying = false;
        CloseIfOver();
    }

    private void CloseIfOver()
    {
        if (!isBuying && !Season.IsInProgress) Close();
    }

    private static SweetJar MakeJar(SeasonalCollectionEvent config, float angle) =>
        new(config.TokensForReward) { SweetCount = config.TokensForReward, Rotation = angle };

    private void Buy()
    {
        isBuying = Season.CanBuy;
        if (isBuying)
            PurchaseManager.PurchaseProduct(ProductId, "seasonal_collection_double_offer",
                "seasonal_collection_double_offer", "", Season.PlayerData.version, this, productDescription: ProductId,
                rewards: [], staysOnFailure: true);
        else Close();
    }
}
