namespace Zimoweave;

/// <summary>A badge that shows how many seconds a button gives.</summary>
public sealed class TimeButtonCornerWidget() : ButtonCornerWidget(Consumable.None)
{
    protected override string IconName => "stopwatch";

    /// <summary>
    /// Adds the badge to a button: at the left, because prices are at the right. On an <see cref="AdButton" /> it is at
    /// the right, like everything that a video gives.
    /// </summary>
    public static BigButton AddTo(BigButton button, int seconds)
    {
        var badge = button.Add(new TimeButtonCornerWidget());
        if (button is not AdButton)
        {
            badge.Anchor = Place.TopLeft;
            badge.Offset = new(44, 5);
        }
        badge.SetPositiveAddValue(seconds);
        return button;
    }
}
