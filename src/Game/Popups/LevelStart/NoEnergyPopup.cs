namespace Zimoweave;

/// <summary>
/// Opens when there isn't enough energy for a level. Offers all of it for coins, or a little for a video.
/// </summary>
public sealed class NoEnergyPopup : PopupBase
{
    private readonly StandingIcon energyIcon = new("high-voltage", 280) { Offset = new(150, 0) };
    private readonly Zimo zimo = new(310, ZimoPose.Sleep) { Offset = new(-150, 20) };
    private readonly PopupText waitText = new("");
    private PopupCard card = null!;
    private Node offers = null!, playButton = null!;
    private Countdown? countdown;
    private bool hasWaited;
    private Reward[] arrivingRewards = [];

    private static CurrenciesSave Wallet => Player.Currencies;
    private static AdFreeEnergy? FreeEnergyAd => AdsController.Instance.GetAdPlacement<AdFreeEnergy>();

    /// <summary>New energy that hasn't flown to its counter yet. The counter leaves it out until then.</summary>
    public override IEnumerable<Reward> UnshownRewards => arrivingRewards;

    protected override void AfterOnSnow(object? param) => MediationEventTracker.TrackEvent("energy_depleted");

    protected override Node Build()
    {
        var refillButton = new PriceButton(Text.Misc("refill"), ConfigVariables.CoinPriceFullEnergyRefill)
        {
            Name = "refill",
        };
        refillButton.SetOnClickEvent(() => OnBuyButtonClick(refillButton));
        var refillAmount = refillButton.Add(new ButtonCornerWidget { Anchor = Place.TopLeft, Offset = new(90, -10) });
        refillAmount.SetWidgetManually(Consumable.Energy, ConfigVariables.MaximumEnergy);
        var adButton = new AdButton(FreeEnergyAd, "no_energy_popup", OnSuccessAd, OnFailAd)
        {
            // By keyboard the button is framed first, so that no video starts by surprise.
            ShowsCountdown = true, StaysVisible = true, IsDefault = true, IsCostly = true,
        };
        adButton.Add(new ButtonCornerWidget()).SetWidgetManually(Consumable.Energy, ConfigVariables.AdFreeEnergyAmount);
        playButton = new BigButton(Text.Misc("play"), PlayOrSolveMission) { Name = "play", Active = false };
        offers = new Node
        {
            Padding = new(0, 18, 0, 0), Layout = Layout.Column(34), Children = [refillButton, adButton, playButton],
        };
        card = new PopupCard("")
        {
            Layout = Layout.Column(52), Children = [new SceneryWindow(460, zimo, energyIcon), waitText, offers],
        };
        return card;
    }

    /// <summary>Shows the popup, and counts down until there is enough energy for the next level.</summary>
    public override void Open()
    {
        base.Open();
        countdown?.End();
        // A timed level costs no energy, so there is nothing to wait for if one comes next.
        bool isTimedLevelNext = Player.TimedLevels.TimeForATimedLevel();
        float seconds = isTimedLevelNext ? 0 : Wallet.GetTimeUntilEnergy(Game.GetLevelCost());
        countdown = CountDownTo(App.Current.UtcNow.AddSeconds(seconds), show: ShowTimeLeft);
    }

    /// <summary>
    /// Shows how long the player has to wait. When that time is over, a play button replaces the offers.
    /// </summary>
    private void ShowTimeLeft(TimeSpan timeLeft)
    {
        if (timeLeft > TimeSpan.Zero)
        {
            hasWaited = true;
            card.Ribbon.Title.Text = Text.Misc("no_energy_title");
            string time = Palette.Highlight(Util.TimeSpanToString(timeLeft));
            waitText.Text = Text.Misc("no_energy_wait", ("time", time));
            return;
        }
        ShowEnoughEnergy();
        if (!hasWaited) return;
        foreach (var button in offers.Children) button.Active = button == playButton;
    }

    /// <summary>Shows that there is enough energy for the next level. If that is new, Zimo wakes up.</summary>
    private void ShowEnoughEnergy()
    {
        card.Ribbon.Title.Text = Text.Misc("more_energy_title");
        waitText.Text = Text.Misc(hasWaited ? "no_energy_over" : "no_energy");
        if (hasWaited) zimo.TakePose(ZimoPose.Up);
    }

    private void OnBuyButtonClick(Node button)
    {
        int price = ConfigVariables.CoinPriceFullEnergyRefill;
        if (Wallet.Get(Consumable.Coin) < price)
        {
            ShopVisit.Open();
            return;
        }
        canBeClosed = false;
        arrivingRewards = [new(Consumable.Energy, ConfigVariables.MaximumEnergy)];
        Game.AnalyticsCreateNewGroup();
        Wallet.Exchange(Consumable.Coin, price, Consumable.Energy,
            ConfigVariables.MaximumEnergy, "refill_energy", "no_energy_popup");
        Game.AnalyticsCloseCurrentGroup();
        AttributionManager.LogCoinSpendOnEnergy(price);
        Player.CustomUserHistorySave.RecordExchange("coins_to_energy");
        WalletFlights.Instance.Spend(Consumable.Coin, button, () => PlayEnergyAnimation(energyIcon));
    }

    private void OnSuccessAd()
    {
        canBeClosed = false;
        arrivingRewards = [new(Consumable.Energy, ConfigVariables.AdFreeEnergyAmount)];
        Wallet.Increase(Consumable.Energy, ConfigVariables.AdFreeEnergyAmount, "reward_ad", "no_energy_popup",
            AnalyticGroupUsageType.UseCurrentGroup);
        FreeEnergyAd!.StartCooldown(ConfigVariables.AdFreeEnergyCooldown);
        PlayEnergyAnimation(AdsController.Instance.GetRewardSource(energyIcon));
        Game.AnalyticsCloseCurrentGroup();
    }

    private static void OnFailAd()
    {
        DebugLogger.Log(LoggingTopic.Ads, "Ad free energy failed to show");
        Game.AnalyticsCloseCurrentGroup();
    }

    /// <summary>Lets the new energy fly to its counter, and then closes the popup. The player has it already.</summary>
    private void PlayEnergyAnimation(Node from)
    {
        if (Ended) return;
        countdown?.End();
        if (Wallet.HaveEnergy) ShowEnoughEnergy();
        offers.Touchable = false;
        offers.FadeOut(.2f);
        WalletFlights.Instance.Gain(Consumable.Energy, from, () =>
        {
            arrivingRewards = [];
            ArrivingRewards.Landed.Raise(Consumable.Energy);
            Close();
        });
        from.Opacity = 0;
    }
}
