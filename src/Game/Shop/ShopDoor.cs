namespace Zimoweave;

/// <summary>Where the game sends a player whose coins don't suffice. What they wanted comes back afterwards.</summary>
public static class ShopDoor
{
    public static void Open() => PopupManager.Instance.ShowPopupNow(PopupType.Shop,
        popupInfo: new(PopupGroup.Basic, PopupPlacement.Map, PopupPlacementType.Info, "Shop"));
}
