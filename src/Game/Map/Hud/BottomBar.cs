namespace Zimoweave;

/// <summary>The ways from the map to the main screens.</summary>
public sealed class BottomBar : Box
{
    private static readonly (PopupType Opens, string Icon)[] doors =
    [
        (PopupType.Shop, "shopping-bags"), (PopupType.Chapters, "world-map"), (PopupType.None, "desert-island"),
        (PopupType.ShowLeaderboards, "trophy"), (PopupType.ShowQuests, "scroll"),
    ];

    public BottomBar()
    {
        (Radius, Fill, Padding, Layout) = (92, new Color(0x38FFFFFF), (34, 20), Layout.Row(44));
        Children = [.. doors.Where(d => d.Opens == PopupType.None || Templates.Instance.Has(d.Opens + "Popup")).Select(d => new BottomButton(d.Opens, d.Icon))];
    }
}
