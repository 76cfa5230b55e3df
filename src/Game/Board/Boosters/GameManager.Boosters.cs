namespace Zimoweave;

/// <summary>
/// Pays for boosters: with an effect that makes them free for a while, with coins where single uses are sold, or with
/// the player's own ones.
/// </summary>
public sealed partial class GameManager
{
    /// <summary>True while an effect makes this booster free. Duels ignore such effects.</summary>
    public bool HasBoosterEffect(Consumable booster) =>
        !IsZimoClashMode && BoosterEffect.HasBoosterEffectLocalUses(booster);

    /// <summary>
    /// True if the next use costs nothing, because of an effect, the tutorial about this booster, or a club ticket.
    /// </summary>
    public bool IsFreeBooster(Consumable booster) =>
        HasBoosterEffect(booster) || IsTaughtByTutorial(booster) || Club.UsesLeft(booster) > 0;

    private static ZimoClubController Club => EventsManager.ZimoClubController;

    public bool IsTaughtByTutorial(Consumable booster) => booster switch
    {
        Consumable.BoosterShovel => currentTutorial is TutorialType.BoosterShovel or TutorialType.RadizIvadure,
        Consumable.BoosterRocket => currentTutorial is TutorialType.BoosterRockets or TutorialType.RadizIvadure,
        Consumable.BoosterPaint => currentTutorial is TutorialType.BoosterPaint or TutorialType.RadizIvadure,
        _ => false,
    };

    /// <summary>The price of a single use in coins.</summary>
    public int GetBoosterTypeToCoinPriceConversion(Consumable booster) => booster switch
    {
        Consumable.BoosterShovel => ConfigVariables.ContextualOfferShovelCoinPrice,
        Consumable.BoosterRocket => ConfigVariables.ContextualOfferRocketCoinPrice,
        Consumable.BoosterPaint => ConfigVariables.ContextualOfferRollerCoinPrice,
        _ => 0,
    };

    /// <summary>
    /// True if the next use is paid with coins: the player has none of this booster, single uses are sold, and the
    /// coins suffice.
    /// </summary>
    public bool CanBuyWithCoins(Consumable booster) => ConfigVariables.IsContextualBoosterOfferEnabled
        && !Player.Currencies.HasAny(booster)
        && Player.Currencies.Get(Consumable.Coin) >= GetBoosterTypeToCoinPriceConversion(booster);

    /// <summary>True while a booster offer is open, even if the player has gone on from there to the shop.</summary>
    public bool shopInUse => PopupManager.Instance.IsPopupOpened(PopupType.ContextualOffer)
        || PopupManager.Instance.IsPopupOpened(PopupType.BuyBoosterInGame);

    public bool CanUseBooster(Consumable booster) =>
        IsFreeBooster(booster) || Player.Currencies.HasAny(booster) || CanBuyWithCoins(booster);

    /// <summary>
    /// The name and version of the honey harvest while it is running: analytics then counts all boosters as part of it.
    /// </summary>
    private static (string Name, int Version) HarvestEvent =>
        EventsManager.Get<RadizIvadureController>() is { IsInProgress: true, EventData: { } harvest }
            ? ("radiz_ivadure", harvest.Version) : ("", 0);

    /// <summary>Pays for one use. Ask <see cref="CanUseBooster"/> first.</summary>
    public void PayForBooster(Consumable booster)
    {
        if (IsFreeBooster(booster))
        {
            if (HasBoosterEffect(booster)) BoosterEffect.UseBoosterEffect(booster);
            else if (!IsTaughtByTutorial(booster)) UseTicket(booster);
            return;
        }
        var (eventName, version) = HarvestEvent;
        if (CanBuyWithCoins(booster))
        {
            int price = GetBoosterTypeToCoinPriceConversion(booster);
            Player.Currencies.Decrease(Consumable.Coin, price, "exchange_level_map_" + booster, "in_game",
                eventName: eventName, eventVersion: version);
            NotifyFreeBoosterUsed(booster);  // "free" because the player's own boosters stay untouched
        }
        else
        {
            string reason = booster == Consumable.BoosterPaint ? "level_" + GetGameMode() : "Level_Map_Help";
            Player.Currencies.Decrease(booster, 1, reason, "in_game", eventName: eventName,
                eventVersion: version);
        }
        CountUsedBooster(booster);
    }

    /// <summary>Counts a booster that was paid for. Free ones don't count for achievements.</summary>
    private void CountUsedBooster(Consumable booster)
    {
        switch (booster)
        {
            case Consumable.BoosterShovel:
                Player.Achievements.AddStat(CustomStat.ShovelsUsed, 1);
                levelStats.shovelBoostersUsed++;
                break;
            case Consumable.BoosterRocket:
                Player.Achievements.AddStat(CustomStat.RocketsUsed, 1);
                levelStats.rocketBoostersUsed++;
                break;
            default:
                Player.Achievements.AddStat(CustomStat.PaintUsed, 1);
                levelStats.paintBoosterUsed++;
                break;
        }
    }

    /// <summary>Uses a club ticket. Tickets are used before the player's own boosters.</summary>
    private void UseTicket(Consumable booster)
    {
        Club.UsePerk(booster);
        NotifyFreeBoosterUsed(booster);
        var (eventName, version) = HarvestEvent;
        string boosterName = booster switch
        {
            Consumable.BoosterShovel => "shovel", Consumable.BoosterRocket => "rocket", _ => "roller",
        };
        string mode = IsZimoClashMode ? "clash" : "regular";
        AnalyticsController.Instance.LogEventCurrencyChange(AnalyticGroupUsageType.CreateNewGroup, true, "Free",
            "in_game", Club.UsesLeft(booster), -1, 0, 0, $"booster_{boosterName}_{mode}", eventName, version);
    }
}
