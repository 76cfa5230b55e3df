namespace Zimoweave;

// The pass that is sold, and what is lent to those who don't have it.
public sealed partial class SeasonPassController
{
    public const string Product = "season_pass";
    /// <summary>So the purchase is marked that brings only what was reached.</summary>
    public const string LastOffer = "season_pass_end";

    private ShopOffer? Banner => IsInProgress && !PlayerData.SeasonPassPurchased
        ? new(Product, []) { runs = this, opens = PopupType.SeasonPassPurchase, promises = BestPrizes } : null;

    /// <summary>Three of its prizes, first what one may wear.</summary>
    private List<Reward> BestPrizes =>
    [
        .. GetAllPremiumRewards().AsList().Where(one => one.type != Consumable.StoryPictureTicket)
            .OrderByDescending(one => one.type == Consumable.Avatar || CosmeticsSave.IsCosmeticType(one.type))
            .ThenByDescending(one => one.type == Consumable.Coin).Take(3),
    ];

    /// <summary>In the first days of the player, and on the last of the season.</summary>
    public bool IsTopPriorityPhase => IsInProgress
        && (PlayerData.playerEntryDate.AddDays(3) > Now || RunEnds.Date == Now.Date);

    // ---- what was paid for
    public override bool Delivers(string product) => product == Product;
    /// <summary>
    /// Who has the pass already, or comes too late, gets the next season's. When this one is over, only its last offer
    /// still says what the pass brings in it. Until its tiers are known it waits.
    /// </summary>
    public override bool CanDeliver(string product) => PlayerData is { ended: false, SeasonPassPurchased: false }
        && EventData?.Version == PlayerData.version
        && (!IsOver || SaveSystem.GetData<PurchasesSave>().ShownOf(product)?.details == LastOffer);

    /// <summary>What its tiers pay is given by the offer that sold it, else when the player looks.</summary>
    public override void Deliver(OwedPurchase bought)
    {
        PlayerData.SeasonPassPurchased = true;
        for (int tier = PlayerData.PremiumTiersPaid; tier < CompletedTiers; tier++) SetAside(tier, isPremium: true);
        TakeTrialCosmetics();
        PlayerData.Save();
    }

    // ---- looks
    private static readonly (Consumable Kind, CosmeticPopupState Page)[] looks =
    [
        (Consumable.CosmeticBackground, CosmeticPopupState.Themes), (Consumable.CosmeticTile, CosmeticPopupState.Tiles),
        (Consumable.Avatar, CosmeticPopupState.Avatars),
    ];

    /// <summary>
    /// What can be worn wants to be tried on: the wardrobe opens at the first of it. During a level it waits for the
    /// map.
    /// </summary>
    public static void OfferLooks(ZimoRewardsHolder won)
    {
        var (kind, page) = Array.Find(looks, look => won.ContainsRewardType(look.Kind));
        if (kind == Consumable.None) return;
        if (Game.tileManager == null) PopupManager.Instance.ShowPopupLaterImmediately(PopupType.Cosmetics, page);
        else Queue.ForceAddInteraction(new InteractionShowCosmeticsPopup(page));
    }

    private sealed class InteractionShowCosmeticsPopup : ZimoInteraction
    {
        private readonly CosmeticPopupState page;
        public InteractionShowCosmeticsPopup(CosmeticPopupState page) => (this.page, priority) = (page, 901);
        public override void Run() => PopupManager.Instance.ShowPopupNow(PopupType.Cosmetics, page,
            onHideCallback: Game.RunMapInteractionQueue);
    }

    // ---- looks for a few levels
    private static CosmeticsSave Cosmetics => Player.CosmeticsSave;

    private bool IsLending => isEventActive && !IsOver && !PlayerData.SeasonPassPurchased
        && Cosmetics.trialCosmetics.Count > 0 && EventData!.TrialCosmetics is [var first, ..]
        && PlayerData.cosmeticsTrailLevelsPassed < first.remainingLevels;

    /// <summary>The next level is a plain one, played in what is lent. Beside the lava one wouldn't see it.</summary>
    public bool UseTrialCosmetics => IsLending && Game.LevelModel?.levelType == LevelType.Regular
        && !EventsManager.Get<LavaEventController>().LoadLavaGameSkin;

    private void GiveTrialCosmetics()
    {
        foreach (var lent in EventData!.TrialCosmetics) Cosmetics.AddTrialCosmetic(lent.cosmetic, lent.remainingLevels);
        if (EventData.TrialCosmetics.Count > 0) Cosmetics.SaveOnline();
    }

    private void CountTrialLevel()
    {
        if (!Cosmetics.IsTryingOn || !IsLending) return;
        PlayerData.cosmeticsTrailLevelsPassed++;
        PlayerData.Save();
        if (IsLending) return;
        TakeTrialCosmetics();
        Queue.Show(Offer, () => IsInProgress && !PlayerData.SeasonPassPurchased, priority: 1_000_000);
    }

    private static void TakeTrialCosmetics()
    {
        if (Cosmetics.trialCosmetics.Count == 0) return;
        Cosmetics.trialCosmetics.Clear();
        Cosmetics.SaveOnline();
    }
}
