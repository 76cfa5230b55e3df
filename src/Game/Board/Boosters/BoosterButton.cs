namespace Zimoweave;

/// <summary>
/// A button of the booster bar. It shows how many uses the player has, or a lock until the booster is available.
/// </summary>
public sealed class BoosterButton : RoundButton
{
    private readonly Color normalShadowColour;
    private readonly Badge amountBadge = new("") { Anchor = new(.86f, .86f), Pivot = Place.Center };
    private readonly Badge freeBadge = new(Text.Misc("free"), Palette.Leaf) { Anchor = Place.Top, Offset = new(0, 2) };
    /// <summary>True while the button is selected, and then until the darkness has faded out.</summary>
    private bool isLit;

    public Consumable boosterType { get; }
    public bool IsSelected { get; private set; }
    public bool IsLocked => !Player.IsBoosterUnlocked(boosterType);
    public int AmountOwned => Player.Currencies.Get(boosterType);

    public BoosterButton(Consumable booster, Action<Consumable> onClick)
        : base(GameConstants.GetIconFor(booster), size: 152)
    {
        boosterType = booster;
        Name = booster.ToString();
        normalShadowColour = ShadowColour;
        Add(amountBadge);
        Add(freeBadge);
        Add(new KeyCap(Key.Digit1 + Array.IndexOf(TileManager.Boosters, booster))
        {
            Anchor = Place.Left, Pivot = Place.Center,
        });
        Add(new TutorialObject(booster switch
        {
            Consumable.BoosterShovel => TutorialSceneObjectId.BoosterShovelBtn,
            Consumable.BoosterRocket => TutorialSceneObjectId.BoosterRocketsBtn,
            _ => TutorialSceneObjectId.BoosterPaintBtn,
        }));
        SetOnClickEvent(() =>
        {
            if (IsLocked) ShowUnlockLevel();
            else onClick(booster);
        });
    }

    private void ShowUnlockLevel()
    {
        IsEnabled = false;
        // In a column, a tip that begins above this button would hide the next one.
        bool isInColumn = Parent!.Layout != BoosterMenuUi.RowLayout;
        ToolTipBubble.ShowToolTip(Text.Misc("unlocks_at_level_number", ("NUMBER", UnlockLevel)),
            new(Center.X, isInColumn ? Center.Y : Bounds.Top), () => IsEnabled = true);
    }

    private int UnlockLevel => boosterType switch
    {
        Consumable.BoosterShovel => ConfigVariables.OnboardingShovelUnlock,
        Consumable.BoosterRocket => ConfigVariables.OnboardingRocketUnlock,
        _ => ConfigVariables.OnboardingRollerUnlock,
    };

    protected override void OnEnter()
    {
        RefreshAmount();
        Listen(PopupManager.OnPopupFocusChanged, (_, _, _) => { if (isLit) UpdateOverlayOrder(); });
        Listen(GameManager.OnPause, _ => { if (isLit) UpdateOverlayOrder(); });
    }

    public void RefreshAmount()
    {
        Icon.IconName = IsLocked ? "locked" : GameConstants.GetIconFor(boosterType);
        Icon.Opacity = IsLocked ? .55f : 1;
        amountBadge.Active = !IsLocked;
        int freeUses = GetFreeUses();
        bool hasFreeUses = !IsLocked && freeUses > 0;
        freeBadge.Active = hasFreeUses;
        amountBadge.Text = hasFreeUses ? $"{freeUses}" : AmountText;
        amountBadge.Colour = hasFreeUses || AmountOwned == 0 ? Palette.Leaf : Palette.Coral;
        bool isCentred = amountBadge.Text.Length > 2;  // a price or a word
        amountBadge.Anchor = isCentred ? new(.5f, .95f) : new(.86f, .86f);
    }

    /// <summary>
    /// Returns the number of free uses for the badge. The tutorial's free use isn't counted: the button says "free"
    /// instead.
    /// </summary>
    private int GetFreeUses()
    {
        if (Game.HasBoosterEffect(boosterType)) return BoosterEffect.UsesLeftOf(boosterType);
        if (Game.IsTaughtByTutorial(boosterType)) return 0;
        return EventsManager.ZimoClubController.UsesLeft(boosterType);
    }

    private string AmountText
    {
        get
        {
            if (Game.IsFreeBooster(boosterType)) return Text.Misc("free");
            return AmountOwned > 0 ? AmountOwned.ToString() : OfferText;
        }
    }

    /// <summary>
    /// The text for players who have none left: the price where coins buy a single use, "Add" if the coins don't
    /// suffice, or a plus sign.
    /// </summary>
    private string OfferText
    {
        get
        {
            if (!ConfigVariables.IsContextualBoosterOfferEnabled || Game.IsPlayingTutorial || Game.gameEndInProgress)
                return "+";
            if (!Game.CanBuyWithCoins(boosterType)) return Text.Misc("add");
            return "<icon=coin>" + Numbers.Format(Game.GetBoosterTypeToCoinPriceConversion(boosterType));
        }
    }

    /// <summary>Shows the booster as selected: larger, and glowing above the darkened screen.</summary>
    public void SetSelected(bool isSelected)
    {
        IsSelected = isSelected;
        Shadow = isSelected ? 90 : 16;
        ShadowDrop = isSelected ? 0 : -1;
        ShadowColour = isSelected ? Palette.Sun : normalShadowColour;
        Repaint();
        float from = Scale, to = isSelected ? 1.15f : 1;
        Tween(.25f, t => Scale = from + (to - from) * t, Ease.OutBack);
        isLit |= isSelected;
        UpdateOverlayOrder();
        if (!isSelected && isLit) Tween(InGameUiBlocker.FadeTime, t => { if (t >= 1) LeaveLight(); });
    }

    /// <summary>Puts the button beneath the darkness, unless it is selected.</summary>
    public void LeaveLight()
    {
        isLit = IsSelected;
        UpdateOverlayOrder();
    }

    /// <summary>
    /// Draws the lit button above the darkened screen, but never above a popup (one opens when a level's time is
    /// up) or the options menu. In a duel that menu, too, lies above the darkened screen.
    /// </summary>
    private void UpdateOverlayOrder()
    {
        bool isLifted = isLit && !Game.isIngameOptionsShowing && !PopupManager.Instance.IsAnyPopupOpened();
        OverlayOrder = isLifted ? ScreenLayers.Counter : 0;
    }
}
