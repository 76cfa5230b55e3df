namespace Zimoweave;

/// <summary>Where the game sends a player whose coins don't suffice.</summary>
public static class ShopDoor
{
    /// <summary>Opens the shop; as long as there is none, a kind word says what is missing.</summary>
    public static void Open()
    {
        if (Templates.Instance.Has(PopupType.Shop + "Popup"))
            PopupManager.Instance.ShowPopupNow(PopupType.Shop,
                popupInfo: new(PopupGroup.Basic, PopupPlacement.Map, PopupPlacementType.Info, "Shop"));
        else Notice.Say(Text.Misc("not_enough_coins"), "coin");
    }
}
