namespace Zimoweave;

/// <summary>How a climb stands, for its screens.</summary>
public interface IClimb
{
    /// <summary>A prize is to be taken before one goes on.</summary>
    bool HasPrize { get; }
    /// <summary>The climb is explained when it is seen for the first time.</summary>
    bool ShowInfoPopupOnFirstOpen { get; set; }

    /// <summary>Opens the climb on the map, unless it has ended meanwhile.</summary>
    void ShowOnMap(PopupPlacement placement);
    void RefreshState();
    void EndEvent();
}
