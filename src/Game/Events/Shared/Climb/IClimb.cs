namespace Zimoweave;

/// <summary>What the screens of a climb need to know of its event.</summary>
public interface IClimb
{
    /// <summary>True if the player has to take a prize before the climb goes on.</summary>
    bool HasUnpaidPrize { get; }
    /// <summary>
    /// True if the popup still has to explain the climb, because the player sees it for the first time.
    /// </summary>
    bool ShowInfoPopupOnFirstOpen { get; set; }

    /// <summary>Opens the climb on the map, unless it has ended meanwhile.</summary>
    void ShowOnMap(PopupPlacement placement);
    void RefreshState();
    void EndEvent();
}
