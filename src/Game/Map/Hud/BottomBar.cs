namespace Zimoweave;

/// <summary>The ways from the map to the main screens.</summary>
public sealed class BottomBar : Box
{
    /// <summary>With all doors.</summary>
    public const float Wide = 982, Tall = 172;
    private static readonly (PopupType Opens, string Icon)[] doors =
    [
        (PopupType.Shop, "shopping-bags"), (PopupType.DailyPrize, "sunflower"), (PopupType.Chapters, "world-map"),
        (PopupType.None, "desert-island"), (PopupType.ShowQuests, "scroll"), (PopupType.ShowLeaderboards, "trophy"),
    ];

    public BottomBar()
    {
        (Height, Radius, Fill, Padding) = (Tall, Tall / 2, new Color(0x38FFFFFF), (28, 18));
        Layout = Layout.Row(22);
        Children = [.. doors.Where(IsThere).Select(d => new BottomButton(d.Opens, d.Icon))];
    }

    /// <summary>Screens that open later are locked until then. Of the daily prize nobody knows before.</summary>
    private static bool IsThere((PopupType Opens, string Icon) door) =>
        door.Opens != PopupType.DailyPrize || DailyPrizeSave.IsUnlocked;

    /// <summary>It stays while a screen is open to which it has led. One that came otherwise has a cross.</summary>
    protected override void OnEnter() => _ = new UiPopupInteraction(this, away: 400, staysOver: HasLedTo);

    private static bool HasLedTo(PopupType screen) => doors.Any(door => door.Opens == screen)
        && PopupManager.Instance.popupStack.Shown is { param: BottomButton.FromHere } shown && shown.type == screen;
}
