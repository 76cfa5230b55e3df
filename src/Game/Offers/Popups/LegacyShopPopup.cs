namespace Zimoweave;

/// <summary>The shop with three looks of past seasons. Holding one down shows a preview of a level.</summary>
public sealed class LegacyShopPopup : PopupBase
{
    private static LegacyShopController Controller => EventsManager.Get<LegacyShopController>();

    protected override void OnEnter()
    {
        if (!Controller.IsLastCycle)  // closes when the looks are replaced
            CountDownTo(Controller.EndTime, Close, clock: () => Util.DateUtcNow);
    }

    protected override Node Build()
    {
        Controller.RefreshShopIfNeeded();
        Controller.MarkVisited();
        if (!Util.IsInternetEnabled)
            return new PopupCard(Text.Shop("legacy_shop_name"))
            {
                CardColours = LegacyShopCard.Colours,
                Children = [new NoConnection(Rebuild), new TimePill(new TimeLeft(Controller.EndTime))],
            };
        return new LegacyShopCard(Text.Shop("legacy_shop_name"), [.. Controller.Slots.Select(MakeLook)],
            MakePreview, MakeFooter(), new TimeLeft(Controller.EndTime));
    }

    private LegacyShopLook MakeLook(LegacyShopSlot slot)
    {
        var sale = Controller.GetSale(slot);
        var picture = slot.SlotType switch
        {
            LegacyShopCosmeticType.Theme => LegacyShopLook.MakeTheme(slot.ItemId),
            LegacyShopCosmeticType.Avatar => LegacyShopLook.MakeFace(IconOf(slot.Reward.amount)),
            _ => LegacyShopLook.MakeTiles(slot.ItemId),
        };
        string price = slot.IsOwned ? Text.Shop("legacy_shop_owned") : PriceOf(sale);
        return new(picture, price, () => Buy(sale), slot.IsOwned);
    }

    /// <summary>Creates the button that sells all looks together, or else a hint that they can be held down.</summary>
    private Node MakeFooter() => Controller.SaleOfAll is { } saleOfAll
        ? new BuyButton(Text.Shop("legacy_shop_all", ("PRICE", PriceOf(saleOfAll))), () => Buy(saleOfAll))
            { Name = "all", Width = 640 }
        : new Label(Text.Shop("legacy_shop_hint")) { FontSize = 50, MaxLines = 2, Colour = Palette.Soft, Height = 168 };

    /// <summary>
    /// Creates a preview with all looks on sale. If a kind isn't on sale, the player's own look is shown.
    /// </summary>
    private static LookPreview MakePreview()
    {
        var theme = Controller.GetSlotForType(LegacyShopCosmeticType.Theme);
        var avatar = Controller.GetSlotForType(LegacyShopCosmeticType.Avatar);
        var tiles = Controller.GetSlotForType(LegacyShopCosmeticType.Tile);
        return new(theme?.ItemId ?? Player.CosmeticsSave.cosmeticTheme,
            tiles?.ItemId ?? Player.CosmeticsSave.cosmeticTile, IconOf(avatar?.Reward.amount ?? Player.PlayerAvatar));
    }

    private static string IconOf(int avatar) => GameConstants.GetIconFor(Consumable.Avatar, avatar);
    private static string PriceOf(ShopOffer sale) => PurchaseController.Instance.GetDisplayPrice(sale.productId);

    /// <summary>
    /// Sells the looks that were on sale at the tap, even if they are replaced before the store answers.
    /// </summary>
    private void Buy(ShopOffer sale) =>
        PurchaseManager.Sell(sale, "popup_legacy_shop", "legacyShopPopup", this);
}
