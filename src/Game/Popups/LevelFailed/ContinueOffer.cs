namespace Zimoweave;

/// <summary>
/// The offer to continue a lost level: for nothing in the first levels, for a free life, or for coins. All popups about
/// lost lives use it. The payment and the life are saved together.
/// </summary>
/// <param name="popupName">The name of the popup in analytics.</param>
/// <param name="hasHelp">True if beginners needn't pay, and players without enough coins may pay with money.</param>
/// <param name="onBought">Gives the player more time instead of a life. Called with the kind of payment and the number
/// of coins. Null: the player gets a life.</param>
public sealed class ContinueOffer(string popupName, bool hasHelp = true, Action<string, int>? onBought = null)
{
    private static CurrenciesSave Wallet => Player.Currencies;

    /// <summary>The price in coins; it stays the same while the popup is open.</summary>
    public int ExchangePrice { get; } = Game.GetRewindPrice();

    /// <summary>The price in money, if the player may pay with money; otherwise 0.</summary>
    public int MoneyPrice => TakesMoney ? new QuickRefill().Price : 0;

    private bool TakesMoney => hasHelp && QuickRefill.IsOffered(ExchangePrice);

    private bool IsOnboarding =>
        hasHelp && !Game.IsFreeRewindBlocked && Game.currentLevel < ConfigVariables.FreeRewindFirstLevels;

    /// <summary>
    /// True if the player needn't pay: in the first levels, or with a free life. A free life can always be used for
    /// more time, but not always for another heart.
    /// </summary>
    public bool IsFree => IsOnboarding || HasFreeLife;

    private bool HasFreeLife => Game.Mode.TakesFreeLives && Wallet.HasAny(Consumable.FreeExtraLives)
        && (onBought != null || !Game.IsFreeRewindBlocked);

    /// <summary>Creates the button that continues the level, with the price if there is one.</summary>
    public BigButton MakeButton()
    {
        // Analytics gets the price in coins for a payment with money, too.
        if (!IsFree && TakesMoney)
            return new QuickRefill().MakeButton(onBought: () => ContinueLevel("money", ExchangePrice));
        var button = IsFree
            ? new BigButton(Text.Misc("continue_free")) { Name = "continue", Width = 700 }
            : new PriceButton(Text.Misc("continue"), ExchangePrice) { Name = "continue" };
        if (IsFree && !IsOnboarding)
            button.Add(new ButtonCornerWidget()).SetWidgetManually(Consumable.FreeExtraLives, -1);
        button.SetOnClickEvent(() => Accept(button));
        return button;
    }

    private void Accept(Node button)
    {
        if (IsFree) UseFreeExtraLife();
        else if (Wallet.Get(Consumable.Coin) >= ExchangePrice) PayCoinsForExtraLife(button);
        else ShopVisit.Open();
    }

    private void UseFreeExtraLife()
    {
        AudioManager.Instance.PlaySound(AudioType.LevelFailed_ExtraLife);
        using var delayedSaving = SaveSystem.DelaySaving(Game, "a free life");
        bool isTimed = onBought != null;
        string reason = isTimed ? "level_timed_extra_life_free" : "level_map_extra_life_free";
        string location = isTimed ? "timed_level_failed_popup" : "level_failed_popup";
        if (!IsOnboarding) Wallet.Decrease(Consumable.FreeExtraLives, 1, reason, location);
        ContinueLevel("free", 0);
    }

    private void PayCoinsForExtraLife(Node button)
    {
        AudioManager.Instance.PlaySound(AudioType.LevelFailed_ExtraLife);
        var delayedSaving = SaveSystem.DelaySaving(Game, "a life for coins");
        Game.levelStats.goldSpent += ExchangePrice;
        var (reason, location) = Game.Mode.RewindBill;
        var (eventName, eventVersion) = Game.Mode.RewindEvent;
        Wallet.Decrease(Consumable.Coin, ExchangePrice, reason, location, eventName: eventName,
            eventVersion: eventVersion);
        if (eventName == "")  // only for levels, not for the games of an event
            AttributionManager.LogCoinSpendOnLevelFail(ExchangePrice, onBought == null ? "regular" : "timed");
        // While the coins fly, the streaks are shown as safe again.
        if (button.Up<PopupBase>() is { } popup) StakesRow.RestoreStreaks(popup);
        WalletFlights.Instance.Spend(Consumable.Coin, button, () =>
        {
            ContinueLevel("coins", ExchangePrice);
            delayedSaving.End();
        });
    }

    /// <summary>Continues the level: starts the music, and gives the life or whatever was bought.</summary>
    public void ContinueLevel(string currencyUsed, int goldSpent)
    {
        AudioManager.Instance.PlayMusic(Game.Mode.Music);
        if (onBought != null) onBought(currencyUsed, goldSpent);
        else Game.RewindGame(currencyUsed, goldSpent, popupName);
    }
}
