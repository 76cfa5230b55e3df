using Topten.RichTextKit;

namespace Zimoweave;

/// <summary>
/// The popup of the season of sweets: the jar that fills with sweets, the avatar to be won, and all events that give
/// sweets. It opens in the state that the player saw last, and then shows what has changed. A tap speeds this up.
/// </summary>
public sealed partial class SeasonalCollectionEventPopup : PopupBase
{
    /// <summary>
    /// The height of the card before it is enlarged. In a wide window it is lower, so that it can be enlarged more.
    /// </summary>
    private const float UsualHeight = 1620, HeightInWideWindow = 1330;
    private readonly Label progressText = new() { FontSize = 60, Weight = 800 };
    private readonly PopupText description = new(Text.LiveOps("seasonal_collection_event_desc_popup"))
    {
        FontSize = 42, Width = Length.Fill, Active = Season.IsInProgress,
    };
    private readonly SeasonalCollectionEvent config = Season.EventData!;
    private PopupCard? card;
    private PictureWindow picture = null!;
    private Node jarPlace = null!, avatarDisplay = null!;
    private SweetJar jar = null!;
    private SeasonalCollectionEventList list = null!;
    private Portrait rewardAvatarImage = null!;
    private Icon rewardClaimedMarker = null!;
    private Node? doubleOffer;

    private static SeasonalCollectionEventController Season => EventsManager.Get<SeasonalCollectionEventController>();
    private static SeasonalCollectionEventPlayerData Data => Season.PlayerData;
    public override string Spec => SeasonalCollectionEventAnalytics.SeasonSpec;

    protected override Node Build()
    {
        jar = new SweetJar(config.TokensForReward);
        list = new([.. Season.GetRows().Select(row => new SeasonalCollectionEventRowUi(row, OpenSource))]);
        ShowLastSeenState();
        card = new PopupCard(Text.LiveOps("seasonal_collection_event_title"))
        {
            Width = 940, Height = UsualHeight, Padding = new(50, 124, 50, 44), CardColours = Season.CardColours,
            Children =
            [
                picture = new PictureWindow(510, new SeasonView(Season.Look),
                    jarPlace = MakeJar(), avatarDisplay = MakeAvatarDisplay()),
                description,
                new Tray { Height = Length.Fill, Padding = new(14, 14, 14, 0), Children = [list] },
                .. When(Season.ShouldShowOffer, () => doubleOffer = MakeDoubleOffer()),
                new TimeTag(new TimeLeft(Season)),
                RoundButton.Info(() => Start(ShowOver(PopupType.SeasonalCollectionEventInfo,
                    info: new("seasonal_collection_info")))),
            ],
        };
        return card;
    }

    protected override void OnArranged()
    {
        card?.Height = ActualSize.IsWide() ? HeightInWideWindow : UsualHeight;
        bool isPictureHigh = picture.Placement == PicturePosition.BesideText;
        jarPlace.Scale = isPictureHigh ? 1.45f : .86f;
        jarPlace.Offset = isPictureHigh ? new(360, -50) : new(270, -44);
        avatarDisplay.Offset = isPictureHigh ? new(-70, -700) : new(-64, 14);
    }

    /// <summary>Hides the offer and the description if the season ends while the popup is open.</summary>
    protected override void OnEnter() => Listen(Season.stateChanged, () =>
    {
        if (!Season.ShouldShowOffer) doubleOffer?.Active = false;
        description.Active = Season.IsInProgress;
    });

    private Node MakeJar() => new()
    {
        Anchor = Place.BottomLeft, Pivot = Place.Bottom, Origin = Place.Bottom, Children = [jar],
    };

    /// <summary>Returns the avatar that can be won, and the number of sweets below it.</summary>
    private Node MakeAvatarDisplay() => new()
    {
        // The width is fixed, or the avatar would move whenever the number below it grows.
        Anchor = Place.Right, Offset = new(-64, 14), Width = 300, Layout = Layout.Column(26),
        Children =
        [
            rewardAvatarImage = new Portrait(Season.RewardAvatar, Palette.Sun, 250)
            {
                Children =
                [
                    rewardClaimedMarker = new Icon("check-mark-button", 84)
                    {
                        IgnoresLayout = true, Anchor = Place.BottomRight, Active = Data.AvatarRewardShown,
                    },
                ],
            },
            new Box
            {
                Height = 92, Radius = 46, Fill = Palette.Paper, Padding = new(18, 0, 30, 0), Layout = Layout.Row(12),
                Children = [new Icon(Season.Icon, 70), progressText],
            },
        ],
    };

    private Node MakeDoubleOffer() => new Tray
    {
        Fill = Palette.Paper, Padding = new(28, 18, 18, 18), Layout = Layout.Row(12),
        Children =
        [
            new Node
            {
                Width = Length.Fill, Layout = Layout.Column(4),
                Children =
                [
                    new Label(Text.LiveOps("seasonal_collection_event_double_title"))
                    {
                        FontSize = 50, Weight = 800, Width = Length.Fill, Align = TextAlignment.Left,
                    },
                    new Label(Text.LiveOps("seasonal_collection_event_double_" + (Season.CanBuy ? "desc" : "owned")))
                    {
                        FontSize = 38, MaxLines = 0, Colour = Palette.Soft, Width = Length.Fill,
                        Align = TextAlignment.Left,
                    },
                ],
            },
            Season.CanBuy ? new BigButton(
                PurchaseController.Instance.GetDisplayPrice(SeasonalCollectionEventController.DoubleRewardsProductId),
                () => CloseAnd(() => PopupManager.Instance.ShowPopupNow(PopupType.SeasonalCollectionEventDoubleOffer,
                    popupInfo: new("seasonal_collection_double_offer"))))
                {
                    Name = "double", Tone = Tone.Green, Width = 300, Height = 130, Radius = 50,
                    Padding = new(24, 0, 24, 16), buttonText = { FontSize = 56 },
                }
                : new Icon("check-mark-button", 84),
        ],
    };

    private static RewardParam AvatarReward => new([new(Consumable.Avatar, Season.RewardAvatar)]);

    private void OpenSource(SeasonalCollectionEventRowUi row)
    {
        if (row.Row.Source.Kind.Live is not { IsOnMap: true } liveEvent) return;  // the event has ended meanwhile
        SeasonalCollectionEventAnalytics.SourceOpened(row.Row.Source);
        OpenEvent(liveEvent, () => CloseAnd(liveEvent.Open));
    }

    /// <summary>
    /// Shows the avatar right after closing, if the player has won it but hasn't seen it yet. Otherwise this popup
    /// would open by itself after each level.
    /// </summary>
    public override void Close(bool shouldDestroy)
    {
        if (shouldDestroy && Season.IsRewardPopupPending)
        {
            Season.MarkAvatarRewardShown();
            var avatar = AvatarReward;  // read now, because the season is over when the popup has gone
            whenClosed = () => PopupManager.Instance.ShowPopupNow(PopupType.Reward, avatar);
        }
        base.Close(shouldDestroy);
        if (shouldDestroy) Season.FinishIfCompleted();
    }
}
