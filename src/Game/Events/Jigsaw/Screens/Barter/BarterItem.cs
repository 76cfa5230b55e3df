namespace Zimoweave;

/// <summary>A pack, what it promises, and its price. Once taken, it tells when there is another.</summary>
public sealed class BarterItem : Box
{
    private readonly BarterCornerItemData data;
    private readonly PopupBase parentPopup;
    private readonly Node way = new() { Width = 300, Height = 130 };
    private readonly Icon image;
    private Countdown? waiting;

    private static JigsawEventController Jigsaw => EventsManager.Get<JigsawEventController>();
    private static AdFreeJigsawPack? Video => AdsController.Instance.GetAdPlacement<AdFreeJigsawPack>();

    public static bool IsOffered(BarterCornerItemData item) => Jigsaw.EventData!.packs.ContainsKey(item.consumable);

    public BarterItem(BarterCornerItemData data, PopupBase parentPopup)
    {
        (this.data, this.parentPopup, Name) = (data, parentPopup, $"{data.consumable}");
        (Width, Height, Radius, Fill) = (Length.Fill, 188, 52, Palette.Paper);
        (Padding, Layout) = (new(22, 0, 24, 0), Layout.Row(18));
        var holds = Jigsaw.EventData!.packs[data.consumable];
        string name = data.consumable switch
        {
            Consumable.jigsaw_pack_rare => "rare", Consumable.jigsaw_pack_epic => "epic", _ => "common",
        };
        string promise = holds.newPieces > 0 ? Text.LiveOps("min_new", ("NUMBER1", holds.newPieces))
            : Text.LiveOps("jigsaw_pack_pieces", ("NUMBER1", holds.Pieces));
        Children =
        [
            image = new Icon(GameConstants.GetIconFor(data.consumable), 158)
            {
                Children =
                [
                    new InfoButton(Explain, 70) { Name = "info", Anchor = Place.BottomRight, Offset = new(8, 4) },
                ],
            },
            new Node
            {
                Width = Length.Fill, Layout = Layout.Column(2), Children =
                [
                    new Label(Text.LiveOps(name)) { FontSize = 52, Weight = 800, Width = Length.Fill, Lines = 2 },
                    new Label(promise) { FontSize = 40, Color = Palette.Soft, Width = Length.Fill },
                ],
            },
            way,
        ];
    }

    /// <summary>How many pieces, how many of them new for sure, and how often a golden one.</summary>
    private void Explain()
    {
        var holds = Jigsaw.EventData!.packs[data.consumable];
        string[] lines =
        [
            Text.LiveOps("barter_info_string_1", ("NUMBER1", holds.Pieces)),
            holds.newPieces > 0 ? Text.LiveOps("barter_info_string_2", ("NUMBER2", holds.newPieces)) : "",
            holds.goldenPieceChance > 0
                ? Text.LiveOps("barter_info_string_3", ("NUMBER3", holds.goldenPieceChance)) : "",
        ];
        ToolTipBubble.ShowToolTip(string.Join('\n', lines.Where(line => line != "")),
            image.ToScreen(new(image.Extent.X / 2, 0)));
    }

    protected override void OnShow() => SetupButton();

    private void SetupButton()
    {
        waiting?.End();
        var ready = Jigsaw.ReadyAt(data);
        if (ready > Player.GetServerTime()) SetupTimer(ready);
        else way.Refill(data.watchAdd ? VideoButton() : BuyButton());
    }

    private void SetupTimer(DateTime ready)
    {
        var time = new Label { FontSize = 46, Weight = 800 };
        way.Refill(new TimePill(time));
        waiting = Until(ready, SetupButton, left => time.Text = Util.TimeSpanToString(left), Player.GetServerTime);
    }

    private PriceButton BuyButton() => new("", data.coinPrice, Buy)
    {
        Name = "buy", Width = 280, Height = 130, Radius = 54, Padding = new(16, 0, 16, 16),
    };

    private AdButton VideoButton() =>
        new(Video, $"barter_shop_jigsaw_pack_{data.consumable}", WatchAdSuccess, SetupButton)
    {
        Name = "watch", Stays = true, Width = 280, Height = 130, Radius = 54, buttonText = { Active = false },
    };

    private void Buy()
    {
        if (Player.Currencies.Get(Consumable.Coin) < data.coinPrice) ShopDoor.Open();
        else if (Jigsaw.BuyPack(data))
            Flights.Instance.Spend(Consumable.Coin, way.Find<BigButton>()!,
                () => ShowPack(Text.Shop("purchase_completed")));
    }

    private void WatchAdSuccess()
    {
        Jigsaw.GivePackForVideo(data.consumable);
        ShowPack();
    }

    /// <summary>The player sees it, and then opens it on the table.</summary>
    /// <param name="heading">None: it is a gift.</param>
    private void ShowPack(string? heading = null)
    {
        if (parentPopup.Ended) return;
        PopupManager.Instance.ShowPopupLaterImmediately(PopupType.Reward,
            new RewardParam([new Reward(data.consumable, 1)]) { heading = heading });
        parentPopup.Close();
    }
}
