namespace Zimoweave;

/// <summary>
/// A button of the bottom bar. Opens one of the main screens, and is highlighted while that screen is open. The button
/// without a screen leads back to the map.
/// </summary>
public sealed class BottomButton : RoundButton
{
    /// <summary>Raised when a main screen has opened (true) or closed (false).</summary>
    public static Signal<PopupType, bool> OnPopupOpened => Events<BottomButton>.Get<Signal<PopupType, bool>>();
    public static Signal<PopupType> BottomButtonClicked => Events<BottomButton>.Get<Signal<PopupType>>();

    /// <summary>The parameter that tells a screen that it was opened from the bottom bar.</summary>
    public const string FromBar = "bottom_bar";

    /// <summary>The colour of the button while its screen is open.</summary>
    private static readonly Fill pressedState = new(Palette.Cream, Palette.Sun);

    private readonly PopupType typeToOpen;
    /// <summary>True while the button is drawn as pressed, because its screen is open.</summary>
    private bool active;

    public BottomButton(PopupType typeToOpen, string icon) : base(icon, size: 136)
    {
        this.typeToOpen = typeToOpen;
        SetOnClickEvent(Click);
        AddOrnament(SkinableResourceProvider.Icon(icon));
    }

    /// <summary>
    /// Adds the season's icon as a small ornament. The button keeps its own icon, so that players recognise it in every
    /// season.
    /// </summary>
    private void AddOrnament(string ornament)
    {
        if (ornament != Icon.IconName)
            Icon.Add(new Icon(ornament, 50) { IgnoresLayout = true, Anchor = Place.BottomRight, Offset = new(12, 10) });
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

    /// <summary>The kind of attention mark that the button can show.</summary>
    private AttentionIndicatorType? IndicatorType => typeToOpen switch
    {
        PopupType.ShowQuests => AttentionIndicatorType.Quests,
        PopupType.DailyPrize => AttentionIndicatorType.DailyPrize,
        PopupType.Shop => AttentionIndicatorType.ShopIndicator,
        _ => null,
    };

    public bool IsLocked => Level < UnlockLevel;
    /// <summary>
    /// True if something can be claimed on the screen. Then the server is asked first, because the player may already
    /// have claimed it on another device.
    /// </summary>
    private bool HasPrizes => typeToOpen is not (PopupType.Shop or PopupType.Chapters);

    private string GetLockText() =>
        UnlockLevel >= 1 ? Text.Misc("unlocks_at_level_number", ("NUMBER", UnlockLevel + 1))
            : Text.Misc("unlocks_soon");

    protected override void OnEnter()
    {
        Listen(OnPopupOpened, (type, isOpen) =>
        {
            if (type == typeToOpen && type != PopupType.None) SetHighlighted(isOpen);
        });
        Icon.Opacity = IsLocked ? .35f : 1;
        if (IsLocked) Add(new Icon("locked", 56) { Anchor = Place.BottomRight, Offset = new(4, 4) });
        if (IndicatorType is { } indicator) Add(new AttentionIndicator(indicator));
        if (typeToOpen == PopupType.ShowLeaderboards && !IsLocked)
        {
            Add(new EventButtonTag(new TimeLeft(EventsManager.Get<WeeklyLeaderboardController>())));
            Add(new RankChangeBadge());
        }
        if (typeToOpen == PopupType.None) SetHighlighted(true);
    }

    /// <summary>Highlights the button that leads back to the map while no popup is open.</summary>
    protected override void Update(float delta)
    {
        if (typeToOpen == PopupType.None) SetHighlighted(!PopupManager.Instance.IsAnyPopupOpened());
    }

    private void SetHighlighted(bool shouldHighlight)
    {
        if (active == shouldHighlight) return;
        active = shouldHighlight;
        Fill = shouldHighlight ? pressedState : Palette.Glass;
        float from = Icon.Translation.Y, to = shouldHighlight ? -16 : 0;
        Tween(.2f, t =>
        {
            Icon.Translation = new(0, from + (to - from) * t);
            Icon.Scale = shouldHighlight ? 1 + .18f * t : 1.18f - .18f * t;
        }, Ease.OutBack);
    }

    protected override bool IsClickable => base.IsClickable && !active && !ScreenTutorial.IsShowing;

    /// <summary>
    /// Presses the button of a screen. Other things on the map that lead to the same screen call this.
    /// </summary>
    public static void PressButton(PopupType screen) => App.Current.Root.All<BottomButton>()
        .FirstOrDefault(button => button.typeToOpen == screen && button.IsEnabled)?.OnTap?.Invoke();

    /// <summary>
    /// Opens the screen as soon as the current one has closed. If several buttons are clicked meanwhile, the last one
    /// counts.
    /// </summary>
    private void Click()
    {
        if (ScreenTutorial.IsShowing) return;
        if (IsLocked)
        {
            IsEnabled = false;
            ToolTipBubble.ShowToolTip(GetLockText(), ToScreen(new(ActualSize.X / 2, 0)), () => IsEnabled = true);
            return;
        }
        if (active) return;
        var popups = PopupManager.Instance;
        popups.popupStack.popupList.RemoveAll(element => element is { state: PopupState.INACTIVE, param: FromBar });
        if (typeToOpen != PopupType.None)
            PendingActions.Instance.RunWhenSynced(() => popups.ShowPopupLater(Screen, FromBar), HasPrizes);
        BottomButtonClicked.Raise(typeToOpen);
    }

    /// <summary>
    /// The screen to open. Players without points in the weekly leaderboard get an invitation instead.
    /// </summary>
    private PopupType Screen =>
        typeToOpen == PopupType.ShowLeaderboards && !WeeklyLeaderboardController.IsPlayerInLeaderboard
            ? PopupType.ShowLeaderboardsStart : typeToOpen;
}
