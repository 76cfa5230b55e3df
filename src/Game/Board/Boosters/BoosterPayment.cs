namespace Zimoweave;

/// <summary>
/// What a use of a booster costs: an effect that lasts, coins where they are offered, or one of the player's own.
/// </summary>
public sealed partial class GameManager
{
    /// <summary>A match is played without the effects that make boosters free for a while.</summary>
    public bool HasBoosterEffect(Consumable booster) =>
        !IsZimoClashMode && BoosterEffect.HasBoosterEffectLocalUses(booster);

    /// <summary>Uses that cost nothing: an effect that lasts, the tutorial that teaches it, or a ticket.</summary>
    public bool IsFreeBooster(Consumable booster) =>
        HasBoosterEffect(booster) || IsTaught(booster) || Club.UsesLeft(booster) > 0;

    private static ZimoClubController Club => EventsManager.ZimoClubController;

    public bool IsTaught(Consumable booster) => booster switch
    {
        Consumable.BoosterShovel => currentTutorial is TutorialType.BoosterShovel or TutorialType.RadizIvadure,
        Consumable.BoosterRocket => currentTutorial is TutorialType.BoosterRockets or TutorialType.RadizIvadure,
        Consumable.BoosterPaint => currentTutorial is TutorialType.BoosterPaint or TutorialType.RadizIvadure,
        _ => false,
    };

    /// <summary>The price of a single booster where one can be bought by using it.</summary>
    public int GetBoosterTypeToCoinPriceConversion(Consumable booster) => booster switch
    {
        Consumable.BoosterShovel => ConfigVariables.ContextualOfferShovelCoinPrice,
        Consumable.BoosterRocket => ConfigVariables.ContextualOfferRocketCoinPrice,
        Consumable.BoosterPaint => ConfigVariables.ContextualOfferRollerCoinPrice,
        _ => 0,
    };

    /// <summary>Who has none of their own pays for a single use with coins, where that is offered.</summary>
    public bool CoinsBuy(Consumable booster) => ConfigVariables.IsContextualBoosterOfferEnabled
        && !playerInfo.Currencies.HasAny(booster)
        && playerInfo.Currencies.Get(Consumable.Coin) >= GetBoosterTypeToCoinPriceConversion(booster);

    /// <summary>The player is offered a booster, or has gone on to the shop.</summary>
    public bool shopInUse => PopupManager.Instance.IsPopupOpened(PopupType.ContextualOffer)
        || PopupManager.Instance.IsPopupOpened(PopupType.BuyBoosterInGame);

    public bool CanUseBooster(Consumable booster) =>
        IsFreeBooster(booster) || playerInfo.Currencies.HasAny(booster) || CoinsBuy(booster);

    /// <summary>During the honey harvest all uses are booked under its name.</summary>
    private static (string Name, int Version) Harvest =>
        EventsManager.Get<RadizIvadureController>() is { IsInProgress: true, EventData: { } harvest }
            ? ("radiz_ivadure", harvest.Version) : ("", 0);

    /// <summary>Pays for one use. Ask <see cref="CanUseBooster"/> first.</summary>
    public void PayForBooster(Consumable booster)
    {
        if (IsFreeBooster(booster))
        {
            if (HasBoosterEffect(booster)) BoosterEffect.UseBoosterEffect(booster);
            else if (!IsTaught(booster)) UseTicket(booster);
            return;
        }
        var (eventName, version) = Harvest;
        if (CoinsBuy(booster))
        {
            int price = GetBoosterTypeToCoinPriceConversion(booster);
            playerInfo.Currencies.Decrease(Consumable.Coin, price, "exchange_level_map_" + booster, "in_game",
                eventName: eventName, eventVersion: version);
            NotifyFreeBoosterUsed(booster);
        }
        else
        {
            string reason = booster == Consumable.BoosterPaint ? "level_" + GetGameMode() : "Level_Map_Help";
            playerInfo.Currencies.Decrease(booster, 1, reason, "in_game", eventName: eventName,
                eventVersion: version);
        }
        playerInfo.Achievements.AddStat(booster switch
        {
            Consumable.BoosterShovel => CustomStat.ShovelsUsed,
            Consumable.BoosterRocket => CustomStat.RocketsUsed,
            _ => CustomStat.PaintUsed,
        }, 1);
        _ = booster switch
        {
            Consumable.BoosterShovel => levelStats.shovelBoostersUsed++,
            Consumable.BoosterRocket => levelStats.rocketBoostersUsed++,
            _ => levelStats.paintBoosterUsed++,
        };
    }

    /// <summary>It comes before the player's own.</summary>
    private void UseTicket(Consumable booster)
    {
        Club.UsePerk(booster);
        NotifyFreeBoosterUsed(booster);
        var (eventName, version) = Harvest;
        string what = booster switch
        {
            Consumable.BoosterShovel => "shovel", Consumable.BoosterRocket => "rocket", _ => "roller",
        };
        AnalyticsController.Instance.LogEventCurrencyChange(AnalyticGroupUsageType.CreateNewGroup, true, "Free",
            "in_game", Club.UsesLeft(booster), -1, 0, 0, $"booster_{what}_{(IsZimoClashMode ? "clash" : "regular")}",
            eventName, version);
    }
}
