/*
 * Puts buttons on the Utility and Dev pages, each of which requests one popup by its type.
 */
namespace Zimoweave;

/// <summary>Buttons with which testers open popups that are rarely seen.</summary>
public sealed class PopupDebugRows : DebugRows
{
    public override void Fill(DebugPages pages)
    {
        pages.Utility.Button(14, "Show rate popups", () => Open(PopupType.RateUs));
        pages.Utility.Button(16, "Show ATT popup", () => Open(PopupType.AllowAppTracking));
        // Opens at once only if the popup stack is empty; otherwise it waits there.
        pages.Dev.Button(60, "Debug set queued", () => PopupManager.Instance.ShowPopupLater(PopupType.LevelPlay));
        pages.Dev.Button(79, "OPEN SHOP", () => Open(PopupType.Shop));
    }
}
