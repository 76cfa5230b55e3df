namespace Zimoweave;

/// <summary>The pass for money: the season's place, and on a table what one gets.</summary>
public abstract class SeasonPassOffer : PopupBase
{
    protected static SeasonPassController Pass => EventsManager.Get<SeasonPassController>();

    /// <summary>Where the player tapped, and the popup, as analytics calls them.</summary>
    protected abstract (string From, string Screen) Bill { get; }
    /// <summary>What lies on the table.</summary>
    protected abstract ZimoRewardsHolder Offered { get; }
    protected abstract string Says { get; }
    /// <summary>What stands below that.</summary>
    protected virtual Node[] Also => [];
    private Label words = null!;

    protected override void OnEnter() => Listen(Pass.stateChanged, () => words.Text = Says);

    protected override Node Build()
    {
        words = new Words(Says) { Width = Length.Fill };
        var looks = Offered.AsList().ToLookup(one =>
            one.type == Consumable.Avatar || CosmeticsSave.IsCosmeticType(one.type));
        return new OfferCard(Pass.Livery, Text.LiveOps("season_pass_zimo_pass"),
            [
                new GiftTable(Pass.Look.Tone.Tail,
                    [.. looks[false].OrderBy(one => one.type != Consumable.Coin).ThenBy(one => one.type)],
                    new SeasonView(Pass.Look), Looks([.. looks[true]])) { Sinks = true },
            ],
            new Node { Layout = Layout.Column(24), Children = [words, .. Also, Pay()] },
            time: new TimeLeft(Pass));
    }

    /// <summary>What one may wear stands behind the table.</summary>
    private static Node Looks(Reward[] looks) => new()
    {
        Anchor = Place.Top, Offset = new(0, 210), Layout = Layout.Row(18),
        Children = [.. looks.Select(look => new PrizeTile([look], 184, isPremium: true))],
    };

    protected virtual BigButton Pay() => new BuyButton(
        PurchaseController.Instance.GetDisplayPrice(SeasonPassController.Product), Buy)
    {
        Name = "buy", Tone = Tone.Green,
    };

    /// <summary>It may have been bought on another machine.</summary>
    private void Buy() => Claim(Sell);
    protected override ZimoInteraction Again => new InteractionOpenEvent(Pass);

    private void Sell()
    {
        var (from, screen) = Bill;
        PurchaseManager.PurchaseProduct(SeasonPassController.Product, from, screen, "SeasonPass",
            Pass.PlayerData.version, this, (_, _, _) => GivePrizes(),
            productDescription: $"season_pass_step_{(int)Pass.Tiers.GetSectionsPassed(Pass.Points)}", details: from);
    }

    /// <summary>What the pass adds to the steps that were reached is there at once.</summary>
    protected static void GivePrizes()
    {
        var prizes = SeasonPassController.Sum(Pass.GiveUnlockedPremiumRewards().Select(tier => tier.rewards));
        if (prizes.TotalCount > 0)
            PopupManager.Instance.ShowPopupLaterImmediately(PopupType.Reward, prizes,
                onCloseCallback: () => SeasonPassController.OfferLooks(prizes));
    }
}
