namespace Zimoweave;

/// <summary>
/// An offer on the popup of a lost level: a life, coins and boosters for money. A player who has bought it gets the
/// same offer if the level is lost once more.
/// </summary>
public sealed class FailOffer : Tray
{
    private static PurchaseController Store => PurchaseController.Instance;

    private readonly SegmentedFailOffer offer;

    /// <summary>Creates the offer, or returns null if there is none for this player.</summary>
    /// <param name="giveLife">Called to give the life. Everything else is in the wallet already.</param>
    /// <param name="onRewardsSeen">Called when the player has seen everything else: the level continues.</param>
    public static FailOffer? Make(Action giveLife, Action onRewardsSeen)
    {
        if (!IsOpen) return null;
        if (!Game.ShouldKeepFailContext)
        {
            Game.CurrentSegmentedFailOffer = EventsManager.FailOfferContext!.SegmentedFailOfferList
                .Find(offer => offer.SegmentationConditions?.PassedConditions() == true);
        }
        if (Game.CurrentSegmentedFailOffer is not { } offer || !Store.HasProductData(offer.ProductID)) return null;
        return new FailOffer(offer, giveLife, onRewardsSeen);
    }

    private static bool IsOpen
    {
        get
        {
            if (!ConfigVariables.FailOfferContextABTestActive) return false;
            if (EventsManager.FailOfferContext is not { Killswitch: 0 } context) return false;
            if (Player.LastPassedLevel < ConfigVariables.OnboardingRollerUnlock) return false;
            int lastDay = context.DaysUntilOfferExpires;
            if (lastDay >= 1 && Player.DaysSinceInstall >= lastDay) return false;
            return context.MinVersion < 1 || Util.ParseVersionString(Util.GetAppVersion) >= context.MinVersion;
        }
    }

    private FailOffer(SegmentedFailOffer offer, Action giveLife, Action onRewardsSeen)
    {
        this.offer = offer;
        Fill = Palette.Cream;
        Padding = new(20, 16, 24, 18);
        Layout = Layout.Row(14);
        var boosters = offer.Rewards.Where(IsBooster).ToArray();
        var otherRewards = offer.Rewards.Where(reward => !IsBooster(reward));
        Node[] tiles =
        [
            .. otherRewards.Select(reward => new OfferItemUI(reward, reward.type == Consumable.Coin ? "{0}" : "x{0}")),
            .. When(boosters.Length > 0, () => MakeBoosterTile(boosters)),
        ];
        Children =
        [
            new TileRows(tiles, maxPerRow: 3, gap: 14),
            new Node { Width = Length.Fill },
            new BuyButton(Store.GetDisplayPrice(offer.ProductID), () => Buy(giveLife, onRewardsSeen))
            {
                Name = "buy help", Width = 250, Height = 122, Radius = 48, Padding = new(16, 0, 16, 14),
                Tone = Tone.Green, buttonText = { FontSize = 56 },
            },
        ];
    }

    private static bool IsBooster(Reward reward) =>
        reward.type is Consumable.BoosterShovel or Consumable.BoosterRocket or Consumable.BoosterPaint;

    /// <summary>Creates one tile for all boosters. The offer has the same number of each.</summary>
    private static Box MakeBoosterTile(Reward[] boosters) => new()
    {
        Width = 168, Height = 156, Radius = 32, Fill = Palette.Paper, Layout = Layout.Column(0),
        Children =
        [
            new Node
            {
                Height = 88, Layout = Layout.Row(-14),
                Children = [.. boosters.Select(booster => new Icon(GameConstants.GetIconFor(booster.type), 62))],
            },
            new Label("x" + Numbers.Format(boosters[^1].amount)) { FontSize = 42, Weight = 800 },
        ],
    };

    protected override void OnEnter() => new ShowPopupEvent(PopupType.ContinuePack,
        new(PopupGroup.Offer, PopupPlacement.Level, PopupPlacementType.Promo, ""), offer.ProductID, 0).Send();

    private void Buy(Action giveLife, Action onRewardsSeen) =>
        PurchaseManager.PurchaseInPlace(offer.ProductID, offer.Rewards, "level_fail_popup", () =>
        {
            Game.KeepFailContext = true;
            Game.KeepFailContextLevel = Game.levelStats.levelNumber;
            giveLife();
        }, onRewardsSeen: () =>
        {
            Active = false;
            onRewardsSeen();
        });
}
