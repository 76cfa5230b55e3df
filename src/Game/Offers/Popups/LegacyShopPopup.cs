namespace Zimoweave;

/// <summary>Three looks of past seasons on a rail. Who holds one sees a level in them.</summary>
public sealed class LegacyShopPopup : PopupBase
{
    private static LegacyShopController Attic => EventsManager.Get<LegacyShopController>();

    protected override Node Build()
    {
        Attic.RefreshShopIfNeeded();
        Attic.MarkVisited();
        if (!Attic.IsLastCycle) Until(Attic.Ends, Close, clock: () => Util.DateUtcNow);     // others hang there now
        if (!Util.IsInternetEnabled)
            return new PopupCard(Text.Shop("legacy_shop_name"))
            {
                Livery = PastLooksCard.Colours, Children = [new NoConnection(), new TimePill(new TimeLeft(Attic.Ends))],
            };
        return new PastLooksCard(Text.Shop("legacy_shop_name"), [.. Attic.Slots.Select(Hung)], Trial, Below,
            new TimeLeft(Attic.Ends));
    }

    private PastLook Hung(LegacyShopSlot slot)
    {
        var sale = Attic.Sale(slot);
        return new(slot.SlotType switch
        {
            LegacyShopCosmeticType.Theme => PastLook.Theme(slot.ItemId),
            LegacyShopCosmeticType.Avatar => PastLook.Face(IconOf(slot.Reward.amount)),
            _ => PastLook.Tiles(slot.ItemId),
        }, slot.IsOwned ? Text.Shop("legacy_shop_owned") : PriceOf(sale), () => Buy(sale), slot.IsOwned);
    }

    private Node Below => Attic.SaleOfAll is { } all
        ? new BuyButton(Text.Shop("legacy_shop_all", ("PRICE", PriceOf(all))), () => Buy(all))
            { Name = "all", Width = 640 }
        : new Label(Text.Shop("legacy_shop_hint")) { FontSize = 50, Lines = 2, Color = Palette.Soft, Height = 168 };

    /// <summary>What doesn't hang there is the player's own.</summary>
    private static LookTrial Trial()
    {
        var (theme, face, tiles) = (Attic.GetSlotForType(LegacyShopCosmeticType.Theme),
            Attic.GetSlotForType(LegacyShopCosmeticType.Avatar), Attic.GetSlotForType(LegacyShopCosmeticType.Tile));
        return new(theme?.ItemId ?? Player.CosmeticsSave.cosmeticTheme,
            tiles?.ItemId ?? Player.CosmeticsSave.cosmeticTile, IconOf(face?.Reward.amount ?? Player.PlayerAvatar));
    }

    private static string IconOf(int face) => GameConstants.GetIconFor(Consumable.Avatar, face);
    private static string PriceOf(ShopOffer sale) => PurchaseController.Instance.GetDisplayPrice(sale.productId);

    /// <summary>What hangs there at the tap, though the store may think until others do.</summary>
    private void Buy(ShopOffer sale) =>
        PurchaseManager.Sell(sale, "popup_legacy_shop", "legacyShopPopup", this);
}
