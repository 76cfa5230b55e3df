namespace Zimoweave;

// The pass that is sold, and what is lent to those who don't have it.
public sealed partial class SeasonPassController
{
    public const string Product = "season_pass";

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
    /// <summary>Who has the pass already, or comes too late, gets the next season's.</summary>
    public override bool CanDeliver(string product) => PlayerData is { ended: false, SeasonPassPurchased: false };

    /// <summary>What its tiers pay comes when the player looks, or when the season ends.</summary>
    public override void Deliver(OwedPurchase bought)
    {
        PlayerData.SeasonPassPurchased = true;
        TakeTrialCosmetics();
        PlayerData.Save();
    }

    // ---- looks for a few levels
    private static CosmeticsSave Cosmetics => Player.CosmeticsSave;

    /// <summary>The next level is played in what is lent.</summary>
    public bool UseTrialCosmetics => IsInProgress && !PlayerData.SeasonPassPurchased
        && Cosmetics.trialCosmetics.Count > 0 && EventData!.TrialCosmetics is [var first, ..]
        && PlayerData.cosmeticsTrailLevelsPassed < first.remainingLevels;

    private void GiveTrialCosmetics()
    {
        foreach (var lent in EventData!.TrialCosmetics) Cosmetics.AddTrialCosmetic(lent.cosmetic, lent.remainingLevels);
        if (EventData.TrialCosmetics.Count > 0) Cosmetics.SaveOnline();
    }

    private void CountTrialLevel(LevelStats level)
    {
        if (level.levelType != LevelType.Regular || !UseTrialCosmetics) return;
        Cosmetics.SetCosmeticsToDefault();
        PlayerData.cosmeticsTrailLevelsPassed++;
        PlayerData.Save();
        if (UseTrialCosmetics) return;
        TakeTrialCosmetics();
        Queue.Show(Offer, () => IsInProgress && !PlayerData.SeasonPassPurchased, priority: 1_000_000);
    }

    private static void TakeTrialCosmetics()
    {
        if (Cosmetics.trialCosmetics.Count == 0) return;
        Cosmetics.trialCosmetics.Clear();
        Cosmetics.SetCosmeticsToDefault();
        Cosmetics.Save();
    }
}
