namespace Zimoweave;

/// <summary>The player's coins. Won ones fly to it, spent ones from it; the plus opens the shop.</summary>
public sealed class CoinsUiIndicator : Counter
{
    /// <summary>Over these the shop is open already, has a door of its own, or would cut a gift short.</summary>
    private static readonly PopupType[] withoutDoor =
    [
        PopupType.Shop, PopupType.Reward, PopupType.PlayNextLevel, PopupType.LevelFailedNew,
        PopupType.LevelFailedConfirm, PopupType.BeeFailed, PopupType.ZimodokuLevelFailed, PopupType.BuyBoosterInGame,
        PopupType.InGameMessages,
    ];

    private static int Coins => Player.Currencies.Get(Consumable.Coin);

    private static bool InLevel =>
        ZimoSceneManager.Instance.GetActiveScene()
            is Scenes.GameScene or Scenes.GameSceneZimodoku or Scenes.GameSceneZimoClash;

    /// <summary>
    /// In a level coins are seen only where they can be spent: for boosters, or over the popups at its end.
    /// </summary>
    private static bool IsHidden => InLevel && !(ConfigVariables.IsContextualBoosterOfferEnabled &&
        !ZimoSceneManager.Instance.IsActiveScene(Scenes.GameSceneZimoClash) &&
        Game.currentLevel >= ConfigVariables.OnboardingShovelUnlock);

    /// <summary>A lesson comes first, unless a popup wants to show them.</summary>
    private static bool WaitForLesson => InLevel && (Game.IsTutorial || Game.IsIngameTutorial) &&
        PopupManager.Instance.TypeInFront == PopupType.None;

    private readonly PlusButton coinButton = new(OpenShop);
    private readonly Purse purse = new();
    private int told;
    private float rang;

    public UiPopupInteraction PopupInteraction { get; private set; } = null!;

    public CoinsUiIndicator() : base("coin", Coins)
    {
        (Loose, Anchor, Offset) = (IsHidden, Place.Right, new(IsHidden ? -36 : 0, 0));       // over the gear
        Add(coinButton);
        Add(purse);
        ShowDoor(PopupType.None);
    }

    private void ShowDoor(PopupType front)
    {
        purse.Show(front == PopupType.Shop ? PurchaseController.Instance.Funds : null);
        coinButton.Active = !withoutDoor.Contains(front);
        Padding = new(8, 0, coinButton.Active ? 14 : 34, 0);
    }

    protected override void OnEnter()
    {
        PopupInteraction = new UiPopupInteraction(this, hidden: IsHidden, away: -640, exeptions:
        [
            PopupType.PlayNextLevel, PopupType.LevelFailed, PopupType.LevelFailedNew, PopupType.LevelFailedConfirm,
            PopupType.BeeFailed, PopupType.NoEnergy, PopupType.Shop, PopupType.Reward, PopupType.BuyBoosterInGame,
            PopupType.TimeIsUp, PopupType.ShowQuests, PopupType.DailyPrize, PopupType.LavaEventReward,
            PopupType.RavudadeLastChance, PopupType.RavudadeRename, PopupType.RavudadeSpeedUpConfirmation,
            PopupType.JigsawBarterCorner, PopupType.ZimodokuLevelFailed, PopupType.ZimoClashLoseStreak,
            PopupType.ContextualOffer, PopupType.InGameMessages, PopupType.AdventCalendarBuyout,
        ])
        {
            ShouldStayHidden = () => WaitForLesson,
        };
        if (WaitForLesson) PopupInteraction.HideMe();
        Listen(TileManager.OnIngameTutorialFinished, () => { if (!IsHidden) PopupInteraction.ShowMe(); });
        Listen(PopupInteraction.OnFocusChangedAction, Refresh);
        Listen(HeldBack.Landed, what => { if (what == Consumable.Coin) Land(); });
        Listen(PopupManager.OnPopupFocusChanged, (type, isIn, _) => { if (isIn) ShowDoor(type); });
        Flights.Instance.SetPlace(Consumable.Coin, Icon);
    }

    protected override void OnShow() => Refresh();

    /// <summary>The map's bar has no room for more: before six digits the coin draws itself in.</summary>
    protected override void Show(double value)
    {
        base.Show(value);
        bool isLong = value >= 100_000;
        (Width, Layout) = (338, Layout.Row(isLong ? 4 : 12));
        Icon.Width = Icon.Height = isLong ? 72 : 86;
    }

    private static void OpenShop()
    {
        if (!(InLevel && Game.levelStats.passed) && !ScreenLesson.IsOn) ShopDoor.Open();
    }

    /// <summary>What has been seen of the player's coins.</summary>
    private static int Seen => Math.Max(0, Coins - HeldBack.Of(Consumable.Coin));

    private void Refresh() => Set(told = Seen);

    protected override void Update(float delta)
    {
        if (told == Seen) return;
        if (PopupInteraction.IsShown) CountTo(told = Seen);
        else Refresh();
    }

    /// <summary>Many at once ring like a few.</summary>
    private void Land()
    {
        if (App.Current.Time - rang > .07f)
        {
            rang = App.Current.Time;
            AudioManager.Instance.PlaySound(AudioType.HotStreak_Coin);
        }
        Refresh();
        Bump();
    }
}
