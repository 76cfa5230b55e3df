namespace Zimoweave;

/// <summary>The bar at the bottom of the map, with a button for each main screen.</summary>
public sealed class BottomBar : Box
{
    /// <summary>The size of the bar when all buttons are shown.</summary>
    public const float FullWidth = 982, FullHeight = 172;
    private static readonly (PopupType Screen, string Icon)[] buttons =
    [
        (PopupType.Shop, "shopping-bags"), (PopupType.DailyPrize, "sunflower"), (PopupType.Chapters, "world-map"),
        (PopupType.None, "desert-island"), (PopupType.ShowQuests, "scroll"), (PopupType.ShowLeaderboards, "trophy"),
    ];

    public BottomBar()
    {
        Height = FullHeight;
        Radius = FullHeight / 2;
        Fill = new Color(0x38FFFFFF);
        Padding = (28, 18);
        Layout = Layout.Row(22);
        Children = [.. buttons.Where(button => IsShown(button.Screen))
            .Select(button => new BottomButton(button.Screen, button.Icon))];
    }

    /// <summary>
    /// True if the bar has a button for the screen. The button of the daily prize appears only when the prize is
    /// unlocked; all others are always shown, some of them locked.
    /// </summary>
    private static bool IsShown(PopupType screen) => screen != PopupType.DailyPrize || DailyPrizeSave.IsUnlocked;

    /// <summary>
    /// Keeps the bar visible over a screen that was opened from it. A screen that was opened in another way hides the
    /// bar, and has a close button instead.
    /// </summary>
    protected override void OnEnter() => _ = new UiPopupInteraction(this, away: 400, staysOver: HasOpened);

    private static bool HasOpened(PopupType screen) => buttons.Any(button => button.Screen == screen)
        && PopupManager.Instance.popupStack.FrontElement is { param: BottomButton.FromBar } popup
        && popup.type == screen;
}
