namespace Zimoweave;

/// <summary>
/// Opens the shop for a player who has too few coins. Afterwards, the popup in which they needed the coins comes back.
/// </summary>
public static class ShopVisit
{
    public static void Open() => PopupManager.Instance.ShowPopupNow(PopupType.Shop,
        popupInfo: new(PopupGroup.Basic, PopupPlacement.Map, PopupPlacementType.Info, "Shop"));
}
