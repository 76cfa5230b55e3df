namespace Zimoweave;

/// <summary>
/// Shows the player's energy and the time until the next point comes back. A tap opens the popup with ways to get more.
/// In a level the indicator is seen only over popups that offer another try.
/// </summary>
public sealed class EnergyUiIndicator : ZimoButton
{
    private readonly Icon icon = new("high-voltage", 92)
    {
        IgnoresLayout = true, Anchor = Place.Left, Offset = new(-4, -2),
    };
    private readonly Label energyIndicator = new() { FontSize = 46, Weight = 800, Width = Length.Fill };
    private readonly GenericProgressBar energyBar = new() { Height = 26, Colour = Palette.Sun };
    private readonly PlusButton moreEnergyButton = new(OpenFreeEnergyPopup);
    /// <summary>A badge on the plus button, shown while the player can get energy for a video.</summary>
    private readonly Box adBadge = new()
    {
        Size = 64, Radius = 32, Fill = Palette.Paper, Shadow = 10, IgnoresLayout = true,
        Anchor = Place.BottomRight, Pivot = Place.Center, Offset = new(-4, 8),
        Children = [new Icon("clapper-board", 50)],
    };
    /// <summary>The time until the next point of energy comes back.</summary>
    private readonly Label energyCounterText = new() { FontSize = 32, Weight = 800, Colour = Palette.Soft };
    private readonly Box energyCounter;
    /// <summary>
    /// The energy on display (-1 before it is shown for the first time), and a payment that is shown before it is
    /// booked.
    /// </summary>
    private int shownEnergy = -1, pendingPayment;
    private PopupType frontPopup;
    private float sideOffset;
    private Tween? slideTween;
    private Countdown? nextPointCountdown;

    /// <summary>Raised when energy has come back over time.</summary>
    public static Signal UpdateEnergyUi => Events<EnergyUiIndicator>.Get<Signal>();

    private static CurrenciesSave Wallet => Player.Currencies;
    private static int Maximum => ConfigVariables.GetMaximumCurrency(Consumable.Energy);

    private static bool IsJustPaused =>
        PopupManager.Instance.TypeInFront == PopupType.GamePause && !Game.IsLevelLost;

    public UiPopupInteraction PopupInteraction { get; private set; } = null!;
    /// <summary>
    /// The coin counter to the right. In a wide window this indicator moves into its place while the coins are hidden,
    /// so that there is no gap.
    /// </summary>
    public CoinsUiIndicator? Coins { private get; init; }

    public EnergyUiIndicator()
    {
        Width = 300;
        this.MakePill(96);
        Padding = new(84, 0, 14, 0);
        Layout = Layout.Row(10);
        AnimatesLayout = true;
        Children =
        [
            energyCounter = new Box
            {
                IgnoresLayout = true, Anchor = Place.Bottom, Pivot = Place.Top, Offset = new(8, -8),
                Height = 44, Radius = 22, Padding = (18, 0), Fill = Palette.Mist, Children = [energyCounterText],
            },
            icon,
            new Node { Width = Length.Fill, Layout = Layout.Column(2), Children = [energyIndicator, energyBar] },
            moreEnergyButton,
        ];
        moreEnergyButton.Add(adBadge);
        SetOnClickEvent(() => { if (moreEnergyButton.Active) OpenFreeEnergyPopup(); });
    }

    protected override bool IsClickable =>
        base.IsClickable && moreEnergyButton.Active && !ScreenTutorial.IsShowing;

    protected override void OnEnter()
    {
        PopupInteraction = new UiPopupInteraction(this, onlyOverPopups: !GameManager.IsOnMap, away: -640, exeptions:
        [
            PopupType.LevelPlay, PopupType.NoEnergy, PopupType.LevelFailedConfirm, PopupType.GamePause,
            PopupType.Reward, PopupType.ShowQuests, PopupType.DailyPrize, PopupType.LavaEventReward,
            PopupType.InGameMessages,
        ])
        {
            ShouldStayHidden = () => Game.IsEnergyOnHold || IsJustPaused,
        };
        Listen(ArrivingRewards.Landed, reward => { if (reward == Consumable.Energy) OnEnergyLanded(); });
        Listen(UpdateEnergyUi, Refresh);
        Listen(PopupManager.OnPopupFocusChanged, (type, getsFocus, _) =>
        {
            if (!getsFocus) return;
            frontPopup = type;
            Refresh();
        });
        WalletFlights.Instance.SetCounter(Consumable.Energy, icon);
    }

    protected override void OnShow() => Refresh();

    protected override void Update(float delta)
    {
        if (shownEnergy != VisibleEnergy) Refresh();
        bool isAlone = App.Current.IsWide() && Coins is { PopupInteraction.IsShown: false } && PopupInteraction.IsShown;
        float to = isAlone ? Coins!.Width.Value + 14 : 0, from = Translation.X;
        if (to == sideOffset) return;
        sideOffset = to;
        slideTween?.End();
        slideTween = Tween(.25f, t => Translation = Translation with { X = from + (to - from) * t });
    }

    /// <summary>
    /// The player's energy, without rewards that are still flying to this counter, and without a payment that is shown
    /// before it is booked.
    /// </summary>
    private int VisibleEnergy =>
        Math.Max(0, Wallet.Get(Consumable.Energy) - pendingPayment - ArrivingRewards.HiddenAmountOf(Consumable.Energy));

    /// <summary>Shows energy that has arrived; the last point makes a sound.</summary>
    private void OnEnergyLanded()
    {
        Refresh();
        if (ArrivingRewards.HiddenAmountOf(Consumable.Energy) == 0)
            AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_Bubble_Tile_Land);
    }

    /// <summary>
    /// Shows a payment that is booked only later: the indicator comes over the popup in front, with the energy that
    /// will be left, until that popup has closed.
    /// </summary>
    public Steps ShowPayment(int energy)
    {
        var payingPopup = frontPopup;
        OverlayOrder = ScreenLayers.Counter;
        PopupInteraction.ShowMe();
        yield return Wait.Seconds(.25f);
        pendingPayment = energy;
        Refresh();
        Start(ClearPayment());

        Steps ClearPayment()
        {
            yield return Wait.Until(() => frontPopup != payingPopup);
            yield return Wait.Seconds(.25f);  // by then the next screen has hidden the indicator
            pendingPayment = 0;
            Refresh();
        }
    }

    /// <summary>Shows the current energy, and does so again when the next point comes back.</summary>
    private void Refresh()
    {
        nextPointCountdown?.End();
        if (Game.IsEnergyOnHold) PopupInteraction.HideMe();
        int energy = Wallet.EnergyLevel;
        ShowEnergy(VisibleEnergy);
        energyCounter.Active = !Game.IsEnergyOnHold && energy < Maximum;
        if (energyCounter.Active)
        {
            // In UTC: otherwise the countdown would take an hour longer when summer time ends.
            var nextPoint = Util.DateUtcNow.AddSeconds(Wallet.GetTimeUntilEnergy(energy + 1));
            nextPointCountdown = CountDownTo(nextPoint, Refresh,
                timeLeft => energyCounterText.Text = $"{timeLeft:mm\\:ss}", () => Util.DateUtcNow);
        }
        adBadge.Active = AdsController.Instance.GetAdPlacement<AdFreeEnergy>()?.IsReady == true;
        // The plus button is missing over popups that offer more energy themselves, or show a gift.
        moreEnergyButton.Active = energyCounter.Active && GameManager.IsOnMap
            && frontPopup is not (PopupType.NoEnergy or PopupType.Reward or PopupType.InGameMessages);
        Padding = Padding with { Right = moreEnergyButton.Active ? 14 : 34 };
    }

    private void ShowEnergy(int energy)
    {
        string text = $"{energy}/{Maximum}";  // the season pass raises the maximum
        if (text == energyIndicator.Text) return;
        float fraction = energy / (float)Maximum;
        if (shownEnergy < 0) energyBar.SetProgres(fraction);
        else energyBar.ShiftProgress(fraction);
        if (energy > shownEnergy && shownEnergy >= 0) icon.Pulse(.3f, growth: .25f);
        shownEnergy = energy;
        energyIndicator.Text = text;
    }

    private static void OpenFreeEnergyPopup()
    {
        if (!PopupManager.Instance.IsPopupOpened(PopupType.Shop) && !ScreenTutorial.IsShowing)
            PopupManager.Instance.ShowPopupNow(PopupType.NoEnergy);
    }
}
