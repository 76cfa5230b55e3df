namespace Zimoweave;

/// <summary>
/// The base class of the popups that sell the pass. They show the season's background, and the prizes on a table.
/// </summary>
public abstract class SeasonPassOffer : PopupBase
{
    private Label description = null!;

    protected static SeasonPassController Pass => EventsManager.Get<SeasonPassController>();

    /// <summary>Where the player came from, and the name of this popup, as analytics calls them.</summary>
    protected abstract (string From, string Screen) PurchaseOrigin { get; }
    /// <summary>The prizes on the table.</summary>
    protected abstract ZimoRewardsHolder OfferedPrizes { get; }
    protected abstract string DescriptionText { get; }
    /// <summary>More nodes between the text and the button.</summary>
    protected virtual Node[] ExtraNodes => [];

    protected override void OnEnter() => Listen(Pass.stateChanged, () => description.Text = DescriptionText);

    protected override Node Build()
    {
        description = new PopupText(DescriptionText) { Width = Length.Fill };
        var prizes = OfferedPrizes.AsList();
        Reward[] wearablePrizes = [.. prizes.Where(SeasonPassController.IsWearable)];
        Reward[] otherPrizes =
        [
            .. prizes.Where(prize => !SeasonPassController.IsWearable(prize))
                .OrderBy(prize => prize.type != Consumable.Coin).ThenBy(prize => prize.type),
        ];
        return new OfferCard(Pass.CardColours, Text.LiveOps("season_pass_zimo_pass"),
            [
                new GiftTable(Pass.Look.Tone.Tail, otherPrizes, new SeasonView(Pass.Look),
                    MakeWearablePrizes(wearablePrizes, otherPrizes.Length)) { CanStandLower = true },
            ],
            new Node { Layout = Layout.Column(24), Children = [description, .. ExtraNodes, MakePayButton()] },
            time: new TimeLeft(Pass));
    }

    /// <summary>Returns the prizes that the player can wear, which stand behind the table.</summary>
    private static Node MakeWearablePrizes(Reward[] prizes, int prizesOnTable) => new()
    {
        Anchor = Place.Top, Offset = new(0, prizesOnTable > GiftTable.MaxInOneRow ? 108 : 210), Layout = Layout.Row(18),
        Children = [.. prizes.Select(prize => new PrizeTile([prize], 184, isPremium: true))],
    };

    protected virtual BigButton MakePayButton() => new BuyButton(
        PurchaseController.Instance.GetDisplayPrice(SeasonPassController.ProductId), StartPurchase)
    {
        Name = "buy", Tone = Tone.Green,
    };

    protected override ZimoInteraction ReopenAfterSync => new InteractionOpenEvent(Pass);

    private void StartPurchase()
    {
        var (from, screen) = PurchaseOrigin;
        PurchaseManager.PurchaseProduct(SeasonPassController.ProductId, from, screen, "SeasonPass",
            Pass.PlayerData.version, this, (_, _, _) => GivePrizes(),
            productDescription: $"season_pass_step_{(int)Pass.Tiers.GetSectionsPassed(Pass.Points)}", details: from);
    }

    /// <summary>Pays and shows the prizes that the pass adds to the tiers that were already reached.</summary>
    protected static void GivePrizes()
    {
        var prizes = SeasonPassController.Sum(Pass.GiveUnlockedPremiumRewards().Select(prize => prize.rewards));
        if (prizes.TotalCount > 0)
            PopupManager.Instance.ShowPopupLaterImmediately(PopupType.Reward, prizes,
                onCloseCallback: () => SeasonPassController.OpenWardrobe(prizes));
    }
}
