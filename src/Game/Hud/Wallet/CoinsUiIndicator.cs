namespace Zimoweave;

/// <summary>
/// Shows the player's coins. Won coins fly to this counter and spent ones fly from it. A tap opens the shop while the
/// plus button is there.
/// </summary>
public sealed class CoinsUiIndicator : Counter
{
    /// <summary>
    /// Popups over which the plus button is hidden: the shop is open already, the popup has its own way to the shop, or
    /// the shop would interrupt a gift.
    /// </summary>
    private static readonly PopupType[] withoutPlusButton =
    [
        PopupType.Shop, PopupType.Reward, PopupType.PlayNextLevel, PopupType.LevelFailedNew,
        PopupType.LevelFailedConfirm, PopupType.BeeFailed, PopupType.ZimodokuLevelFailed, PopupType.BuyBoosterInGame,
        PopupType.InGameMessages,
    ];

    private readonly PlusButton coinButton = new(OpenShop);
    private readonly StoreBalance storeBalance = new();
    private int shownCoins;
    private double lastSound;

    public UiPopupInteraction PopupInteraction { get; private set; } = null!;

    private static int Coins => Player.Currencies.Get(Consumable.Coin);
    /// <summary>The player's coins, without rewards that are still flying to this counter.</summary>
    private static int VisibleCoins => Math.Max(0, Coins - ArrivingRewards.HiddenAmountOf(Consumable.Coin));

    private static bool IsInLevel =>
        ZimoSceneManager.Instance.GetActiveScene()
            is Scenes.GameScene or Scenes.GameSceneZimodoku or Scenes.GameSceneZimoClash;

    /// <summary>
    /// True in a level where the player can't buy boosters with coins. The counter is then seen only over popups that
    /// need it, such as those at the end of the level.
    /// </summary>
    private static bool IsHidden => IsInLevel && !SellsBoosters;

    private static bool SellsBoosters => ConfigVariables.IsContextualBoosterOfferEnabled
        && !ZimoSceneManager.Instance.IsActiveScene(Scenes.GameSceneZimoClash)
        && Game.currentLevel >= ConfigVariables.OnboardingShovelUnlock;

    /// <summary>True while a tutorial runs in the level and no popup is open: the counter stays hidden then.</summary>
    private static bool IsHiddenByTutorial => IsInLevel && (Game.IsTutorial || Game.IsIngameTutorial) &&
        PopupManager.Instance.TypeInFront == PopupType.None;

    public CoinsUiIndicator() : base("coin", Coins)
    {
        // A counter that is only seen over popups lies where the gear button is.
        IgnoresLayout = IsHidden;
        Anchor = Place.Right;
        Offset = new(IsHidden ? -36 : 0, 0);
        Add(coinButton);
        Add(storeBalance);
        ShowPlusButton(PopupType.None);
    }

    private void ShowPlusButton(PopupType frontPopup)
    {
        storeBalance.Show(frontPopup == PopupType.Shop ? PurchaseController.Instance.StoreBalance : null);
        coinButton.Active = !withoutPlusButton.Contains(frontPopup);
        Padding = new(8, 0, coinButton.Active ? 14 : 34, 0);
    }

    protected override void OnEnter()
    {
        PopupInteraction = new UiPopupInteraction(this, onlyOverPopups: IsHidden, away: -640, exeptions:
        [
            PopupType.PlayNextLevel, PopupType.LevelFailed, PopupType.LevelFailedNew, PopupType.LevelFailedConfirm,
            PopupType.BeeFailed, PopupType.NoEnergy, PopupType.Shop, PopupType.Reward, PopupType.BuyBoosterInGame,
            PopupType.TimeIsUp, PopupType.ShowQuests, PopupType.DailyPrize, PopupType.LavaEventReward,
            PopupType.RavudadeLastChance, PopupType.RavudadeRename, PopupType.RavudadeSpeedUpConfirmation,
            PopupType.JigsawBarterCorner, PopupType.ZimodokuLevelFailed, PopupType.ZimoClashLoseStreak,
            PopupType.ContextualOffer, PopupType.InGameMessages, PopupType.AdventCalendarBuyout,
        ])
        {
            ShouldStayHidden = () => IsHiddenByTutorial,
        };
        if (IsHiddenByTutorial) PopupInteraction.HideMe();
        Listen(TileManager.OnIngameTutorialFinished, () => { if (!IsHidden) PopupInteraction.ShowMe(); });
        Listen(PopupInteraction.OnFocusChangedAction, Refresh);
        Listen(ArrivingRewards.Landed, reward => { if (reward == Consumable.Coin) OnCoinLanded(); });
        Listen(PopupManager.OnPopupFocusChanged, (type, getsFocus, _) => { if (getsFocus) ShowPlusButton(type); });
        WalletFlights.Instance.SetCounter(Consumable.Coin, Icon);
    }

    protected override void OnShow() => Refresh();

    /// <summary>
    /// Shows the number. From six digits on the icon and its gap get smaller, because the bar on the map has no more
    /// room.
    /// </summary>
    protected override void Show(double value)
    {
        base.Show(value);
        bool isLong = value >= 100_000;
        Width = 338;
        Layout = Layout.Row(isLong ? 4 : 12);
        Icon.Size = isLong ? 72 : 86;
    }

    protected override bool IsClickable => coinButton.Active && !ScreenTutorial.IsShowing;

    protected override bool OnTouch(Touch touch)
    {
        if (!IsClickable || touch.IsRightButton) return false;
        if (touch.IsTap) coinButton.OnTap?.Invoke();
        return true;
    }

    private static void OpenShop()
    {
        bool isLevelWon = IsInLevel && Game.levelStats.passed;
        if (!isLevelWon && !ScreenTutorial.IsShowing) ShopVisit.Open();
    }

    private void Refresh()
    {
        shownCoins = VisibleCoins;
        Set(shownCoins);
    }

    protected override void Update(float delta)
    {
        if (shownCoins == VisibleCoins) return;
        if (!PopupInteraction.IsShown)
        {
            Refresh();
            return;
        }
        shownCoins = VisibleCoins;
        CountTo(shownCoins);
    }

    /// <summary>Shows a coin that has arrived. When many arrive at once, only some of them make a sound.</summary>
    private void OnCoinLanded()
    {
        if (App.Current.Time - lastSound > .07f)
        {
            lastSound = App.Current.Time;
            AudioManager.Instance.PlaySound(AudioType.HotStreak_Coin);
        }
        Refresh();
        Bump();
    }
}
