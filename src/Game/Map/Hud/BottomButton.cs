namespace Zimoweave;

/// <summary>
/// Opens one of the main screens, and stands out while it is open. The one without a screen leads back to the map.
/// </summary>
public sealed class BottomButton : RoundButton
{
    /// <summary>A main screen has opened or closed.</summary>
    public static Signal<PopupType, bool> OnPopupOpened => Events<BottomButton>.Get<Signal<PopupType, bool>>();
    public static Signal<PopupType> BottomButtonClicked => Events<BottomButton>.Get<Signal<PopupType>>();

    /// <summary>With this the screens hear that they were opened here.</summary>
    public const string FromHere = "bottom_bar";

    private static readonly Fill pressedState = new(Palette.Cream, Palette.Sun);

    private readonly PopupType typeToOpen;
    private bool active;

    public BottomButton(PopupType typeToOpen, string icon) : base(icon, size: 136)
    {
        this.typeToOpen = typeToOpen;
        SetOnClickEvent(Click);
        Dress(SkinableResourceProvider.Icon(icon));
    }

    /// <summary>In every season it is known by the same icon; what the season has for it leans on that.</summary>
    private void Dress(string ornament)
    {
        if (ornament != Icon.Picture)
            Icon.Add(new Icon(ornament, 50) { Loose = true, Anchor = Place.BottomRight, Offset = new(12, 10) });
    }

    private static int Level => Game.currentLevel;

    /// <summary>The level after which the screen opens; 0 for those that are always open.</summary>
    private int UnlockLevel => typeToOpen switch
    {
        PopupType.ShowQuests => GameConstants.unlockLevelDailyQuest,
        PopupType.Chapters => GameConstants.unlockLevelChaptersMap,
        PopupType.ShowLeaderboards => ConfigVariables.WeeklyLeaderboardUnlockLevel,
        _ => 0,
    };

    /// <summary>What may wait behind it.</summary>
    private AttentionIndicatorType? Sign => typeToOpen switch
    {
        PopupType.ShowQuests => AttentionIndicatorType.Quests,
        PopupType.DailyPrize => AttentionIndicatorType.DailyPrize,
        PopupType.Shop => AttentionIndicatorType.ShopIndicator,
        _ => null,
    };

    public bool IsLocked => Level < UnlockLevel;
    /// <summary>Another device may have had what is to be had there.</summary>
    private bool HasPrizes => typeToOpen is not (PopupType.Shop or PopupType.Chapters);

    private string GetLockText() =>
        UnlockLevel >= 1 ? Text.Misc("unlocks_at_level_number", ("NUMBER", UnlockLevel + 1))
            : Text.Misc("unlocks_soon");

    protected override void OnEnter()
    {
        Listen(OnPopupOpened, (type, entered) =>
        {
            if (type == typeToOpen && type != PopupType.None) Activate(entered);
        });
        Icon.Opacity = IsLocked ? .35f : 1;
        if (IsLocked) Add(new Icon("locked", 56) { Anchor = Place.BottomRight, Offset = new(4, 4) });
        if (Sign is { } sign) Add(new AttentionIndicator(sign));
        if (typeToOpen == PopupType.ShowLeaderboards && !IsLocked)
        {
            Add(new RailTag(new TimeLeft(EventsManager.Get<WeeklyLeaderboardController>())));
            Add(new RankChange());
        }
        if (typeToOpen == PopupType.None) Activate(true);
    }

    /// <summary>The way back to the map is the one that stands out while no popup is open.</summary>
    protected override void Update(float delta)
    {
        if (typeToOpen == PopupType.None && active == PopupManager.Instance.IsAnyPopupOpened()) Activate(!active);
    }

    private void Activate(bool on)
    {
        if (active == on) return;
        active = on;
        Fill = on ? pressedState : Palette.Glass;
        float from = Icon.Shift.Y, to = on ? -16 : 0;
        Tween(.2f, t =>
        {
            Icon.Shift = new(0, from + (to - from) * t);
            Icon.Scale = on ? 1 + .18f * t : 1.18f - .18f * t;
        }, Ease.Settle);
    }

    protected override bool AnswersClicks => base.AnswersClicks && !active && !ScreenLesson.IsOn;

    /// <summary>What else on the map leads to a screen answers as its button does.</summary>
    public static void Tap(PopupType screen) => App.Current.Root.All<BottomButton>()
        .FirstOrDefault(door => door.typeToOpen == screen && door.Interactable)?.OnTap?.Invoke();

    /// <summary>The screen comes when the one before it has gone; of several that are asked for, the last.</summary>
    private void Click()
    {
        if (ScreenLesson.IsOn) return;
        if (IsLocked)
        {
            Interactable = false;
            ToolTipBubble.ShowToolTip(GetLockText(), ToScreen(new(Extent.X / 2, 0)), () => Interactable = true);
            return;
        }
        if (active) return;
        var popups = PopupManager.Instance;
        popups.popupStack.popupList.RemoveAll(one => one is { state: PopupState.INACTIVE, param: FromHere });
        if (typeToOpen != PopupType.None) Game.WithNews(() => popups.ShowPopupLater(Screen, FromHere), HasPrizes);
        BottomButtonClicked.Raise(typeToOpen);
    }

    /// <summary>Who has no points yet is invited.</summary>
    private PopupType Screen =>
        typeToOpen == PopupType.ShowLeaderboards && !WeeklyLeaderboardController.IsPlayerInLeaderboard
            ? PopupType.ShowLeaderboardsStart : typeToOpen;
}
