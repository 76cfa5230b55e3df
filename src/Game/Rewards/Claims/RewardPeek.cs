namespace Zimoweave;

/// <summary>What is in a box that is still closed, in a bubble above it.</summary>
public static class RewardPeek
{
    /// <param name="lower">So far below the upper edge of the box.</param>
    public static ToolTipBubble Show(Node box, IEnumerable<Reward> rewards, float lower = 0) =>
        ToolTipBubble.ShowToolTip(Written(rewards), box.ToScreen(new(box.Extent.X / 2, lower)));

    /// <summary>The same below a thing that stands high on the screen.</summary>
    public static ToolTipBubble ShowBelow(Node box, IEnumerable<Reward> rewards)
    {
        ToolTipBubble.Dismiss();
        return ToolTipBubble.ShowToolTipUp(Written(rewards), box.ToScreen(new(box.Extent.X / 2, box.Extent.Y)));
    }

    private static string Written(IEnumerable<Reward> rewards) => string.Join("   ", rewards.Select(Written));

    private static string Written(Reward reward)
    {
        (string icon, string says) = reward.Seen();
        return $"<icon={icon}>\u00a0{says}".TrimEnd();                 // both on one line
    }
}
