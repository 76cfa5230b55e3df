namespace Zimoweave;

// The sale of the pass, and the looks that are lent to players without it.
public sealed partial class SeasonPassController : IProductSeller
{
    public const string ProductId = "season_pass";
    /// <summary>
    /// Marks a purchase after the end of the season, which only pays for tiers that were already reached.
    /// </summary>
    public const string EndPurchaseSource = "season_pass_end";

    /// <summary>
    /// The page of the wardrobe for each kind of thing to wear. If the player has won several, the first one here
    /// counts.
    /// </summary>
    private static readonly (Consumable Kind, CosmeticPopupState Page)[] cosmeticPages =
    [
        (Consumable.CosmeticBackground, CosmeticPopupState.Themes), (Consumable.CosmeticTile, CosmeticPopupState.Tiles),
        (Consumable.Avatar, CosmeticPopupState.Avatars),
    ];

    private ShopOffer? ShopBanner => IsInProgress && !PlayerData.SeasonPassPurchased
        ? new(ProductId, []) { liveEvent = this, popup = PopupType.SeasonPassPurchase, promisedRewards = BestPrizes }
        : null;

    /// <summary>Three prizes of the pass. Things that the player can wear come first.</summary>
    private List<Reward> BestPrizes =>
    [
        .. GetAllPremiumRewards().AsList().Where(prize => prize.type != Consumable.StoryPictureTicket)
            .OrderByDescending(IsWearable).ThenByDescending(prize => prize.type == Consumable.Coin).Take(3),
    ];

    /// <summary>True for an avatar, and for a look of the board.</summary>
    public static bool IsWearable(Reward prize) =>
        prize.type == Consumable.Avatar || CosmeticsSave.IsCosmeticType(prize.type);

    /// <summary>
    /// True in the player's first days in the season, and on its last day. The offer of the pass has a higher priority
    /// then.
    /// </summary>
    public bool IsTopPriorityPhase => IsInProgress
        && (PlayerData.playerEntryDate.AddDays(3) > Now || RunEndTime.Date == Now.Date);

    // ---- what was paid for
    public bool HandlesProduct(string product) => product == ProductId;
    /// <summary>
    /// False if the player already has the pass or comes too late: the purchase then counts for the next season. After
    /// the season's end, only a purchase by the last offer still counts for it. Also false until the season's
    /// configuration is known.
    /// </summary>
    public bool CanDeliver(string product) => PlayerData is { ended: false, SeasonPassPurchased: false }
        && EventData?.Version == PlayerData.version
        && (!IsOver || SaveSystem.GetData<PurchasesSave>().FindShown(product)?.details == EndPurchaseSource);

    /// <summary>
    /// Activates the pass. Its prizes for the reached tiers are paid by the popup that sold it, or else when the player
    /// opens the season.
    /// </summary>
    public void Deliver(OwedPurchase bought)
    {
        PlayerData.SeasonPassPurchased = true;
        for (int tier = PlayerData.PremiumTiersPaid; tier < CompletedTiers; tier++) QueueReward(tier, isPremium: true);
        RemoveTrialCosmetics();
        PlayerData.Save();
    }

    // ---- the wardrobe
    /// <summary>
    /// Opens the wardrobe if the player has won something to wear, so that it can be tried on. During a level this
    /// waits until the player is back on the map.
    /// </summary>
    public static void OpenWardrobe(ZimoRewardsHolder wonRewards)
    {
        var (kind, page) = Array.Find(cosmeticPages, entry => wonRewards.ContainsRewardType(entry.Kind));
        if (kind == Consumable.None) return;
        if (Game.tileManager == null) PopupManager.Instance.ShowPopupLaterImmediately(PopupType.Cosmetics, page);
        else Queue.ForceAddInteraction(new InteractionShowCosmeticsPopup(page));
    }

    private sealed class InteractionShowCosmeticsPopup : ZimoInteraction
    {
        private readonly CosmeticPopupState page;

        public InteractionShowCosmeticsPopup(CosmeticPopupState page)
        {
            this.page = page;
            priority = 901;
        }

        public override void Run() => PopupManager.Instance.ShowPopupNow(PopupType.Cosmetics, page,
            onHideCallback: Game.RunMapInteractionQueue);
    }

    // ---- looks for a few levels
    private static CosmeticsSave Cosmetics => Player.CosmeticsSave;

    private bool IsLendingCosmetics => isEventActive && !IsOver && !PlayerData.SeasonPassPurchased
        && Cosmetics.trialCosmetics.Count > 0 && EventData!.TrialCosmetics is [var firstTrial, ..]
        && PlayerData.cosmeticsTrailLevelsPassed < firstTrial.remainingLevels;

    /// <summary>
    /// True if the next level is played with the lent looks. That is so in regular levels only, and not during the lava
    /// event, which has a look of its own.
    /// </summary>
    public bool UseTrialCosmetics => IsLendingCosmetics && Game.LevelModel?.levelType == LevelType.Regular
        && !EventsManager.Get<LavaEventController>().LoadLavaGameSkin;

    private void GiveTrialCosmetics()
    {
        foreach (var lent in EventData!.TrialCosmetics) Cosmetics.AddTrialCosmetic(lent.cosmetic, lent.remainingLevels);
        if (EventData.TrialCosmetics.Count > 0) Cosmetics.SaveOnline();
    }

    private void CountTrialLevel()
    {
        if (!Cosmetics.HasTrialCosmetics || !IsLendingCosmetics) return;
        PlayerData.cosmeticsTrailLevelsPassed++;
        PlayerData.Save();
        if (IsLendingCosmetics) return;
        RemoveTrialCosmetics();
        Queue.Show(OfferPopupName, () => IsInProgress && !PlayerData.SeasonPassPurchased, priority: 1_000_000);
    }

    private static void RemoveTrialCosmetics()
    {
        if (Cosmetics.trialCosmetics.Count == 0) return;
        Cosmetics.trialCosmetics.Clear();
        Cosmetics.SaveOnline();
    }
}
