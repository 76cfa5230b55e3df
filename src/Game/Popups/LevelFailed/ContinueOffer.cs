namespace Zimoweave;

/// <summary>
/// What it takes to go on with a lost level: nothing in the first levels, a free life, or coins. All popups about lost
/// lives offer the same. What was paid and the life it buys reach the disk together.
/// </summary>
/// <param name="place">The popup, as analytics calls it.</param>
/// <param name="hasHelp">Beginners needn't pay, and who lacks coins may pay with money.</param>
/// <param name="goOn">What was bought, if it isn't a life: told what paid, and how many coins.</param>
public sealed class ContinueOffer(string place, bool hasHelp = true, Action<string, int>? goOn = null)
{
    private static CurrenciesSave Wallet => Player.Currencies;

    /// <summary>The price in coins; it stays the same while the popup is open.</summary>
    public int ExchangePrice { get; } = Game.GetRewindPrice();

    /// <summary>What going on costs in money, where that is offered.</summary>
    public int MoneyPrice => TakesMoney ? new QuickRefill().Price : 0;

    private bool TakesMoney => hasHelp && QuickRefill.IsOffered(ExchangePrice);

    private bool IsOnboarding =>
        hasHelp && !Game.IsFreeRewindBlocked && Game.currentLevel < ConfigVariables.FreeRewindFirstLevels;

    /// <summary>For more time a free life always counts.</summary>
    public bool IsFree => IsOnboarding || Game.Mode.TakesFreeLives && Wallet.HasAny(Consumable.FreeExtraLives)
        && (goOn != null || !Game.IsFreeRewindBlocked);

    /// <summary>The button with the price, or without one.</summary>
    public BigButton Button()
    {
        if (!IsFree && TakesMoney)
            return new QuickRefill().Button(bought: () => GoOn("money", ExchangePrice));
        var button = IsFree
            ? new BigButton(Text.Misc("continue_free")) { Name = "continue", Width = 700 }
            : new PriceButton(Text.Misc("continue"), ExchangePrice) { Name = "continue" };
        if (IsFree && !IsOnboarding)
            button.Add(new ButtonCornerWidget()).SetWidgetManually(Consumable.FreeExtraLives, -1);
        button.SetOnClickEvent(() => Take(button));
        return button;
    }

    private void Take(Node button)
    {
        if (IsFree) UseFreeExtraLife();
        else if (Wallet.Get(Consumable.Coin) >= ExchangePrice) PayCoinsForExtraLife(button);
        else ShopDoor.Open();
    }

    private void UseFreeExtraLife()
    {
        AudioManager.Instance.PlaySound(AudioType.LevelFailed_ExtraLife);
        using var together = SaveSystem.Hold(Game, "a free life");
        var (reason, location) = goOn == null ? ("level_map_extra_life_free", "level_failed_popup")
            : ("level_timed_extra_life_free", "timed_level_failed_popup");
        if (!IsOnboarding) Wallet.Decrease(Consumable.FreeExtraLives, 1, reason, location);
        GoOn("free", 0);
    }

    private void PayCoinsForExtraLife(Node button)
    {
        AudioManager.Instance.PlaySound(AudioType.LevelFailed_ExtraLife);
        var together = SaveSystem.Hold(Game, "a life for coins");
        Game.levelStats.goldSpent += ExchangePrice;
        var ((reason, location), (name, version)) = (Game.Mode.RewindBill, Game.Mode.RewindEvent);
        Wallet.Decrease(Consumable.Coin, ExchangePrice, reason, location, eventName: name, eventVersion: version);
        if (name == "")                                 // a game of an event is no level
            AttributionManager.LogCoinSpendOnLevelFail(ExchangePrice, goOn == null ? "regular" : "timed");
        if (button.Up<PopupBase>() is { } popup) StakesRow.Restore(popup);      // what was at stake stands meanwhile
        Flights.Instance.Spend(Consumable.Coin, button, () =>
        {
            GoOn("coins", ExchangePrice);
            together.End();
        });
    }

    /// <summary>The level goes on: the music, and the life.</summary>
    public void GoOn(string currencyUsed, int goldSpent)
    {
        AudioManager.Instance.PlayMusic(Game.Mode.Music);
        if (goOn != null) goOn(currencyUsed, goldSpent);
        else Game.RewindGame(currencyUsed, goldSpent, place);
    }
}
