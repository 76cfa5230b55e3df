namespace Zimoweave;

public enum PopupGroup { None, Rewarding, Update, Refill, Play, Offer, Currency, Social, Promo, Info, Basic }

public enum PopupPlacement { None, Basic, Enter, Level, Context, Map }

public enum PopupPlacementType { None, Daily, Event, Promo, Info, Settings, Marketing }

/// <summary>Tells analytics why a popup was opened, and where.</summary>
/// <param name="popupName">The reason for opening it, which analytics records. It isn't the name of the popup.</param>
public sealed record PopupInfo(
    PopupGroup popupGroup, PopupPlacement popupPlacement, PopupPlacementType popupPlacementType, string popupName)
{
    public PopupInfo(string popupName)
        : this(PopupGroup.Basic, PopupPlacement.Basic, PopupPlacementType.None, popupName) { }
}
