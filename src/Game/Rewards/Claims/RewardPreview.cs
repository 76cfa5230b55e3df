namespace Zimoweave;

/// <summary>Shows what is in a closed box, in a bubble above the box.</summary>
public static class RewardPreview
{
    /// <param name="lower">How far the bubble's tip is below the upper edge of the box.</param>
    public static ToolTipBubble Show(Node box, IEnumerable<Reward> rewards, float lower = 0) =>
        ToolTipBubble.ShowToolTip(Format(rewards), box.ToScreen(new(box.ActualSize.X / 2, lower)));

    /// <summary>Shows the bubble below the box, for boxes near the top of the screen.</summary>
    public static ToolTipBubble ShowBelow(Node box, IEnumerable<Reward> rewards)
    {
        ToolTipBubble.Dismiss();
        return ToolTipBubble.ShowToolTipUp(Format(rewards), box.ToScreen(new(box.ActualSize.X / 2, box.ActualSize.Y)));
    }

    private static string Format(IEnumerable<Reward> rewards) =>
        string.Join("   ", rewards.Select(RewardDisplay.ToInlineText));
}
