namespace Zimoweave;

/// <summary>
/// A pack in the barter corner, with what it promises and its price. After a purchase it shows when the next one can be
/// had.
/// </summary>
public sealed class BarterItem : Box
{
    private const float FlipSeconds = .23f;
    private readonly BarterCornerItemData data;
    private readonly PopupBase parentPopup;
    private readonly Node buttonSlot = new() { Width = 300, Height = 130 };
    private readonly Node front, info;
    private readonly RoundButton infoButton, backButton;
    private Node? fader;
    private Countdown? cooldown;

    private static JigsawEventController Jigsaw => EventsManager.Get<JigsawEventController>();
    private static AdFreeJigsawPack? VideoAd => AdsController.Instance.GetAdPlacement<AdFreeJigsawPack>();

    public static bool IsOffered(BarterCornerItemData item) => Jigsaw.EventData!.packs.ContainsKey(item.consumable);

    public BarterItem(BarterCornerItemData data, PopupBase parentPopup)
    {
        this.data = data;
        this.parentPopup = parentPopup;
        Name = $"{data.consumable}";
        Width = Length.Fill;
        Height = 188;
        Radius = 52;
        Fill = Palette.Paper;
        Padding = new(22, 0, 24, 0);
        Layout = Layout.Row(18);
        var pack = Jigsaw.EventData!.packs[data.consumable];
        string textKey = data.consumable switch
        {
            Consumable.jigsaw_pack_rare => "rare", Consumable.jigsaw_pack_epic => "epic", _ => "common",
        };
        infoButton = new InfoButton(DisplayPackInfo, 70) { Name = "info" };
        backButton = new RoundButton("cross-mark", DisplayPackInfo, 70) { Name = "back", Active = false };
        foreach (var button in (RoundButton[])[infoButton, backButton])
        {
            button.Anchor = Place.BottomRight;
            button.Offset = new(8, 4);
        }
        Children =
        [
            new Icon(GameConstants.GetIconFor(data.consumable), 158) { Children = [infoButton, backButton] },
            front = new Node
            {
                Width = Length.Fill, Layout = Layout.Column(2), Children =
                [
                    new Label(Text.LiveOps(textKey)) { FontSize = 52, Weight = 800, Width = Length.Fill, MaxLines = 2 },
                    .. When(pack.newPieces > 0,
                        () => new Label(GetGuarantee(pack.newPieces, "min_new", "NUMBER1"))
                            { FontSize = 40, Colour = Palette.Soft, Width = Length.Fill, MaxLines = 2 }),
                ],
            },
            buttonSlot, info = MakeInfo(pack),
        ];
    }

    /// <summary>
    /// Returns the back of the item. It tells how many pieces the pack holds, how many of them are certain to be new,
    /// and how likely a golden one is.
    /// </summary>
    private static Node MakeInfo(PackConfig pack)
    {
        int golden = pack.goldenPieceChance;
        return new Node
        {
            Width = Length.Fill, Active = false, Layout = Layout.Row(16), Children =
            [
                new Node
                {
                    Width = Length.Fill, Layout = Layout.Column(2), Children =
                    [
                        MakeLine(Text.LiveOps("barter_info_string_1", ("NUMBER1", pack.Pieces))),
                        .. When(pack.newPieces > 0,
                            () => MakeLine(GetGuarantee(pack.newPieces, "barter_info_string_2", "NUMBER2"))),
                        .. When(golden > 0, () => new Label(Text.LiveOps("barter_info_string_3", ("NUMBER3", golden)))
                            { FontSize = 32, Width = Length.Fill, MaxLines = 2, Colour = Palette.Soft }),
                    ],
                },
                new Node
                {
                    Layout = Layout.Column(10), Children =
                    [
                        .. When(pack.randomPieces > 0, () => MakeChanceBox("puzzle-piece", 100 - golden)),
                        .. When(golden > 0, () => MakeChanceBox("star", golden)),
                    ],
                },
            ],
        };

        static Label MakeLine(string text) => new(text) { FontSize = 38, Width = Length.Fill };
    }

    /// <summary>
    /// Returns what is certain about a pack or bundle: how many new pieces it holds, or that it completes the picture
    /// if fewer are missing.
    /// </summary>
    /// <param name="key">The text that names the number of new pieces.</param>
    internal static string GetGuarantee(int newPieces, string key, string numberName) =>
        newPieces < Jigsaw.MissingPieces ? Text.LiveOps(key, (numberName, newPieces))
            : Text.LiveOps("jigsaw_barter_bundle_complete");

    private static Box MakeChanceBox(string icon, int percent) => new()
    {
        Width = 176, Height = 70, Radius = 35, Fill = Palette.Mist, Layout = Layout.Row(8),
        Children = [new Icon(icon, 50), new Label($"{percent}%") { FontSize = 42, Weight = 800 }],
    };

    /// <summary>
    /// Turns the item over to its back, or to its front again. While the back is seen, everything else is dark.
    /// </summary>
    private void DisplayPackInfo()
    {
        bool showsInfo = !info.Active;
        info.Active = showsInfo;
        backButton.Active = showsInfo;
        front.Active = !showsInfo;
        buttonSlot.Active = !showsInfo;
        infoButton.Active = !showsInfo;
        foreach (var node in (Node[])(showsInfo ? [info] : [front, buttonSlot]))
            node.Tween(FlipSeconds, t => node.Scale = .7f + .3f * t, Ease.Back(2));
        if (showsInfo) OverlayOrder = ScreenLayers.Tooltip;
        else Tween(FlipSeconds, t => { if (t >= 1 && !info.Active) OverlayOrder = 0; });  // when the dark has gone
        fader ??= parentPopup.Add(new Box
        {
            Size = Length.Fill, Fill = Palette.Veil, OverlayOrder = ScreenLayers.FlyingItem,
            Opacity = 0, Children = [new TapAnywhere(DisplayPackInfo)],
        });
        fader.Touchable = showsInfo;
        fader.FadeTo(showsInfo ? 1 : 0, FlipSeconds);
    }

    protected override void OnShow() => SetupButton();

    private void SetupButton()
    {
        cooldown?.End();
        var availableTime = Jigsaw.GetAvailableTime(data);
        if (availableTime > Player.GetServerTime()) SetupTimer(availableTime);
        else buttonSlot.ReplaceChildren(data.watchAdd ? MakeVideoAdButton() : MakeBuyButton());
    }

    private void SetupTimer(DateTime availableTime)
    {
        var label = new Label { FontSize = 46, Weight = 800 };
        buttonSlot.ReplaceChildren(new TimePill(label));
        cooldown = CountDownTo(availableTime, SetupButton, timeLeft => label.Text = Util.TimeSpanToString(timeLeft),
            Player.GetServerTime);
    }

    private PriceButton MakeBuyButton() => new("", data.coinPrice, Buy)
    {
        Name = "buy", Width = 280, Height = 130, Radius = 54, Padding = new(16, 0, 16, 16),
    };

    private AdButton MakeVideoAdButton() =>
        new(VideoAd, $"barter_shop_jigsaw_pack_{data.consumable}", WatchAdSuccess, SetupButton)
    {
        Name = "watch", StaysVisible = true, Width = 280, Height = 130, Radius = 54, buttonText = { Active = false },
    };

    private void Buy()
    {
        if (Player.Currencies.Get(Consumable.Coin) < data.coinPrice) ShopVisit.Open();
        else if (Jigsaw.BuyPack(data))
            WalletFlights.Instance.Spend(Consumable.Coin, buttonSlot.Find<BigButton>()!,
                () => ShowPack(Text.Shop("purchase_completed")));
    }

    /// <summary>Called when the player may have the pack for a video.</summary>
    private void WatchAdSuccess()
    {
        Jigsaw.GivePackForVideo(data.consumable);
        ShowPack();
    }

    /// <summary>
    /// Shows the pack that the player has got, and closes the barter corner. The player then opens the pack on the
    /// table.
    /// </summary>
    /// <param name="heading">The heading of the popup; null for a gift.</param>
    private void ShowPack(string? heading = null)
    {
        if (parentPopup.Ended && Jigsaw.IsInProgress) return;  // the player is at the table already
        PopupManager.Instance.ShowPopupLaterImmediately(PopupType.Reward,
            new RewardParam([new Reward(data.consumable, 1)]) { titleText = heading });
        parentPopup.Close();
    }
}
